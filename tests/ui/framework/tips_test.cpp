/*
 * Registers tips on buttons of a home screen, presses those buttons and checks where a tip stands
 * and what takes it away. AddControl puts a button on the screen and returns it for the
 * registration, the player presses it by the same name, and BoundsOf measures what appeared.
 * Alerts and icon messages need no control and are shown directly.
 */
#include "engine/ui/picture.h"
#include "metagame/economy/currencies/currency.h"
#include "ui/framework/screens_fixture.h"

namespace ui {
namespace {

class Tips : public Screens {
protected:
    Button& AddControl(const std::string& name, Anchor place, Vec2 position = {}) {
        auto& button = home->GetView().Owner().AddChild(name).Add<Button>();
        button.Box().Pin(place, position);
        button.Box().SetSize({140, 140});
        Picture& face = button.Owner().AddChild().Add<Picture>();
        face.SetSpriteKey("iconChest");
        return button;
    }
    Rect BoundsOf(const char* element) { return RectTransform::Of(player.Find(element)).WorldBounds(); }
};

TEST_F(Tips, ATipStandsClearOfItsControlAndWithinTheScreenUntilTheNextRelease) {
    const std::pair<Anchor, bool> cases[] = {
        {Anchor::Center, true}, {Anchor::BottomLeft, true}, {Anchor::TopRight, false}};
    for (const auto& [place, isAbove] : cases) {
        // Controls of earlier rounds stay on the screen, so each one needs its own name for the
        // press to find it.
        const std::string name = "control" + std::to_string(static_cast<int>(place));
        Button& control = AddControl(name, place);
        // The next registration on the same control has to win: the title expected below belongs
        // to that one.
        home->TipRegister().AddMessageTip("replaced", control);
        home->TipRegister().AddTitledMessageTip("notice", "notice_delete_mails", control,
                                                isAbove ? TipPosition::Top : TipPosition::Bottom);
        player.Press(name);
        Settle();
        Shot("tip-" + name);
        player.ExpectText("titleLabel", "Notice");
        const Rect tip = BoundsOf("messageTip"), pressed = control.Box().WorldBounds();
        // The y axis points up, so a tip above the control has its lower edge, tip.y, beyond the
        // control's upper edge.
        EXPECT_TRUE(isAbove ? tip.y > pressed.y + pressed.height : tip.y + tip.height < pressed.y) << name;
        // The farther side must stay within 500 of the middle, with 0.01 for rounding. A tip 400
        // wide and centred at x = -300 reaches exactly 500 and passes.
        EXPECT_LE(std::abs(tip.Center().x) + tip.width / 2, 500.01f) << name;
        player.Tap({0, -500});
        EXPECT_FALSE(player.Sees("messageTip"));
    }
}

TEST_F(Tips, AnItemInATipTellsOfItselfAndBothGoTogether) {
    metagame::ListedItems items;
    for (const char* type : {"soft", "hard", "hero-exp", "exp", "vip_exp"})
        items.push_back(std::make_shared<metagame::Currency>(type, 250));
    home->TipRegister().AddItemIconsTip(items, true, AddControl("chest", Anchor::Center));
    player.Press("chest");
    Settle();
    player.Press("itemView[1]");
    Settle();
    Shot("tip-items");
    EXPECT_TRUE(player.Sees("itemIconsTip") && player.Sees("messageTip"));
    player.Tap({0, -500});
    // Holds only if both tips are gone after the single tap.
    EXPECT_FALSE(player.Sees("itemIconsTip") || player.Sees("messageTip"));
}

// A list scrolls by the wheel, a screen closes by the back key: no touch ends.
TEST_F(Tips, ATipGoesWithWhatItIsAbout) {
    for (const auto& [pointsAtTouch, scrolls] : {std::pair(false, true), {true, true}, {false, false}, {true, false}}) {
        Button& control = AddControl("row", Anchor::Center);
        home->TipRegister().AddMessageTip("notice_delete_mails", control, TipPosition::Top, 0, pointsAtTouch);
        player.Press("row");
        Settle();
        EXPECT_TRUE(player.Sees("messageTip"));
        scrolls ? control.Box().SetAnchoredPosition({0, 300}) : control.Owner().SetActive(false);
        player.Advance(0.1);
        EXPECT_FALSE(player.Sees("messageTip"));
        // The next round adds another "row", so this one is destroyed and given a moment to go
        // before its name is used again.
        control.Owner().Destroy();
        player.Advance(0.1);
    }
}

TEST_F(Tips, AnAlertOutlastsTouchesAndGoesByItself) {
    home->Tips().ShowIconMessageTip("notice_delete_mails", "iconChest", true);
    Settle();
    Shot("tip-icon");
    // After the tap below, the icon message has to be gone and the alert still there.
    home->Tips().ShowAlertMessageTip("error_store_enough_currency");
    Settle();
    player.Tap({0, -500});
    Shot("tip-alert");
    EXPECT_TRUE(player.Sees("alertLabel") && !player.Sees("iconMessageTip"));
    player.Advance(2.5);
    EXPECT_FALSE(player.Sees("alertLabel"));
}

}  // namespace
}  // namespace ui
