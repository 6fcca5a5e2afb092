/*
 * Plays the hero, gear, portrait and trial hero screens through tour::Playtest and checks what the
 * player sees and what the caches hold afterwards. A test sets up an account by script, presses
 * its way to a screen and then reads the provider's caches. Several tests change a cache or the
 * server state between two scripts, to put the screens in a situation that presses alone would not
 * produce. Where a script ends in expect-in-sync, the client also has to agree with the server.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/device/device.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "server/route.h"
#include "server/typed_config.h"
#include "tour/playtest/playtest.h"

namespace {

// Has no semicolon at either end, so whatever is joined to it has to bring its own.
const std::string ToTheBestHero = "press TabBarButtonMainHub[3] ItemView[0]; expect HeroDetailsView";

// Takes the front of the list as it stands at the call, and needs at least one hero. Tests that
// keep the pointer rely on the hero being updated in place, since they read new levels through it.
metagame::HeroPtr BestHero(tour::Playtest& test) {
    return test.Provider().HeroCache().GetAllHeroes().front();
}

TEST(HeroDetails, HoldingLevelsUpUntilALevelTakesDustAndAsksOnce) {
    tour::Playtest test;
    test.Play("team-level 15;" + ToTheBestHero);
    const auto hero = BestHero(test);
    // The hold runs from 15 and stops by itself at 20, where the next level costs dust and has to
    // be confirmed.
    test.Play("hold levelUpButton 2; expect HeroLevelUpConfirmPopupView");
    EXPECT_EQ(hero->BaseLevel(), 20);

    // Both buttons are pressed twice in a row, yet the hero may gain one level only, from 20 to
    // 21.
    test.Play("back; expect-no HeroLevelUpConfirmPopupView; press-twice levelUpButton; press-twice confirmButton");
    test.Play("expect HeroLevelUpStatsPopupView; advance 2; expect-in-sync");
    EXPECT_EQ(hero->BaseLevel(), 21);
}

TEST(HeroDetails, ADustLevelIsRefusedWhenThePurseEmptiedUnderTheQuestion) {
    tour::Playtest test;
    test.Play("team-level 20;" + ToTheBestHero + "; press levelUpButton; expect HeroLevelUpConfirmPopupView");
    auto& purse = test.Provider().CurrenciesCache();
    // The dust goes while the question is open, so the check made when the popup was opened no
    // longer holds. The confirm has to look at the purse again, and must neither raise the level
    // nor take the dust below zero.
    purse.SpendCurrency({"currency_dust", purse.Dust()}, "");
    test.Play("press confirmButton; expect insufficient_resources; expect-no HeroLevelUpStatsPopupView");
    EXPECT_EQ(BestHero(test)->BaseLevel(), 20);
    EXPECT_EQ(purse.Dust(), 0);
}

TEST(HeroDetails, LevelsOfTwoHeroesInQuickSuccessionBothReachTheServer) {
    tour::Playtest test;
    test.Play("team-level 12;" + ToTheBestHero);
    // A copy of the list, taken before the presses, so that indexes 0 and 1 keep meaning the same
    // two heroes whatever happens to the order.
    const metagame::HeroList heroes = test.Provider().HeroCache().GetAllHeroes();
    // Two presses take the first hero from 12 to 14 and one press takes the next from 12 to 13,
    // with no time advanced between them. Levels still waiting for one hero must not be lost on
    // turning to the other.
    test.Play("press levelUpButton levelUpButton nextButton levelUpButton; back; advance 2; expect-in-sync");
    EXPECT_EQ(heroes[0]->BaseLevel(), 14);
    EXPECT_EQ(heroes[1]->BaseLevel(), 13);
}

TEST(HeroDetails, AHeroAtItsTopLevelLeadsToTheGymAndPagingSkipsTheCopyThatWasUsedUp) {
    tour::Playtest test;
    test.Play("team-level 1; give hero_fir_draco 2 LX");
    test.OnServer([](server::RouteContext& context) {
        const auto& config = server::Config<metagame::MetagameHeroConfig>(context);
        for (auto& hero : *context.State().mutable_heroes()) {
            // Goes by tier and not by id, so both given copies reach the top level. The cast is
            // needed because the stored tier has the protocol's enum type and the config uses the
            // game's own.
            if (hero.tier() == static_cast<protos::TierType>(metagame::TierType::Lx))
                hero.set_baselevel(config.GetMaxLevel(metagame::TierType::Lx, "fire"));
        }
    });
    // The first tile is the hero to ascend, the second the copy that is used up for it.
    test.Play(ToTheBestHero + "; press btn_ascend heroesBoxView/ItemView[0] heroesBoxView/ItemView[1] ascendButton");
    test.Play("press confirmButton; expect ask_consume; press confirmButton; expect RewardPopupView; advance 2; back");
    test.Play("advance 2; back; expect btn_level_up; press nextButton; expect previousButton; expect-in-sync");
}

TEST(HeroDetails, TheFirstLevelUpIsTaughtFromTheListToTheWayBack) {
    tour::Playtest test({.Account = "day"});
    test.Play("stage 4; team-level 1; untaught FirstLevelUp; press TabBarButtonMainHub[3]; follow-hand 1");
    // The back in the middle of the lesson must change nothing: the details are still expected
    // after it.
    test.Play(
        "expect balloon; back; expect HeroDetailsView; press levelUpButton; follow-hand 2; expect HeroesListView");
    // team-level 1 put the heroes at level 1, so exactly one at level 2 means that the lesson paid
    // for one level and no more.
    EXPECT_EQ(std::ranges::count(test.Provider().HeroCache().GetAllHeroes(), 2, &metagame::Hero::BaseLevel), 1);
}

TEST(GearEnhancement, RaisesTheGradeAndLeadsBackToTheHero) {
    tour::Playtest test({.Account = "late"});
    // The first confirm comes with nothing selected and is answered with a message; only the one
    // after autoSelectButton enhances.
    test.Play(ToTheBestHero + "; press equipGearButton GearSlotButton[0] enhanceGearButton confirmButton");
    test.Play("expect select_gear_to_enhance; press autoSelectButton confirmButton; advance 1; expect-in-sync");
    EXPECT_GE(BestHero(test)->Gears().GetGear("hand")->Level(), 1);
    test.Play("back; expect HeroDetailsView; expect-no EquippedGearPopupView");
}

TEST(GearEnhancement, MythicGearIsAskedAboutAndKeptWhenThePurseEmptiedUnderTheQuestion) {
    tour::Playtest test({.Account = "late"});
    test.Play(ToTheBestHero + "; press equipGearButton; advance 1");
    const std::string mythic = BestHero(test)->Gears().GetGear("hand")->Type();
    // With the spare gear and both tokens gone, autoSelectButton can find nothing but the mythic
    // pieces given next, so the question about them is sure to come.
    test.Play("without gear; have currency_common_enhancement_token 0; have currency_rare_enhancement_token 0");
    test.Play("give " + mythic + " 2;" + ToTheBestHero + "; press equipGearButton GearSlotButton[0] enhanceGearButton");
    test.Play(
        "press cantSelectMythicGearToggleButton autoSelectButton confirmButton; expect confirm_consume_mythic_item");

    auto& purse = test.Provider().CurrenciesCache();
    // Takes all the soft currency while the question is open; the confirm then fails on the cost,
    // and the given gear has to stay in the pocket.
    purse.SpendCurrency(purse.GetCurrencyByType("soft"), "");
    test.Play("press GenericPopupView/btn_confirm; expect insufficient_resources");
    EXPECT_EQ(test.Provider().GearCache().GetUnequippedGears().size(), 1u);
}

TEST(GearEnhancement, IsTaughtFromTheListToTheForge) {
    tour::Playtest test({.Account = "late"});
    test.Play("untaught GearEnhance;" + ToTheBestHero + "; press equipGearButton");
    // Cleared by hand so that the last check can only be met by the lesson setting it again.
    test.Provider().ThisRun().HasCompletedGearEnhance = false;
    test.Play("back; follow-hand 5; expect GearEnhancementView; expect-no hand; expect-in-sync");
    EXPECT_TRUE(test.Provider().ThisRun().HasCompletedGearEnhance);
}

TEST(HeroList, APressOnTheTaughtSlotsButtonCountsAtOnce) {
    tour::Playtest test;
    test.Play("give hero_fir_draco 70 E; untaught HeroSlotPurchase; press TabBarButtonMainHub[3]; follow-hand 1");
    // The new label is expected before any time is advanced, so it cannot depend on a later tick.
    test.Play("press btn_confirm; expect heroSlotsLabel \"94/105\"; advance 1; expect-no balloon; expect-in-sync");
}

TEST(GearEnhancement, GearThatVanishesTakesOnlyItsOwnScreensAlong) {
    tour::Playtest test({.Account = "late"});
    test.Play(ToTheBestHero +
              "; press equipGearButton GearSlotButton[0] enhanceGearButton; expect GearEnhancementView");
    // Removes the worn piece from the cache while two screens about it are open. Both have to
    // close, and the details beneath must still take a press.
    test.Provider().GearCache().DeleteGears({BestHero(test)->Gears().GetGear("hand")});
    test.Play("advance 2; expect HeroDetailsView; expect-no EquippedGearPopupView; press btn_skills");
}

TEST(Portraits, PrizeAndStoryAreTakenOnce) {
    tour::Playtest test;
    test.Play("press TabBarButtonMainHub[3] tab_heroes_portraits faction_name_fire PortraitButton[0] collectButton");
    // The second press on collectButton must bring no further reward.
    test.Play("expect RewardPopupView; back; advance 3; press collectButton; expect-no RewardPopupView");
    test.Play("press story_label; advance 1; press flipButton; advance 1; expect-in-sync");
    EXPECT_TRUE(test.Provider().PortraitCache().HasSeenStory("hero_fir_draco"));
    EXPECT_FALSE(test.Provider().PortraitCache().HasPortraitProgressionPrizeToCollect("hero_fir_draco"));
}

TEST(TrialHero, ThePopupGoesWithWhatLiesOnItWhenTheEventEnds) {
    tour::Playtest test({.Account = "day"});
    // The info popup lies on top of the event's popup when the skipped days end the event, so both
    // have to go to leave the hub.
    test.Play("press event_name_trial_hero infoButton; expect InfoPopupView; skip 3d; advance 2");
    test.Play("expect-no InfoPopupView; expect MainHubView");
}

TEST(HeroIntro, CannotBeLeftEarlyAndSharesAPicture) {
    tour::Playtest test({.Account = "day", .Pictures = true});
    // The first back comes too early and leaves the intro standing. After shareButton has appeared
    // and the picture is shared, the last back does close it.
    test.Play("press event_name_trial_hero itemView; expect HeroIntroView; back; expect HeroIntroView");
    test.Play("wait-for shareButton 5; press shareButton btn_ok");
    EXPECT_TRUE(std::filesystem::exists(engine::Device::Current().Folders().temporary + "/hero.png"));
    EXPECT_TRUE(test.Provider().LocalPersistence().GetSharedNewHeroWithFriend());
    test.Play("advance 1; back; expect TrialHeroPopupView");
}

}  // namespace
