#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/screens/campaign/map/world_map_item_properties.h"

namespace ui {

// Soft currency, hero experience and experience in a minute, dust in a day.
using RewardRates = std::array<std::int32_t, 4>;

// The number of a chapter, and whether it is done, under way or locked.
class WorldMapChapterPin final : public Widget {
public:
    Ref<Label> chapterNumberText;
    Ref<Picture> chapterNumberBg, chapterPinCheckImage, chapterPinBallImage, chapterPinLockImage;

    void SetupChapter(int chapter);
    void SetProperty(const WorldMapItemProperties& look);
};

// What gathers while the player is away.
class IdleRewardRates final : public Widget {
public:
    Ref<Label> softRate, heroExpRate, dustRate;

    void Show(const RewardRates& rates);
};

// The card of a chapter.
class WorldMapItem final : public Widget, public ListRow {
public:
    Ref<RectTransform> root;
    std::vector<Ref<Node>> scalableElements;
    Ref<foundation::SmartText> chapterText, friendLabel;
    Ref<AssetSpriteHandler> chapterImage;
    Ref<Picture> frame, chapterGlow, chapterImageOverlay, trophyBg, trophyImage, trophyRays;
    Ref<WorldMapChapterPin> chapterPin;
    Ref<IdleRewardRates> rates;
    Ref<BasicButton> idleRewardsButton, friendsButton;
    std::vector<Ref<Node>> friendsImages;

    void Setup(const WorldMapItemProperties& look, int chapter, const RewardRates& rewardRates);
    void SetupFriends(int friendsCount, std::string_view letter);
    void SetProperty(const WorldMapItemProperties& look);
    void SetTrophyVisible(bool visible) { trophyImage->SetVisible(visible); }

private:
    float side_ = 1;
};

}  // namespace ui
