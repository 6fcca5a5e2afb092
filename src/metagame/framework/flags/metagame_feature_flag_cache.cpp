/*
 * Answers whether a feature is open to the player, and writes the text that a locked button shows.
 * Each answer is worked out anew from the configurations and the player's cache: the stage that
 * unlocks a feature is compared with the player's stage, and some features also look at VIP perks,
 * the club level or running events. No answers are stored, so a change of the player's data merely
 * makes observers ask again. Most queries run through CheckStage(), and those for battle speed
 * through CheckSpeed().
 */
#include "metagame/framework/flags/metagame_feature_flag_cache.h"

#include <algorithm>

#include "foundation/localization/localization_extensions.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/guild/metagame_guild_config.h"

namespace metagame {

using foundation::Localize;

// Each change of the player's cache is passed on to the observers of this one, as experience, VIP
// and stages all come from there. The subscription is kept in a member because the callback
// captures this object.
MetagameFeatureFlagCache::MetagameFeatureFlagCache(MetagameProvider& provider)
    : MetagameCache(provider),
      playerChanged_(provider.PlayerCache().AddCacheObserverCallback([this] { UpdateCache(); })) {}

// Negative means that the feature isn't available yet, 0 that it needs no stage.
std::int32_t MetagameFeatureFlagCache::UnlockStage(FeatureFlag flag) const {
    return Provider().ConfigCache().FeatureFlagConfig().GetEnabledStageId(flag);
}

std::int32_t MetagameFeatureFlagCache::PlayerStage() const {
    return Provider().PlayerCache().CampaignStageIdConsideringPendingChapter();
}

// While a chapter is pending, PlayerStage() still equals the stage that unlocks the feature, so
// the comparisons with "less than" keep it locked.
bool MetagameFeatureFlagCache::OpensWithNextChapter(std::int32_t unlockStage) const {
    return unlockStage == PlayerStage() && Provider().PlayerCache().PendingChapter();
}

// The perk's value at the VIP level that the player's experience gives; the queries here take
// anything above 0 as having the perk.
std::int32_t MetagameFeatureFlagCache::VipValue(std::string_view perk) const {
    return Provider().ConfigCache().VIPConfig().GetVIPValue(perk, Provider().PlayerCache().VIPExp());
}

// The unlocking stage has to be behind the player: with stage 12 the feature is closed at 12 and
// opens at 13. A negative stage keeps it closed for everyone.
bool MetagameFeatureFlagCache::CheckStage(FeatureFlag flag) const {
    const std::int32_t stage = UnlockStage(flag);
    return stage >= 0 && stage < PlayerStage();
}

bool MetagameFeatureFlagCache::CheckStage(FeatureFlag flag, std::string& lockText,
                                          std::string_view localizationKey) const {
    const std::int32_t stage = UnlockStage(flag);
    // These cases need no stage to name: "coming soon" for a negative one, and an open feature
    // with an empty text for 0, without a look at the player's stage.
    if (stage <= 0) {
        lockText = stage < 0 ? Localize("coming_soon") : std::string();
        return stage == 0;
    }
    const auto* config = Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, stage);
    lockText = config ? Localize(localizationKey, config->Chapter, config->Stage) : std::string();
    // Replaces the text with chapter and stage, which would ask for a stage that the player has
    // already won.
    if (OpensWithNextChapter(stage)) lockText = Localize("unlocks_with_next_chapter");
    return stage < PlayerStage();
}

// The stage is checked first, so its text wins while both conditions fail. The first allowed level
// serves as the lowest one: with 10 in front, level 9 is refused and 10 gets in. An empty list
// asks for no level.
bool MetagameFeatureFlagCache::IsGuildEnabled(std::string& lockText) const {
    if (!CheckStage(FeatureFlag::Guild, lockText, "complete_stage_to_unlock")) return false;
    const auto& allowed = Provider().ConfigCache().GuildConfig().AllowedClubLevels;
    const std::int32_t level = Provider().ConfigCache().PlayerLevelConfig().GetLevel(Provider().PlayerCache().Exp());
    if (allowed.empty() || level >= allowed.front()) return true;
    lockText = Localize("unlock_at_club_level", Localize("btn_map_guild"), allowed.front());
    return false;
}

bool MetagameFeatureFlagCache::IsGuildEnabled() const {
    std::string lockText;
    return IsGuildEnabled(lockText);
}

// Either way opens the button, the VIP perk or the stage, and the text names both. With the perk
// the text stays empty, which is why it is cleared before the first return.
bool MetagameFeatureFlagCache::CheckSpeed(std::string_view perk, FeatureFlag flag, std::string_view localizationKey,
                                          std::string& lockText) const {
    lockText.clear();
    if (VipValue(perk) > 0) return true;
    const std::int32_t stage = UnlockStage(flag);
    const auto* config = Provider().ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, stage);
    if (config) {
        const std::int32_t vipLevel = Provider().ConfigCache().VIPConfig().GetVIPUnlockLevel(perk);
        lockText = Localize(localizationKey, config->Chapter, config->Stage, vipLevel);
    }
    if (OpensWithNextChapter(stage)) lockText = Localize("unlocks_with_next_chapter");
    return stage >= 0 && stage < PlayerStage();
}

// Any label other than "4x" is treated as "2x".
bool MetagameFeatureFlagCache::IsGameplayTimeScaleButtonEnabled(std::string_view label, std::string& lockText) const {
    return label == "4x" ? IsGameplay4xTimeScaleButtonEnabled(lockText) : IsGameplay2xTimeScaleButtonEnabled(lockText);
}

bool MetagameFeatureFlagCache::IsGameplay2xTimeScaleButtonEnabled(std::string& lockText) const {
    return CheckSpeed("vip_battle_speed", FeatureFlag::GameplayTimeScaleButton, "btn_timescale_disabled", lockText);
}

bool MetagameFeatureFlagCache::IsGameplay4xTimeScaleButtonEnabled(std::string& lockText) const {
    return CheckSpeed("vip_four_speed", FeatureFlag::Gameplay4xTimeScaleButton, "btn_timescale_4x_disabled", lockText);
}

// No stage opens this one, only the perk. The text is filled in even if the button is open, so
// callers must go by the result and not by whether the text is empty.
bool MetagameFeatureFlagCache::IsGameplaySkipButtonEnabled(std::string& lockText) const {
    lockText =
        Localize("btn_skip_battle_disabled", Provider().ConfigCache().VIPConfig().GetVIPUnlockLevel("vip_battle_skip"));
    return VipValue("vip_battle_skip") > 0;
}

bool MetagameFeatureFlagCache::IsBountyDispatchAllEnabled() const {
    return VipValue("vip_bounty_auto") > 0;
}

bool MetagameFeatureFlagCache::IsGauntletAutoSelectEnabled() const {
    return VipValue("vip_gauntlet_auto_selection") > 0 || CheckStage(FeatureFlag::GauntletAutoSelect);
}

// True during a single stage: if stage 12 opens the rewards, at 13 but no longer at 14.
bool MetagameFeatureFlagCache::IsTimerRewardsUnlockedByOnStage() const {
    return PlayerStage() == UnlockStage(FeatureFlag::TimerRewards) + 1;
}

// The pass is of use only with the gauntlet itself, so both stages must be won.
bool MetagameFeatureFlagCache::IsStoreSectionGauntletPassEnabled() const {
    return CheckStage(FeatureFlag::StoreSectionGauntletPass) && CheckStage(FeatureFlag::Gauntlet);
}

// An open stage isn't enough: without an available event of this kind the section would have
// nothing to offer.
bool MetagameFeatureFlagCache::IsStoreSectionLimitedOffersEnabled() const {
    if (!CheckStage(FeatureFlag::StoreSectionLimitedOffers)) return false;
    const auto events = Provider().PlayerEventsCache().GetAvailableEvents(Provider().SafeClock().Now(), false);
    return std::ranges::any_of(
        events, [](const PlayerEvent& event) { return event.Kind() == PlayerEvents::Kind::LimitedOffers; });
}

// An id that isn't listed here counts as open, so a new section that needs a lock must be added to
// this chain.
bool MetagameFeatureFlagCache::IsStoreSectionEnabled(std::string_view sectionId) const {
    if (sectionId == "daily_deals") return IsStoreSectionDailyDealsEnabled();
    if (sectionId == "biweekly_deals") return IsStoreSectionBiweeklyDealsEnabled();
    if (sectionId == "special_deals") return IsStoreSectionSpecialDealsEnabled();
    if (sectionId == "limited_offers") return IsStoreSectionLimitedOffersEnabled();
    return true;
}

}  // namespace metagame
