/*
 * Deals a list of cards, turns them on request and then offers ten more summons. StartCelebration
 * stores the summon type for that offer and shows the flip button once the dealing is over. A
 * caller waits on WaitForSummonMore, whose answer comes from the transfer button or from the
 * dismissal of the screen; summonMore_ is filled just while such a question is open.
 */
#include "ui/screens/summon/celebration/summon_celebration_ten_heroes_view_controller.h"

#include "engine/ui/ui.h"
#include "foundation/audio/audio_manager.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

SCREEN(SummonCelebrationTenHeroesViewController, "SummonCelebrationTenHeroesView")

SummonCelebrationTenHeroesViewController::SummonCelebrationTenHeroesViewController(SummonCelebrationView& view,
                                                                                   UIContext& context)
    : SummonCelebration(view, context), helper_(AddComponent<SummonHelper>()) {
    OnClick(*view.flipButton, [this] { OnFlipButtonPressed(); });
    OnClick(*view.transferCardButton, [this] { SummonMoreHeroes(); });
    Listen(PostDismissed, [this] { AnswerSummonMore(false); });
    // Gems may be bought from here.
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] {
        // OnAllRevealed refreshes the offer but also hides the flip button, so a change of
        // currency must not call it while the cards are still in play.
        if (!IsPlaying()) OnAllRevealed();
    });
}

Task<> SummonCelebrationTenHeroesViewController::StartCelebration(metagame::HeroList heroes, std::string summonType,
                                                                  std::vector<std::string> walletTypes) {
    summonType_ = std::move(summonType);
    const Task<> dealt =
        DealCards(heroes, walletTypes, foundation::EVENTS::PLAY_SFX_UI_CARD_SHOW_10, metagame::TierType::E);
    co_await dealt;
    view_->flipButton->SetVisible(true);
}

Task<bool> SummonCelebrationTenHeroesViewController::WaitForSummonMore() {
    summonMore_.emplace();
    // Taken before the possible answer below, because answering empties summonMore_.
    const Task<bool> wanted = summonMore_->Task();
    if (!IsPresented()) AnswerSummonMore(false);
    return wanted;
}

void SummonCelebrationTenHeroesViewController::AnswerSummonMore(bool wanted) {
    // The member is emptied before the value is set, so a second answer finds nothing and does
    // nothing.
    if (const auto asked = std::exchange(summonMore_, {})) asked->SetValue(wanted);
}

void SummonCelebrationTenHeroesViewController::SummonMoreHeroes() {
    if (!summonMore_) return Tips().ShowAlertMessageTip("processing_summon");
    AnswerSummonMore(true);
}

void SummonCelebrationTenHeroesViewController::OnFlipButtonPressed() {
    // The first press sets the flag and turns the cards in turn; a later press turns the rest at
    // once, after which the running loop finds them face up and skips them.
    if (!std::exchange(isRevealingAll_, true)) return RevealOneByOne().Forget();
    for (const Ref<NewHeroCard>& card : cards_) {
        if (card->IsFaceDown()) card->TappedOnCard();
    }
}

Task<> SummonCelebrationTenHeroesViewController::RevealOneByOne() {
    const CancellationToken token = DismissCancellationToken();
    view_->flipButton->SetKey("open_all");
    engine::Ui::Current().Input().BecameAnother(view_->flipButton->Owner());
    SetCardsInteractable(false);
    for (const Ref<NewHeroCard>& card : cards_) {
        // No card turns unseen.
        while (IsIntroducing()) co_await Delay(0.2, token);
        if (!card->IsFaceDown()) continue;
        card->TappedOnCard();
        co_await Delay(GetRevealInterval(card->Hero()->TierNum()), token);
    }
}

void SummonCelebrationTenHeroesViewController::OnAllRevealed() {
    view_->flipButton->SetVisible(false);
    view_->transferCardButton->SetVisible(helper_.HasFreeHeroSlot());
    helper_.ShowOffer(*view_->transferCardButton, 10, summonType_);
}

}  // namespace ui
