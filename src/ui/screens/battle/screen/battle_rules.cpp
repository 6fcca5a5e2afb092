/*
 * Gathers which controls a battle offers and how they behave. Of combines the parameters of the
 * match type with feature flags, the player's progress and the gauntlet's config, while
 * WithoutClub starts from the defaults and needs no provider. ChangeSpeed works apart from both
 * and picks the next speed from the button and what is active.
 */
#include "ui/screens/battle/screen/battle_rules.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_config.h"
#include "metagame/progression/match/metagame_match_type_parameters_config.h"

namespace ui {

BattleRules BattleRules::Of(const metagame::MetagameProvider& provider, battle::MatchType matchType) {
    const auto& flags = provider.FeatureFlagCache();
    const auto& configs = provider.ConfigCache();
    // Replays and the sandbox have every switch off.
    const auto mode = configs.MatchTypeParametersConfig().GetMatchTypeParameters(matchType).value_or(
        metagame::MetagameMatchTypeParametersConfig::ParametersConfig());
    const bool isSandbox = HasAny(matchType, battle::MatchType::Sandbox);

    BattleRules rules;
    // Outside the sandbox the mode must allow it and the player's campaign stage must be past 1.
    rules.AutoPlayButton = isSandbox || (mode.AutoPlay && provider.PlayerCache().CampaignStageId() > 1);
    rules.BackKeyQuits = flags.IsGameplayQuitButtonEnabled();
    // Reads BackKeyQuits, so that has to be set before. The sandbox has the button even with the
    // flag off.
    rules.QuitButton = isSandbox || (mode.QuitButton && rules.BackKeyQuits);
    rules.SkipButton = mode.SkipButton;
    rules.SpeedButtons = mode.TimeScaleButton;
    // Each of these three calls is also handed the LockText of its own button.
    rules.Skip.IsOpen = flags.IsGameplaySkipButtonEnabled(rules.Skip.LockText);
    rules.Speed2x.IsOpen = flags.IsGameplay2xTimeScaleButtonEnabled(rules.Speed2x.LockText);
    rules.Speed4x.IsOpen = flags.IsGameplay4xTimeScaleButtonEnabled(rules.Speed4x.LockText);
    rules.ShooterProgressBar = flags.IsForestRunEnabled();
    rules.AutoSelectBuffs = flags.IsGauntletAutoSelectEnabled();
    rules.AutoSelectBuffSeconds = configs.GauntletConfig().AutoSelectBuffSeconds;
    rules.WavesPerStage = configs.GauntletConfig().WavesPerStage;
    return rules;
}

BattleRules BattleRules::WithoutClub(battle::MatchType matchType) {
    BattleRules rules;
    // A run has one speed, and no cards to play.
    rules.AutoPlayButton = rules.SpeedButtons = !HasAny(matchType, battle::MatchType::Shooter);
    return rules;
}

// Pressing the active speed goes back to 1x. With 4x active, "2x" gives 2x with the decreased
// sound, since it slows the battle down; from 1x it gives the increased one.
SpeedChange ChangeSpeed(std::string_view pressed, bool twoActive, bool fourActive) {
    const bool pressedFour = pressed == "4x";
    if (pressedFour ? fourActive : twoActive) return {"1x", "btn_timescale_default"};
    if (pressedFour) return {"4x", "btn_timescale_quadrupled"};
    return {"2x", fourActive ? "btn_timescale_decreased" : "btn_timescale_increased"};
}

}  // namespace ui
