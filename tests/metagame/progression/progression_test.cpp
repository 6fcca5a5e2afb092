/*
 * Plays the modes of the game as a client does and checks that client and server come to the same
 * result, also when answers are lost, late or overtaken. Most tests shape the account with Change,
 * then fight: StartMatch, BuildPlayerMatch, Play and ReportMatch, in this order, either through
 * Fight or step by step. ExpectServerKnows closes many of them by comparing the client's view with
 * that of a new log-in. Change, BeginAnew and ExpectServerKnows replace the player, so pointers
 * and references into its caches don't outlive them.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <optional>

#include "bot/club_view.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/store/metagame_store_client.h"
#include "metagame/extra_team.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/local_game.h"
#include "metagame/progression/battles.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "metagame/progression/bounties/metagame_bounty_client.h"
#include "metagame/progression/events/metagame_player_event_client.h"
#include "metagame/progression/events/metagame_player_events_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_client.h"
#include "metagame/progression/match/metagame_match_client.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/metagame_quest_client.h"
#include "metagame/progression/quests/quests.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/shooter/metagame_shooter_client.h"
#include "metagame/progression/timer/metagame_timer_cache.h"
#include "metagame/progression/timer/metagame_timer_client.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/refresh_quests.pb.h"
#include "protocol/report_match.pb.h"
#include "protocol/routes/match.h"
#include "server/handlers/match/stage_source.h"
#include "server/route_context.h"
#include "server/typed_config.h"

namespace {

using battle::MatchType;
using metagame::MetagameProvider;
using metagame::Quest;
using testing::LocalGame;

class Progression : public testing::Test {
protected:
    void SetUp() override { player_ = LogIn(); }

    // Always the same name, and so the same account. EXPECT is used because ASSERT can't leave a
    // function that returns a value.
    std::unique_ptr<metagame::HeadlessPlayer> LogIn() {
        auto player = game_.LogIn();
        // The game asks for more after the log-in.
        EXPECT_TRUE(game_.Settle(*player));
        return player;
    }
    MetagameProvider& Provider() { return player_->Provider(); }
    // Changes what the server knows, and begins the game anew.
    void Change(const std::function<void(server::RouteContext&)>& change) {
        // Server() first waits for what is in flight, so the change comes on top of all that the
        // client has asked for so far.
        game_.Server().As(Provider().PlayerCache().PublicId(), change);
        BeginAnew();
    }
    void BeginAnew() {
        // Without this, the new player would log in while the old one still held the account,
        // since an assignment destroys the old value last.
        player_.reset();
        player_ = LogIn();
    }

    // What the game shows now is what it is told when it begins anew.
    void ExpectServerKnows() {
        // Has to be taken before BeginAnew, which destroys the provider it is made from. A
        // difference comes back as text, so a failure says what differs.
        const bot::ClubView shown(Provider());
        BeginAnew();
        EXPECT_EQ(bot::ClubView::FindDifference(shown, bot::ClubView(Provider())), std::nullopt);
    }

    // Plays the player's next battle of a mode and reports it.
    metagame::MatchResult Fight(MatchType mode, const metagame::MetagameStagesConfig::StageConfig& stage) {
        // The server has to know of the battle before it can be reported. Play runs the whole
        // battle between two frames, so no game time passes during it.
        EXPECT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(mode, 0)));
        const auto match = metagame::BuildPlayerMatch(Provider(), mode, 0, stage);
        const auto result = game_.Wait(Provider().MatchClient().ReportMatch(testing::Play(*match), &stage));
        EXPECT_TRUE(result) << result.Error.Message;
        // The verdict is there.
        game_.Until([&, frames = 200]() mutable { return --frames < 0; });
        EXPECT_TRUE(player_->IsLoggedIn());
        return result.Data;
    }
    metagame::MatchResult Fight(MatchType mode) {
        // Takes the stage that the player has reached, so calling this again after a win fights
        // the next one.
        const auto* stage =
            Provider().ConfigCache().StagesConfig().GetStageConfig(mode, Provider().PlayerCache().GetStageId(mode));
        return Fight(mode, *stage);
    }

    // Declared before the player and therefore destroyed after it: the client goes first, then the
    // server.
    LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_;
};

TEST_F(Progression, ANewPlayerFightsTheFirstStagesOfTheCampaign) {
    for (std::int32_t stage = 1; stage <= 2; ++stage) {
        SCOPED_TRACE(stage);
        const metagame::MatchResult result = Fight(MatchType::Campaign);
        EXPECT_TRUE(result.Won);
        EXPECT_FALSE(result.Rewards.empty());
        // The id names the stage to fight next: winning stage 1 leads to 2, and winning stage 2
        // leads to 3.
        EXPECT_EQ(Provider().PlayerCache().CampaignStageId(), stage + 1);
        ExpectServerKnows();
    }
}

TEST_F(Progression, ABattleWhoseAnswerIsLostCountsOnce) {
    // The server counts the battle, but the client doesn't hear of it and has to ask again. If the
    // second report counted as well, the stage would go from 1 to 3 and the wait for 2 would fail.
    game_.Server().Inject("metagame.matchHandler.reportMatch", {.Kind = server::FaultKind::DropAnswer, .Times = 1});
    EXPECT_TRUE(Fight(MatchType::Campaign).Won);
    ASSERT_TRUE(game_.Settle(*player_));
    ASSERT_TRUE(game_.Until([&] { return Provider().PlayerCache().CampaignStageId() == 2; }));
    // Nobody waits for a verdict that was lost, too.
    bool hasLoggedInAgain = false;
    const auto loggedIn = player_->LoggedIn.Subscribe([&] { hasLoggedInAgain = true; });
    // Time in which a client that still waited for the verdict could give up and log in again.
    game_.Advance(9);
    ASSERT_TRUE(game_.Settle(*player_));
    EXPECT_FALSE(hasLoggedInAgain);
    ExpectServerKnows();
}

// A player who has come far, with heroes to match.
void ComeFar(server::RouteContext& context) {
    // Far enough for the modes used below. The test of refused battles shows the tower of fire
    // still closed at stage 56 and the world tower at 13.
    context.Player().set_campaignstageid(61);
    context.Player().set_exp(100);
    for (protos::DataInventoryHero& hero : *context.State().mutable_heroes()) hero.set_baselevel(100);
    // The three modes get the heroes of the campaign; only the key, by which a mode finds its
    // deck, is different.
    const protos::DataDeck campaign = context.State().datadecks(0);
    for (const char* mode : {"worldTower", "gauntlet", "factionTowerFire"}) {
        protos::DataDeck& deck = *context.State().add_datadecks();
        deck = campaign;
        deck.set_deckkey(mode);
    }
}

TEST_F(Progression, EveryModeAdvancesAndTheServerFollows) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        // The tower of fire takes heroes of fire alone.
        auto& decks = *context.State().mutable_datadecks();
        // Finds the deck that ComeFar has just added, so ComeFar has to run first: the result is
        // used without asking whether there is one.
        protos::DataDeck& deck = *std::ranges::find(decks, "factionTowerFire", &protos::DataDeck::deckkey);
        deck.clear_heroids();
        for (const char* id : {"hero_fir_draco", "hero_fir_flamesphere", "hero_fir_meteorite"}) {
            protos::DataInventoryHero& hero = *context.State().add_heroes();
            // The kind's id also serves as the hero's own, which works as long as the club has no
            // other hero with that id.
            hero.set_id(id);
            hero.set_iteminfoid(id);
            hero.set_tier(protos::E);
            hero.set_baselevel(100);
            deck.add_heroids(id);
        }
    });
    EXPECT_TRUE(Fight(MatchType::WorldTower).Won);
    EXPECT_TRUE(
        Fight(MatchType::FactionTowerFire, *Provider().FactionTowerCache().GetStageConfig(MatchType::FactionTowerFire))
            .Won);
    ExpectServerKnows();

    ASSERT_TRUE(Provider().GauntletCache().HasGauntlet());
    const auto stage = Provider().GauntletCache().GenerateStageConfig();
    const metagame::MatchResult result = Fight(MatchType::Gauntlet, stage);
    // After a win the sixth wave is next, otherwise the one after the index reported: 2 leads to
    // 3. The lower bound covers a negative index, so -1 counts like 0 and leads to 1.
    EXPECT_EQ(Provider().GauntletCache().CurrentWave(), result.Won ? 6 : std::max(0, result.WaveIndex) + 1);
    ExpectServerKnows();
}

// A faction has four heroes, and most of them stop growing early.
TEST_F(Progression, TheTopOfAFactionsTowerFallsToAllThatTheFactionHas) {
    constexpr MatchType towers[] = {MatchType::FactionTowerNature, MatchType::FactionTowerFire,
                                    MatchType::FactionTowerIce, MatchType::FactionTowerElectro};
    Change([&](server::RouteContext& context) {
        const auto& config = server::Config<metagame::MetagameHeroConfig>(context);
        for (const MatchType tower : towers) {
            protos::DataDeck& deck = *context.State().add_datadecks();
            deck.set_deckkey(std::string(metagame::GetDeckKey(tower)));
            for (const auto* kind : config.GetCollectableHeroes({context.Now(), 300, 0})) {
                if (kind->Metadata.Faction != metagame::Factions::GetFactionNameForMatchType(tower)) continue;
                // Raises each hero as far as its rarity allows, to the last tier and the highest
                // level of that tier.
                const metagame::TierType tier = config.GetRarityConfig(kind->Metadata.Rarity)->LastTier;
                protos::DataInventoryHero& hero = *context.State().add_heroes();
                hero.set_id(kind->Id);
                hero.set_iteminfoid(kind->Id);
                // The cast relies on both enums giving the same number to the same tier.
                hero.set_tier(static_cast<protos::TierType>(tier));
                hero.set_baselevel(config.GetMaxLevel(tier, kind->Metadata.Faction));
                deck.add_heroids(kind->Id);
            }
        }
    });
    for (const MatchType tower : towers) {
        const auto& floors = Provider().ConfigCache().StagesConfig().FactionTowerStages;
        // Builds the battle directly, without StartMatch, so neither the player's progress nor the
        // days on which a tower is closed play a part. Only the strength of the full faction is
        // tested.
        const auto match = metagame::BuildPlayerMatch(Provider(), tower, 0, floors.back());
        EXPECT_TRUE(testing::Play(*match).Score.Won) << base::ToText(tower);
    }
}

// They win what the player's own hero can't win alone.
TEST_F(Progression, LentHeroesFightTheirLastBattleToItsEnd) {
    Change([](server::RouteContext& context) {
        context.Player().set_campaignstageid(15);
        protos::DataDeck& deck = *context.State().mutable_datadecks(0);
        // Leaves the player's first hero and the four guests, five heroes in all.
        deck.clear_heroids();
        deck.add_heroids(context.State().heroes(0).id());
        for (const char* id : {"hero_fir_draco", "hero_nat_fairy", "hero_ele_bard", "hero_ice_frostbrow"}) {
            protos::DataInventoryHero& guest = *context.State().add_heroes();
            guest.set_id(id);
            guest.set_iteminfoid(id);
            guest.set_tier(protos::E);
            guest.set_baselevel(100);
            guest.set_expiresat(context.Now() + 60);
            deck.add_heroids(id);
        }
    });
    const auto& stages = Provider().ConfigCache().StagesConfig();
    ASSERT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Campaign, 0)));
    const auto* stage = stages.GetStageConfig(MatchType::Campaign, 15);
    // Built while the guests are still there. The clock then moves 90 seconds, 30 more than the
    // guests had left, and the battle is fought and reported with them all the same.
    const auto match = metagame::BuildPlayerMatch(Provider(), MatchType::Campaign, 0, *stage);
    game_.Advance(90);
    ASSERT_TRUE(game_.Settle(*player_));
    const auto result = game_.Wait(Provider().MatchClient().ReportMatch(testing::Play(*match), stage));
    ASSERT_TRUE(result) << result.Error.Message;
    EXPECT_TRUE(result.Data.Won);

    bool hasLoggedInAgain = false;  // as it does when the server has judged otherwise
    const auto loggedIn = player_->LoggedIn.Subscribe([&] { hasLoggedInAgain = true; });
    // The win has led to the next stage, and the guests are gone. Losing this battle shows that
    // the own hero really fights alone.
    EXPECT_FALSE(Fight(MatchType::Campaign).Won);
    ASSERT_TRUE(game_.Settle(*player_));
    // The client and the server agree on the defeat, so nothing forces a new log-in.
    EXPECT_FALSE(hasLoggedInAgain);
    ExpectServerKnows();
}

TEST_F(Progression, MomentsThatAreYetToComeCountAsNow) {
    // Puts the moments below thirty days ahead, as a clock that ran fast would have left them.
    // Taken at their word, they would stop idle rewards and refreshes for a month.
    const std::int64_t later = 30 * foundation::SecondsPerDay;
    Change([&](server::RouteContext& context) {
        protos::AuthenticatePayload& state = context.State();
        state.mutable_datatimer()->set_lastcollect(context.Now() + later);
        state.mutable_datatimer()->set_lastrefresh(context.Now() + later);
        for (protos::DataQuest& quest : *state.mutable_dataquests()) quest.set_unixenddate(quest.unixenddate() + later);
        state.mutable_datafactionsummon()->set_unixrefreshat(context.Now() + later);
    });
    // Where a quest or refresh that is set today would end: the next midnight, not the one thirty
    // days later.
    const std::int64_t tomorrow = Provider().SafeClock().SameDayMidnight() + foundation::SecondsPerDay;
    EXPECT_EQ(Provider().QuestCache().GetQuestById(metagame::Quests::Daily)->UnixEndDate, tomorrow);
    EXPECT_EQ(Provider().FactionSummonCache().UnixRefreshAt(), tomorrow);
    game_.Advance(600);
    // The last collection counts as made at the log-in, so ten minutes bring ten minutes of
    // rewards. The margin of 10 seconds covers the frames that ran besides.
    EXPECT_NEAR(Provider().TimerCache().GetRewardsTime(), 600, 10);
}

TEST_F(Progression, ALentHeroWhoseTimeEndsDuringABattleFightsToItsEnd) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        protos::DataInventoryHero& hero = *context.State().add_heroes();
        // Copies a hero of the player's, which overwrites everything, so the id and the end of its
        // time have to be set afterwards.
        hero = context.State().heroes(0);
        hero.set_id("lent");
        hero.set_expiresat(context.Now() + 60);
        // The lent hero fights alone, so the win depends on it.
        context.State().mutable_datadecks(0)->clear_heroids();
        context.State().mutable_datadecks(0)->add_heroids("lent");
        // Comes after ComeFar, which has set the stage to 61.
        context.Player().set_campaignstageid(3);
    });
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 3);
    ASSERT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Campaign, 0)));
    const metagame::MatchReport report =
        testing::Play(*metagame::BuildPlayerMatch(Provider(), MatchType::Campaign, 0, *stage));
    ASSERT_TRUE(report.Score.Won);
    // One second more than the hero had left. The battle was played before that, and its report
    // still has to count.
    game_.Advance(61);
    ASSERT_TRUE(game_.Settle(*player_));
    EXPECT_TRUE(game_.Wait(Provider().MatchClient().ReportMatch(report, stage)).Data.Won);
    ASSERT_TRUE(game_.Settle(*player_));
    ExpectServerKnows();
    EXPECT_EQ(Provider().PlayerCache().CampaignStageId(), 4);
    // Looks into the server's own state: the battle could be ended with the hero, but the club
    // doesn't keep it.
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        EXPECT_EQ(std::ranges::count(context.State().heroes(), "lent", &protos::DataInventoryHero::id), 0);
    });
}

// Three battles in a row, in a mode that otherwise has none.
metagame::MetagameStagesConfig::StageConfig GetRow(const metagame::MetagameStagesConfig& stages) {
    // A copy of the first stage, so the config itself stays as it is.
    auto row = *stages.GetStageConfig(MatchType::Campaign, 1);
    row.NumberOfMatches = 3;
    return row;
}
// Made before main, and so in place for each test of this program. It gives the server the same
// row that the test takes from GetRow for the client, whatever stage number is asked for.
const server::StageSource threeInARow(MatchType::Sandbox, [](server::RouteContext& context, std::int32_t) {
    return GetRow(server::Config<metagame::MetagameStagesConfig>(context));
});

TEST_F(Progression, AStageOfSeveralBattlesIsWonWithTheLast) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        // Each battle of the row has its own team, under the index 0, 1 or 2.
        for (std::int32_t match = 0; match < 3; ++match) testing::AddTeam(context, "sandbox", match);
    });
    const auto stage = GetRow(Provider().ConfigCache().StagesConfig());
    const std::int64_t soft = Provider().CurrenciesCache().Soft();
    // These are the answers expected to the question which battle comes next: 1 after battle 0, 2
    // after battle 1, and -1 for none after battle 2. The index of the battle to fight follows
    // from them.
    for (const std::int32_t next : {1, 2, -1}) {
        const std::int32_t index = next < 0 ? 2 : next - 1;
        SCOPED_TRACE(index);
        ASSERT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Sandbox, index)));
        const auto match = metagame::BuildPlayerMatch(Provider(), MatchType::Sandbox, index, stage);
        // Still the amount from before the row, also when the last battle is about to be reported.
        EXPECT_EQ(Provider().CurrenciesCache().Soft(), soft);
        const auto result = game_.Wait(Provider().MatchClient().ReportMatch(testing::Play(*match), &stage));
        ASSERT_TRUE(result) << result.Error.Message;
        EXPECT_EQ(result.Data.GetNextMatchIndex(), next);
        // Rewards stay empty while another battle follows and come with the last one.
        EXPECT_EQ(result.Data.Rewards.empty(), next > 0);
    }
    EXPECT_GT(Provider().CurrenciesCache().Soft(), soft);
    ExpectServerKnows();
}

TEST_F(Progression, AnOpponentBringsATeamToEachBattle) {
    auto stage = *Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 1);
    stage.OpponentInfo = metagame::Club("Others", 0);
    // One team is added to this copy of the stage, and two battles are built from it. Each of them
    // has to meet exactly one hero.
    stage.OpponentHeroesPerMatch.emplace_back().push_back(
        {.Id = "hero_nat_archer", .Tier = metagame::TierType::C, .Level = 1, .IsResonated = false, .Gears = {}});
    for (const std::int32_t index : {0, 1}) {
        const auto match = metagame::BuildPlayerMatch(Provider(), MatchType::PvpLegends, index, stage);
        EXPECT_EQ(match->VisitorHeroes->size(), 1u) << index;
    }
}

TEST_F(Progression, BattlesThatNoScreenOffersAreRefused) {
    const struct {
        MatchType Mode;
        std::int32_t Index;
        std::int32_t CampaignStageId;
    } cases[] = {{MatchType::Sandbox, 1, 61},           // the first of the row wasn't fought
                 {MatchType::FactionTowerIce, 0, 61},   // closed on Tuesdays
                 {MatchType::FactionTowerFire, 0, 56},  // not reached yet
                 {MatchType::WorldTower, 0, 13}};
    // Stage 61 is far enough for the first two modes, so something else has to refuse them. The
    // closed tower also depends on the weekday at which the game's clock starts.
    for (const auto& test : cases) {
        Change([&](server::RouteContext& context) { context.Player().set_campaignstageid(test.CampaignStageId); });
        EXPECT_FALSE(game_.Wait(Provider().MatchClient().StartMatch(test.Mode, test.Index))) << base::ToText(test.Mode);
    }
}

TEST_F(Progression, AGameThatReportsABetterResultGainsNothing) {
    // Two beginners against the second chapter's last stage.
    Change([](server::RouteContext& context) { context.Player().set_campaignstageid(20); });
    const std::int64_t soft = Provider().CurrenciesCache().Soft();
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 20);
    EXPECT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Campaign, 0)));
    metagame::MatchReport report =
        testing::Play(*metagame::BuildPlayerMatch(Provider(), MatchType::Campaign, 0, *stage));
    // The rest of the test would say nothing if the two had won after all.
    ASSERT_FALSE(report.Score.Won);
    // Only this is changed. The rest of the report still tells of the lost battle.
    report.Score.Won = true;
    bool hasLoggedInAgain = false;
    const auto loggedIn = player_->LoggedIn.Subscribe([&] { hasLoggedInAgain = true; });
    // The answer is left aside, because the server's judgement shows in the log-in that it forces
    // on the client.
    game_.Wait(Provider().MatchClient().ReportMatch(report, stage));
    ASSERT_TRUE(game_.Until([&] { return hasLoggedInAgain; }));
    EXPECT_EQ(Provider().PlayerCache().CampaignStageId(), 20);
    EXPECT_EQ(Provider().CurrenciesCache().Soft(), soft);
}

TEST_F(Progression, ASkippedBattleEndsAsTheServerSaysAndNotAsAnEarlierOne) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        context.Player().set_campaignstageid(3);
    });
    // A verdict that comes when nobody waits for one.
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        protos::ReportMatchResponse verdict;
        verdict.set_ismatchvalid(true);
        verdict.mutable_datamatchresult()->set_matchtype(static_cast<std::uint64_t>(MatchType::Campaign));
        // Sends a valid verdict on a campaign battle although none has been reported. A client
        // that kept it for later would take it for the verdict on the battle below.
        context.Push<routes::MatchResult>(context.PlayerId(), verdict);
    });
    // Lets the verdict arrive before the battle begins.
    game_.Until([&, frames = 100]() mutable { return --frames < 0; });

    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 3);
    EXPECT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Campaign, 0)));
    const auto match = metagame::BuildPlayerMatch(Provider(), MatchType::Campaign, 0, *stage);
    // No battle is played here. The report carries just the seed and the hash of the match and
    // leaves the score as it is, so the win, the rewards and the next stage have to come from the
    // server.
    metagame::MatchReport report;
    report.IsSkipped = true;
    report.MatchType = MatchType::Campaign;
    report.Seed = match->Seed;
    report.EngineHash = *match->EngineHash;
    const auto result = game_.Wait(Provider().MatchClient().ReportMatch(report, stage));
    EXPECT_TRUE(result.Data.Won);
    EXPECT_FALSE(result.Data.Rewards.empty());
    EXPECT_EQ(Provider().PlayerCache().CampaignStageId(), 4);
    ExpectServerKnows();
}

TEST_F(Progression, WhatIsDoneBeforeIdleRewardsArriveIsNotForgotten) {
    Change([](server::RouteContext& context) {
        context.Player().set_campaignstageid(15);
        // Enough of each currency the player has to pay for the exchange and the fast rewards.
        for (protos::DataCurrency& currency : *context.State().mutable_datacurrencies()) currency.set_amount(5000);
    });
    // An hour in which idle rewards gather, so that there is something to collect.
    game_.Advance(3600);
    ASSERT_TRUE(game_.Settle(*player_));
    auto& timer = Provider().TimerClient();
    for (const bool isFast : {false, true}) {
        SCOPED_TRACE(isFast);
        // Holds back one request, which is the collecting that comes next. The exchange below is
        // then made while those rewards are still on their way.
        game_.Server().Inject("*", {.Kind = server::FaultKind::Delay, .Times = 1, .Milliseconds = 100});
        const auto collecting = isFast ? timer.CollectFastRewards() : timer.CollectRewards();
        // Nobody waits for this one. When the rewards arrive, they must not put the currencies
        // back to what they were before it.
        Provider().StoreClient().ExchangeItem("currency_pvp_arena_ticket", 1, {}, {});
        EXPECT_TRUE(game_.Wait(collecting));
        ASSERT_TRUE(game_.Settle(*player_));
    }
    ExpectServerKnows();
}

TEST_F(Progression, AVerdictThatALogInOvertakesCountsOnce) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        context.Player().set_campaignstageid(3);
    });
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Campaign, 3);
    ASSERT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Campaign, 0)));
    metagame::MatchReport report =
        testing::Play(*metagame::BuildPlayerMatch(Provider(), MatchType::Campaign, 0, *stage));
    // Leaves the outcome to the server, as with a skipped battle, so the client depends on its
    // verdict.
    report.IsSkipped = true;
    // The verdict comes, but the connection is lost before the answer does.
    game_.Server().Inject("metagame.matchHandler.reportMatch",
                          {.Kind = server::FaultKind::Delay, .Times = 1, .Milliseconds = 60'000});
    // Not awaited yet: the answer is held back for a minute, and the connection is to be lost
    // before that.
    const auto reporting = Provider().MatchClient().ReportMatch(report, stage);
    std::int32_t reached = 3;
    ASSERT_TRUE(game_.Until([&] {
        // Asks the server itself, which has counted the battle while the client still waits. Stage
        // 4 is the sign that the report was handled.
        game_.Server().As(Provider().PlayerCache().PublicId(),
                          [&](server::RouteContext& context) { reached = context.Player().campaignstageid(); });
        return reached == 4;
    }));
    // Gives the verdict time to reach the client before the connection goes.
    game_.Until([&, frames = 200]() mutable { return --frames < 0; });
    game_.Server().DropConnections();

    // The task has to end well even though its own answer never came over the old connection. Its
    // rewards are handed out once, which the comparison at the end confirms.
    const auto result = game_.Wait(reporting);
    EXPECT_TRUE(result.Data.Won);
    EXPECT_FALSE(result.Data.Rewards.empty());
    ASSERT_TRUE(game_.Settle(*player_));
    ExpectServerKnows();
}

TEST_F(Progression, AnEventBringsItsQuest) {
    game_.Advance(86400 + 100);
    ASSERT_TRUE(game_.Settle(*player_));
    // Goes to two seconds before the second day is over, however many frames have run so far. If
    // 86500 seconds had passed since the founding, 172800 - 2 - 86500 = 86298 would be left.
    game_.Advance(Provider().PlayerCache().CreatedAt() + 2 * 86400 - 2 - Provider().SafeClock().Now());
    ASSERT_TRUE(game_.Settle(*player_));
    // Two days after the club was founded, and before the game asks for events again.
    game_.Advance(4);
    // The quest is there for those who know of the event.
    ASSERT_TRUE(game_.Wait(Provider().QuestClient().RefreshQuests()));
    // Refreshing the quests isn't enough, because the player doesn't have the event yet. Asking
    // for the events creates it, and the quest follows.
    EXPECT_FALSE(Provider().QuestCache().HasQuestId("quest_exploration_1"));
    ASSERT_TRUE(game_.Wait(Provider().PlayerEventClient().GetAndCreateEvents()));
    EXPECT_TRUE(game_.Until([&] { return Provider().QuestCache().HasQuestId("quest_exploration_1"); }));
}

TEST_F(Progression, AnEventThatBeginsWithTheLogInBringsItsQuestToo) {
    Change([](server::RouteContext& context) {
        protos::DataPlayerEvent& event = *context.State().add_dataplayerevents();
        event.set_id("just opened");
        event.set_eventkind("quest_exploration_1");
        // Not open yet when the state is changed, but a second later, about the time of the log-in
        // that Change makes.
        event.set_eventstart(context.Now() + 1);
        event.set_eventend(context.Now() + 86400);
    });
    // The test asks for nothing itself, so the client has to notice the event and fetch the quest
    // on its own.
    game_.Advance(40);
    EXPECT_TRUE(game_.Until([&] { return Provider().QuestCache().HasQuestId("quest_exploration_1"); }));
}

TEST_F(Progression, AMissionThatAsksForSomethingElseByNowBeginsAnew) {
    Change([](server::RouteContext& context) {
        for (protos::DataQuest& quest : *context.State().mutable_dataquests()) {
            for (protos::DataQuestMission& mission : *quest.mutable_missions()) {
                // Turns this one mission into an older form of itself, with another aim and some
                // progress towards it.
                if (mission.missionid() != "bootcamp_1_2") continue;
                mission.set_name("reach_hero_level");
                mission.set_stepid("reach_hero_level");
                mission.set_progress(17);
            }
        }
    });
    const metagame::QuestPtr bootcamp = Provider().QuestCache().GetQuestById("quest_bootcamp");
    // A reference into the quest, which the pointer above keeps while the checks run.
    const auto& mission = bootcamp->GetMissionById("bootcamp_1_2");
    EXPECT_EQ(mission.Name, "level_up_hero");
    EXPECT_EQ(mission.StepId, "level_up_hero");
    // The 17 was counted towards another aim and can't be carried over.
    EXPECT_EQ(mission.Progress, 0);
}

// It kept them where it also answers with the present ones.
TEST_F(Progression, AQuestThatOnlyAWrongClockEndedOnAnEarlierServerGoesOn) {
    Change([](server::RouteContext& context) {
        for (protos::DataQuest& quest : *context.State().mutable_dataquests()) {
            if (quest.questid() != metagame::Quests::Daily) continue;
            // Puts a copy of the running daily quest among the ended ones, with more progress than
            // the present one. Its end is copied too and still lies ahead, so the quest isn't
            // really over.
            protos::DataQuest& ended = *context.Own<protos::RefreshQuestsResponse>().add_dataquests();
            ended = quest;
            ended.set_prizeprogress(3);
        }
    });
    // Change has already logged in once. The second time shows that the progress was put back for
    // good.
    BeginAnew();
    EXPECT_EQ(Provider().QuestCache().GetQuestById(metagame::Quests::Daily)->PrizeProgress, 3);
}

TEST_F(Progression, AHeroOnTrialWearsWhatTheServerKnows) {
    Change(ComeFar);
    game_.Advance(1);
    const auto* trial = Provider().PlayerEventsCache().TryGetPlayerEventByKind("trial_hero");
    ASSERT_TRUE(trial);
    // The client hands out the hero at once, by its own reckoning, and the server does the same on
    // its side. The comparison below finds out whether both gave it the same things.
    ASSERT_TRUE(Provider().PlayerEventClient().CollectPlayerEventRewards(*trial, {}, {}));
    ASSERT_TRUE(game_.Settle(*player_));
    const bot::ClubView shown(Provider());
    BeginAnew();
    ASSERT_TRUE(game_.Settle(*player_));
    EXPECT_EQ(bot::ClubView::FindDifference(shown, bot::ClubView(Provider())), std::nullopt);
}

TEST_F(Progression, WhatIsCollectedIsThereAtOnceAndOnTheServer) {
    Change(ComeFar);
    // Runs an action that has to call one of the two callbacks in the end. The outcome is empty
    // until then, an empty text after a success, and otherwise holds the code, so that a failure
    // shows it. ExpectServerKnows then replaces the player, so the actions ask Provider() anew for
    // what they need.
    const auto attempt = [&](const char* name, const auto& action) {
        SCOPED_TRACE(name);
        std::optional<std::string> outcome;
        action(metagame::Unguarded([&] { outcome = ""; }),
               metagame::Unguarded([&](const std::string& code) { outcome = "failed: " + code; }));
        ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
        EXPECT_EQ(*outcome, "");
        ExpectServerKnows();
    };
    // The campaign so far has completed missions.
    attempt("missions", [&](auto success, auto failure) {
        const auto [output, missions] =
            Provider().QuestClient().CollectQuestMissions("quest_campaign", "campaign_stage", false, success, failure);
        EXPECT_EQ(missions.size(), 1u);
        EXPECT_FALSE(output.Delivered.empty());
    });
    for (int i = 0; i < 5; ++i) Fight(MatchType::WorldTower);
    attempt("bounty", [&](auto success, auto failure) {
        for (const auto& slot : Provider().BountyCache().GetSoloSlots()) {
            const metagame::HeroList heroes = Provider().HeroCache().GetAllHeroes();
            const auto amount = static_cast<std::size_t>(slot.PlayerHeroSlotsAmount);
            // Sends the first heroes of the list, as many as the slot has room for but no more
            // than there are.
            const metagame::HeroList sent(
                heroes.begin(), heroes.begin() + static_cast<std::ptrdiff_t>(std::min(amount, heroes.size())));
            // Passes over slots that ask for more heroes than the club has or for other ones.
            if (sent.size() < amount || !slot.FulfillAllRequirements(sent)) continue;
            return Provider().BountyClient().DispatchHeroes(slot.SlotID, sent, success, failure);
        }
        // No slot was suitable. Without this call nothing would set the outcome, and the attempt
        // would fail after waiting a full minute.
        success();
    });
    // Nine hours, in which the bounty ends and idle rewards gather for the collections below.
    game_.Advance(9 * 3600);
    BeginAnew();
    attempt("bounty's rewards", [&](auto success, auto failure) {
        std::vector<std::string> slots;
        for (const auto& slot : Provider().BountyCache().GetSoloSlots()) {
            // A slot with heroes in it is one that was sent out before.
            if (!slot.HeroIDs.empty()) slots.push_back(slot.SlotID);
        }
        // Success isn't passed on here, because the attempt is to end with the answer to
        // GetBounties and not with this one.
        EXPECT_FALSE(Provider().BountyClient().CollectRewards(slots, {}, failure).Delivered.empty());
        // The place of a bounty from before the last refresh is free for another one.
        EXPECT_TRUE(Provider().BountyCache().ShouldRefresh());
        Provider().BountyClient().GetBounties(success, failure);
    });
    const auto rewards = game_.Wait(Provider().TimerClient().CollectRewards());
    ASSERT_TRUE(rewards) << rewards.Error.Message;
    EXPECT_FALSE(rewards.Data.Delivered.empty());
    const auto fastRewards = game_.Wait(Provider().TimerClient().CollectFastRewards());
    ASSERT_TRUE(fastRewards) << fastRewards.Error.Message;
    EXPECT_FALSE(fastRewards.Data.Delivered.empty());
    ExpectServerKnows();
}

TEST_F(Progression, AnEventLendsAHero) {
    Change(ComeFar);
    game_.Advance(60);
    BeginAnew();
    const auto* event = Provider().PlayerEventsCache().TryGetPlayerEventByKind("trial_hero");
    ASSERT_NE(event, nullptr);
    std::optional<std::string> outcome;
    // The goods are returned at once, while the callbacks tell later what the server made of it.
    const auto output = Provider().PlayerEventClient().CollectPlayerEventRewards(
        *event, metagame::Unguarded([&] { outcome = ""; }),
        metagame::Unguarded([&](const std::string& code) { outcome = "failed: " + code; }));
    ASSERT_TRUE(output);
    EXPECT_EQ(output->Delivered.size(), 1u);
    // No frame has run since the first call, so the client refuses the second one by itself,
    // without waiting for the server.
    EXPECT_FALSE(Provider().PlayerEventClient().CollectPlayerEventRewards(*event, {}, {}));
    ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
    EXPECT_EQ(*outcome, "");
    ExpectServerKnows();
    // The two heroes of a new club and the lent one, counted after a new log-in.
    EXPECT_EQ(Provider().HeroCache().Count(), 3u);
}

TEST_F(Progression, AShooterRunEarnsStars) {
    Change([](server::RouteContext& context) {
        ComeFar(context);
        context.Player().set_shooterstageid(6);
    });
    // The stage is chosen before the match starts, as StartMatch only gets the mode and an index.
    EXPECT_TRUE(game_.Wait(Provider().ShooterClient().SetPlayingShooterStage(6)));
    EXPECT_TRUE(game_.Wait(Provider().MatchClient().StartMatch(MatchType::Shooter, 0)));
    // No run is played: the report is filled in by hand, with a win and a number of heroes high
    // enough for all three stars expected below.
    metagame::MatchReport report;
    report.MatchType = MatchType::Shooter;
    report.EngineHash = metagame::MetagameMatchBuilder::Hash();
    report.Score.Won = true;
    report.Score.HeroesCount = 1000;
    const auto* stage = Provider().ConfigCache().StagesConfig().GetStageConfig(MatchType::Shooter, 6);
    EXPECT_TRUE(game_.Wait(Provider().MatchClient().ReportMatch(report, stage)));
    EXPECT_EQ(Provider().ShooterCache().TotalStars(), 3);
    EXPECT_EQ(Provider().PlayerCache().ShooterStageId(), 7);
    std::optional<std::string> outcome;
    // The stars just earned are what makes this collection possible, so it comes after the report.
    Provider().ShooterClient().CollectStarRewards(
        metagame::Unguarded([&] { outcome = ""; }),
        metagame::Unguarded([&](const std::string& code) { outcome = "failed: " + code; }));
    ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
    EXPECT_EQ(*outcome, "");
    ExpectServerKnows();
}

}  // namespace
