/*
 * Runs the part of a summon that its celebrations share. DealCards fills the cards and flies them
 * in, each finished reveal is counted, and the last one unlocks the background button and calls
 * OnAllRevealed. Introductions run beside this, one at a time under a lock, and keep clear of an
 * elite's entrance. The count against cards_ also decides whether the back button works.
 */
#include "ui/screens/summon/celebration/summon_celebration.h"

#include "engine/ui/ui.h"
#include "foundation/audio/audio_manager.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "ui/components/buttons/back_button.h"
#include "ui/components/sound.h"
#include "ui/components/wallet/simple_wallet_view_controller.h"
#include "ui/framework/screen.h"
#include "ui/screens/heroes/intro/hero_intro_view_controller.h"
#include "ui/screens/heroes/screens.h"

namespace ui {

ELEMENT(SummonCelebrationView, CanvasView, newHeroCards, eliteEntrance, cardOrigin, lights, bottomContainer,
        backgroundButton, simpleWalletView, tapHint, flipButton, transferCardButton)

SummonCelebration::SummonCelebration(SummonCelebrationView& view, UIContext& context)
    : ViewControllerOf(view, context),
      wallet_(AddComponent<SimpleWalletViewController>(*view.simpleWalletView, *this)) {
    wallet_.SetCurrencyItems({"hard", "currency_scroll_hero_common"});
    // Stays off until the last card is revealed, since a tap on it asks to go back.
    view.backgroundButton->SetInteractable(false);
    OnClick(*view.backgroundButton, BackButton::RequestBack);
    for (const Ref<NewHeroCard>& each : view.newHeroCards) {
        Listen(each->RevealCompletedCb, [this](NewHeroCard& card) { return OnRevealCompleted(&card); });
        Listen(each->OnCardTap, [this](NewHeroCard& card, bool revealed) {
            if (view_->tapHint) view_->tapHint->SetActive(false);
            // A face-up card replays its hero's intro as not new. Taps are ignored while an intro
            // is shown or waiting, so they don't pile up.
            if (revealed && !IsIntroducing()) ShowHeroIntro(card.Hero(), false).Forget();
        });
    }
}

// The music stopped here is resumed in DismissImplementation.
void SummonCelebration::PresentImplementation() {
    if (auto* audio = foundation::AudioManager::Instance()) audio->StopCurrentMusic();
}

void SummonCelebration::DismissImplementation() {
    if (auto* audio = foundation::AudioManager::Instance()) audio->ResumeCurrentMusic();
}

void SummonCelebration::BackButtonImplementation() {
    if (!IsPlaying()) ViewController::BackButtonImplementation();
}

// Meant to run once per screen, as it adds to cards_ and the reveal count is not reset. The cards
// can't be tapped until all have landed.
Task<> SummonCelebration::DealCards(metagame::HeroList heroes, std::vector<std::string> walletTypes,
                                    std::uint32_t sound, metagame::TierType introTier) {
    constexpr float BetweenCards = 0.08f;
    wallet_.SetCurrencyItems(std::move(walletTypes));
    introTier_ = introTier;
    Sequence deal(*view_);
    // Ends at the shorter list. Cards without a hero never enter cards_, so the reveal count
    // doesn't wait for them.
    for (std::size_t i = 0; i < std::min(heroes.size(), view_->newHeroCards.size()); ++i) {
        NewHeroCard& card = *cards_.emplace_back(view_->newHeroCards[i]);
        card.Setup(heroes[i], Provider().HeroCache().ConsumePendingIntroHero(*heroes[i]), *view_->eliteEntrance);
        // Starts overlap: the tenth card sets off after 0.72 s, while the ninth is still flying.
        // Neighbours spin in opposite directions.
        deal.Insert(BetweenCards * static_cast<float>(i),
                    card.FlyIn(view_->cardOrigin->WorldPosition(), i % 2 == 0 ? 150 : -150, view_->lights));
    }
    PlaySound(sound);
    const Task<> dealt = deal.Wait(DismissCancellationToken());
    co_await dealt;
    SetCardsInteractable(true);
}

void SummonCelebration::SetCardsInteractable(bool interactable) {
    for (const Ref<NewHeroCard>& card : cards_) card->selfButton->SetInteractable(interactable);
}

// Runs once for each card, and several may be waiting here at the same time.
Task<> SummonCelebration::OnRevealCompleted(NewHeroCard* card) {
    if (card->IsNew() && card->Hero()->Tier() >= introTier_) {
        // The intro is not awaited. The one-second pause only holds back the count, so the screen
        // isn't unlocked just as the intro is on its way.
        ShowHeroIntro(card->Hero(), true).Forget();
        co_await Delay(1, DismissCancellationToken());
    }
    // Counted after the pause, so whichever card gets here last does the unlocking. Of ten cards,
    // nine return at this point.
    if (++revealedCount_ < cards_.size()) co_return;
    // It leads away only now: whoever taps on hasn't meant that.
    engine::Ui::Current().Input().BecameAnother(view_->backgroundButton->Owner());
    view_->backgroundButton->SetInteractable(true);
    view_->bottomContainer->SetActive(true);
    SetCardsInteractable(true);
    OnAllRevealed();
}

// The lock is held until the intro is dismissed, so heroes revealed close together introduce
// themselves one after another. Every wait ends with this screen's dismissal.
Task<> SummonCelebration::ShowHeroIntro(metagame::HeroPtr hero, bool isNew) {
    const CancellationToken token = DismissCancellationToken();
    const Locker::Unlocker turn = co_await intro_.Lock(token);
    // Another elite may be on its way in, and that is not to be covered.
    while (view_->eliteEntrance->IsPlaying()) co_await Delay(0.1, token);
    // Created only after the entrance has finished, and started only once it is on screen.
    const auto intro = co_await CreateHeroIntroViewController(Factory(), token);
    co_await PresentStackFullScreen(intro);
    intro->StartHeroIntro(hero, isNew);
    co_await intro->WaitDismiss(token);
}

}  // namespace ui
