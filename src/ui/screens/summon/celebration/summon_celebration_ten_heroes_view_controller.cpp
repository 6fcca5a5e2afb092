#include "ui/screens/summon/celebration/summon_celebration_ten_heroes_view_controller.h"

#include "foundation/audio/audio_manager.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/summon_helper.h"

namespace ui {

SCREEN(SummonCelebrationTenHeroesViewController)

SummonCelebrationTenHeroesViewController::SummonCelebrationTenHeroesViewController(SummonCelebrationView& view,
                                                                                   UIContext& context)
    : SummonCelebration(view, context), helper_(AddComponent<SummonHelper>()) {
    OnClick(*view.transferCardButton, [this] { OnSummonButtonPressed(); });
    Listen(PostDismissed, [this] { AnswerSummonMore(false); });
    // Gems may be bought from here.
    AddCacheObserverCallback(Provider().CurrenciesCache(), [this] {
        if (!IsPlaying()) OnAllRevealed();
    });
}

Task<> SummonCelebrationTenHeroesViewController::StartCelebration(metagame::HeroList heroes, std::string summonType,
                                                                  std::vector<std::string> walletTypes) {
    summonType_ = std::move(summonType);
    const Task<> dealt =
        DealCards(heroes, walletTypes, foundation::EVENTS::PLAY_SFX_UI_CARD_SHOW_10, metagame::TierType::E);
    co_await dealt;
    view_->transferCardButton->SetVisible(true);
}

Task<bool> SummonCelebrationTenHeroesViewController::WaitForSummonMore() {
    summonMore_.emplace();
    const Task<bool> wanted = summonMore_->Task();
    if (!IsPresented()) AnswerSummonMore(false);
    return wanted;
}

void SummonCelebrationTenHeroesViewController::AnswerSummonMore(bool wanted) {
    if (const auto asked = std::exchange(summonMore_, {})) asked->SetValue(wanted);
}

void SummonCelebrationTenHeroesViewController::OnSummonButtonPressed() {
    if (!IsPlaying()) return summonMore_ ? AnswerSummonMore(true) : Tips().ShowAlertMessageTip("processing_summon");
    if (pace_ == Pace::ByHand) return RevealOneByOne().Forget();
    pace_ = Pace::AllAtOnce;
    for (const Ref<NewHeroCard>& card : cards_) {
        if (card->IsFaceDown()) card->TappedOnCard();
    }
}

Task<> SummonCelebrationTenHeroesViewController::RevealOneByOne() {
    const CancellationToken token = DismissCancellationToken();
    pace_ = Pace::OneByOne;
    view_->transferCardButton->SetText("open_all");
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
    view_->transferCardButton->SetVisible(helper_.HasFreeHeroSlot());
    helper_.ShowOffer(*view_->transferCardButton, 10, summonType_);
}

}  // namespace ui
