#pragma once

#include <optional>
#include <string>

#include "foundation/time/date_time.h"

// How the network clock writes its settings. Reading gives nothing for any other text.
namespace services {

// "-1.02:03:04.5000000": sign, days and fraction only where there are some.
std::string ToDurationText(foundation::DateTime::Duration duration);
std::optional<foundation::DateTime::Duration> FromDurationText(const std::string& text);

// "2026-12-31T23:59:59.1234567Z"
std::string ToRoundTripText(const foundation::DateTime& time);
std::optional<foundation::DateTime> FromRoundTripText(const std::string& text);

}  // namespace services
