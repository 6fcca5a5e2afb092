#pragma once

#include <cstdint>
#include <string>

#include "ui/framework/forward.h"

namespace ui {

// Why the player is made an offer.
struct DealReason {
    // From a deal's or a pack's own data. That names the stage or floor which is next, and the texts the one just won.
    static DealReason Of(const std::string& reason, std::int64_t reasonData,
                         const metagame::MetagameProvider& provider);

    // Finished texts.
    std::string Header() const;
    std::string Description() const;

    std::string Key, Parameter;
};

}  // namespace ui
