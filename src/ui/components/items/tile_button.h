#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/framework/badges/badge_type.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/items/tile_marks.h"

namespace ui {

class NotificationBadge;

// What the tiles of heroes and of items share: the square with its frame and the marks on it. Screens take an ItemView,
// which shows either.
class TileButton : public BasicButton {
public:
    Ref<AssetSpriteHandler> bgImage, itemImage, heroImage, foregroundImage, borderImage, factionImage;
    Ref<Picture> factionBg;
    Ref<Label> amountText;
    // Holds the marks: see ShowMark.
    Ref<Node> marks;

    // Selected and locked exclude each other: the last one set shows.
    void SetSelected(bool isSelected);
    void SetLocked(bool isLocked);
    // The marks keep their colours.
    void SetGrayscale(bool isGrayscale);
    // A key or a finished text, across the tile; empty: none.
    void SetMessageText(std::string_view message) { ShowText(message_, "TileMessage", message); }
    void SetNotificationBadge(metagame::BadgeType badgeType, std::string key);
    // A tile that doesn't react lets touches through to what lies below.
    void SetInteractable(bool interactable) override;

    void OnCreated() override;

protected:
    void ShowText(Ref<Node>& mark, std::string_view viewName, std::string_view text);
    void ShowPips(int count);
    void ShowFaction(std::string_view factionAssetKey, Color rim);
    // Takes the place of the earlier owner's.
    void Listen(std::function<void()> click, std::function<void(BasicButtonHoldState)> hold);

private:
    Ref<Node> selected_, locked_, message_, pips_, badge_;
    Subscription click_, hold_;
};

}  // namespace ui
