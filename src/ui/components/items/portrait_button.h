#pragma once

#include <functional>
#include <string>

#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/badges/notification_badge.h"
#include "ui/components/buttons/basic_button.h"

namespace metagame {
class Hero;
}

namespace ui {

// A hero as a tall card in the colours of the faction, with the name below.
class PortraitButton final : public BasicButton {
public:
    Ref<AssetSpriteHandler> heroImage, factionImage, cardBackgroundImage;
    Ref<Picture> cardBorderImage;
    Ref<Label> heroName;
    Ref<Node> newIcon, lockedOverlay;
    Ref<NotificationBadge> badge;

    // For the next SetHero.
    void Setup(bool isLocked, bool hideNewIcon);
    void SetHero(const metagame::Hero& hero, std::function<void()> callback = {});
    void SetNotificationBadge(metagame::BadgeType badgeType, std::string key) {
        badge->SetNotificationBadgeType(badgeType, std::move(key));
    }

private:
    bool isLocked_ = false, hideNewIcon_ = false;
    Subscription click_;
};

}  // namespace ui
