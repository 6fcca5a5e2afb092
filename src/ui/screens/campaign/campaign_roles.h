#pragma once

#include <string>

#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/forward.h"

namespace metagame {
struct PlayerEvent;
}

// What the campaign tab and the flows beside it ask of the screens that they open. Their controllers derive from these.
namespace ui {

class IStageSetupScreen {
public:
    virtual ~IStageSetupScreen() = default;
    virtual void Setup(battle::MatchType matchType, const metagame::MetagameStagesConfig::StageConfig& stage) = 0;
};

class ITowerFloorsScreen {
public:
    virtual ~ITowerFloorsScreen() = default;
    virtual void Setup(battle::MatchType matchType) = 0;
};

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
