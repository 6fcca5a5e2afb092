/*
 * Raises a hero's level from the details screen. Taps and holds both end in HandleLevelUpFlow,
 * which levels up at once when it can and otherwise ends the hold and asks, explains or leads to
 * the gym. The hold is a loop that shares hold_ with that flow, so either the player's release or
 * the flow itself can stop it. LevelUp is the last step of the direct and the confirmed way alike,
 * and relies on them for the checks.
 */
#include <algorithm>

#include "engine/core/frame_loop.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "ui/framework/flows/ui_flow.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/flow/vc_present_flow.h"
#include "ui/screens/facilities/screens.h"
#include "ui/screens/heroes/details/hero_details_view_controller.h"
#include "ui/screens/heroes/screens.h"

namespace ui {

namespace {

// A held button tries about eight times a second, as 1 / 0.12 is roughly 8.3.
constexpr double QuickTapSeconds = 0.5, HoldStepSeconds = 0.12;

}  // namespace

LevelUpState HeroDetailsViewController::State() const {
    return GetLevelUpState(*hero_, Provider().ResonationCache().LevelCap());
}

std::vector<metagame::Currency> HeroDetailsViewController::LevelCosts() const {
    // Asks with the base level, the same number from which LevelUp starts, so the price belongs to
    // the step that is taken.
    return Provider().ConfigCache().HeroConfig().GetLevelUpCost(hero_->BaseLevel());
}

bool HeroDetailsViewController::CanLevelUp() const {
    return !hero_->IsTrial() && State() == LevelUpState::Open &&
           Provider().CurrenciesCache().HasEnoughCurrencies(LevelCosts());
}

std::string HeroDetailsViewController::LevelCapMessage() const {
    std::string locked;
    // The call fills the text with the reason when the feature is locked; that reason then takes
    // the place of the message about the cap.
    if (!Provider().FeatureFlagCache().IsResonatingCrystalEnabled(locked, "level_up_warn_locked_pitch")) return locked;
    return foundation::Localize("level_up_warn_level_cap",
                                metagame::MetagameResonationCache::NextLevelCap(hero_->Level()));
}

void HeroDetailsViewController::UpdateLevelButton() {
    using foundation::Localize;
    // Only an open level shows its costs; the other states put a message there. Ascension keeps an
    // active button, because a tap on it leads to the gym.
    switch (State()) {
        case LevelUpState::Resonated:
            return view_->SetupLevelButton("btn_level_up", Localize("level_up_warn_resonating"), ButtonType::Disabled);
        case LevelUpState::Finished:
            return view_->SetupLevelButton("btn_level_up", Localize("level_up_warn_max_level"), ButtonType::Disabled);
        case LevelUpState::NeedsAscension:
            return view_->SetupLevelButton(
                "btn_ascend", Localize(hero_->CanAscend() ? "level_up_warn_max_level" : "level_up_warn_max_ascend"),
                ButtonType::Primary);
        case LevelUpState::Capped:
            return view_->SetupLevelButton("btn_level_up", LevelCapMessage(), ButtonType::Disabled);
        case LevelUpState::Open:
            view_->SetupLevelButton("btn_level_up", {}, ButtonType::Premium);
            return view_->costsInfo->SetupCurrencies(*hero_, *this);
    }
}

Task<> HeroDetailsViewController::OnLevelUpButton() {
    const double now = FrameLoop::Current().Time();
    // Stores this tap and hands back the one before, which is empty the first time. After a tap at
    // 10.0 s, one at 10.4 s brings the hint and one at 10.5 s doesn't. The tap still goes on to
    // the flow in either case.
    const std::optional<double> last = std::exchange(lastLevelUpClickTime_, now);
    if (last && now < *last + QuickTapSeconds && Provider().FeatureFlagCache().IsPressAndHoldLevelUpEnabled())
        Tips().ShowAlertMessageTip("level_up_warn_press_and_hold");
    return HandleLevelUpFlow();
}

Task<> HeroDetailsViewController::OnLevelUpHold(HoldState state) {
    // Any change of the hold ends the loop of the one before. The exchange leaves a fresh source
    // behind, so a new loop doesn't start out cancelled.
    std::exchange(hold_, {}).Cancel();
    if (state != HoldState::Started || !Provider().FeatureFlagCache().IsPressAndHoldLevelUpEnabled()) co_return;
    const CancellationToken released = hold_.Token();
    while (!released.IsCancelled()) {
        // Not awaited, so the steps keep their pace; one that comes while the flow is still busy
        // is dropped by BeBusy.
        HandleLevelUpFlow().Forget();
        co_await RealDelay(HoldStepSeconds, released);
    }
}

Task<> HeroDetailsViewController::HandleLevelUpFlow() {
    const auto busy = BeBusy();
    if (!busy) co_return;
    const bool canLevelUp = CanLevelUp();
    // A level that costs dust is never taken directly, not even while holding: the player has to
    // confirm it first. A dust cost of 0 doesn't count.
    const bool takesDust = canLevelUp && std::ranges::any_of(LevelCosts(), [](const metagame::Currency& cost) {
                               return cost.Type() == metagame::Currencies::Dust && cost.Amount() > 0;
                           });
    if (canLevelUp && !takesDust) {
        foundation::PlayerRun& run = Provider().ThisRun();
        if (run.MatchDefeatLevelUp) run.MatchDefeatOnboardingShowed = true;
        run.MatchDefeatLevelUp = false;
        co_return LevelUp();
    }

    // From here on the player gets a question, a tip or another screen, and a running hold would
    // bring it up again at every step.
    hold_.Cancel();
    const LevelUpState state = State();
    if (takesDust) {
        co_await ConfirmLevelUp();
    } else if (state == LevelUpState::Open) {
        co_await OfferWhatIsMissing();
    } else if (state == LevelUpState::NeedsAscension) {
        co_await PresentStackFullScreen(CreateGymViewController(Factory()));
    } else if (state == LevelUpState::Resonated) {
        Tips().ShowAlertMessageTip("level_up_warn_resonating");
    } else if (state == LevelUpState::Capped && Provider().CurrenciesCache().HasEnoughCurrencies(LevelCosts())) {
        Tips().ShowAlertMessageTip(LevelCapMessage());
    }
}

Task<> HeroDetailsViewController::ConfirmLevelUp() {
    // Works on a clone, so the shown hero stays as it is. Both sides of the comparison are clones,
    // for instance at 41 and 42, and remain valid for the result popup after the real hero has
    // risen.
    const auto atLevel = [this](std::int32_t level) {
        metagame::HeroPtr copy = hero_->CloneHero();
        copy->SetBaseLevel(level);
        metagame::PlayerHeroEnricher(Provider()).Enrich(*copy);
        return copy;
    };
    const metagame::HeroPtr before = atLevel(hero_->BaseLevel()), raised = atLevel(hero_->BaseLevel() + 1);

    const auto question = co_await CreateHeroLevelUpConfirmPopupViewController(Factory(), DismissCancellationToken());
    question->Setup(*before, *raised);
    const bool sure = co_await Ask(question);
    if (!sure) co_return;
    // Made before the check below, so that nothing is awaited between the check and LevelUp and
    // the answer can't grow old.
    const auto result = co_await CreateHeroLevelUpStatsPopupViewController(Factory(), DismissCancellationToken());
    // The purse and the hero may have changed meanwhile.
    if (hero_->BaseLevel() != before->BaseLevel() || !CanLevelUp())
        co_return Tips().ShowAlertMessageTip("insufficient_resources");

    LevelUp();
    result->Setup(*before, *raised);
    co_await PresentStackPopup(result);
}

Task<> HeroDetailsViewController::OfferWhatIsMissing() {
    const std::vector<metagame::Currency> costs = LevelCosts();
    // If the player was offered consumables, that is enough; the list of missing currencies is for
    // when there was nothing to offer.
    const Task<bool> offer = Flow().VcPresent().TryPresentUseTimeConsumables(costs);
    const bool isOffered = co_await offer;
    if (isOffered) co_return;

    std::string lines;
    for (const metagame::Currency& cost : costs) {
        // Only what the purse can't cover is named, one currency to a line.
        if (Provider().CurrenciesCache().HasEnoughCurrency(cost)) continue;
        if (!lines.empty()) lines += "\n";
        lines += foundation::Localize("not_enough_currency_item", foundation::ToLocalizedItemCurrency(cost.Type()));
    }
    Tips().ShowAlertMessageTip(lines);
}

void HeroDetailsViewController::LevelUp() {
    // The strength has to be taken before the request, or the view would have no difference to
    // play.
    const HeroStrength before(*hero_);
    Provider().HeroClient().LevelUp(hero_->Id(), hero_->BaseLevel(), hero_->BaseLevel() + 1);
    view_->PlayLevelUp(before);
}

}  // namespace ui
