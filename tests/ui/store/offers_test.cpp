// The offers that pay over time or in steps: what they hand out, and that they do it once.
#include <gmock/gmock.h>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/seasons/metagame_seasons_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/screens/store/vip/vip_cell_view.h"
#include "ui/screens/store/vip/vip_shop.h"

namespace {

// GoogleTest builds a new fixture object for each test, so each has its own Playtest, opened with
// the "week" account.
class Offers : public testing::Test {
protected:
    std::int64_t Gems() { return test.Provider().CurrenciesCache().GetCurrencyAmount("hard"); }
    // Presses, and closes the popup with the rewards. Gives the gems that have come.
    std::int64_t Earn(const std::string& presses) {
        // The balance is read before the presses, so the result is the net change: gems spent on
        // the way count against gems received. A purchase paid in gems therefore gives a negative
        // number, as -200 for vip_gift_2 below. The script also expects a RewardPopupView when no
        // gems come, so a result of 0 still means that a popup was due.
        const std::int64_t before = Gems();
        test.Play("press " + presses + "; expect RewardPopupView; advance 1; back; advance 4");
        return Gems() - before;
    }
    void TearDown() override {
        // Runs after each test of the fixture, so the test bodies needn't repeat these two checks.
        test.ExpectInSync();
        EXPECT_THAT(test.Problems(), testing::IsEmpty());
    }

    tour::Playtest test{{.Account = "week"}};
};

TEST_F(Offers, AMonthlyCardPaysAtOnceAndThenOnceADay) {
    test.Play("press offers_label store_section_monthly_cards_name");
    test.Play("press collectDailyRewardButton[0]; expect \"Buy the Monthly Card to get its daily rewards\"");
    // The purchase pays 300 by itself. The first daily 100 is a separate collection that is open
    // on the same day, and a second press that day only brings the message.
    EXPECT_EQ(Earn("buyButton[0] confirmButton payButton"), 300);
    EXPECT_EQ(Earn("collectDailyRewardButton[0]"), 100);
    test.Play("press collectDailyRewardButton[0]; expect daily_reward_already_claimed");
    test.Play("skip 1d; advance 2");
    EXPECT_EQ(Earn("collectDailyRewardButton[0]"), 100);
}

TEST_F(Offers, AdvancementPaysAllChaptersThatAreDoneAndNoOther) {
    test.Play(
        "stage 21; press offers_label advancement_rewards collectButton[0]; expect \"Buy Advancement Rewards first\"");
    // Buying pays no gems, it only opens the chapters for collecting. The refusal just before
    // shows that collectButton[0] gives nothing until then.
    EXPECT_EQ(Earn("purchaseButton confirmButton payButton"), 0);
    test.Play("expect-no purchaseButton; press collectButton[2]; expect \"Complete chapter 4 first\"");
    // One press pays for more than its own row: the next line finds collectButton[1] collected
    // already, though it was never pressed.
    EXPECT_EQ(Earn("collectButton[0]"), 3000);
    test.Play("press collectButton[1]; expect prize_already_collected");
}

TEST_F(Offers, APassShowsAsReachedOnlyWhatItPays) {
    test.Play("start; give currency_gauntlet_token 850; press offers_label season_passes_tab");
    // 850 tokens reach cell 1 but not cell 2, so pressing the item in cell 2 must not pay. The
    // press on cell 1 that follows pays 50.
    test.Play(
        "press GauntletPassCellView[2]/freeLaneHolder/ItemView; advance 1; expect-no RewardPopupView; back; advance 1");
    EXPECT_EQ(Earn("GauntletPassCellView[1]/freeLaneHolder/ItemView"), 50);
    // Unlocking brings no gems by itself. The premium lane of cell 0, which the tokens had already
    // reached, can then be collected for 50.
    EXPECT_EQ(Earn("unlockButton purchaseButton payButton"), 0);
    EXPECT_EQ(Earn("GauntletPassCellView[0]/premiumLaneHolder/ItemView"), 50);
}

TEST_F(Offers, WhatAPassStillHeldAtItsEndIsHandedOver) {
    // The reward that 150 tokens have earned is left uncollected on purpose, so that the pass
    // still holds it when the 29 days are over.
    test.Play("start; give currency_gauntlet_token 150; press offers_label season_passes_tab; skip 29d; advance 5");
    // The points are back at 0, yet the reward isn't lost: leaving the tab and returning to it
    // brings up what the expired pass still owed.
    test.Play("expect \"Points: 0\"; press \"VIP\" season_passes_tab; expect gauntlet_pass_expired_rewards");
    EXPECT_EQ(Earn("btn_collect"), 50);
}

TEST_F(Offers, APackStepThatTheServerRefusesCanBeTriedAgain) {
    test.Play("fail tryCreateSeasonStoreProduct; open PackOffer");
    // Takes the step before the refused one. A step that is taken gives up its button, so
    // takeButton[0] means the next step from here on.
    Earn("takeButton[0]");
    // The refusal has to leave the step as it was. Once "well" has ended the failure, the same
    // button sells it for the full 300.
    test.Play("press takeButton[0]; expect GenericPopupView; advance 1; back; well; advance 1");
    EXPECT_EQ(Earn("takeButton[0] confirmButton payButton"), 300);
    test.Play("skip 4d; advance 2; expect-no pack_campaign_1");
}

TEST_F(Offers, TheHeroPassIsFoundUnderItsNumberedKind) {
    Earn("offers_label season_passes_tab season_heroexp_pass unlockButton purchaseButton payButton");
    // The screen is pressed under season_heroexp_pass, while the cache knows the season as
    // season_heroexp_pass_1. The two names have to lead to the same pass.
    EXPECT_TRUE(test.Provider().SeasonsCache().GetSeason("season_heroexp_pass_1")->Premium);
    test.Play("expect-no unlockButton");
}

TEST_F(Offers, APackIsTakenStepByStepAndThenLeavesTheCarousel) {
    test.Play("open PackOffer; press takeButton[2]; expect buy_prerequisite_packs_to_unlock");
    EXPECT_EQ(Earn("takeButton[0]"), 50);
    // Backing out of the payment must not use up the step: the same button is pressed again below
    // and pays.
    test.Play("press takeButton[0] confirmButton; expect PlayMoneyView; back; advance 2");
    // Read after the abandoned payment, so the 50 points checked below come from the completed
    // one.
    const std::int64_t vipExp = test.Provider().PlayerCache().VIPExp();
    EXPECT_EQ(Earn("takeButton[0] confirmButton payButton"), 300);
    EXPECT_EQ(test.Provider().PlayerCache().VIPExp(), vipExp + 50);
    Earn("takeButton[0]");
    Earn("takeButton[0]");
    test.Play("expect-no pack_campaign_1");
}

TEST_F(Offers, TheGiftLeadsToTheStoreAndIsCollectedOnTheWayBack) {
    test.Play("stage 11");  // before the deals, of which not all days have one for the gift's price
    Earn("purchase_gift_label confirmButton gems_60_double confirmButton payButton");
    // The second press arrives when the gift may already be claimed. It must neither fail nor
    // leave the popup open.
    test.Play("back; expect btn_collect; press-twice confirmButton; advance 1; expect-no PurchaseGiftPopupView");
    EXPECT_TRUE(test.Provider().PurchaseGiftCache().GetPurchaseGift("default").HasClaimed());
}

TEST_F(Offers, ALargePurchaseEarnsTheGiftOfTheTab) {
    test.Play("press offers_label merchant_ship_tab purchase_gift_label confirmButton");
    test.Play("expect \"Yours with a purchase of $14.99 or more.\"");
    // The second card is bought to meet the $14.99 that the gift asks for.
    Earn("store_section_monthly_cards_name buyButton[1] confirmButton payButton");
    test.Play("press merchant_ship_tab purchase_gift_label confirmButton; advance 7");
    // The intro appears only if the gift brings a hero that calls for one, so it is closed only
    // when seen.
    if (test.Player().Sees("HeroIntroView")) test.Play("back");
    test.Play("expect btn_claimed");
}

TEST_F(Offers, TheVipShopSellsWhatTheLevelHasReached) {
    test.Play(R"(state '{"dataPlayer":{"vipExp":300}}'; press offers_label "VIP")");
    // With 300 points the shop opens where vip_gift_2 is on show, so no paging is needed. The
    // result is negative because the goods cost gems.
    EXPECT_EQ(Earn("vip_gift_2 confirmButton"), -200);
    test.Play("expect-no vip_gift_2");
    EXPECT_EQ(Earn("prevButton vip_gift_1 confirmButton"), -100);
    // Level 1 is the first page, hence no prevButton. Two steps forward lead to level 3, whose
    // gift is shown but refused.
    test.Play("expect-no prevButton; press nextButton nextButton vip_gift_3; expect vip_level_too_low");
}

TEST_F(Offers, APerkHighlightsWhatHasChanged) {
    test.Play("start");
    EXPECT_EQ(ui::GetPerkText({"vip_oxi_gold", 5, false, false}), "Idle gold +5%");
    // The last flag marks a changed perk: only the value is wrapped in the colour, not the whole
    // sentence.
    EXPECT_EQ(ui::GetPerkText({"vip_oxi_gold", 5, false, true}), "Idle gold <color=white>+5%</color>");
    // This perk's amount is worded as a time, so 30 reads as 1d and not as +30%.
    EXPECT_EQ(ui::GetPerkText({"vip_oxi_total", 30, false, false}), "Idle rewards gather 1d longer");
}

TEST(VipShop, ALevelThatTheConfigurationLacksHasNoGoods) {
    EXPECT_THAT(ui::VipShop::Of({}, {}, 0, 3).Shown, testing::IsEmpty());
}

}  // namespace
