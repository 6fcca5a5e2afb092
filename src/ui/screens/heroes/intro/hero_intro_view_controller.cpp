/*
 * Runs the entrance of one hero and keeps the player from leaving until it has ended.
 * StartHeroIntro checks the hero, starts Run and releases the controls when that task finishes.
 * Meanwhile the hero cache is watched, and the screen closes if a hero that had joined disappears
 * from it. Story and sharing open from here as further screens.
 */
#include "ui/screens/heroes/intro/hero_intro_view_controller.h"

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "foundation/util/text_utils.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/intro/hero_screenshot_view_controller.h"
#include "ui/screens/heroes/screens.h"
#include "ui/screens/heroes/story/hero_story_view_controller.h"

namespace ui {

SCREEN(HeroIntroViewController, "HeroIntroView")

HeroIntroViewController::HeroIntroViewController(HeroIntroView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    // Turned on again when the run has ended.
    IsBackButtonEnabled = false;
    OnClick(view.storyButton, &HeroIntroViewController::ShowStory);
    OnClick(view.shareButton, &HeroIntroViewController::Share);
    AddCacheObserverCallback(Provider().HeroCache(), &HeroIntroViewController::CloseIfTakenBack);
}

void HeroIntroViewController::StartHeroIntro(metagame::HeroPtr hero, bool isNew) {
    if (!hero || !Provider().ConfigCache().HeroConfig().FindHero(hero->HeroKey())) return RefuseUnknownHero().Forget();
    hero_ = std::move(hero);
    // Remembers whether the new hero was in the cache at the start. Without this, a hero shown
    // before it was ever there would look taken back at the next cache change.
    hasJoined_ = isNew && Provider().HeroCache().HasHeroLike(*hero_);
    // However the run ends, the player gets out.
    Task<> run = Run(isNew);
    run.Then(Guard([this] {
        // The screen may have been dismissed during the run; then there is nothing left to
        // release.
        if (!IsPresented()) return;
        IsBackButtonEnabled = true;
        view_->ShowFinished(Provider().ConfigCache().PortraitConfig().HeroHasStory(hero_->HeroKey()));
    }));
    std::move(run).Forget();
}

// The server may refuse what has brought the hero.
void HeroIntroViewController::CloseIfTakenBack() {
    if (hasJoined_ && !Provider().HeroCache().HasHeroLike(*hero_)) Close();
}

Task<> HeroIntroViewController::RefuseUnknownHero() {
    LogWarning("Invalid hero on Hero Intro");
    const Task<> told = Popups().ShowErrorPopup("find_hero_failed");
    co_await told;
    Close();
}

// Takes three seconds in all: the new-hero effect starts after two and gets one more. Dismissing
// the screen cancels either wait.
Task<> HeroIntroViewController::Run(bool isNew) {
    view_->SetupInfo(*hero_, TipRegister());
    view_->PlayEntrance(*hero_, isNew);
    co_await Delay(2, DismissCancellationToken());
    if (isNew) view_->PlayNewHero();
    co_await Delay(1, DismissCancellationToken());
}

void HeroIntroViewController::DismissImplementation() {
    // hero_ is still null if the hero was refused, so there is nothing to consume.
    if (hero_) Provider().HeroCache().ConsumePendingIntroHero(*hero_);
}

Task<> HeroIntroViewController::ShowStory() {
    const auto story = co_await CreateHeroStoryViewController(Factory(), DismissCancellationToken());
    story->SetupHero(hero_);
    co_await PresentStackPopup(story);
}

// The flash reaches full strength before the card is presented and is removed only after the card
// has gone, so it covers both changes of screen. The busy mark is held until the closing popup is
// done.
Task<> HeroIntroViewController::Share() {
    const auto busy = BeBusy();
    const auto card = co_await CreateHeroScreenshotViewController(Factory(), DismissCancellationToken());
    card->Setup(*hero_);
    co_await view_->FlashIn().Wait(DismissCancellationToken());
    co_await PresentStackFullScreen(card);
    co_await card->WaitDismiss();
    view_->HideFlash();

    // The local card keeps the controller reachable after its dismissal, so its results can be
    // read here. An empty file name means that no picture was saved, and leads to the error popup.
    const std::string& file = card->SavedFile();
    std::string text = foundation::Localize("share_picture_saved", foundation::TextUtils::PlayerText(file));
    if (card->HasCopiedText()) text += "\n\n" + foundation::Localize("share_text_copied");
    const Task<> told = file.empty() ? Popups().ShowErrorPopup("share_picture_failed", DismissCancellationToken())
                                     : Popups().ShowInfoPopup(text, "btn_ok", DismissCancellationToken());
    co_await told;
}

}  // namespace ui
