/*
 * Ascends, resets, retires and levels heroes through the screens of the gym, the medical center
 * and the training pitch. Scripts press the buttons, sometimes twice in a row, and some tests
 * change the club through a client or a cache while a screen is open. Hero counts, tiers, levels
 * and balances are then read from the client's caches to show that an action took effect once, or
 * not at all.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/deck/metagame_deck_client.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/hero/metagame_hero_client.h"
#include "metagame/heroes/resonation/metagame_resonation_cache.h"
#include "tour/playtest/playtest.h"

namespace {

using metagame::TierType;
using testing::IsEmpty;

// Begins with a semicolon because it follows another command. The tiles below begin with a space
// instead, as they go on with the names of the same press.
const std::string ToTheGym = "; press TabBarButtonMainHub[0] ascendButton";
const std::string ToTheWard = "; press TabBarButtonMainHub[0] medicalCenterButton";
const std::string ToThePitch = "; press TabBarButtonMainHub[0] resonatingButton";
const std::string FirstTile = " heroesBoxView/ItemView[0]", SecondTile = " heroesBoxView/ItemView[1]";

// Erases from its own copy of the list, so the cache keeps its heroes. The heroes themselves are
// shared, so a result kept by a test shows their later changes.
metagame::HeroList OfTier(tour::Playtest& test, TierType tier) {
    metagame::HeroList heroes = test.Provider().HeroCache().GetAllHeroes();
    std::erase_if(heroes, [&](const auto& hero) { return hero->Tier() != tier; });
    return heroes;
}

TEST(Gym, AnAscensionIsSentOnceHoweverOftenItIsConfirmed) {
    tour::Playtest test;
    // One LX copy is not enough: the ascend button opens nothing until a second one is chosen.
    test.Play("give hero_fir_draco 2 LX" + ToTheGym + FirstTile + " ascendButton; expect-no GymConfirmPopupView");
    test.Play("press heroesBoxView/ItemView[2]; expect gym_invalid_hero");
    test.Play("press" + SecondTile + "; press-twice ascendButton; press-twice confirmButton; expect ask_consume");
    // Going back from the question returns to the confirmation with nothing sent, so both have to
    // be passed again.
    test.Play("back; expect GymConfirmPopupView; press confirmButton; expect ask_consume; press-twice confirmButton");
    test.Play("advance 3; expect gym_box_description_none; expect-in-sync");
    // Two LX copies make one M, so no LX and a single M mean that exactly one ascension took
    // place.
    EXPECT_THAT(OfTier(test, TierType::Lx), IsEmpty());
    EXPECT_EQ(OfTier(test, TierType::M).size(), 1u);
    EXPECT_THAT(test.Problems(), IsEmpty());
}

TEST(Gym, HeroesThatWentUnderTheQuestionAreNotUsedAgain) {
    tour::Playtest test;
    test.Play("give hero_fir_draco 2 LX" + ToTheGym + FirstTile + SecondTile + " ascendButton confirmButton");
    // Noted before the ascension, as the filter by tier would not find the two afterwards.
    const auto pair = OfTier(test, TierType::Lx);
    // Ascends the same two heroes while the question is still open, so the confirmation that
    // follows is about heroes that have changed since they were picked.
    test.Provider().HeroClient().Ascend({pair[0]->Id(), pair[1]->Id()});
    test.Play("expect ask_consume; press confirmButton; expect gym_heroes_changed; expect-in-sync");
    EXPECT_EQ(pair[0]->Tier(), TierType::M);
}

TEST(Gym, SmartAscendComesWhenAutoHasNothingLeftAndLeavesWhatIsUnticked) {
    tour::Playtest test;
    test.Play("give hero_fir_meteorite 3 RX; give hero_ice_icicle 3 RX" + ToTheGym + "; expect-no smartAscendButton");
    test.Play("press autoAscendButton confirmButton; expect RewardPopupView; advance 2; back; press smartAscendButton");
    // With both suggestions unticked there is nothing to send, and the screen has to say so.
    test.Play("press checkButton[0] checkButton[1] confirmButton; expect no_ascension_selected");
    const std::size_t before = test.Provider().HeroCache().Count();
    test.Play("press checkButton[1]; press-twice confirmButton; advance 2; expect-in-sync");
    // Only one of the two suggestions was ticked again. It turns three heroes into one, so the
    // club shrinks by two, not by four.
    EXPECT_EQ(test.Provider().HeroCache().Count(), before - 2);
}

TEST(MedicalCenter, AResetIsPaidOnceAndAnArenaDefenderLeadsToItsTeam) {
    tour::Playtest test;
    // A reset takes 20, so 30 pays for one and leaves 10. That is why the last step of the test
    // ends in not_enough_currency.
    test.Play("have hard 30; press TabBarButtonMainHub[3] ItemView[0]");
    // This has to be the hero whose details ItemView[0] has opened, since the checks below read
    // its level through this pointer.
    const auto hero = test.Provider().HeroCache().GetAllHeroes().front();
    // With the hero in the arena deck, the go_label button is there to press once the reset is
    // done.
    test.Provider().DeckClient().SetMultipleDecks("pvparena", {{0, {hero->Id(), "", "", "", ""}}});
    test.Play("press resetButton confirmButton btn_cancel; expect ResetPopupView");
    // The cancelled try must not have reset the hero. This also makes sure that the level of 1
    // checked later is a real change.
    EXPECT_GT(hero->BaseLevel(), 1);
    test.Play("press confirmButton; expect SpendCurrencyPopupView; press-twice confirmButton; expect RewardPopupView");
    // Back from the team leads to the hero's details, and the finished reset popup must not turn
    // up again.
    test.Play("advance 2; back; press go_label; advance 1; back; expect HeroDetailsView; expect-no ResetPopupView");
    test.Play("expect-in-sync");
    EXPECT_EQ(hero->BaseLevel(), 1);
    EXPECT_EQ(test.Provider().CurrenciesCache().GetCurrencyAmount("hard"), 10);
    test.Play("press nextButton resetButton confirmButton; expect not_enough_currency");
}

TEST(MedicalCenter, TheChosenOutliveATabSwitchButNotTheirOwnLeaving) {
    tour::Playtest test;
    test.Play("give hero_nat_archer 14 C" + ToTheWard + " tab_retire_hero" + FirstTile + SecondTile);
    const std::size_t before = test.Provider().HeroCache().Count();
    test.Play("press tab_reset_hero");
    const auto commons = OfTier(test, TierType::C);
    // Collected before the first retirement, so two of these ids are out of date by the time the
    // list is used.
    std::vector<std::string> ids;
    for (const auto& hero : commons) ids.push_back(hero->Id());
    // The second slot is filled only if both chosen heroes have outlived the switch to the other
    // tab.
    test.Play("press tab_retire_hero; expect retireSlots[1]; press retireButton; press-twice confirmButton");
    test.Play("expect RewardPopupView; advance 2; back; expect retire_hero_prompt; expect-in-sync");
    EXPECT_EQ(test.Provider().HeroCache().Count(), before - 2);

    test.Play("press autoSelectButton tab_reset_hero");
    // Leaves out the two who have already retired, so that the request names only heroes who are
    // still in the club.
    std::erase_if(ids, [&](const std::string& id) { return !test.Provider().HeroCache().GetHero(id); });
    // Retires them while the reset tab is open, so the automatic choice made before holds heroes
    // who are gone and must be empty when its tab is shown again.
    test.Provider().HeroClient().Retire(ids);
    test.Play("press tab_retire_hero; expect retire_hero_prompt; expect retire_hero_none; expect-in-sync");
}

TEST(TrainingPitch, AHeroTakesTheSharedLevelAndFallsBackWhenItLeaves) {
    tour::Playtest test;
    // Counts a hero only if it is both marked and at the shared level, so a change that did just
    // one of the two would show.
    const auto resonated = [&] {
        return std::ranges::count_if(test.Provider().HeroCache().GetAllHeroes(), [&](const auto& hero) {
            return hero->IsResonated() && hero->Level() == test.Provider().ResonationCache().Level();
        });
    };
    test.Play("give hero_dar_shade 2 M" + ToThePitch + " emptyState[3]; press-twice confirmButton");
    // Cancelling the last question leaves the count at one, with the selection still open for
    // another try.
    test.Play("advance 1; expect-no SelectHeroPopupView; press emptyState[0] confirmButton btn_cancel");
    EXPECT_EQ(resonated(), 1);
    test.Play("expect SelectHeroPopupView; press confirmButton; expect GenericPopupView; press btn_confirm");
    test.Play("advance 1; expect-no SelectHeroPopupView; expect-in-sync");
    EXPECT_EQ(resonated(), 2);
    // Takes one hero out of its slot again, and pressing twice must not take out the other one
    // too.
    test.Play("press heroButton[1]; press-twice confirmButton; advance 1; expect-in-sync");
    EXPECT_EQ(resonated(), 1);
}

TEST(TrainingPitch, AHeroWhoIsRefusedIsNotDrawnIntoTheSlot) {
    tour::Playtest test;
    // Leaders who hold a place, as the server wouldn't let them, count against the capacity, but stand in no slot.
    test.Play("give hero_dar_shade 1 M");
    metagame::HeroList heroes = test.Provider().HeroCache().GetAllHeroes();
    // Highest base level first, so the loop below marks the leaders of the club.
    std::ranges::sort(heroes, std::greater(), &metagame::Hero::BaseLevel);
    const int capacity = test.Provider().ResonationCache().Capacity();
    // Marks as many heroes as there are places, in the client's cache only. If the club were too
    // small, at would throw rather than read past the end.
    for (int i = 0; i < capacity; ++i)
        test.Provider().HeroCache().OptSetHeroToResonated(heroes.at(static_cast<std::size_t>(i))->Id());
    // With every place counted as taken the choice is refused, and the slots must go on showing 0
    // of 5.
    test.Play("advance 1" + ToThePitch + " emptyState[0] confirmButton");
    test.Play("expect error_set_hero_to_resonated_by_not_enough_capacity; expect capacityText \"0/5\"");
    // The next log-in brings the club as it is.
    test.Play("start" + ToThePitch + " emptyState[0] confirmButton; expect capacityText \"1/5\"; expect-in-sync");
}

TEST(TrainingPitch, WithoutCoinsASlotCostsTheGemsThatWereShown) {
    tour::Playtest test;
    // Without coins the slot has to be paid in hard. Of the 120, 20 are left at the end, so the
    // double press has paid 100 just once.
    test.Play("have currency_resonating_crystal_coin 0; have hard 120" + ToThePitch);
    const int capacity = test.Provider().ResonationCache().Capacity();
    // Slots open in order, so one further on is refused with a hint until those before it are
    // open.
    test.Play("press lockedState[0]; expect unlock_preceding_slot_first");
    test.Play("press canUnlockState; press-twice confirmButton; advance 1; expect-in-sync");
    EXPECT_EQ(test.Provider().ResonationCache().Capacity(), capacity + 1);
    EXPECT_EQ(test.Provider().CurrenciesCache().GetCurrencyAmount("hard"), 20);
}

}  // namespace
