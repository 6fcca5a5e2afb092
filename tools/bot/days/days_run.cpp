/*
 * Plays one club through a number of days and prints a table row for each. A day has two visits
 * half a day apart: both prepare the club, then fight in the campaign and the world tower, and the
 * evening adds the daily modes and the row. The game and the player outlive the visits, so
 * progress carries over. Tallies and boss damage start anew each day, while opened features,
 * finished seasons and the campaign's end are remembered for the whole run. Victories and defeats
 * are read out of the visit's notes, so the wording of those notes matters here.
 */
#include "days_run.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <ranges>
#include <set>

#include "../actions/battles.h"
#include "chores.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/time/date_time.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/flags/metagame_feature_flag_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_client.h"
#include "server/route_context.h"
#include "squad.h"

namespace bot {

using battle::MatchType;
using metagame::FeatureFlag;

namespace {

// Those that the tutorial announces.
constexpr FeatureFlag Features[] = {
    FeatureFlag::TimerRewards,      FeatureFlag::Summon,    FeatureFlag::WorldTower,   FeatureFlag::Gauntlet,
    FeatureFlag::ResonatingCrystal, FeatureFlag::Guild,     FeatureFlag::Bounties,     FeatureFlag::PvPArena,
    FeatureFlag::PvPLegends,        FeatureFlag::ForestRun, FeatureFlag::FactionTower,
};
// The text has to equal what Hero::Faction gives, because RankHeroes compares the two. With
// another word LineUp finds no heroes, and the tower is passed over.
constexpr std::pair<MatchType, std::string_view> FactionTowers[] = {
    {MatchType::FactionTowerNature, "nature"},
    {MatchType::FactionTowerFire, "fire"},
    {MatchType::FactionTowerIce, "ice"},
    {MatchType::FactionTowerElectro, "electro"},
};
// Bounds the victories of a visit in the campaign and in each climb. PlayCampaign also takes it as
// the stage id below which a victory is followed by training.
constexpr int MostStagesInAVisit = 20;

// Battles of a day in one mode.
struct Tally {
    // Looks at what follows each space, so " won lost won" adds two victories and one defeat. A
    // note may hold several battles, and all of them count. Only the start of a word is compared.
    void Count(const std::string& notes) {
        for (std::size_t at = 0; (at = notes.find(' ', at)) != std::string::npos; ++at) {
            Won += notes.compare(at, 4, " won") == 0;
            Lost += notes.compare(at, 5, " lost") == 0;
        }
    }
    // Empty without battles, which leaves the cell blank instead of showing 0:0.
    std::string Text() const { return Won + Lost > 0 ? fmt::format("{}:{}", Won, Lost) : ""; }

    int Won = 0;
    int Lost = 0;
};

// Keeps what has to last longer than a visit. A Visit holds references to local_ and player_, so
// it has to end before this object does.
class DaysRun {
public:
    // The seed goes to the player at once, and to the server's random numbers in ChangeLuck.
    explicit DaysRun(std::uint64_t seed) : seed_(seed), player_(seed) {}

    void PlayDay(int day) {
        tallies_.clear();
        millions_.clear();
        // SecondsFought runs on over the days, so the difference in the evening covers both visits
        // of this day.
        const double secondsBefore = player_.SecondsFought();
        for (const bool isMorning : {true, false}) {
            {
                // The inner block ends the visit before the clock moves on, and the next pass logs
                // in anew at the later time.
                Visit visit(local_, player_);
                // Once in a run, and ahead of Prepare, whose summons already draw from the
                // server's luck.
                if (day == 1 && isMorning) ChangeLuck(visit);
                Prepare(visit);
                PlayCampaign(visit);
                Climb(visit, MatchType::WorldTower, "fight in the world tower");
                if (!isMorning) PlayDailyModes(visit);
                visit.Repeat("enhance gear", 1);
                CollectPrizes(visit);
                // Last, so that the row shows what the day's battles and prizes have left, but
                // still within the visit, whose caches it reads.
                if (!isMorning) PrintDay(visit, day, player_.SecondsFought() - secondsBefore);
            }
            // Both passes advance the clock, so one call moves the game by a whole day.
            local_.Advance(foundation::SecondsPerDay / 2);
        }
    }

    // Zero when the run hasn't got beyond the first chapter.
    double SecondsForFirstChapter() const { return firstChapter_; }

private:
    // The server draws the same for every club that is alone; another seed is to mean other heroes, too.
    void ChangeLuck(Visit& visit) {
        // Skips as many random numbers as the seed says; seed 0 leaves the sequence as it is.
        local_.Server().As(visit->PlayerCache().PublicId(),
                           [this](server::RouteContext& context) { context.Random().discard(seed_); });
    }

    // Chores and prizes bring in what the training then spends. The purse is read after that, so
    // it shows leftovers, and a later call in the same day replaces the reading.
    void Prepare(Visit& visit) {
        DoChores(visit);
        CollectPrizes(visit);
        TrainSquad(visit);
        purse_ = DescribePurse(visit);
    }

    // How many more levels of the best hero the gold would pay that training has left over, and the experience. One of
    // them is to be short, but not always the same.
    static std::string DescribePurse(Visit& visit) {
        // The highest base level counts here, not the first in the ranking. The list must not be
        // empty, as the maximum of nothing is undefined.
        const auto best = std::ranges::max(visit->HeroCache().GetAllNotTrialHeroes(), {}, &metagame::Hero::BaseLevel);
        const std::int32_t level = best->BaseLevel();
        std::map<std::string, double> levels;
        for (const auto& price : visit->ConfigCache().HeroConfig().GetLevelUpCost(level, level + 1)) {
            const auto owned = static_cast<double>(visit->CurrenciesCache().GetCurrencyAmount(price.Type()));
            // With 900 owned and a price of 300 this gives 3.0. The lower bound of 1 keeps a price
            // of zero from dividing by zero.
            levels[price.Type()] = owned / static_cast<double>(std::max<std::int64_t>(price.Amount(), 1));
        }
        // A currency that isn't part of the price has no entry yet, and the lookup makes it 0.0.
        return fmt::format("{:.1f}:{:.1f}", levels["soft"], levels["hero-exp"]);
    }

    // False stands for a defeat as well as for a battle that couldn't take place, so the loops
    // built on it end in both cases. The tally takes in every battle noted, but the last one alone
    // decides the result.
    bool Fight(Visit& visit, MatchType mode, std::string_view action) {
        if (!LineUp(visit, mode) || !visit.Do(action)) return false;
        tallies_[mode].Count(visit.Notes());
        return visit.Notes().ends_with(" won");
    }

    // After a defeat the player looks for what would help, and tries other orders of the team.
    void PlayCampaign(Visit& visit) {
        constexpr int mostDefeats = 4;
        // A victory sets the defeats back to zero, so it takes four failures in a row to give up.
        for (int won = 0, lost = 0; won < MostStagesInAVisit && lost < mostDefeats && !isCampaignOver_;) {
            // Remembered before the battle, because a victory may change the stage in the cache,
            // and the test for the last stage needs the one that was fought.
            const std::int32_t stage = visit->PlayerCache().CampaignStageId();
            if (!Fight(visit, MatchType::Campaign, "fight in the campaign")) {
                // Only the first failure in a row brings new preparations; the later tries differ
                // by the order that LineUp draws.
                if (++lost == 1) Prepare(visit);
                continue;
            }
            ++won;
            lost = 0;
            isCampaignOver_ = stage == visit->ConfigCache().StagesConfig().CampaignStages.back().Id;
            // Zero doubles as "not yet": the first move to another chapter stores the time, and
            // later ones leave it alone.
            if (visit.Do("go on to the next chapter") && firstChapter_ == 0) firstChapter_ = player_.SecondsFought();
            // At first each victory brings a hero or levels.
            if (stage < MostStagesInAVisit) TrainSquad(visit);
        }
    }

    // The condition does all the work. The count is tested first, so no battle begins once the
    // limit is reached.
    void Climb(Visit& visit, MatchType mode, std::string_view action) {
        for (int most = MostStagesInAVisit; most > 0 && Fight(visit, mode, action); --most) {
        }
    }

    // One line-up serves the hunts for both bosses.
    void Hunt(Visit& visit) {
        if (!visit->GuildCache().HasGuild() || !LineUp(visit, MatchType::Guild)) return;
        for (const std::string boss : {"boss1", "boss2"}) {
            while (HuntBoss(player_, boss)) {
                visit.Settle();
                // The damage is read from the guild's cache, so the matches are refreshed and
                // settled before the lookup.
                player_.Follow(visit->GuildClient().RefreshGuildBossMatches());
                visit.Settle();
                const auto damage = static_cast<double>(visit->GuildCache().GetBossLastDamage(boss));
                // Keeps the best hunt of the day: 3,400,000 and then 5,600,000 become 3 and 6, and
                // 6 stays. A boss that wasn't hunted has no entry.
                millions_[boss] = std::max(millions_[boss], std::round(damage / 1e6));
            }
        }
    }

    // On to the next run, until two were lost.
    void RunThroughTheForest(Visit& visit) {
        Tally& tally = tallies_[MatchType::Shooter];
        while (tally.Lost < 2) {
            const std::int32_t next = visit->PlayerCache().ForestRunStageId();
            // A stage that already has stars ends the loop before another run begins.
            if (visit->ShooterCache().GetShooterStage(next).Stars > 0 || !RunThroughForest(player_, next)) break;
            tally.Count(visit.Settle());
        }
        visit.Do("collect the forest's prizes");
    }

    // The tracks whose last free prize was collected since the day before.
    std::vector<std::string> TakeFinishedSeasons(Visit& visit) {
        std::vector<std::string> kinds;
        for (const auto& season : visit->SeasonsCache().GetAllSeasons()) {
            // The end time tells two seasons of the same kind apart. The pair is stored only once
            // the prizes are collected, and storing succeeds once, so a season is named on a
            // single day.
            if (season->HasCollectedAllNonPremiumRewards() && finished_.emplace(season->Kind, season->EndsAt).second) {
                kinds.push_back(season->Kind);
            }
        }
        return kinds;
    }

    void PlayDailyModes(Visit& visit) {
        player_.OpenScreens();
        visit.Settle();
        Climb(visit, MatchType::Gauntlet, "fight in the gauntlet");
        // The result isn't used, so a defeat in the first challenge doesn't prevent the second.
        for (int i = 0; i < 2; ++i) Fight(visit, MatchType::PvpArena, "challenge a club in the arena");
        Fight(visit, MatchType::PvpLegends, "challenge a club in the legends");
        Hunt(visit);
        RunThroughTheForest(visit);
        for (const auto& [mode, faction] : FactionTowers) {
            while (CanClimb(player_, mode) && LineUp(visit, mode, faction)) {
                // The stage is looked up again on each turn, since a victory can open the next
                // floor. These battles bypass Fight and its tallies; the table shows floors
                // instead.
                player_.Fight(mode, *visit->FactionTowerCache().GetStageConfig(mode));
                if (!visit.Settle().ends_with(" won")) break;
            }
        }
    }

    void PrintDay(Visit& visit, int day, double seconds) {
        const auto& club = visit->PlayerCache();
        std::vector<std::string> team;
        for (const auto& hero : RankHeroes(visit)) {
            if (team.size() == 5) break;
            const std::string name = foundation::Localize("hero_name_" + hero->HeroKey());
            team.push_back(fmt::format("{} {} {}", name, base::ToText(hero->Tier()), hero->Level()));
        }
        std::vector<std::string> opened;
        for (const FeatureFlag feature : Features) {
            // Insertion succeeds the first time only, so a feature appears on the day it was first
            // seen open.
            if (visit->FeatureFlagCache().CheckStage(feature) && open_.insert(feature).second) {
                opened.emplace_back(base::ToText(feature));
            }
        }
        std::int32_t factionFloors = 0;
        for (const auto& tower : visit->FactionTowerCache().GetAllFactionTowers()) {
            // Counts the floors below the current one: towers at stages 4, 1, 1 and 3 give 3 + 0 +
            // 0 + 2 = 5.
            factionFloors += tower.StageId - 1;
        }
        const auto& stage = visit->ConfigCache().StagesConfig().GetCampaignStage(club.CampaignStageId());
        std::string gauntletText;
        if (const auto& gauntlet = visit->GauntletCache(); gauntlet.HasGauntlet()) {
            const std::string end = gauntlet.HasFinished() ? "won" : fmt::format("wave {}", gauntlet.MaxWave());
            gauntletText = fmt::format("{}: {}", gauntlet.CurrentPhase(), end);
        }
        // Sixteen cells in the order of the heading in PlayDays, with the stage's id and code
        // sharing one. A new column has to be added in both places.
        fmt::print("| {} | {} ({}) | {} | {} | {} | {} | {} | {} | {} | {} | {} | {} | {} | {:.0f} | {} | {} |\n", day,
                   club.CampaignStageId(), isCampaignOver_ ? "won" : stage.StageCode(), fmt::join(team, ", "), purse_,
                   club.WorldTowerStageId(), factionFloors, gauntletText, tallies_[MatchType::PvpArena].Text(),
                   tallies_[MatchType::PvpLegends].Text(), fmt::join(std::views::values(millions_), ", "),
                   tallies_[MatchType::Shooter].Text(), visit->ShooterCache().TotalStars(),
                   visit->PlayerEventsCache().GetAvailableEvents(visit->SafeClock().Now(), false).size(), seconds / 60,
                   fmt::join(opened, ", "), fmt::join(TakeFinishedSeasons(visit), ", "));
        // Brings the row out at once, even into a pipe, so finished days remain visible if a later
        // one throws.
        std::fflush(stdout);
    }

    const std::uint64_t seed_;
    testing::LocalGame local_;
    Player player_;
    std::map<MatchType, Tally> tallies_;
    std::map<std::string, double> millions_;  // the day's best damage to each of the guild's bosses
    std::string purse_;
    std::set<FeatureFlag> open_;
    std::set<std::pair<std::string, std::int64_t>> finished_;
    double firstChapter_ = 0;
    bool isCampaignOver_ = false;
};

}  // namespace

// One DaysRun plays all the days, since the club's progress lives in it. Counting starts at 1
// because PlayDay changes the luck on day 1. With no days, just the heading and a closing line of
// 0 minutes are printed.
void PlayDays(std::uint64_t seed, int days) {
    fmt::print(
        "| day | stage | team | spare levels, gold:experience | tower | faction floors won | gauntlet phase | "
        "arena, won:lost | legends | bosses, millions | forest, won:lost | its stars | events | "
        "minutes of battles at 1x | opened | finished "
        "|\n|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|---|\n");
    DaysRun run(seed);
    for (int day = 1; day <= days; ++day) run.PlayDay(day);
    fmt::print("\nThe battles of the first chapter took {:.0f} minutes.\n", run.SecondsForFirstChapter() / 60);
}

}  // namespace bot
