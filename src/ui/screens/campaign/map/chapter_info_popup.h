#pragma once

#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/map/world_map_item.h"

namespace ui {

class ChapterInfoPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> chapterText, statusText, newFeatureText;
    Ref<AssetSpriteHandler> chapterImage;
    Ref<WorldMapChapterPin> chapterPin;
    Ref<IdleRewardRates> rates;
    Ref<Picture> newFeatureIcon;
    Ref<Node> newFeatureEmptyPanel;
    Color completedStatusColor, lockedStatusColor;
};

// What a chapter pays while the player is away, and what it opens.
class ChapterInfoPopupViewController final : public ViewControllerOf<ChapterInfoPopupView> {
public:
    using ViewControllerOf::ViewControllerOf;

    void Setup(int chapter, int currentChapter, const RewardRates& rates);
};

}  // namespace ui
