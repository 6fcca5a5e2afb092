#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/basic_button.h"

namespace ui {

// Chooses one of the decks of a row of matches.
class DeckNumberButton final : public BasicButton {
public:
    Ref<Label> numberText;
    Ref<Node> notificationDot;
    std::vector<Ref<Graphic>> selectableGraphics;
    Color selectedColor, unselectedColor;

    void Setup(int deckIndex, std::function<void(int)> onClicked);
    void SetNotificationDotVisible(bool isVisible) { notificationDot->SetActive(isVisible); }
    void SetSelected(bool isSelected);

private:
    Subscription clicked_;
};

// A portal of the pitch, with a hint of who will come out of it.
class MatchSetupEnemySpawn final : public Widget {
public:
    Ref<Picture> spawnImage, bossImage, factionImageBg;
    Ref<AssetSpriteHandler> factionImage;
    std::string normalSprite, bossSprite;

    void Setup(bool isBoss, std::string_view faction);
};

}  // namespace ui
