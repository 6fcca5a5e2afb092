#pragma once

#include <memory>
#include <string>

#include "engine/core/task.h"
#include "metagame/framework/badges/badge_type.h"
#include "ui/framework/forward.h"

namespace metagame {
struct PlayerLevelUpInfo;
}

// What the hub asks of the screens in it and around it. A controller derives from its role, and the hub takes it from
// the factory: nothing in this folder names its class.
namespace ui {

class ITabViewController;

// What lies over some of the hub's tabs: the wallet bar, the side bars. Both calls do nothing when it is so already.
class IWidgetViewController {
public:
    virtual ~IWidgetViewController() = default;
    virtual void ShowWidget() = 0;
    virtual void HideWidget() = 0;
};

class ISideBars : public IWidgetViewController {
public:
    // It unfolds within that many seconds.
    virtual void OpenRightSideBar(float delay) = 0;
};

// The tab that has tabs of its own.
class IHeroesMenu {
public:
    virtual ~IHeroesMenu() = default;
    virtual void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType badgeType) = 0;
};

// For a level of the club, and for a VIP level.
class ILevelUpPopup {
public:
    virtual ~ILevelUpPopup() = default;
    virtual void Setup(const metagame::PlayerLevelUpInfo& info) = 0;
};

class IOffersScreen {
public:
    virtual ~IOffersScreen() = default;
    virtual void ShowVIPTab() = 0;
    virtual void ShowDiamondShopTab() = 0;
};

// The screen of a live event.
class IPlayerEventScreen {
public:
    virtual ~IPlayerEventScreen() = default;
    virtual void Setup(const std::string& playerEventId) = 0;
};

// Before the player meets others: asks for whichever of the two the club still lacks. Defined beside their popups.
Task<> AskForClubNameAndBadge(UIContext& context, CancellationToken token);

// Offers that the hub makes at the right moment, if there are any. They are defined beside the offers' popups.
Task<> ShowOldContextualOffer(UIContext& context);         // when the hub comes up for the first time
Task<> ShowContextualDealOrPackOffer(UIContext& context);  // when the player is back after a while

}  // namespace ui
