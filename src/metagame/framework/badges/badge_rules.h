#pragma once

#include <initializer_list>
#include <string_view>

#include "metagame/framework/badges/badge_type.h"

namespace metagame {

class CustomFlagsHelper;
class MetagameProvider;

// The rules behind the dots, each also to be asked by its own name. They look at the caches at the moment of asking.
class BadgeRules {
public:
    BadgeRules(MetagameProvider& provider, const CustomFlagsHelper& custom) : provider_(provider), custom_(custom) {}

    // A dot is lit when what it stands for is open to the player, and something calls them there.
    bool Holds(BadgeType type, std::string_view key = {}) const { return IsOpen(type, key) && Calls(type, key); }
    bool IsOpen(BadgeType type, std::string_view key) const;

private:
    // False for types without a rule, whose dots are never lit.
    bool Calls(BadgeType type, std::string_view key) const;
    // For dots that stand for several others.
    bool Any(std::initializer_list<BadgeType> types) const;
    bool HasFreeProductOnAnyOf(std::initializer_list<std::string_view> sections) const;

    MetagameProvider& provider_;
    const CustomFlagsHelper& custom_;
};

}  // namespace metagame
