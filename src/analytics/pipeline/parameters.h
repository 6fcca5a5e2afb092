#pragma once

#include <string>

#include "base/ordered_map.h"

namespace analytics {

// The named values of an event, in the order in which they are sent.
using Parameters = base::OrderedMap<std::string, std::string>;

}  // namespace analytics
