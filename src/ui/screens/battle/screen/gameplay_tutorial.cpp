// The first battles teach the ultimate.

#include "battle/presentation/match/time_manager.h"
#include "ui/screens/battle/screen/gameplay_view_controller.h"

namespace ui {

// The lessons run on their own as coroutines and are not waited for; the guide's token is what
// stops their waiting.
void GameplayViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    switch (step) {
        case OnboardingStep::FirstMatch:
            return TeachFirstUltimate(guide).Forget();
        case OnboardingStep::SecondMatch:
            return RemindOfUltimate(guide, 1500, 2).Forget();
        case OnboardingStep::ThirdMatch:
        case OnboardingStep::FourthMatch:
        case OnboardingStep::FifthMatch:
            return RemindOfUltimate(guide, 3500, 1).Forget();
        default:
            return;
    }
}

// The game stands still until the card is tapped.
Task<> GameplayViewController::TeachFirstUltimate(Guide guide) {
    // Set only when the lesson has played to its end. If it is broken off before, the next call
    // teaches again; if it is done, only the reminder below remains.
    if (!hasTaughtUltimate_) {
        const auto& cards = view_->homeHeroCards;
        const auto isFull = [](const Ref<GameplayHeroCardView>& card) { return card->IsEnergyFull(); };
        const Task<> filled = Until(
            [this, isFull] { return IsPlaying() && std::ranges::any_of(view_->homeHeroCards, isFull); }, guide.Token());
        co_await filled;
        // The wait says that some card was full, not which one, so it is looked up again. If none
        // is full any more, the lesson is left without being marked as taught.
        const auto full = std::ranges::find_if(cards, isFull);
        if (full == cards.end()) co_return;
        const Ref<GameplayHeroCardView> card = *full;

        // Filled by the guide's third step and destroyed at the end of this block, so the battle
        // runs again before the reminder starts to wait for a full card.
        std::optional<StandStill> standStill;
        const Task<> taught = guide.Play({{.At = card,
                                           .Dark = Dark::Block,
                                           .Hand = Hand::Tap,
                                           .Say = "onboarding_first_match_ultimate",
                                           .Report = "Energy"},
                                          {.Lock = 0.8f / battle::TimeManager::TimeScale()},
                                          {.If = [this, card] { return IsPlaying() && card->IsEnergyFull(); },
                                           .NoBack = true,
                                           .Do = [this, &standStill] { standStill.emplace(*this); },
                                           .Until = card->Clicked},
                                          {.Clear = true}});
        co_await taught;
        hasTaughtUltimate_ = true;
    }
    co_await RemindOfUltimate(guide, 3500, 1);
}

// A hand for those who leave a full card lying; the battle goes on.
Task<> GameplayViewController::RemindOfUltimate(Guide guide, int delayMs, int times) {
    // Each round waits for a card to fill anew. A round in which the player taps in time is used
    // up as well, so times limits the chances to remind, not the hands shown.
    for (int i = 0; i < times; ++i) {
        const CompletionSource<> energyFull;
        Ref<GameplayHeroCardView> card;
        bool clicked = false;
        // The handlers refer to the locals above. Declared after them, the hooks are destroyed
        // first, so no handler outlives what it writes to.
        std::vector<Subscription> hooks;
        for (const auto& one : view_->homeHeroCards) {
            hooks.push_back(one->OnBeforeEnergyFilled.Subscribe([&](GameplayHeroCardView& filled) {
                // The first card to fill is the one watched in this round; others that fill later
                // do not replace it, and their taps do not count.
                if (!card) card = &filled;
                energyFull.SetValue();
            }));
            hooks.push_back(
                one->Clicked.Subscribe([&](GameplayHeroCardView& tapped) { clicked |= &tapped == card.Get(); }));
        }
        const Task<> filled = WithToken(energyFull.Task(), guide.Token());
        co_await filled;
        co_await battle::TimeUtils::TaskDelay(delayMs, guide.Token());
        if (clicked || !IsPlaying()) continue;
        // The hand goes away on a tap or with the end of the match, which would otherwise leave it
        // waiting for a card that cannot be cast.
        const auto hasEnded = [this] { return !IsPlaying(); };
        const Task<> reminded = guide.Play(
            {{.At = card, .Hand = Hand::Tap, .Report = "UltCastReminder", .Until = {card->Clicked, hasEnded}}});
        co_await reminded;
    }
}

}  // namespace ui
