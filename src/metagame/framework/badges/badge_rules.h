#pragma once

#include <string_view>

#include "metagame/framework/badges/badge_type.h"

namespace metagame {

class CustomFlagsHelper;
class MetagameProvider;

// The rules behind the dots, each also to be asked by its own name. They look at the caches at the moment of asking.
class BadgeRules {
public:
    BadgeRules(MetagameProvider& provider, const CustomFlagsHelper& custom) : provider_(provider), custom_(custom) {}

    // False for types without a rule, whose dots are never lit.
    bool Holds(BadgeType type, std::string_view key) const;

private:
    MetagameProvider& provider_;
    const CustomFlagsHelper& custom_;
};

}  // namespace metagame
