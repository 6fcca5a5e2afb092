#pragma once

#include <functional>
#include <string>
#include <vector>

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
    Ref<NotificationBadgeBatch> badge;

    // For the next SetHero.
    void Setup(bool isLocked, bool hideNewIcon);
    void SetHero(const metagame::Hero& hero, std::function<void()> callback = {});
    // Of the hero with this key.
    void SetNotificationBadges(const std::vector<metagame::BadgeType>& types, const std::string& heroKey);

private:
    bool isLocked_ = false, hideNewIcon_ = false;
    Subscription click_;
};

}  // namespace ui
