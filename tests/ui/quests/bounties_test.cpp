#include <gmock/gmock.h>

#include <fstream>
#include <set>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/bounties/metagame_bounty_cache.h"
#include "protocol/codec.h"
#include "protocol/data_bounty.pb.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/bounties/bounty_rules.h"

namespace ui {
namespace {

using namespace BountyRules;
using enum metagame::TierType;

BountySlot Wanting(int seats, const char* faction = nullptr, const char* tier = nullptr) {
    BountySlot slot;
    slot.PlayerHeroSlotsAmount = seats;
    if (faction) slot.FactionRequirements[faction] = 1;
    if (tier) slot.RarityRequirements[tier] = 1;
    return slot;
}

TEST(BountyRules, StarsRoundUpInSinglePrecision) {
    constexpr int OnBoard[] = {0, 1, 2, 3, 4, 4, 5, 6}, InProposal[] = {1, 2, 3, 3, 4, 5, 5, 6};
    for (int rank = 0; rank < 8; ++rank) {
        EXPECT_EQ(StarsOnBoard(rank), OnBoard[rank]) << rank;
        EXPECT_EQ(StarsInProposal(rank), InProposal[rank]) << rank;
    }
}

TEST(BountyRules, ProposesTheWeakestHeroesThatFit) {
    const struct {
        const char* What;
        std::vector<BountySlot> Slots;
        std::vector<Candidate> Heroes;
        std::vector<Proposal> Expected;
    } cases[] = {
        {"one hero for faction and tier",
         {Wanting(3, "fire", "E")},
         {{"a", "fire", C}, {"b", "fire", L}, {"c", "ice", E}, {"d", "nature", R}},
         {{3, 0, 1}}},
        {"one for each",
         {Wanting(3, "fire", "E")},
         {{"a", "fire", C}, {"c", "ice", E}, {"d", "nature", R}},
         {{2, 1, 0}}},
        {"a free seat doesn't take whom a later bounty needs",
         {Wanting(1), Wanting(1, "fire")},
         {{"a", "fire", C}, {"b", "ice", E}},
         {{1}, {0}}},
        {"copies go apart",
         {Wanting(2), Wanting(1)},
         {{"a", "fire", C}, {"a", "fire", C}, {"b", "ice", E}},
         {{2, 0}, {1}}},
        {"too few for all",
         {Wanting(2, nullptr, "Rx"), Wanting(2)},
         {{"a", "fire", C}, {"b", "fire", R}, {"c", "ice", E}},
         {{2, 0}, {}}},
    };
    for (const auto& [what, slots, heroes, expected] : cases) EXPECT_EQ(ProposeHeroes(slots, heroes), expected) << what;
}

TEST(BountyRules, GivesUpWhereNoCombinationOfAThousandHeroesFits) {
    std::vector<Candidate> heroes;
    for (int i = 0; i < 250; ++i) {
        for (const char* key : {"a", "b", "c", "d"}) heroes.push_back({key, "fire", R});
    }
    EXPECT_THAT(ProposeHeroes({Wanting(5), Wanting(4, "ice"), Wanting(1)}, heroes),
                testing::ElementsAre(Proposal(), Proposal(), Proposal{0}));
}

class BountyBoard : public testing::Test {
protected:
    BountyBoard() { test.Play("press TabBarButtonMainHub[1] bountyButton; expect BountyBoardView"); }
    std::string FirstSlotId() { return test.Provider().BountyCache().GetSoloSlots().front().SlotID; }
    tour::Playtest test;
};

TEST_F(BountyBoard, ATeamIsSentByHandAndTheBoardOpensOnItWhenItIsBack) {
    test.Play(
        "press bounty_team_label dispatchButton slotEmptyImage[1] heroesItemBox/ItemView[0];"
        "press BountyDispatchView/dispatchButton; expect bounty_missing_heroes;"
        "press heroesItemBox/ItemView[1] heroesItemBox/ItemView[2] heroesItemBox/ItemView[3]; expect "
        "bounty_heroes_full;"
        "press BountyDispatchView/dispatchButton; expect bounty_away; expect-in-sync; back; advance 1; skip 8h; "
        "advance 5");
    const metagame::Reward prize = test.Provider().BountyCache().GetTeamSlots().front().Rewards.front();
    const std::int64_t before = test.Provider().CurrenciesCache().GetCurrencyAmount(prize.Type);
    test.Play("press bountyButton; press-twice collectButton; advance 3; expect-in-sync");
    EXPECT_EQ(test.Provider().CurrenciesCache().GetCurrencyAmount(prize.Type), before + prize.Amount);
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

// On the days of double rewards the log-in deals the board before it has opened the event.
TEST(Bounties, WhatIsMarkedAsDoubledIsDoubled) {
    tour::Playtest test;
    test.Play("start; skip 14d; start");
    std::ifstream file("content/server/bounties.json");
    protos::DataBounty offers;
    ASSERT_EQ(protocol::DecodeInto(offers, std::string(std::istreambuf_iterator(file), {}), protocol::Format::Json),
              "");
    int doubled = 0;
    for (const BountySlot& slot : test.Provider().BountyCache().GetSoloSlots()) {
        const auto offer = std::ranges::find(offers.slots(), slot.MissionName, &protos::DataBountySlot::missionname);
        const metagame::Reward& reward = slot.Rewards.front();
        EXPECT_EQ(reward.Amount, offer->rewards(0).amount() * (reward.DoubleRewards ? 2 : 1)) << slot.MissionName;
        doubled += reward.DoubleRewards;
    }
    EXPECT_GT(doubled, 0);
}

TEST_F(BountyBoard, APaidRefreshCostsOnceAndBringsOnlyOthersAndNothingWithoutTheGems) {
    const auto getMissions = [&] {
        const metagame::MetagameBountyCache& board = test.Provider().BountyCache();
        std::set<std::string> missions;
        for (const auto& slots : {board.GetSoloSlots(), board.GetTeamSlots()}) {
            for (const BountySlot& slot : slots) missions.insert(slot.MissionName);
        }
        return missions;
    };
    const std::set<std::string> old = getMissions();
    const std::int64_t gems = test.Provider().CurrenciesCache().Hard();
    test.Play("press refreshAllButton btn_confirm; advance 2; expect-in-sync");
    EXPECT_EQ(getMissions().size(), old.size());
    for (const std::string& mission : getMissions()) EXPECT_FALSE(old.contains(mission)) << mission;
    EXPECT_EQ(test.Provider().CurrenciesCache().Hard(), gems - 50);

    test.Play("have hard 49; press TabBarButtonMainHub[1] bountyButton");
    const std::string kept = FirstSlotId();
    test.Play("press refreshAllButton btn_confirm; advance 1; press btn_cancel; advance 2; expect-in-sync");
    EXPECT_EQ(FirstSlotId(), kept);
}

TEST_F(BountyBoard, ItRenewsItselfAfterAFailedFetchAndAnOldBountyCannotBeSent) {
    const std::string old = FirstSlotId();
    test.Play("press dispatchButton[0]; fail bountyHandler.getBounties; skip 12h; advance 3; well; advance 30");
    EXPECT_NE(FirstSlotId(), old);
    test.Play("press BountyDispatchView/dispatchButton; expect bounty_expired; expect-no BountyDispatchView");
}

}  // namespace
}  // namespace ui
