/*
 * Guides new players through the hero details. HandleOnboardingStep picks the lesson for the
 * current step, or falls back to a hint about levelling up. The lessons point at the view's own
 * buttons and wait for the player to press them. The two about levels run on their own after the
 * call and hold teaching_ meanwhile, which keeps the repeating hint from starting on top of
 * another lesson.
 */
#include "engine/core/frame_loop.h"
#include "foundation/storage/player_run.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "ui/framework/screen.h"
#include "ui/screens/gear/enhance/gear_enhancement_view_controller.h"
#include "ui/screens/heroes/details/hero_details_view_controller.h"

namespace ui {

// The named steps return early, so the hint at the end is reached only when none of them applies.
void HeroDetailsViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step == OnboardingStep::FirstLevelUp) return TeachFirstLevelUp(guide).Forget();
    if (step == OnboardingStep::MatchDefeatLevelUp) return HandleContinuousLevelUp(guide, "LevelUp").Forget();
    if (IsGearEnhanceStep(step)) return TeachGearEnhance(guide);

    // Whoever is stuck in the first chapter is shown the way on.
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(
        battle::MatchType::Campaign, Provider().PlayerCache().CampaignStageId());
    // The stage may be missing from the config, hence the null check. A player who has just won
    // needs no hint.
    if (stage && stage->Chapter == 1 && !Provider().ThisRun().WonLastMatch)
        HandleContinuousLevelUp(guide, "DefaultLevelUp").Forget();
}

// Takes the guide by value, because the caller doesn't wait and its reference might be gone while
// the lesson still runs.
Task<> HeroDetailsViewController::TeachFirstLevelUp(Guide guide) {
    // The lock is not tested, so the lesson plays in any case; holding it is what keeps
    // HandleContinuousLevelUp away until the end.
    const auto teaching = teaching_.LockIfAvailable();
    const Task<> done = guide.Play({{.NoBack = true,
                                     .At = view_->levelUpButton,
                                     .Dark = Dark::Block,
                                     .Hand = Hand::Tap,
                                     .HandAfter = 8,
                                     .Say = "onboarding_first_level_up_level_up",
                                     .Speaker = 1,
                                     .Report = "LevelUp",
                                     .Until = view_->levelUpButton},
                                    {.NoBack = true,
                                     .Lock = 0.7f,
                                     .At = view_->equipGearButton,
                                     .Dark = Dark::Block,
                                     .Hand = Hand::TapFlipped,
                                     .Say = "onboarding_first_level_up_equip",
                                     .Report = "Equip",
                                     .Until = view_->equipGearButton},
                                    {.NoBack = true, .Lock = 0.75f},
                                    {.Pause = 5,
                                     .At = view_->backButton,
                                     .Dark = Dark::Block,
                                     .Hand = Hand::Tap,
                                     .Say = "onboarding_first_level_up_back",
                                     .Report = "BackButton"}});
    co_await done;
}

void HeroDetailsViewController::TeachGearEnhance(const Guide& guide) {
    // Teaches on the first piece whose badge says that it can be enhanced, and returns. If no
    // piece qualifies, nothing is played.
    for (const metagame::GearPtr& gear : Provider().GearCache().GetHeroGears(hero_->Id())) {
        if (!Provider().NotificationBadgeCache().GetBadgeStatusBinary(metagame::BadgeType::CanEnhanceGearOnSlot,
                                                                      gear->Id()))
            continue;
        // The gear's slot name must be among the view's gear buttons, as it is looked up without a
        // check.
        const Ref<GearSlotButton>& slot = view_->gearButtons.at(gear->Slot());
        return guide.Run({{.Lock = 0.3f,
                           .At = slot,
                           .Dark = Dark::Block,
                           .Hand = Hand::Tap,
                           .Say = "onboarding_gear_enhance_3",
                           .Until = slot},
                          {.Lock = 0.7f}});
    }
}

// The hand stays on the button for as long as there is a level to be had.
Task<> HeroDetailsViewController::HandleContinuousLevelUp(Guide guide, std::string subStep) {
    const auto teaching = teaching_.LockIfAvailable();
    // Unlike the first lesson, this one gives way when another is running. A trial hero can't be
    // levelled, so there is nothing to point at.
    if (!teaching || hero_->IsTrial()) co_return;
    // Has no end of its own; it runs until the guide's token is cancelled, and holds teaching_ all
    // that time.
    while (true) {
        // The hand appears only if a level can be had now. The second step then waits for a press,
        // another hero or another tab, after which the next round asks again. The exchange empties
        // subStep, so its name is reported in the first round only.
        const Task<> acted =
            guide.Play({{.If = [this] { return CanLevelUp(); }, .At = view_->levelUpButton, .Hand = Hand::Tap},
                        {.Report = std::exchange(subStep, {}),
                         .Until = {view_->levelUpButton, heroChanged_, view_->tabBarView->TabSelected}}});
        co_await acted;
        // Puts at least a frame between rounds, so the loop can't spin within one and the press
        // has time to take effect before CanLevelUp is asked again.
        co_await NextFrame(guide.Token());
    }
}

}  // namespace ui
