/*
 * Plays summoning from the transfer office to the wrap-up and checks what the player holds
 * afterwards. The tests set the balances and player data they need, call Enter, summon, and let
 * TurnAll carry them past the card animations where there are cards to turn. Several leave a
 * screen halfway or make a request fail, to show that later summons and refreshes still work.
 */
#include <gmock/gmock.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "tour/playtest/playtest.h"

namespace ui {
namespace {

class Summons : public testing::Test {
protected:
    void Enter() { test.Play("press TabBarButtonMainHub[0] transferOfficeButton"); }
    std::int64_t Held(const char* type) { return test.Provider().CurrenciesCache().GetCurrencyAmount(type); }
    std::int64_t Elites() {
        return std::ranges::count_if(test.Provider().HeroCache().GetAllHeroes(),
                                     [](const auto& hero) { return hero->Tier() >= metagame::TierType::E; });
    }
    // Turns all ten, and sits through the intros of new heroes.
    void TurnAll() {
        test.Play("press quick_flip open_all");
        // Advances in small steps because an intro can come up after any card and has to be closed
        // before the rest can go on. The bottom container appears when all are turned. FAIL leaves
        // only this helper, so the calling test runs on after it.
        for (int second = 0; second < 90; ++second) {
            test.Play("advance 1");
            if (test.Player().Sees("HeroIntroView")) test.Play("back");
            if (test.Player().Sees("SummonCelebrationTenHeroesView/bottomContainer")) return;
        }
        FAIL() << "The cards were never all turned";
    }

    tour::Playtest test{{.Account = "week"}};
};

TEST_F(Summons, TenAndTenMoreHaveOneWrapUpAndTheTokensBeginAgain) {
    test.Play("have currency_scroll_hero_common 20; have currency_summon_card_elite_choice 0");
    // Close to the last prize on purpose: 95 + 20 heroes = 115, which passes 100 and begins again
    // at 15. The prize at 100 accounts for the 100 gems checked at the end.
    test.Play(R"(state '{"dataPlayer":{"tavernTokens":95}}')");
    Enter();
    const std::int64_t elites = Elites(), gems = Held("hard");
    test.Play("press TransferCard[0]/summonButtonRight; advance 2; back; expect quick_flip");
    // Checked before TurnAll: the heroes belong to the player while their cards are still face
    // down.
    EXPECT_GT(Elites(), elites) << "the first ten promise one";
    TurnAll();
    // Summons the next ten from within the results, so the token rewards of both rounds come in
    // the one wrap-up that follows.
    test.Play("press transferCardButton");
    TurnAll();
    test.Play(
        "back; expect tavern_token_rewards; advance 2; back; advance 3; expect TransferOfficeView; expect-in-sync");
    EXPECT_EQ(test.Provider().PlayerCache().TavernTokens(), 15);
    EXPECT_EQ(Held("currency_scroll_hero_common"), 0);
    EXPECT_EQ(Held("currency_summon_card_elite_choice"), 1);
    EXPECT_EQ(Held("hard"), gems + 100);
}

TEST_F(Summons, HeroesWhoRetireOnArrivalLeaveTheirResources) {
    test.Play(R"(have currency_friendship 100; state '{"dataPlayer":{"autoRetire":true}}')");
    Enter();
    // Read before the summon, since retiring pays out as the heroes arrive.
    const std::int64_t dust = Held("currency_dust");
    test.Play("press IndicatorsPanelItem[2]; advance 1; press TransferCard[2]/summonButtonRight");
    TurnAll();
    test.Play("back; expect auto_retirement_resources_label; expect-in-sync");
    EXPECT_GT(Held("currency_dust"), dust);
}

TEST_F(Summons, LeavingTheOfficeWhileTheBarClimbsLocksNothing) {
    // Eleven scrolls are enough for one group of ten and a single one. The balance of 0 at the end
    // shows that the single summon went through after the interrupted wrap-up.
    test.Play(R"(have currency_scroll_hero_common 11; state '{"dataPlayer":{"summonCountByType":{"basic":500}}}')");
    Enter();
    test.Play("press TransferCard[0]/summonButtonRight");
    TurnAll();
    test.Play("back; press stargazing_room; expect StargazingView; press btn_map_transfer_office");
    test.Play("press TransferCard[0]/summonButtonLeft; expect NewHeroCard; expect-in-sync");
    EXPECT_EQ(Held("currency_scroll_hero_common"), 0);
}

TEST_F(Summons, LeavingTheCrystalSendsNothingAndTheRoomStillWorks) {
    test.Play(R"(have currency_scroll_stargazing 10; state '{"dataPlayer":{"summonCountByType":{"basic":500}}}')");
    Enter();
    test.Play(
        "press stargazing_room summonButtonLeft; expect fingertip; press btn_map_transfer_office; expect-no fingertip");
    // The summon button only leads to the crystal. The scrolls are spent when the crystal is
    // touched, so leaving before that keeps all 10.
    EXPECT_EQ(Held("currency_scroll_stargazing"), 10);
    test.Play(
        "press stargazing_room summonButtonRight; expect fingertip; press crystalButton; advance 1; expect-in-sync");
    EXPECT_EQ(test.Provider().PlayerCache().GetSummonCountForType("stargazing"), 10);
}

TEST_F(Summons, AFailedFactionRefreshIsTriedAgain) {
    Enter();
    // Kept as a copy, because the cache's own value is expected to change below.
    const std::string before = test.Provider().FactionSummonCache().SelectedFaction();
    test.Play("fail getFactionSummon; skip 1d; advance 2");
    EXPECT_EQ(test.Provider().FactionSummonCache().SelectedFaction(), before);
    // Nothing is pressed here: the new day's faction has to arrive by a retry of its own once the
    // request works again.
    test.Play("well; advance 7");
    EXPECT_NE(test.Provider().FactionSummonCache().SelectedFaction(), before);
}

}  // namespace
}  // namespace ui
