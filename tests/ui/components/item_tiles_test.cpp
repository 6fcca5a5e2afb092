/*
 * Checks what item tiles, strips, item boxes and portrait boxes show, and what they do when
 * pressed or held. Marks turns a tile into one string, so a leftover from an earlier item shows up
 * as an extra entry. The box tests feed heroes through a getter and a filter, change these
 * afterwards, and expect the view to follow. Tips end up in the fixture's tips_, where their order
 * can be compared.
 */
#include "metagame/economy/currencies/currency.h"
#include "metagame/economy/items/generic_item.h"
#include "ui/components/items/item_box_view_controller.h"
#include "ui/components/items/item_list.h"
#include "ui/components/items/portrait_box_view_controller.h"
#include "ui/components/tiles_fixture.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {
namespace {

using metagame::TierType;
using ::testing::ElementsAre;

ItemView::Item Coins(const char* type, std::int64_t amount, bool doubled = false) {
    return std::make_shared<metagame::Currency>(type, amount, false, doubled);
}

// The texts on a tile, and the marks that have none.
std::string Marks(const ItemView& tile) {
    std::vector<Label*> labels;
    tile.Owner().CollectInChildren(labels);
    std::string marks;
    for (const Label* label : labels) marks += label->Text() + ";";
    // Marks are listed in the order of these names, after the label texts, whatever their order in
    // the tree. Expected strings have to keep to it.
    for (const char* name : {"TileDoubled", "TileSelected", "TileLocked", "TileStars", "TileHighlight"}) {
        std::vector<RectTransform*> boxes;
        tile.Owner().CollectInChildren(boxes);
        for (const RectTransform* box : boxes) {
            if (box->Owner().Name() == name) marks += std::string(name) + ";";
        }
    }
    return marks;
}

TEST_F(Tiles, ATileKeepsNothingOfWhatItShowedBefore) {
    auto& tile = Make<ItemView>("<ItemView/>");
    const auto pass = [](int amount) {
        return std::make_shared<metagame::GenericItem>(metagame::Reward("season", "pass", amount));
    };
    using enum ItemViewConfig;
    // The cases share one tile and run in order, so each also checks that the one before it was
    // cleared away. Hard currency is written out as 12,345 while soft is shortened to 12K, a lock
    // hides the selection, a single pass has no number but two have, and a null item empties the
    // tile.
    const struct {
        ItemView::Item item;
        ItemViewConfig flags;
        const char* marks;
    } cases[] = {
        {Coins("hard", 12345), IsSelected, "12,345;TileSelected;"},
        {Coins("soft", 12345, true), IsSelected | IsLocked, "12K;TileDoubled;TileLocked;"},
        {Coins("timeconsumable_soft_24h", 1), None, "24h;1;"},
        {NewHero("hero_fir_draco", TierType::A3, 200), ShowLevel, "Lv. 200;TileStars;"},
        {NewHero("hero_fir_draco", TierType::A, 200), None, ""},
        {pass(1), None, ""},
        {pass(2), None, "2;"},
        {Coins("soft", 5), HideAmount, ""},
        {nullptr, None, ""},
    };
    for (const auto& [item, flags, marks] : cases) {
        tile.Setup(item, {}, {}, flags);
        EXPECT_EQ(Marks(tile), marks);
        // Set after the check, to dirty the tile: the next Setup has to remove the message, the
        // badge and the highlight again.
        tile.SetMessageText("Busy");
        tile.SetVipBadgeActive(true);
        tile.SetHighlighted(true);
    }
}

TEST_F(Tiles, AStripTellsWhatItsTilesAreAndStaysInItsLine) {
    auto& strip = Make<ItemList>(R"(<ItemList name="strip" width="500"/>)");
    strip.Show({Coins("soft", 11), Coins("hard", 22), Coins("exp", 33), Coins("currency_dust", 44)}, tips_);
    host_.RunFrame();
    // The strip is 500 wide around the middle, so its right edge is at 250; the half unit allows
    // for rounding.
    EXPECT_LE(player_.Find("ItemView[3]").Get<RectTransform>()->WorldBounds().Max().x, 250.5f);
    player_.Press("22");

    TipRegister tipRegister(tips_);
    tipRegister.PresentImplementation();
    // Replaces both the items and the receiver of the tips. Through the register the soft tile
    // arrives as a text and the dust tile as its item type.
    strip.SetItems({Coins("currency_dust", 55), Coins("soft", 66)}, tipRegister);
    host_.RunFrame();
    EXPECT_FALSE(player_.Sees("33"));
    player_.Press("55");
    player_.Press("66");
    EXPECT_THAT(tips_.told, ElementsAre("hard", "currency_dust", "item_name_currency_soft"));
}

TEST_F(Tiles, AnItemBoxPicksLocksAndFollowsItsSource) {
    metagame::ListedItems heroes;
    // Hero i gets level i + 1 and, as these are the first heroes made in this test, the id "id"
    // plus that same number. Odd i are ice heroes, so id200 and id198 share a key while id199 has
    // the other one.
    for (int i = 0; i < 200; ++i)
        heroes.push_back(NewHero(i % 2 ? "hero_ice_icicle" : "hero_fir_draco", TierType::A, i + 1));
    const auto getter = std::make_shared<metagame::ListItemGetter>(heroes);
    const auto filter = std::make_shared<metagame::HeroFilterByFactionTypeClass>("all", "all", "all");
    auto& view = Make<ItemBoxView>(R"(<ItemBoxView><Label text="Nobody"/></ItemBoxView>)");
    auto box =
        std::make_unique<ItemBoxViewController>(view, &tips_,
                                                ItemSource{getter, filter, metagame::HeroSorterByTierAndBaseLevel,
                                                           std::make_shared<metagame::SameHeroKeyItemLocker>()},
                                                ItemViewConfig::ShowLevel);
    // The box only reports a press; selecting is left to this listener. Locked items are passed
    // over.
    box->ItemPressed.Add([&](const ItemPressedInfo& pressed) {
        if (pressed.IsSelected)
            box->UnselectItem(*pressed.Item, true);
        else if (!pressed.IsLocked)
            box->SelectItem(*pressed.Item, true);
    });
    box->PresentImplementation();
    player_.Advance(1.5);

    player_.Press("Lv. 200");
    EXPECT_EQ(Marks(*box->GetItemByID("id200")), "Lv. 200;TileSelected;");
    // Selecting id200 locks the other heroes with its key, here id198, and leaves id199 free.
    EXPECT_EQ(Marks(*box->GetItemByID("id198")), "Lv. 198;TileLocked;");
    EXPECT_EQ(Marks(*box->GetItemByID("id199")), "Lv. 199;");
    // The lowest level is sorted to the far end, and an item that is scrolled out of sight has no
    // tile.
    EXPECT_EQ(box->GetItemByID("id1"), nullptr);
    player_.Press("Lv. 200");
    // heroes[197] is id198: unselecting id200 has released its lock.
    EXPECT_FALSE(box->IsItemLocked(*heroes[197]));
    EXPECT_TRUE(tips_.told.empty());
    // A press tells no tip, a long hold does.
    player_.Hold("Lv. 199", 0.7);
    EXPECT_THAT(tips_.told, ElementsAre("hero_fir_draco"));

    // Other items keep the place, however many there are. A filter goes to the top.
    view.scrollerGrid->SetPosition(1000);
    // Takes out levels 1 to 50, which leaves 150 heroes and enough rows for position 1000 to
    // remain valid.
    getter->SetItems({heroes.begin() + 50, heroes.end()});
    EXPECT_EQ(view.scrollerGrid->Position(), 1000);
    getter->SetItems(heroes);
    EXPECT_EQ(view.scrollerGrid->Position(), 1000);
    filter->SetFaction("fire", true);
    // Half of the 200 heroes are fire heroes.
    EXPECT_EQ(box->Items().size(), 100u);
    EXPECT_EQ(view.scrollerGrid->Position(), 0);

    EXPECT_FALSE(player_.Sees("Nobody"));
    filter->SetFaction("dark", true);
    host_.RunFrame();
    EXPECT_TRUE(player_.Sees("Nobody"));

    // The view may outlive its controller.
    filter->SetFaction("all", true);
    player_.Advance(1.5);
    // Destroys the controller while the view lives on. The press and the scrolling below would
    // reach into freed memory if the view still held its callbacks.
    box.reset();
    player_.Press("Lv. 200");
    view.scrollerGrid->SetScrollPositionToEnd();
}

TEST_F(Tiles, APortraitBoxSortsByTierAndTurnsPages) {
    const auto getter = std::make_shared<metagame::ListItemGetter>(
        metagame::ListedItems{NewHero("hero_fir_draco", TierType::A1), NewHero("hero_ice_icicle", TierType::Mx),
                              NewHero("hero_ice_merman", TierType::Ex)});
    auto& view = Make<PortraitBoxView>("<PortraitBoxView/>");
    // The filter names ice, yet the fire hero stays in the box and can be pressed.
    PortraitBoxViewController box(view, {.Getter = getter},
                                  {nullptr, std::make_shared<metagame::HeroFilterByFaction>("ice", false)});
    std::string pressed;
    const auto listening =
        box.PortraitPressed.Subscribe([&](metagame::HeroPtr hero) { pressed += hero->HeroKey() + " "; });
    box.PresentImplementation();
    host_.RunFrame();
    player_.Press("ascendedHeroesHolder/PortraitButton");
    view.ClickPage(0);
    // After these clicks the ascended page is gone; the Mx hero is found under legendary and the
    // Ex hero under common.
    view.ClickPage(7);
    host_.RunFrame();
    EXPECT_FALSE(player_.Sees("Ascended"));
    player_.Press("legendaryHeroesHolder/PortraitButton");
    player_.Press("commonHeroesHolder/PortraitButton");
    EXPECT_EQ(pressed, "hero_fir_draco hero_ice_icicle hero_ice_merman ");
}

}  // namespace
}  // namespace ui
