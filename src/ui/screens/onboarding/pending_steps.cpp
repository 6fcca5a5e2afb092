/*
 * Works out which tutorial steps are due from the player's progress, feature flags, caches and
 * what happened in this run. StepRules finds the campaign position first, then its Add methods
 * gather steps as bits in pending_, while DoneIf marks steps as learnt in the player cache.
 * Pending takes the learnt ones out at the very end. The order within a method matters where
 * IsDone reads a mark that DoneIf may just have set.
 */
#include "ui/screens/onboarding/pending_steps.h"

#include <algorithm>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "metagame/heroes/resonation/metagame_resonation_config.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/social/guild/metagame_guild_cache.h"

namespace ui {
namespace {

// Serves a single evaluation: the position is read once in the constructor, and pending_ is filled
// by one call of Pending.
class StepRules {
public:
    using Step = metagame::Onboarding::Step;

    explicit StepRules(metagame::MetagameProvider& provider)
        : provider_(provider), player_(provider.PlayerCache()), flags_(provider.FeatureFlagCache()) {
        const auto& stages = provider.ConfigCache().StagesConfig();
        if (const auto* current = stages.GetStageConfig(battle::MatchType::Campaign, player_.CampaignStageId())) {
            chapter_ = current->Chapter;
            stage_ = current->Stage;
        }
    }

    Step Pending() {
        pending_ = CampaignStep();
        AddMatchOutcomes();
        AddFeatures();
        AddGuild();
        AddCrowdedClub();
        AddGear();
        // Learnt steps are masked last, so a step that was added and then marked in the same pass
        // drops out: pending 0110 with learnt 0010 leaves 0100.
        return Step{static_cast<std::uint64_t>(pending_) & ~player_.OnboardingStep()};
    }

private:
    void Add(Step step, bool isDue) {
        if (isDue) pending_ = pending_ | step;
    }
    // A false hasFoundOut changes nothing; a mark made earlier is not taken back.
    void DoneIf(Step step, bool hasFoundOut) {
        if (hasFoundOut) player_.OptUpdateOnboardingStep(static_cast<std::uint64_t>(step), false);
    }
    bool IsDone(Step step) const { return (player_.OnboardingStep() & static_cast<std::uint64_t>(step)) != 0; }
    bool IsAt(int chapter, int stage) const { return chapter_ == chapter && stage_ == stage; }
    const metagame::HeroList& Heroes() const { return provider_.HeroCache().GetAllHeroes(); }

    // Gives one step at most, so the order of the checks is their priority.
    Step CampaignStep() const {
        if (IsAt(1, 1)) return Step::FirstMatch;
        if (IsAt(1, 2)) return Step::SecondMatch;
        if (IsAt(1, 3)) return Step::ThirdMatch;
        // all_of is true for an empty list, so a player without heroes has to be ruled out first.
        const bool areUntrained =
            !Heroes().empty() && std::ranges::all_of(Heroes(), [](const auto& hero) { return hero->Level() == 1; });
        // Comes before the fourth match: at stage 1-4 with all heroes on level 1 the level-up is
        // due, and once one hero is on level 2 it is FourthMatch.
        if (areUntrained && !flags_.IsResetHeroEnabled() && !player_.HasPendingShooter()) return Step::FirstLevelUp;
        if (IsAt(1, 4)) return Step::FourthMatch;
        if (IsAt(1, 5)) return Step::FifthMatch;
        if (!IsAt(2, 1) || player_.PendingChapter()) return Step::None;
        // A summon already made leads to the closing lesson, whatever is left in the purse.
        if (provider_.LocalPersistence().HeroSummoned()) return Step::FirstSummonFinished;
        return CanPayForSummon() ? Step::FirstSummon : Step::None;
    }

    // The lessons of the summon and the training pitch let the player press nothing else until it is done, so it has to
    // be possible. Only the device remembers a summon: on another one the scrolls may be spent.
    bool CanPayForSummon() const {
        const auto* summon = provider_.ConfigCache().HeroConfig().Summons.Find("basic");
        const auto& purse = provider_.CurrenciesCache();
        // A missing summon config counts as not payable, so the lesson is held back.
        return summon && purse.HasEnoughCurrency(summon->GetCost(1, purse.GetCurrencyAmount(summon->Cost.Currency)));
    }
    bool HasHeroToTrain() const {
        // Strictly more are needed: if the config says 5, the sixth hero that is not on trial
        // makes this true.
        return std::ssize(provider_.HeroCache().GetAllNotTrialHeroes()) >
               provider_.ConfigCache().ResonationConfig().ResonatingNumberOfHeroes;
    }

    void AddMatchOutcomes() {
        Add(Step::MatchDrawOneTime, provider_.ThisRun().MatchDrawOneTime);
        if (chapter_ == 1 && stage_ >= 5 && !provider_.ThisRun().MatchDefeatOnboardingShowed) {
            // Just one of the two defeat lessons is added. With both flags set, stage 5 gives
            // MatchDefeatLevelUp and stage 6 gives MatchDefeatCollectRewards.
            const bool collectFirst = provider_.ThisRun().MatchDefeatCollectRewards && stage_ >= 6;
            Add(Step::MatchDefeatCollectRewards, collectFirst);
            Add(Step::MatchDefeatLevelUp, !collectFirst && provider_.ThisRun().MatchDefeatLevelUp);
        }
        const auto& gauntlet = provider_.GauntletCache();
        // HasGauntlet comes first, so the state is asked for only when there is a gauntlet.
        Add(Step::GauntletFirstLost, gauntlet.HasGauntlet() &&
                                         gauntlet.CurrentState() == metagame::Gauntlet::State::LostStage &&
                                         !provider_.LocalPersistence().GauntletFirstLostShowed());
        // At stage 2-1 a pending chapter also keeps CampaignStep from giving the summon steps, so
        // the two do not meet.
        Add(Step::SecondLeagueUnlocked, chapter_ == 2 && player_.PendingChapter());
    }

    // The locked steps are due while their feature is off, the unlocked ones while it is on. An
    // unlocked feature stays due on each call until its step is learnt, which Pending then masks.
    void AddFeatures() {
        Add(Step::ClubScreenLocked, !flags_.IsClubScreenEnabled());
        Add(Step::CompeteScreenLocked, !flags_.IsCompeteScreenEnabled());
        Add(Step::ChatScreenLocked, !flags_.IsChatScreenEnabled());
        Add(Step::WorldTowerUnlocked, flags_.IsWorldTowerEnabled());
        Add(Step::GauntletUnlocked, flags_.IsGauntletEnabled());
        Add(Step::BountiesUnlocked, flags_.IsBountiesEnabled());
        Add(Step::TimerRewardsUnlocked,
            flags_.IsTimerRewardsUnlocked() && !provider_.LocalPersistence().TimerRewardsUnlocked());
        Add(Step::TrainingPitchUnlocked,
            flags_.CheckStage(metagame::FeatureFlag::ResonatingCrystal) && HasHeroToTrain());
        Add(Step::SpecialDealChangeHero, flags_.IsStoreSectionSpecialDealsEnabled() &&
                                             provider_.StoreCache().HasAnyProductOnSectionId("special_deals"));
        Add(Step::PvPArenaUnlocked, flags_.IsPvPArenaEnabled());
        Add(Step::PvPLegendsUnlocked, flags_.IsPvPLegendsEnabled());
        Add(Step::ForestRunUnlocked, flags_.IsForestRunEnabled());
        Add(Step::FactionTowerUnlocked, flags_.IsFactionTowerEnabled());

        // The time is read once, so all slots are judged at the same moment. A solo slot in any
        // state but Waiting shows that the player has used bounties.
        const auto wasUsed = [now = provider_.SafeClock().Now()](const metagame::Bounty::BountySlot& slot) {
            return slot.GetState(now) != metagame::Bounty::BountySlotState::Waiting;
        };
        // Heroes on trial do not count as proof that the player knows the training pitch.
        const auto resonates = [](const auto& hero) { return !hero->IsTrial() && hero->IsResonated(); };
        DoneIf(Step::BountiesUnlocked, std::ranges::any_of(provider_.BountyCache().GetSoloSlots(), wasUsed));
        DoneIf(Step::TrainingPitchUnlocked, std::ranges::any_of(Heroes(), resonates));
    }

    void AddGuild() {
        if (!flags_.IsGuildEnabled()) return;
        const auto& guild = provider_.GuildCache();
        Add(Step::GuildUnlocked, !guild.HasGuild());
        DoneIf(Step::GuildUnlocked, guild.HasGuild());
        // The boss lesson needs a guild and at least one try left.
        if (!guild.HasGuild() || guild.GetGuildBossTries("boss1") < 1) return;
        const metagame::Deck deck = provider_.DeckCache().GetDeck(battle::MatchType::Guild, 0);
        // Due only while no place in the deck holds a hero; a single one set is enough to end it.
        Add(Step::GuildBossMatchSetup, std::ranges::all_of(deck.Heroes, [](const auto& hero) { return !hero; }));
    }

    void AddCrowdedClub() {
        const auto isCommon = [](const auto& hero) { return hero->Tier() == metagame::TierType::C; };
        // The lesson lets the player press nothing but the medical center, so that has to be open.
        const bool shouldRetire =
            flags_.IsResetHeroEnabled() && !player_.AutoRetire() && std::ranges::count_if(Heroes(), isCommon) >= 10;
        // With 100 slots, 91 heroes leave 9 and count as nearly full, while 90 leave 10 and do
        // not.
        const bool isNearlyFull = provider_.CurrenciesCache().TotalHeroSlots() - std::ssize(Heroes()) <= 9;
        Add(Step::AutoRetire, shouldRetire);
        // Has to precede the IsDone check below: a player who turned auto-retire on alone then
        // goes on to the slot purchase in the same pass.
        DoneIf(Step::AutoRetire, player_.AutoRetire());
        if (!IsDone(Step::AutoRetire) || !isNearlyFull) return;
        // An active auto-retire makes shouldRetire false, so this reminder is for those who learnt
        // it and have it off.
        Add(Step::AutoRetire2, shouldRetire && !provider_.ThisRun().HasToggledAutoRetire);
        Add(Step::HeroSlotPurchase,
            provider_.ConfigCache().HeroConfig().HeroSlots.IsMoreForSale(provider_.CurrenciesCache().ExtraHeroSlots()));
    }

    void AddGear() {
        const metagame::GearList& gears = provider_.GearCache().GetGears();
        // One gear above level 0 is proof enough, whether or not it is equipped.
        DoneIf(Step::GearEnhance, std::ranges::any_of(gears, [](const auto& gear) { return gear->Level() > 0; }));
        // The badge is asked last, only for equipped gear that is not on trial and can still rise.
        const auto isEnhanceable = [this](const auto& gear) {
            return !gear->IsTrial() && gear->IsEquipped() && !gear->IsMaxLevel() &&
                   provider_.NotificationBadgeCache().GetBadgeStatusBinary(metagame::BadgeType::CanEnhanceGearOnSlot,
                                                                           gear->Id());
        };
        if (provider_.ThisRun().HasCompletedGearEnhance || std::ranges::none_of(gears, isEnhanceable)) return;
        Add(Step::GearEnhance, chapter_ >= 2);
        // Takes over once the first gear lesson is learnt, and from chapter 3 only after a lost
        // match.
        Add(Step::GearEnhanceAfterLoss,
            IsDone(Step::GearEnhance) && chapter_ >= 3 && provider_.ThisRun().LostLastMatch);
    }

    metagame::MetagameProvider& provider_;
    metagame::MetagamePlayerCache& player_;
    const metagame::MetagameFeatureFlagCache& flags_;
    int chapter_ = 0, stage_ = 0;  // beyond the campaign's end they stay 0, which no rule asks for
    Step pending_ = Step::None;
};

}  // namespace

// A new StepRules for each call, so no position or pending step is carried over from the last one.
metagame::Onboarding::Step RefreshStep(metagame::MetagameProvider& provider) {
    return StepRules(provider).Pending();
}

}  // namespace ui
