#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "base/record.h"

namespace metagame {

// A club as it meets others.
struct Club {
    Club() = default;
    Club(std::string name, std::uint64_t badgeId) : Name(std::move(name)), BadgeId(badgeId) {}
    // From the server's message (protos::DataClub).
    template <class DataClub>
    requires requires(const DataClub& data) { data.badgeid(); }
    explicit Club(const DataClub& data) : Name(data.name()), BadgeId(data.badgeid()) {}

    std::string Name;
    std::uint64_t BadgeId = 0;  // the badge's mask
    FIELDS(Name, BadgeId)
};

}  // namespace metagame
