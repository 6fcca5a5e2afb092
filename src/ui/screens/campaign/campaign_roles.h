#pragma once

#include <string>

#include "ui/framework/forward.h"

namespace metagame {
struct PlayerEvent;
}

// What the campaign tab asks of the screens of other families. Their controllers derive from these.
namespace ui {

class ITrialHeroPopup {
public:
    virtual ~ITrialHeroPopup() = default;
    virtual void Setup(const std::string& eventId) = 0;
};

class IMysticStarPopup {
public:
    virtual ~IMysticStarPopup() = default;
    virtual void Setup(const metagame::PlayerEvent& playerEvent) = 0;
};

// The offers that the player has not seen yet, if there are any. It is defined beside their popups.
Task<> ShowNewContextualOffers(UIContext& context);

}  // namespace ui
