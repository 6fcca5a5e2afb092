/*
 * Fills the popup that tells about one chapter: its name, picture and pin, its idle rates, and the
 * feature it opens, if there is one. Setup derives the chapter's state from the player's current
 * chapter, and that state decides the pin's look, the status text and its colour.
 */
#include "ui/screens/campaign/map/chapter_info_popup.h"

#include "foundation/localization/game_localization_extensions.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/chapter_unlocks.h"

namespace ui {

ELEMENT(ChapterInfoPopupView, CanvasView, chapterText, statusText, newFeatureText, chapterImage, chapterPin, rates,
        newFeatureIcon, newFeatureEmptyPanel, completedStatusColor, lockedStatusColor)
SCREEN(ChapterInfoPopupViewController, "ChapterInfoPopupView")

void ChapterInfoPopupViewController::Setup(int chapter, int currentChapter, const RewardRates& rates) {
    using enum ChapterState;
    // With current chapter 5, chapter 4 reads as completed, 5 as current and 6 as locked.
    const ChapterState state = GetChapterState(chapter, currentChapter);
    view_->chapterText->SetText(foundation::ToLocalizedChapterName(chapter, true));
    view_->chapterImage->SetSprite(GetChapterBackgroundAssetKey(chapter));
    view_->chapterPin->SetupChapter(chapter);
    view_->chapterPin->SetProperty(WorldMapItemProperties::Of(state));
    view_->rates->Show(rates);
    view_->statusText->SetText(foundation::Localize(state == Previous  ? "completed"
                                                    : state == Current ? "current"
                                                                       : "locked"));
    // There are only two colours: the current chapter shares that of the completed ones.
    view_->statusText->SetColor(state == Upcoming ? view_->lockedStatusColor : view_->completedStatusColor);

    const ChapterUnlock* unlock = FindChapterUnlock(Provider(), chapter);
    // The empty panel and the feature's icon and text exclude each other. Without an unlock the
    // method stops before it would read from a null pointer.
    view_->newFeatureEmptyPanel->SetActive(!unlock);
    view_->newFeatureIcon->SetVisible(unlock);
    view_->newFeatureText->SetVisible(unlock);
    if (!unlock) return;
    view_->newFeatureIcon->SetSpriteKey(unlock->Icon);
    view_->newFeatureText->SetText(foundation::Localize(unlock->Text));
}

}  // namespace ui
