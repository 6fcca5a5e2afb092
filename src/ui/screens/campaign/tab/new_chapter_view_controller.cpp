/*
 * Puts two chapters on one card and turns it from the old one to the new, with a sound on the way
 * in and another on the way out. Setup has to come before Play, which animates whatever the card
 * then holds. The entrance and the exit share motion_, and Leave reads it to decide whether the
 * screen may go yet.
 */
#include "ui/screens/campaign/tab/new_chapter_view_controller.h"

#include "engine/motion/node_tweens.h"
#include "engine/motion/particles.h"
#include "engine/motion/ui_tweens.h"
#include "foundation/audio/events.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/chapter_unlocks.h"

namespace ui {

ELEMENT(NewChapterView, CanvasView, whole, card, unlockPanel, previousImage, chapterImage, previousLevelText,
        currentLevelText, chapterName, unlockText, unlockIcon, burst)
SCREEN(NewChapterViewController, "ChapterCompletedPopupView")

void NewChapterView::Setup(int previousChapter, int newChapter, const ChapterUnlock* unlock) {
    previousLevelText->SetText(std::to_string(previousChapter));
    currentLevelText->SetText(std::to_string(newChapter));
    previousImage->SetSprite(GetChapterBackgroundAssetKey(previousChapter));
    chapterImage->SetSprite(GetChapterBackgroundAssetKey(newChapter));
    chapterName->SetKey("chapter_name_" + std::to_string(newChapter));
    // The panel shows for a non-null unlock. A chapter that unlocks nothing passes null, and the
    // icon and text are then left alone.
    unlockPanel->SetActive(unlock);
    if (!unlock) return;
    unlockIcon->SetSpriteKey(unlock->Icon);
    unlockText->SetKey(unlock->Text);
}

void NewChapterView::Play() {
    ShowSide(false);
    whole->SetAlpha(0);
    chapterName->Owner().SetScale({});
    unlockPanel->SetScale({});
    motion_ = Sequence(*this)
                  .Append(FadeTo(*whole, 1, 0.25f))
                  .Interval(0.55f)
                  .Append(ScaleTo(*card, {0, 1.1f, 1}, 0.22f).Ease(Ease::InBack))
                  .Call([this] {
                      // The card has been squeezed to no width by now, 1.02 s in (0.25 + 0.55 +
                      // 0.22), so the change of sides can't be seen.
                      ShowSide(true);
                      burst->Play();
                  })
                  .Append(ScaleTo(*card, 1, 0.4f).Ease(Ease::OutBack))
                  .Append(ScaleTo(chapterName->Owner(), 1, 0.25f).Ease(Ease::OutBack))
                  .Append(ScaleTo(*unlockPanel, 1, 0.25f).Ease(Ease::OutBack));
}

Task<> NewChapterView::Finish() {
    motion_ = Sequence(*this).Append(FadeTo(*whole, 0, 0.3f)).Join(ScaleTo(*card, 1.3f, 0.3f).Ease(Ease::InSine));
    return motion_.Wait();
}

void NewChapterView::ShowSide(bool isNew) {
    previousImage->SetVisible(!isNew);
    previousLevelText->SetAlpha(isNew ? 0 : 1);
    chapterImage->SetVisible(isNew);
    currentLevelText->SetAlpha(isNew ? 1 : 0);
}

void NewChapterViewController::Setup(int previousChapter, int newChapter) {
    view_->Setup(previousChapter, newChapter, FindChapterUnlock(Provider(), newChapter));
}

void NewChapterViewController::PresentImplementation() {
    PlaySound(foundation::EVENTS::PLAY_SFX_NEXT_LEAGUE_CELEBRATION);
    view_->Play();
}

Task<> NewChapterViewController::Leave() {
    // A back press during the entrance is dropped. During the exit it is dropped too, so a second
    // press can't reach Close again.
    if (view_->IsPlaying()) co_return;
    PlaySound(foundation::EVENTS::PLAY_SFX_NEXT_LEAGUE_CELEBRATION_OUT);
    // Close has to wait for this, or the fade would not be seen.
    co_await view_->Finish();
    Close();
}

}  // namespace ui
