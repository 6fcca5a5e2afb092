/*
 * Deals one summoned hero as a card and, when the onboarding reports the first finished summon,
 * leads the player to turn that card over. The two entry points meet in the view's first card. A
 * flag on the current run, set in the guide's last step, keeps the guide from being shown again.
 */
#include "ui/screens/summon/celebration/summon_celebration_one_hero_view_controller.h"

#include "foundation/audio/audio_manager.h"
#include "foundation/storage/player_run.h"
#include "ui/framework/screen.h"

namespace ui {

SCREEN(SummonCelebrationOneHeroViewController, "SummonCelebrationOneHeroView")

void SummonCelebrationOneHeroViewController::StartCelebration(metagame::HeroPtr hero,
                                                              std::vector<std::string> walletTypes) {
    DealCards({std::move(hero)}, std::move(walletTypes), foundation::EVENTS::PLAY_SFX_UI_CARD_SHOW,
              metagame::TierType::X)
        .Forget();
}

void SummonCelebrationOneHeroViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    foundation::PlayerRun& run = Provider().ThisRun();
    if (step != OnboardingStep::FirstSummonFinished || run.HasShownFirstSummonFinished) return;
    const Ref<NewHeroCard> card = view_->newHeroCards.front();
    const auto isTurned = [card] { return !card->IsFaceDown(); };
    const auto isWaiting = [card] { return card->IsFaceDown(); };
    // Counts the time that the player is given to find it alone.
    const Tween patience = Sequence(*card).Interval(9).Unscaled();
    // Turning the card or the end of the 9 unscaled seconds finishes the first step. A card turned
    // after 4 seconds is no longer waiting, so the hand and message are skipped and the flag is
    // set.
    guide.Run({{.Lock = 1, .Report = "OpenCardClick", .Until = {isTurned, [patience] { return !patience; }}},
               {.If = isWaiting,
                .At = card,
                .Hand = Hand::Tap,
                .Say = "onboarding_first_summon_message_4",
                .Speaker = 1,
                .Until = isTurned},
               {.Do = [&run] { run.HasShownFirstSummonFinished = true; }, .Report = "WaitCelebration"}});
}

}  // namespace ui
