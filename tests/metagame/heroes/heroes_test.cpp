/*
 * Plays the hero side of the game with a real client against a server in the same process. The
 * client shows the outcome of an action before the server has answered, so the tests write down
 * what the screens can see, log in anew and compare that with what the server sends. The fixture
 * prepares a club on the server and logs in again to load it; a test that changes the server's
 * state later has to do the same if the client is to know. Logging in replaces the player, so
 * references into its caches don't outlive a comparison.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <optional>
#include <set>
#include <string>

#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/currencies/metagame_currencies_config.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/gear/metagame_gear_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_client.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "metagame/heroes/resonation/metagame_resonation_client.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_client.h"
#include "metagame/heroes/summon/metagame_player_summon_cache.h"
#include "metagame/heroes/summon/metagame_player_summon_client.h"
#include "metagame/heroes/summon/summon_result.h"
#include "metagame/local_game.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_cache.h"
#include "metagame/social/mailbox/metagame_mailbox_client.h"
#include "protocol/authenticate_payload.pb.h"
#include "server/handlers/mailbox/mail.h"

namespace {

using metagame::FailureCallback;
using metagame::MetagameProvider;
using metagame::Reward;
using metagame::SuccessCallback;
using Strings = std::vector<std::string>;

// What the screens can see of the heroes, a line each.
std::multiset<std::string> Look(MetagameProvider& provider) {
    // A multiset keeps lines that occur twice, so that two snapshots differ if something has been
    // doubled. The order in which the caches list things plays no part.
    std::multiset<std::string> lines;
    for (const auto& hero : provider.HeroCache().GetAllHeroes()) {
        std::string line = fmt::format("{} {} tier {} level {}/{} power {} new {} ascends {} resonated {} wears",
                                       hero->Id(), hero->HeroKey(), hero->TierNum(), hero->BaseLevel(), hero->Level(),
                                       hero->Power(), hero->IsNew(), hero->CanAscend(), hero->IsResonated());
        // An empty gear place is written as a dash, so that a piece in the wrong place changes the
        // line.
        for (const auto& gear : hero->Gears().GearsList()) line += gear ? " " + gear->Id() : " -";
        lines.insert(line);
    }
    for (const auto& gear : provider.GearCache().GetGears()) {
        lines.insert(fmt::format("{} × {} {} exp {}", gear->Amount(), gear->Id(), gear->GearKey(), gear->Exp()));
    }
    // A currency at zero is left out, so that one spent to the last coin looks the same as one
    // that isn't listed.
    for (const auto& currency : provider.CurrenciesCache().GetAllCurrencies()) {
        if (currency.Amount() != 0) lines.insert(fmt::format("{} {}", currency.Type(), currency.Amount()));
    }
    for (const std::string key : {"campaign", "worldTower", "pvplegends"}) {
        for (int team = 0; team < 3; ++team)
            lines.insert(
                fmt::format("{} {} {}", key, team, fmt::join(provider.DeckCache().GetDeck(key, team).HeroIds, " ")));
    }
    for (const auto& [key, portrait] : provider.PortraitCache().GetAllPortraits()) {
        lines.insert(fmt::format("portrait {} seen {} read {} tier {} collected {}", key, portrait.SeenHero,
                                 portrait.SeenStory, static_cast<int>(portrait.MaxTier),
                                 static_cast<int>(portrait.CollectedTier)));
    }
    lines.insert(
        fmt::format("resonation {} of {}", provider.ResonationCache().Level(), provider.ResonationCache().Capacity()));
    lines.insert(fmt::format("factions {}, selected {}", provider.FactionSummonCache().UnlockedFactions().size(),
                             provider.FactionSummonCache().SelectedFaction()));
    lines.insert("wish " + provider.PlayerSummonCache().GetSelectedHeroType("stargazing"));
    const auto& player = provider.PlayerCache();
    lines.insert(fmt::format("tokens {} summons {} retires {}", player.TavernTokens(),
                             player.GetSummonCountForType("basic"), player.AutoRetire()));
    for (const auto& quest : provider.QuestCache().GetQuests()) {
        for (const auto& mission : quest->Missions()) {
            lines.insert(fmt::format("{} {} {}", quest->QuestId, mission.MissionId, mission.Progress));
        }
    }
    return lines;
}

// An expiry of 0 stands for a hero who stays; another value is the moment at which the trial ends.
void AddHero(protos::AuthenticatePayload& state, const std::string& id, const std::string& key, protos::TierType tier,
             std::int32_t level, std::int64_t expiresAt = 0) {
    protos::DataInventoryHero& hero = *state.add_heroes();
    hero.set_id(id);
    hero.set_iteminfoid(key);
    hero.set_tier(tier);
    hero.set_baselevel(level);
    hero.set_expiresat(expiresAt);
}

// An empty hero id means that nobody wears the piece.
void AddGear(protos::AuthenticatePayload& state, const std::string& id, const std::string& key,
             const std::string& faction = {}, const std::string& heroId = {}) {
    protos::DataGear& gear = *state.add_datagears();
    gear.set_id(id);
    gear.set_iteminfoid(key);
    gear.set_faction(faction);
    gear.set_heroid(heroId);
}

// A club with something of everything; ids tell what is what.
void FillClub(protos::AuthenticatePayload& state, std::int64_t now) {
    // The first log-in has already created the player, so its heroes and currencies are removed
    // before the known ones are added.
    state.clear_heroes();
    state.clear_datacurrencies();
    state.mutable_dataplayer()->set_campaignstageid(400);
    (*state.mutable_dataplayer()->mutable_summoncountbytype())["faction"] = 20;
    // The numbers in the ids lead to the levels: elite1 to elite6 are at 11 to 16, while the rare
    // and common heroes have their own number as level. Tests pass these levels to LevelUp and
    // have to be adapted if they change here.
    for (int i = 1; i <= 6; ++i) AddHero(state, fmt::format("elite{}", i), "hero_fir_draco", protos::E, 10 + i);
    for (int i = 1; i <= 7; ++i) AddHero(state, fmt::format("rare{}", i), "hero_nat_missile", protos::R, i);
    for (int i = 1; i <= 4; ++i) AddHero(state, fmt::format("common{}", i), "hero_nat_archer", protos::C, i);
    AddHero(state, "trial", "hero_lig_oracle", protos::E, 20, now + 3600);
    // Four pieces that are alike form one group, from which a player picks by amount and not by
    // id.
    for (int i = 1; i <= 4; ++i) AddGear(state, fmt::format("spare{}", i), "gear_chaos_hand_3");
    AddGear(state, "worn", "gear_chaos_hand_4", {}, "elite1");
    AddGear(state, "fire", "gear_chaos_hand_4", "fire");
    AddGear(state, "lent", "gear_balance_head_4", {}, "trial");
    AddGear(state, "head", "gear_chaos_head_5");
    for (const char* type : {"soft", "hard", "hero-exp", "currency_scroll_hero_common", "currency_scroll_stargazing",
                             "currency_rare_enhancement_token"}) {
        protos::DataCurrency& currency = *state.add_datacurrencies();
        currency.set_type(type);
        currency.set_amount(50000);
    }
}

class Heroes : public testing::Test {
protected:
    void SetUp() override {
        // The player of this first log-in is gone at the end of the statement; the id is copied,
        // and nobody is connected while the club is filled.
        const std::string playerId = game_.LogIn()->Provider().PlayerCache().PublicId();
        game_.Server().As(playerId, [](server::RouteContext& context) { FillClub(context.State(), context.Now()); });
        player_ = game_.LogIn();
    }
    // The reference is good until ExpectSameAsServer or a new log-in replaces player_. Ask again
    // after that instead of keeping it.
    MetagameProvider& Provider() { return player_->Provider(); }

    // Does something and, once the server has answered, looks at what it knows.
    void Try(const char* name, const std::function<void(SuccessCallback, FailureCallback)>& action) {
        // The assertion below leaves just this function if no answer comes, so the test goes on
        // with its next step; the trace tells which step it was.
        SCOPED_TRACE(name);
        const auto before = Look(Provider());
        // Some refusals carry an empty code. The prefix "failed: " keeps them apart from success,
        // which is the empty string.
        std::optional<std::string> outcome;
        action(metagame::Unguarded([&] { outcome = ""; }),
               metagame::Unguarded([&](const std::string& code) { outcome = "failed: " + code; }));
        ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
        EXPECT_EQ(*outcome, "");
        // An action without any visible effect would pass the comparison with the server for
        // nothing, so something has to have changed.
        EXPECT_NE(Look(Provider()), before);
        ExpectSameAsServer();
    }
    void ExpectSameAsServer() {
        const auto shown = Look(Provider());
        // Assigning alone would log the new player in before the old one is destroyed. Resetting
        // first keeps the two from being connected at the same time.
        player_.reset();
        player_ = game_.LogIn();
        const auto known = Look(Provider());
        // Both directions are needed: the first loop finds what the client made up, the second
        // what it missed.
        for (const std::string& line : shown) EXPECT_TRUE(known.contains(line)) << "only shown: " << line;
        for (const std::string& line : known) EXPECT_TRUE(shown.contains(line)) << "only known: " << line;
    }

    // Members are destroyed in reverse order, so the player goes before the game that it is
    // connected to.
    testing::LocalGame game_;
    std::unique_ptr<metagame::HeadlessPlayer> player_;
};

TEST_F(Heroes, WhatTheClientShowsAtOnceIsWhatTheServerKnows) {
    // Compares once before anything is done, so that a difference in the prepared club isn't
    // blamed on the first step.
    ExpectSameAsServer();
    // Try replaces the player after each step. These lambdas fetch the client anew at every call,
    // where a stored reference would point into a destroyed player.
    const auto heroes = [this]() -> auto& {
        return Provider().HeroClient();
    };
    const auto gears = [this]() -> auto& {
        return Provider().GearClient();
    };
    Try("level up two heroes", [&](auto success, auto failure) {
        // Thirteen calls take rare1 from 1 to 14. Level-ups are gathered for a moment before they
        // are sent; forcing the request sends them now and reports the answer for both heroes.
        for (int level = 1; level < 14; ++level) heroes().LevelUp("rare1", level, level + 1);
        heroes().LevelUp("rare2", 2, 3);
        heroes().ForceRequestLevelUpIfNeeded(success, failure);
    });
    Try("resonate", [&](auto success, auto failure) {
        Provider().ResonationClient().SetHeroToResonated("common1", success, failure);
    });
    Try("unlock a slot",
        [&](auto success, auto failure) { Provider().ResonationClient().UnlockSlot(1, success, failure); });
    Try("level up a leader", [&](auto success, auto failure) {
        heroes().LevelUp("elite1", 11, 12);
        heroes().ForceRequestLevelUpIfNeeded(success, failure);
    });
    Try("swap gear", [&](auto success, auto failure) {
        // The swap: elite2 first takes "fire", then "worn" from elite1, and "fire" goes to elite1
        // in exchange. The check runs inside the action, so it sees what the client shows right
        // after the call. Just the second call reports success, so that Try doesn't stop waiting
        // after the first.
        EXPECT_TRUE(gears().EquipGear("elite2", "fire", {}, failure));
        EXPECT_TRUE(gears().EquipGear("elite2", "worn", success, failure));
        EXPECT_EQ(Provider().GearCache().GetGear("fire")->HeroId(), "elite1");
    });
    Try("best gear",
        [&](auto success, auto failure) { EXPECT_EQ(gears().EquipAllGears("elite3", success, failure).size(), 2u); });
    Try("enhance", [&](auto success, auto failure) {
        metagame::EnhanceGearInfo info;
        info.GearId = "worn";
        info.TokenCurrencies = {{"currency_rare_enhancement_token", 20}};
        info.MapGearGroupKeyToAmount["gear_chaos_hand_3:f:e0"] = 2;
        // The plan comes first because the price depends on it: ten soft for each point of
        // experience that the piece really takes up, not for each point offered.
        const auto plan = Provider().GearCache().PlanEnhancement(info);
        // Leaves the lambda alone. Without a plan nothing is sent, and Try then fails for want of
        // an answer.
        ASSERT_TRUE(plan);
        info.CostCurrency = {"soft", plan->Exp * 10};
        EXPECT_TRUE(gears().EnhanceGear(info, success, failure).HasAny());
    });
    Try("ascend", [&](auto success, auto failure) {
        // The first id is the hero who rises, and the others are used up. Later steps can
        // therefore no longer name elite2.
        EXPECT_FALSE(heroes().Ascend({"elite1", "elite2"}, success, failure).empty());
    });
    Try("ascend two", [&](auto success, auto failure) {
        // Two ascensions in one request leave rare1 and rare4. Of the heroes of this kind, rare7
        // is left untouched for the portrait steps.
        heroes().AscendMultiple({{"rare1", "rare2", "rare3"}, {"rare4", "rare5", "rare6"}}, success, failure);
    });
    Try("retire right after a level-up", [&](auto success, auto failure) {
        // The level-up isn't forced, so it is still waiting when the retirement is asked for. If
        // it were left behind, the server would retire common2 at level 2 and the client at level
        // 3.
        heroes().LevelUp("common2", 2, 3);
        heroes().Retire({"common2", "common3"}, success, failure);
    });
    Try("reset", [&](auto success, auto failure) { heroes().Reset("elite3", success, failure); });
    Try("hero slots", [&](auto success, auto failure) { heroes().PurchaseHeroSlots(success, failure); });
    Try("decks", [&](auto success, auto failure) {
        // EmptyId holds the middle place free, so that the hero on trial stands third. With that
        // hero in a team, the end of the test also covers what becomes of the deck when the trial
        // is over.
        Provider().DeckClient().SetMultipleDecks(
            battle::MatchType::Campaign, {{0, {"elite4", std::string(metagame::EmptyId), "trial"}}}, success, failure);
    });
    Try("see a hero", [&](auto success, auto failure) {
        Provider().PortraitClient().MarkHeroSeen(*Provider().HeroCache().GetHero("rare7"), success, failure);
    });
    Try("read a story", [&](auto success, auto failure) {
        EXPECT_TRUE(Provider().PortraitClient().MarkStorySeen("hero_nat_missile", success, failure).HasAny());
    });
    Try("collect a portrait", [&](auto success, auto failure) {
        EXPECT_TRUE(Provider().PortraitClient().CollectProgression("hero_nat_missile", success, failure).HasAny());
    });
    Try("another faction",
        [&](auto success, auto failure) { Provider().FactionSummonClient().UnlockFaction("fire", success, failure); });
    // This stays on for the two summons that follow, so they also cover heroes who retire on
    // arrival.
    Try("retire at once", [&](auto success, auto failure) { heroes().SetAutoRetire(true, success, failure); });
    Try("summon", [&](auto success, auto failure) {
        // A summon answers with a result, while Try expects a callback without one. The wrapper
        // copies success, because the answer arrives after this lambda and its parameters are
        // gone.
        heroes().SimpleSummon("basic", 10, metagame::Unguarded([=](const metagame::SummonResult& result) {
                                  EXPECT_EQ(result.SummonedHeroInfos.size(), 10u);
                                  success();
                              }),
                              failure);
    });
    // Not only heroes come from the stars.
    Try("stargaze", [&](auto success, auto failure) {
        heroes().SimpleSummon("stargazing", 10, metagame::Unguarded([=](const metagame::SummonResult& result) {
                                  EXPECT_EQ(result.SummonedHeroInfos.size() + result.TavernTokenRewards.size(), 10u);
                                  success();
                              }),
                              failure);
    });
    const auto wish =
        game_.Wait(Provider().PlayerSummonClient().SetPlayerSummonSelectedHeroType("stargazing", "hero_fir_draco"));
    EXPECT_TRUE(wish.Success);
    ExpectSameAsServer();

    // The time of the hero on trial is over, and the gear it wore is free again.
    EXPECT_EQ(Provider().GearCache().GetGear("lent")->HeroId(), "trial");
    // One second more than the hour that FillClub gives the hero. The steps above must take less
    // than that hour of game time, or the expectation just before this would fail.
    game_.Advance(3601);
    ASSERT_TRUE(game_.Until([&] { return !Provider().GearCache().GetGear("lent")->IsEquipped(); }));
    EXPECT_EQ(Provider().HeroCache().GetHero("trial"), nullptr);
    ExpectSameAsServer();
}

TEST_F(Heroes, WhoRisesTakesThePlaceOfAUsedUpHeroInEachMode) {
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        // The meteorite and the comet are one kind of hero, and neither rare nor elite, so they
        // can be used up without being a copy of whoever rises. The star is a further rare hero at
        // a higher tier.
        AddHero(context.State(), "meteorite", "hero_fir_meteorite", protos::EX, 1);
        AddHero(context.State(), "star", "hero_nat_missile", protos::RX, 1);
        AddHero(context.State(), "comet", "hero_fir_meteorite", protos::EX, 1);
    });
    player_.reset();
    player_ = game_.LogIn();
    const std::string none(metagame::EmptyId);
    // No callbacks are passed here or in the ascensions below. The teams are read right away, so
    // they show the client's own reckoning; the server's is compared at the end.
    const auto save = [&](const char* key, const std::vector<metagame::SetDeckInfo>& teams) {
        Provider().DeckClient().SetMultipleDecks(key, teams);
    };
    const auto team = [&](const char* key, int id) { return Provider().DeckCache().GetDeck(key, id).HeroIds; };
    save("campaign", {{0, {"rare2", none, "elite2"}}});
    save("worldTower", {{0, {"meteorite", "elite6"}}});
    // From here on the game has the last two teams in another order than the server.
    const Strings nobody(5, none);
    // Team 1 is first saved with five empty places and filled by the next call, after team 2
    // already has its hero.
    save("pvplegends", {{0, {"elite3"}}, {1, nobody}, {2, {"rare1"}}});
    save("pvplegends", {{0, {"elite3"}}, {1, {"elite2", "rare2"}}, {2, {"rare1"}}});

    Provider().HeroClient().AscendMultiple({{"rare3", "rare1", "rare2"}, {"elite3", "elite2"}});
    // The one who rises stands where the used-up hero stood: rare3 for rare2, and elite3 for
    // elite2. The empty place between them stays.
    EXPECT_EQ(team("campaign", 0), (Strings{"rare3", none, "elite3"}));
    EXPECT_EQ(team("pvplegends", 0), Strings{"elite3"});
    // Elite3 is already in team 0, so elite2's place becomes empty. Rare3 can stand in this mode
    // once and takes rare2's place here; team 2 comes later and loses rare1 without a replacement.
    // The order of the teams decides, not that of the ids, where rare1 comes before rare2.
    EXPECT_EQ(team("pvplegends", 1), (Strings{none, "rare3"}));
    EXPECT_EQ(team("pvplegends", 2), Strings{none});

    // Nobody stands beside a copy.
    Provider().HeroClient().Ascend({"elite3", "meteorite"});
    // Elite6 is the same kind of hero as elite3, so the meteorite's place stays empty instead of
    // going to elite3.
    EXPECT_EQ(team("worldTower", 0), (Strings{none, "elite6"}));

    // Rare4 goes through the same ascension as rare3 did, and then the star uses up both. Rare3
    // stood in two modes, and the star follows it in each.
    Provider().HeroClient().Ascend({"rare4", "rare5", "rare6"});
    Provider().HeroClient().Ascend({"star", "rare4", "rare3"});
    EXPECT_EQ(team("campaign", 0), (Strings{"star", none, "elite3"}));
    EXPECT_EQ(team("pvplegends", 1), (Strings{none, "star"}));

    // Nor while a copy is in another team of the same mode.
    Provider().HeroClient().Ascend({"elite4", "elite5"});
    save("pvplegends", {{0, {"comet"}}, {2, {"elite6"}}});
    // The comet stands alone in team 0, but elite6, a copy of elite4, is in team 2, so elite4 may
    // not move in.
    Provider().HeroClient().Ascend({"elite4", "comet"});
    EXPECT_EQ(team("pvplegends", 0), Strings{none});
    ASSERT_TRUE(game_.Settle(*player_));
    ExpectSameAsServer();
}

TEST_F(Heroes, FactionsTakeTurnsAtTheSummonAndThosePaidForStay) {
    // This reference may be kept, as the test doesn't replace the player.
    metagame::MetagameFactionSummonCache& summon = Provider().FactionSummonCache();
    const auto passTwoDays = [&] {
        ASSERT_TRUE(game_.Settle(*player_));
        // Goes to the next refresh and a full day beyond it, so two changes of faction fall due.
        // If the refresh is 5 hours away, the clock moves by 29.
        game_.Advance(static_cast<double>(summon.UnixRefreshAt() + 86400 - Provider().SafeClock().Now()));
        Provider().FactionSummonClient().GetFactionSummon();
        // The client learns of the new factions from the answer. Until then its refresh time lies
        // in the past, and the expectations would read the old state.
        ASSERT_TRUE(game_.Until([&] { return summon.UnixRefreshAt() > Provider().SafeClock().Now(); }));
    };
    EXPECT_EQ(summon.SelectedFaction(), "nature");
    Provider().FactionSummonClient().UnlockFaction("electro");
    passTwoDays();
    // The free faction has moved on from nature to ice, while electro, which was unlocked, is
    // still there.
    EXPECT_EQ(summon.UnlockedFactions(), (Strings{"ice", "electro"}));
    EXPECT_EQ(summon.SelectedFaction(), "electro");
    EXPECT_EQ(summon.NextFaction(), "electro");

    Provider().FactionSummonClient().SelectFaction("ice");
    passTwoDays();  // one of them electro's own
    // Electro is due after ice and nature after electro. Ice has left with its day, so it can't
    // stay selected either.
    EXPECT_EQ(summon.UnlockedFactions(), (Strings{"nature", "electro"}));
    EXPECT_EQ(summon.SelectedFaction(), "nature");
}

TEST_F(Heroes, WhatTheServerTellsTwiceIsThereOnce) {
    const auto before = Look(Provider());
    const std::string gear = Provider().GearCache().GetGear("worn")->GearKey();
    const std::string hero = Provider().HeroCache().GetHero("elite1")->HeroKey();
    // Both rewards carry ids that the player already has. They must neither add a second piece or
    // hero nor set back the level, the experience or the wearer of the first, so the two snapshots
    // have to be equal.
    metagame::RewardApplier(Provider())
        .SyncRewards({}, {Reward("gear", gear, 1, metagame::TierType::X, "worn"),
                          Reward("hero", hero, 1, metagame::TierType::E, "elite1")});
    EXPECT_EQ(Look(Provider()), before);
}

TEST_F(Heroes, OfPiecesThatAreAlikeTheServerTakesTheSameAsTheGame) {
    constexpr const char* Key = "gear_chaos_hand_5";
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        // Before the ids that the game makes up, and after many of those that the server gives.
        AddGear(context.State(), "90000000-0000-0000-0000-000000000000", Key);
        // Twenty more pieces of the same kind wait in a mail. Once they are claimed, the client
        // has to choose among them under ids of its own making, and the server has to arrive at
        // the same choice under the real ones.
        metagame::MailboxEntry mail = server::WriteMail(context, metagame::MailboxMessageType::Custom);
        mail.Rewards = {Reward("gear", Key, 20)};
        server::SendMail(context, context.PlayerId(), mail);
    });
    player_.reset();
    player_ = game_.LogIn();
    ASSERT_TRUE(game_.Settle(*player_));

    // All before the server has named the new ones.
    EXPECT_TRUE(Provider().MailboxClient().ClaimAll({}, {}).HasAny());
    EXPECT_FALSE(Provider().GearClient().EquipAllGears("elite3", {}, {}).empty());
    metagame::EnhanceGearInfo info;
    info.GearId = "worn";
    // The plan already counts the claimed pieces, as the club owns just one of this kind without
    // them and five are asked for.
    info.MapGearGroupKeyToAmount[std::string(Key) + ":f:e0"] = 5;
    info.CostCurrency = {"soft", Provider().GearCache().PlanEnhancement(info)->Exp * 10};
    Provider().GearClient().EnhanceGear(info, {}, {});
    ASSERT_TRUE(game_.Settle(*player_));
    Provider().GearCache().ForceRefreshGearsCache();
    ExpectSameAsServer();
}

TEST_F(Heroes, QuickLevelUpsAreOneRequest) {
    const std::int64_t soft = Provider().CurrenciesCache().Soft();
    // Three calls, 11 to 12, 12 to 13 and 13 to 14. The client shows the level and the price at
    // once, while the server still has 11.
    for (int level = 11; level < 14; ++level) Provider().HeroClient().LevelUp("elite1", level, level + 1);
    EXPECT_EQ(Provider().HeroCache().GetHero("elite1")->BaseLevel(), 14);
    EXPECT_LT(Provider().CurrenciesCache().Soft(), soft);
    // Reads the server's own state, past the client, and gives 0 if the hero isn't there.
    const auto levelOnServer = [&] {
        std::int32_t level = 0;
        game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
            for (const auto& hero : context.State().heroes()) level = hero.id() == "elite1" ? hero.baselevel() : level;
        });
        return level;
    };
    EXPECT_EQ(levelOnServer(), 11);
    // Just over a second, after which the gathered level-ups are sent.
    game_.Advance(1.01);
    std::set<std::int32_t> levels;
    // The comma notes the level at every look before testing for 14. A 12 or 13 among them would
    // mean that the calls had been sent one by one.
    ASSERT_TRUE(game_.Until([&] { return levels.insert(levelOnServer()), levels.contains(14); }));
    // Whether 11 was still seen depends on when the first look fell, so it is added to make the
    // set the same either way.
    levels.insert(11);
    EXPECT_EQ(levels, (std::set<std::int32_t>{11, 14}));
}

TEST_F(Heroes, ALevelUpThatALogInOvertakesIsNotForgotten) {
    // With nothing else under way, the level-up is the one thing that the lost connection can hold
    // up.
    ASSERT_TRUE(game_.Settle(*player_));
    Provider().HeroClient().LevelUp("elite1", 11, 12);
    game_.Server().DropConnections();
    // Waits for the client to notice the loss. Otherwise the next line could still look at the old
    // session and find it settled.
    ASSERT_TRUE(game_.Until([&] { return !player_->IsLoggedIn(); }));
    ASSERT_TRUE(game_.Settle(*player_));
    // The new log-in brings level 11 from the server, and the client has to put the waiting
    // level-up on top of it.
    EXPECT_TRUE(game_.Until([&] { return Provider().HeroCache().GetHero("elite1")->BaseLevel() == 12; }));
    ExpectSameAsServer();
}

TEST_F(Heroes, WhatIsDoneBeforeASummonIsAnsweredIsNotForgotten) {
    Provider().HeroClient().SetAutoRetire(true);
    for (const char* type : {"basic", "stargazing"}) {
        SCOPED_TRACE(type);
        // Settling first makes sure that the delay, which works once and for any request, falls on
        // the summon and not on something left over.
        ASSERT_TRUE(game_.Settle(*player_));
        game_.Server().Inject("*", {.Kind = server::FaultKind::Delay, .Times = 1, .Milliseconds = 100});
        bool isAnswered = false;
        Provider().HeroClient().SimpleSummon(type, 10, metagame::Unguarded([&](const auto&) { isAnswered = true; }));
        // Read in each round, as the level rises from one to the next: 11 to 12 with the first
        // summon, 12 to 13 with the second.
        const std::int32_t level = Provider().HeroCache().GetHero("elite1")->BaseLevel();
        Provider().HeroClient().LevelUp("elite1", level, level + 1);
        // The level-up above was made while the summon was unanswered. The summon's answer must
        // not put the hero back to the level it had when the summon was asked for.
        ASSERT_TRUE(game_.Until([&] { return isAnswered; }));
        ASSERT_TRUE(game_.Settle(*player_));
        ExpectSameAsServer();
    }
}

TEST_F(Heroes, AFullPurseReceivesNothingOfHeroesThatRetireAtOnce) {
    // Belongs to the current player's cache, so it is used before the reset below and not after
    // it.
    const auto& currencies = Provider().ConfigCache().CurrenciesConfig();
    game_.Server().As(Provider().PlayerCache().PublicId(), [&](server::RouteContext& context) {
        context.State().mutable_dataplayer()->set_autoretire(true);
        context.State().clear_datacurrencies();
        for (const char* type : {"currency_dust", "currency_hero_coins", "currency_scroll_hero_common"}) {
            protos::DataCurrency& currency = *context.State().add_datacurrencies();
            currency.set_type(type);
            // Filled up to the limit, so that nothing more fits in.
            currency.set_amount(currencies.GetCurrencyConfig(type).Limit);
        }
    });
    player_.reset();
    player_ = game_.LogIn();
    std::optional<metagame::SummonResult> result;
    Provider().HeroClient().SimpleSummon("basic", 10,
                                         metagame::Unguarded([&](const auto& answer) { result = answer; }));
    ASSERT_TRUE(game_.Until([&] { return result.has_value(); }));
    const auto& heroes = result->SummonedHeroInfos;
    // At least one hero has to have retired, or the loop after this would prove nothing.
    EXPECT_GT(std::ranges::count_if(heroes, &metagame::SummonedHeroInfo::IsRetired), 0);
    for (const metagame::SummonedHeroInfo& hero : heroes) EXPECT_TRUE(hero.RetiredRewards.empty());
    EXPECT_TRUE(Provider().MailboxCache().HasUntold());
}

TEST_F(Heroes, WhatIsNotPossibleChangesNothing) {
    const auto before = Look(Provider());
    Strings codes;
    // Gathers the codes in the order of the calls, so that the list below also shows that each
    // call was refused once. Nothing is waited for: the client refuses these by itself.
    const auto failure = metagame::Unguarded([&](const std::string& code) { codes.push_back(code); });
    Provider().HeroClient().Reset("rare1", {}, failure);
    Provider().HeroClient().Reset("trial", {}, failure);
    Provider().GearClient().EquipGear("rare1", "head", {}, failure);
    // The piece "head" isn't worn by anybody, so there is nothing to take from elite1.
    Provider().GearClient().RemoveGear("elite1", "head", {}, failure);
    metagame::EnhanceGearInfo info;
    info.GearId = "worn";
    info.CostCurrency = {"soft", 1};
    info.MapGearGroupKeyToAmount["gear_chaos_hand_3:f:e0"] = 5;  // there are four
    Provider().GearClient().EnhanceGear(info, {}, failure);
    Provider().ResonationClient().UnlockSlot(50, {}, failure);
    // The three empty codes belong to equipping, removing and enhancing, in this order.
    EXPECT_EQ(codes, (Strings{"Cant Reset Hero", "Cant Reset Hero", "", "", "", "Not enough currency"}));
    EXPECT_EQ(Look(Provider()), before);
    ExpectSameAsServer();
}

TEST_F(Heroes, ARefusedRetirementBringsTheHeroBack) {
    game_.Server().As(Provider().PlayerCache().PublicId(), [](server::RouteContext& context) {
        // Takes common1 away on the server alone. The client still shows the hero and so has no
        // reason to refuse the retirement itself.
        auto& heroes = *context.State().mutable_heroes();
        heroes.erase(
            std::remove_if(heroes.begin(), heroes.end(), [](const auto& hero) { return hero.id() == "common1"; }),
            heroes.end());
    });
    std::optional<std::string> outcome;
    Provider().HeroClient().Retire({"common1", "common2"}, metagame::Unguarded([&] { outcome = ""; }),
                                   metagame::Unguarded([&](const std::string& code) { outcome = code; }));
    // Gone at once, before the server has answered. Common2 exists on the server, but the request
    // is refused as a whole because of common1, so the client has to bring this hero back.
    EXPECT_EQ(Provider().HeroCache().GetHero("common2"), nullptr);
    ASSERT_TRUE(game_.Until([&] { return outcome.has_value(); }));
    EXPECT_NE(*outcome, "");
    // Waits instead of checking at once, as the hero may return some time after the failure is
    // reported.
    ASSERT_TRUE(game_.Until([&] { return Provider().HeroCache().GetHero("common2") != nullptr; }));
}

}  // namespace
