/*
 * Follows one club through summoning, levelling, gear, ascension, resonance, portraits, reset and
 * retirement, mostly by presses on the screen. The fixture wraps tour::Playtest: Enter and Visit
 * start from the hub's tab bar, so Leave has to bring the player back there before either of them
 * is used again. Step runs commands and then compares with the server, while a plain Play leaves
 * that comparison out. Heroes are followed by id and looked up afresh, because the club's list
 * changes along the way.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/driver/driver.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "tour/playtest/playtest.h"
#include "ui/components/items/item_view.h"

namespace {

using metagame::TierType;

// One club, played by pressing alone; after each step a second log-in has to show the same.
class AHerosLife : public testing::Test {
protected:
    void Step(const std::string& commands) { test.Play(commands + "; expect-in-sync"); }
    // Gives the live list, not a snapshot. Tests that compare before and after copy it first, or
    // keep only its size.
    const metagame::HeroList& Club() { return test.Provider().HeroCache().GetAllHeroes(); }
    metagame::HeroPtr Hero(const std::string& id) { return test.Provider().HeroCache().GetHero(id); }

    void Enter(const std::string& place) { test.Play("press TabBarButtonMainHub[0] " + place); }
    // Goes back one screen at a time until the hub's tab bar is seen, with time for animations and
    // popups before each back. It gives up after six rounds without a failure of its own.
    void Leave() {
        for (int i = 0; i < 6 && !test.Player().Sees("MainHubView/TabBarButtonMainHub"); ++i)
            test.Play("advance 3; back");
    }

    // The tile of a hero among those that are seen, after a press on the filter of its faction.
    void PressHero(const std::string& screen, const std::string& id) {
        // The id has to belong to a hero in the club, because the faction to filter by is read
        // from it.
        test.Play("press " + screen + "/factionFilterView/" + Hero(id)->Faction());
        // Tiles are compared by the id of the item they show, as their places depend on sorting
        // and on the filter. The loop ends only at a match, so the hero must be among the tiles.
        for (int place = 0;; ++place) {
            const std::string tile = screen + "/scrollerGrid/ItemView[" + std::to_string(place) + "]";
            if (test.Player().Find(tile).Get<ui::ItemView>()->GetItem()->Id() == id) return test.Play("press " + tile);
        }
    }
    void Visit(const std::string& id) {
        test.Play("press TabBarButtonMainHub[3]");
        PressHero("HeroesListView", id);
    }

    // Sits through entrances and intros until the element is seen. Gives the number of intros.
    int WatchUntil(const std::string& element) {
        int intros = 0;
        for (int second = 0; second < 90 && !test.Player().Sees(element); ++second) {
            test.Play("advance 1");
            // A back is sent only once shareButton is there, since an intro cannot be left before
            // that. The loop waits at most 90 seconds of game time; if that is too short, the
            // expect after it fails.
            if (!test.Player().Sees("HeroIntroView/shareButton")) continue;
            ++intros;
            test.Play("back");
        }
        test.Play("expect " + element);
        return intros;
    }

    tour::Playtest test;
};

TEST_F(AHerosLife, BeginsInTheTransferOffice) {
    // The single stargazing scroll pays for the one summon in the second half of the test.
    test.Play(R"(state '{"dataPlayer":{"summonCountByType":{"basic":500}}}'; have currency_scroll_stargazing 1)");
    // Taken before the first summon, so one hero and then ten more give before + 1 and before +
    // 11.
    const std::size_t before = Club().size();
    Enter("transferOfficeButton TransferCard[0]/summonButtonLeft; advance 1; press NewHeroCard/selfButton");
    WatchUntil("SummonCelebrationOneHeroView/bottomContainer");
    Step("back");
    EXPECT_EQ(Club().size(), before + 1);

    test.Play("press IndicatorsPanelItem[1]; advance 1; press TransferCard[1]/summonButtonRight quick_flip");
    WatchUntil("SummonCelebrationTenHeroesView/bottomContainer");
    Step("back");
    EXPECT_EQ(Club().size(), before + 11);

    Leave();
    Enter("transferOfficeButton stargazing_room summonButtonLeft; expect fingertip; press crystalButton");
    WatchUntil("RewardPopupView");
    Step("advance 2; back");
    EXPECT_EQ(test.Provider().PlayerCache().GetSummonCountForType("stargazing"), 1);
}

TEST_F(AHerosLife, GoesOnThroughEveryFacility) {
    // The first ten hold an elite, whom a club without portraits has never met. Whatever its type, there is gear for
    // it that can be enhanced.
    test.Play("without portraits; give gear_balance_hand_3 1");
    // The capture copies the club as it is before the summon, so a hero is new when no id in that
    // copy matches.
    const auto isNewcomer = [known = Club()](const metagame::HeroPtr& hero) {
        return std::ranges::count(known, hero->Id(), &metagame::Hero::Id) == 0;
    };
    Enter("transferOfficeButton TransferCard[0]/summonButtonRight quick_flip open_all");
    EXPECT_GE(WatchUntil("SummonCelebrationTenHeroesView/bottomContainer"), 1);
    Step("back");
    const auto found =
        std::ranges::find_if(Club(), [&](const auto& hero) { return isNewcomer(hero) && hero->Tier() == TierType::E; });
    ASSERT_NE(found, Club().end());
    // Copies of the two strings, because the iterator may not survive the changes made to the club
    // from here on.
    const std::string id = (*found)->Id(), key = (*found)->HeroKey();
    Leave();

    Visit(id);
    Step("press levelUpButton");
    EXPECT_EQ(Hero(id)->BaseLevel(), 2);
    Step("hold levelUpButton 1");
    EXPECT_GT(Hero(id)->BaseLevel(), 5);

    Step("press equipGearButton");
    // The place of a name in this list is also the index of its button: if body is the first slot
    // that fits, slot - begin is 1 and GearSlotButton[1] is pressed.
    const std::vector<std::string> slots = {"hand", "body", "head", "foot"};  // as they are drawn
    const auto slot = std::ranges::find_if(slots, [&](const std::string& name) {
        const metagame::GearPtr gear = Hero(id)->Gears().GetGear(name);
        // An empty slot gives null, and a piece whose highest level is 0 cannot be enhanced; both
        // are passed over.
        return gear && gear->MaxLevel() > 0;
    });
    ASSERT_NE(slot, slots.end());
    test.Play("press GearSlotButton[" + std::to_string(slot - slots.begin()) + "] enhanceGearButton");
    Step("press autoSelectButton confirmButton");
    EXPECT_GE(Hero(id)->Gears().GetGear(*slot)->Level(), 1);

    // A snapshot from before the gift. The copy shares its key with the first hero, so only an id
    // missing here tells the two apart.
    const auto others = Club();
    test.Play("give " + key + " 1 E");
    const auto copy = std::ranges::find_if(
        Club(), [&](const auto& hero) { return std::ranges::count(others, hero->Id(), &metagame::Hero::Id) == 0; });
    const std::string copyId = (*copy)->Id();
    Enter("ascendButton");
    // The order matters: the hero pressed first is the one that rises to Ex, and the copy pressed
    // second is used up.
    PressHero("GymView", id);
    PressHero("GymView", copyId);
    Step("press ascendButton confirmButton");
    EXPECT_EQ(Hero(id)->Tier(), TierType::Ex);
    EXPECT_FALSE(Hero(copyId));
    Leave();

    Enter("resonatingButton emptyState[0]");
    PressHero("SelectHeroPopupView", id);
    test.Play("press confirmButton");
    // It is asked about when one of the leaders is the same hero.
    Step(test.Player().Sees("GenericPopupView") ? "press GenericPopupView/btn_confirm" : "expect capacityText");
    // Resonance lifts the shown level and leaves the hero's own base level as it was.
    EXPECT_GT(Hero(id)->Level(), Hero(id)->BaseLevel());
    Leave();
    Visit(id);
    test.Play("expect level_up_warn_resonating; back");
    Enter("resonatingButton heroButton");
    Step("press confirmButton");
    EXPECT_FALSE(Hero(id)->IsResonated());
    Leave();

    // Its card in the collection is found by leafing.
    test.Play("press TabBarButtonMainHub[3] tab_heroes_portraits PortraitButton[0]");
    // Leafs at most 99 cards. If the hero's name never comes up, the check on the story below
    // fails.
    for (int i = 0; i < 99 && !test.Player().Sees("HeroDetailsView/" + foundation::ToLocalizedHeroName(key)); ++i)
        test.Play("press nextButton");
    Step("press story_label; advance 1; press flipButton; advance 1");
    EXPECT_TRUE(test.Provider().PortraitCache().HasSeenStory(key));
    Leave();

    // The heroes tab was last used for portraits, while Visit looks for tiles in the list.
    test.Play("press tab_heroes_list");
    Visit(id);
    Step("press resetButton confirmButton btn_confirm; expect RewardPopupView");
    EXPECT_EQ(Hero(id)->BaseLevel(), 1);
    Leave();

    // Only common heroes retire.
    test.Play("give hero_nat_archer 1 C");
    const std::size_t before = Club().size();
    Enter("medicalCenterButton tab_retire_hero autoSelectButton retireButton");
    Step("press confirmButton; expect RewardPopupView");
    // Not a fixed number, since autoSelectButton may pick other common heroes besides the one just
    // given.
    EXPECT_LT(Club().size(), before);
    EXPECT_THAT(test.Problems(), testing::IsEmpty());
}

}  // namespace
