/*
 * Sends taps, drags, wheel steps and keys to small views and checks which widgets answer, what
 * their listeners hear and where pages and carets end up. Touches come by way of player_, which
 * also moves time on, or go straight into the input of the Ui and are followed by a frame. Several
 * tests turn on pauses of tenths of a second, so the order of waiting, changing the view and
 * tapping matters. Points count from the middle of the screen, so Tap({}) hits the middle.
 */
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "engine/ui/view_test.h"

namespace engine {
namespace {

class TouchTest : public ViewTest {
protected:
    template <class T>
    T& Get(const std::string& name) {
        return *Box(name).Owner().Get<T>();
    }
    // Counts the clicks of a button.
    int& Count(const std::string& name) {
        // A map keeps its entries in place when others are added, so listener and caller can hold
        // on to the reference. A second call for the same button would add another listener, and
        // each click would count twice.
        int& count = counts_[name];
        Get<Button>(name).OnClick().Add([&count] { ++count; });
        return count;
    }
    std::map<std::string, int> counts_;
};

TEST_F(TouchTest, ReachOnlyWhatLiesOnTop) {
    Show(R"(
        <Node>
          <TextButton name="below"/>
          <Node name="cover"><Picture color="shade"/></Node>
          <TextButton name="above" anchor="top"/>
          <TextButton name="off" anchor="bottom" interactable="false"/>
          <Node name="group" anchor="left" size="400" CanvasGroup.interactable="false"><TextButton name="grouped"/></Node>
        </Node>)");
    const int &above = Count("above"), &below = Count("below"), &off = Count("off"), &grouped = Count("grouped");
    player_.Press("above");
    // Pressing a disabled button, or one in a disabled group, brings neither a click nor an error;
    // a covered button makes Press throw.
    player_.Press("off");
    player_.Press("grouped");
    EXPECT_THROW(player_.Press("below"), DriverError);
    Box("cover").Owner().SetActive(false);
    player_.Press("below");
    EXPECT_EQ(above, 1);
    EXPECT_EQ(below, 1);
    EXPECT_EQ(off, 0);
    EXPECT_EQ(grouped, 0);
}

TEST_F(TouchTest, WhoTapsOnPressesOnlyWhatWasThereWhenTheTapsBegan) {
    Show(
        R"(<Node><TextButton name="below"/><Node name="popup" with="Canvas"><TextButton name="close"/></Node></Node>)");
    const int& below = Count("below");
    Get<Button>("close").OnClick().Add([&] { Box("popup").Owner().SetActive(false); });
    const auto tapOn = [&](int taps) {
        for (int i = 0; i < taps; ++i) {
            player_.Advance(0.2);
            player_.Tap({});
        }
    };
    player_.PressTwice("close");
    // The first press closes the popup. The second one and the six taps after it follow too
    // closely to be meant for what has appeared below.
    tapOn(6);
    EXPECT_EQ(below, 0);
    // With the 0.2 seconds in tapOn this makes a pause of 0.9 seconds. From then on quick taps
    // count too, all five of them.
    player_.Advance(0.7);
    tapOn(5);
    EXPECT_EQ(below, 5);

    // Who has looked and presses again means it.
    Box("popup").Owner().SetActive(true);
    player_.Advance(1);
    player_.Tap({});
    // The tap before this has closed the popup. One 0.45 seconds later doesn't count yet, the
    // next, after 0.9 seconds, does: an early tap doesn't start the wait anew.
    for (const int expected : {5, 6}) {
        player_.Advance(0.45);
        player_.Tap({});
        EXPECT_EQ(below, expected);
    }
    player_.Advance(1);

    // Nobody has to wait before going on.
    Get<Button>("below").onlyLeaves = true;
    Box("popup").Owner().SetActive(true);
    player_.PressTwice("close");
    EXPECT_EQ(below, 6);
    tapOn(4);
    // With onlyLeaves set, the button takes taps sooner: at least two out of four, where six
    // brought nothing before.
    EXPECT_GE(below, 8);
}

TEST_F(TouchTest, WhatHasJustComeUnderTheFingerTakesNoPress) {
    Show(R"(<Node><TextButton name="accept" anchor="center"/></Node>)");
    const int& clicks = Count("accept");
    RectTransform& box = Box("accept");
    const Vec2 place = box.WorldCenter().Xy();
    const auto tapAfter = [&](double seconds) {
        player_.Advance(seconds);
        player_.Tap(place);
        return clicks;
    };
    box.SetAnchoredPosition({0, 600});
    player_.Advance(1);
    box.SetAnchoredPosition({});
    EXPECT_EQ(tapAfter(0.1), 0);
    EXPECT_EQ(tapAfter(0.4), 1) << "who has begun a little early needn't begin anew";
    // It stays, but stands for something else.
    host_.Ui().Input().BecameAnother(box.Owner());
    EXPECT_EQ(tapAfter(0.1), 1);
    EXPECT_EQ(tapAfter(1), 2);
    const Vec2 pixel = host_.Ui().ToScreen(place);
    // After a second of rest the touch itself would count. What the button stands for changes
    // between the finger's going down and its lifting, and that alone must prevent the click.
    player_.Advance(1);
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Began, .position = pixel});
    host_.RunFrame();
    host_.Ui().Input().BecameAnother(box.Owner());
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Ended, .position = pixel});
    host_.RunFrame();
    EXPECT_EQ(clicks, 2);
}

TEST_F(TouchTest, WhoComesBackToPayTheSameNeedsAShorterPause) {
    Show(R"(
        <Node>
          <TextButton name="buy" anchor="center" size="400 144" waitsForPause="true"/>
          <Node name="prize" with="Canvas" active="false"><TextButton name="close" size="fill" onlyLeaves="true"/></Node>
        </Node>)");
    const int& bought = Count("buy");
    Node& prize = Box("prize").Owner();
    Get<Button>("buy").OnClick().Add([&] { prize.SetActive(true); });
    Get<Button>("close").OnClick().Add([&] { prize.SetActive(false); });
    const auto tapAfter = [&](double seconds, Vec2 place) {
        player_.Advance(seconds);
        player_.Tap(place);
    };
    // Each case taps four times: on the button, twice on the prize that covers it, and on the
    // button's place again. The first tap buys, so expected is 2 if the last one counts and 1 if
    // it doesn't.
    struct Case {
        const char* what;
        // Where the first tap on the prize lands. {0, 500} lies outside the button, which reaches
        // 72 up and down; {190, 0} lies within its 200 to the right.
        Vec2 between;
        bool getsAnotherPrice;
        double pause;
        int expected;
    };
    constexpr Vec2 Elsewhere = {0, 500};
    for (const Case& each : {Case{"who has been elsewhere means it", Elsewhere, false, 0.7, 2},
                             Case{"unless they tap on", Elsewhere, false, 0.6, 1},
                             Case{"another price has to be seen", Elsewhere, true, 0.7, 1},
                             Case{"who stays on the button only taps on", {190, 0}, false, 0.7, 1}}) {
        // A last tap that buys leaves the prize open for the next case, so each case begins by
        // hiding it.
        prize.SetActive(false);
        const int before = bought;
        tapAfter(2, {});
        tapAfter(1, each.between);
        prize.SetActive(true);
        tapAfter(1, each.between == Elsewhere ? Vec2{} : each.between);
        if (each.getsAnotherPrice) host_.Ui().Input().BecameAnother(Box("buy").Owner());
        tapAfter(each.pause, each.between == Elsewhere ? Vec2{} : each.between);
        EXPECT_EQ(bought - before, each.expected) << each.what;
    }
}

TEST_F(TouchTest, ATouchThatStopsAListPressesNothing) {
    Show(R"(<ScrollPage name="page"><TextButton name="buy" size="fill 9000"/></ScrollPage>)");
    const int& clicks = Count("buy");
    player_.Swipe({}, {0, 500}, 0.1);
    const float before = Get<ScrollView>("page").ScrollPosition().y;
    player_.Advance(0.1);
    EXPECT_GT(Get<ScrollView>("page").ScrollPosition().y, before);
    // The swipe is over but the page still rolls, so this tap stops it. The button is 9000 high,
    // so it lies under the finger both times.
    player_.Tap({});
    EXPECT_EQ(clicks, 0);
    player_.Advance(0.3);
    player_.Tap({});
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, OnlyTheFirstFingerCountsUnlessSeveralMay) {
    Show(R"(<Node><TextButton name="top" anchor="top"/><TextButton name="bottom" anchor="bottom"/></Node>)");
    const int &top = Count("top"), &bottom = Count("bottom");
    Pointers& input = host_.Ui().Input();
    const auto touch = [&](int id, TouchPhase phase, const char* name) {
        input.Add({id, phase, host_.Ui().ToScreen(Box(name).WorldCenter().Xy())});
        host_.RunFrame();
    };
    // The touches overlap: finger 2 goes down while finger 1 is still there, and lifts last.
    // Without multi-touch it doesn't count even then, though it is the only one left.
    const auto both = [&] {
        touch(1, TouchPhase::Began, "top");
        touch(2, TouchPhase::Began, "bottom");
        touch(1, TouchPhase::Ended, "top");
        touch(2, TouchPhase::Ended, "bottom");
    };
    input.SetMultiTouch(false);
    both();
    EXPECT_EQ(top, 1);
    EXPECT_EQ(bottom, 0);
    input.SetMultiTouch(true);
    both();
    EXPECT_EQ(top, 2);
    EXPECT_EQ(bottom, 1);
}

TEST_F(TouchTest, CanvasesWithAnOrderOfTheirOwnComeFirst) {
    Show(R"(
        <Node>
          <Node Canvas.overrideSorting="true" Canvas.sortingOrder="10"><TextButton name="popup"/></Node>
          <TextButton name="screen"/>
        </Node>)");
    // By its place in the view the popup would lie below the button that follows it; its sorting
    // order lifts it above.
    EXPECT_THROW(player_.Press("screen"), DriverError);
    EXPECT_NO_THROW(player_.Press("popup"));
}

// Views are made somewhere and moved to their place.
TEST_F(TouchTest, CanvasesFollowTheirNodes) {
    Write("Popup", R"(<Node><Node name="canvas" with="Canvas" margin="100"><TextButton name="buy"/></Node></Node>)");
    // Made under the scene's root and given a frame there, so the canvas has to adapt when its
    // parent moves into the Ui.
    Node& popup = host_.Views().Create("Popup", host_.Scene().Root());
    host_.RunFrame();
    popup.SetParent(&host_.Ui().Root());
    host_.RunFrame();
    EXPECT_EQ(Place("canvas"), (Rect{100, 100, 880, 1720}));
    const int& clicks = Count("buy");
    player_.Press("buy");
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, ADragIsNoClick) {
    Show(R"(<ScrollPage name="page"><TextButton name="buy"/><Node height="3000"/></ScrollPage>)");
    const int& clicks = Count("buy");
    player_.Drag("buy", {0, 300});
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(Get<ScrollView>("page").ScrollPosition().y, 200);
    EXPECT_FALSE(Get<Button>("buy").IsPressed());
}

TEST_F(TouchTest, DragsGoToWhatMovesThatWay) {
    Show(R"(
        <ScrollPage name="page">
          <ScrollView name="row" height="300" vertical="false" horizontal="true">
            <Picture id="content" size="3000 300" color="gold"/>
          </ScrollView>
          <Node height="3000"/>
        </ScrollPage>)");
    // This goes mostly sideways, so the row takes the whole drag, and the page stays at exactly 0
    // in spite of the 20 in its direction.
    player_.Drag("row", {-300, 20});
    EXPECT_GT(Get<ScrollView>("row").ScrollPosition().x, 200);
    EXPECT_EQ(Get<ScrollView>("page").ScrollPosition().y, 0);
    player_.Drag("row", {-20, 150});
    EXPECT_GT(Get<ScrollView>("page").ScrollPosition().y, 100);
}

TEST_F(TouchTest, TheWheelMovesThePageAlsoOverARowInIt) {
    Show(R"(
        <ScrollPage name="page">
          <ScrollView name="row" height="300" vertical="false" horizontal="true">
            <Picture id="content" size="3000 300" color="gold"/>
          </ScrollView>
          <Node height="3000"/>
        </ScrollPage>)");
    const Vec2 onRow = host_.Ui().ToScreen(Box("row").WorldCenter().Xy());
    host_.Ui().Input().AddWheel(onRow, {2, 0});
    // Both steps fall into the same frame. The row can't move vertically, so this one goes on to
    // the page. One step is 120 units, and a negative one moves the page towards its end.
    host_.Ui().Input().AddWheel(onRow, {0, -1});
    host_.RunFrame();
    EXPECT_EQ(Get<ScrollView>("row").ScrollPosition().x, 240);
    EXPECT_EQ(Get<ScrollView>("page").ScrollPosition().y, 120);
}

TEST_F(TouchTest, WhatTheWheelBringsUnderThePointerCanBeClickedAtOnce) {
    Show(
        R"(<ScrollPage name="page"><Node height="1300"/><TextButton name="buy" height="300"/><Node height="3000"/></ScrollPage>)");
    const int& clicks = Count("buy");
    player_.Advance(1);
    // Three steps of 120 move the content up by 360, so the middle of the button will be here
    // after the wheel.
    const Vec2 place = Box("buy").WorldCenter().Xy() + Vec2{0, 360};
    host_.Ui().Input().AddWheel(host_.Ui().ToScreen(place), {0, -3});
    player_.Advance(0.1);
    player_.Tap(place);
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, BlocksAreCounted) {
    Show(R"(<TextButton name="buy"/>)");
    const int& clicks = Count("buy");
    TouchBlock first, second;
    // Releasing the same block twice counts once; otherwise the second block would be lifted too,
    // and the press below would click.
    first.Release();
    first.Release();
    player_.Press("buy");
    EXPECT_EQ(clicks, 0);
    second.Release();
    player_.Press("buy");
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, AFingerThatIsLiftedDuringABlockLetsGoWithoutAClick) {
    Show(R"(<TextButton name="buy" anchor="center"/>)");
    const int& clicks = Count("buy");
    int holds = 0;
    Get<Button>("buy").OnHold().Add([&](HoldState) { ++holds; });
    const Vec2 middle = host_.Ui().ToScreen(Get<Button>("buy").Box().WorldCenter().Xy());
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Began, .position = middle});
    host_.RunFrame();
    ASSERT_TRUE(Get<Button>("buy").IsPressed());
    // Begins while the button is pressed and lasts to the end of the test, so the lifting falls
    // within the block. The second that follows would be long enough for a hold to start.
    const TouchBlock block;
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Ended, .position = middle});
    player_.Advance(1);
    EXPECT_FALSE(Get<Button>("buy").IsPressed());
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(holds, 0);
}

TEST_F(TouchTest, AButtonIsNotHeldOnAfterTheWindowHasLostTheFocus) {
    Show(R"(<TextButton name="buy" anchor="center"/>)");
    const Vec2 middle = host_.Ui().ToScreen(Get<Button>("buy").Box().WorldCenter().Xy());
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Began, .position = middle});
    host_.RunFrame();
    ASSERT_TRUE(Get<Button>("buy").IsPressed());
    host_.Ui().Input().SetFocus(false);
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Ended, .position = middle});
    host_.RunFrame();
    EXPECT_FALSE(Get<Button>("buy").IsPressed());
}

TEST_F(TouchTest, ACancelledFingerHoldsNothingAndTheNextOneCounts) {
    Show(R"(<TextButton name="buy"/>)");
    int clicks = 0;
    Get<Button>("buy").OnClick().Add([&] { ++clicks; });
    const Vec2 middle = host_.Ui().ToScreen(Get<Button>("buy").Box().WorldCenter().Xy());
    host_.Ui().Input().Add({.id = 0, .phase = TouchPhase::Began, .position = middle});
    host_.RunFrame();
    // No end follows for this finger. The press below shows that it isn't taken for one that is
    // still down.
    host_.Ui().Input().Cancel();
    host_.RunFrame();
    EXPECT_FALSE(Get<Button>("buy").IsPressed());
    EXPECT_EQ(clicks, 0);
    player_.Press("buy");
    EXPECT_EQ(clicks, 1);
}

TEST_F(TouchTest, HoldsBeginAfterHalfASecondOfGameTime) {
    Show(R"(<TextButton name="buy"/>)");
    std::string log;
    Get<Button>("buy").OnHold().Add(
        [&](HoldState state) { log += state == HoldState::Started ? "started " : "ended "; });
    Get<Button>("buy").OnClick().Add([&] { log += "click "; });
    player_.Hold("buy", 0.4);
    player_.Hold("buy", 0.6);
    // 0.2 seconds are now 0.8 of game time, enough for a hold. A hold is told to have ended before
    // its click comes.
    host_.Loop().SetTimeScale(4);
    player_.Hold("buy", 0.2);
    EXPECT_EQ(log, "click started ended click started ended click ");
}

TEST_F(TouchTest, SlowClicksAreNotRepeated) {
    Show(R"(<TextButton name="buy"/>)");
    int asked = 0;
    CompletionSource<> answer;
    Get<Button>("buy").OnClickAsync().Add([&] {
        ++asked;
        return answer.Task();
    });
    player_.Press("buy");
    // The task of the first press is still open, so this press is dropped, not kept for later:
    // after SetValue the third one brings asked to 2, not 3.
    player_.Press("buy");
    EXPECT_EQ(asked, 1);
    answer.SetValue();
    player_.Press("buy");
    EXPECT_EQ(asked, 2);
}

TEST_F(TouchTest, ListenersMayDestroyTheButton) {
    Show(R"(<TextButton name="buy"/>)");
    // The node goes while its own click is being told, so the button can't be relied on once a
    // listener has run.
    Get<Button>("buy").OnClick().Add([&] { Box("buy").Owner().Destroy(); });
    player_.Press("buy");
    EXPECT_FALSE(player_.Sees("buy"));
}

TEST_F(TouchTest, SlidersAndSwitchesTellTheirListenersOnce) {
    Show(R"(<Column><SliderBar name="slider" min="1" max="5" wholeNumbers="true"/><Switch name="switch"/></Column>)");
    std::vector<float> values;
    Get<Slider>("slider").OnChanged().Add([&](float value) { values.push_back(value); });
    player_.Press("slider");
    // Goes far beyond the end of the bar: the value passes 4 and stops at 5, each told once.
    // Setting 2 silently then adds nothing.
    player_.Drag("slider", {2000, 0});
    Get<Slider>("slider").SetValueSilently(2);
    EXPECT_EQ(values, (std::vector<float>{3, 4, 5}));
    int toggles = 0;
    Get<Toggle>("switch").OnToggled().Add([&](bool) { ++toggles; });
    player_.Press("switch");
    Get<Toggle>("switch").SetOn(true);
    EXPECT_EQ(toggles, 1);
}

TEST_F(TouchTest, DropdownsTellWhatThePlayerChose) {
    Show(R"(<Column><Dropdown name="level" options="Easy, Normal, Hard"/><TextButton name="below"/></Column>)");
    auto& level = Get<Dropdown>("level");
    std::vector<int> chosen;
    level.OnChanged().Add([&](int index) { chosen.push_back(index); });
    // The closed dropdown shows its first option, so this press opens the list, which covers the
    // button below.
    player_.Press("Easy");
    EXPECT_THROW(player_.Press("below"), DriverError);
    player_.Press("Hard");
    player_.Press("below");
    EXPECT_EQ(player_.TextOf("level"), "Hard");
    // Index 2 doesn't exist among one option, so it falls back to 0, and to -1 without options.
    // Neither is the player's choice, so chosen keeps its single 2.
    level.SetOptions({"One"});
    EXPECT_EQ(level.Index(), 0);
    level.SetOptions({});
    EXPECT_EQ(level.Index(), -1);
    EXPECT_EQ(chosen, std::vector<int>{2});
}

TEST_F(TouchTest, FieldsTakeWhatIsAllowed) {
    Show(R"(<Column><TextField name="field" limit="8"/><TextButton name="other"/></Column>)");
    auto& field = Get<InputField>("field");
    const Subscription check =
        field.OnCheck().Subscribe([](std::string_view before, char32_t character, bool& accepted) {
            accepted = character != U' ' || !before.ends_with(' ');
        });
    std::string ended;
    field.OnEndEdit().Add([&](const std::string& text) { ended = text; });
    EXPECT_THROW(player_.Type("nobody listens"), DriverError);
    player_.Press("field");
    EXPECT_GT(host_.Ui().GetScreen().keyboardHeight, 0);
    player_.Type("Zoë  🏆 12345");
    // The check has refused the second of two spaces. The limit of 8 counts characters, not bytes:
    // Z, o, ë, space, the cup, space, 1 and 2.
    EXPECT_EQ(field.Text(), "Zoë 🏆 12");
    player_.Key(Key::Backspace);
    player_.Key(Key::Home);
    player_.Key(Key::Delete);
    EXPECT_EQ(field.Text(), "oë 🏆 1");
    field.Select(0, 2);
    // Replaces the two selected letters. A byte that isn't valid UTF-8 becomes the replacement
    // character U+FFFD.
    player_.Type("\xff!");
    EXPECT_EQ(field.Text(), "\xEF\xBF\xBD! 🏆 1");
    // An emoji of several parts goes as one.
    field.SetText("a👩‍🚀");
    player_.Key(Key::Left);
    player_.Key(Key::Left);
    // One step passes the whole emoji, which is three code points, and the other the letter.
    // Delete then removes all three at once.
    EXPECT_EQ(field.Caret(), 0u);
    player_.Key(Key::Right);
    player_.Key(Key::Delete);
    EXPECT_EQ(field.Text(), "a");
    EXPECT_EQ(ended, "");
    player_.Press("other");
    EXPECT_EQ(ended, field.Text());
    EXPECT_EQ(host_.Ui().GetScreen().keyboardHeight, 0);
}

// Something that has shrunk away, or turned its edge to the player, is in nobody's way.
TEST_F(TouchTest, WhatCannotBeSeenTakesNoTouches) {
    Show(R"(<Node><TextButton name="below"/><Picture name="above"/></Node>)");
    Node& above = Box("above").Owner();
    EXPECT_EQ(host_.Ui().Hit({}), &above);
    for (const Vec3 scale : {Vec3(0, 0, 0), Vec3(0, 1, 1)}) {
        above.SetScale(scale);
        EXPECT_NE(host_.Ui().Hit({}), &above);
    }
    // Flat in depth only: from the front the picture looks the same, so it is still hit.
    above.SetScale({1, 1, 0});
    EXPECT_EQ(host_.Ui().Hit({}), &above);
}

// Languages that are written by way of a word under construction, and phones that guess words.
TEST_F(TouchTest, FieldsShowWhatIsBeingComposed) {
    Show(R"(<Column><TextField name="field" limit="6" multiLine="true"/><TextButton name="other"/></Column>)");
    auto& field = Get<InputField>("field");
    const auto shown = [&] { return field.label->Text(); };
    const auto underlined = [&] {
        const Node* line = field.label->Owner().Find("underline");
        return line && line->Active() ? RectTransform::Find(*line)->Width() : 0;
    };
    player_.Press("field");
    player_.Type("ab");
    player_.Key(Key::Left);
    host_.Ui().Keys().Compose("にほ");
    EXPECT_EQ(shown(), "aにほb");
    EXPECT_EQ(field.Text(), "ab");
    EXPECT_GT(underlined(), field.label->Style().size);
    // The keys that choose among words are not for the field.
    player_.Key(Key::Backspace);
    EXPECT_EQ(shown(), "aにほb");
    player_.Type("日本");
    // The finished word replaces the one under construction, at the caret between a and b.
    EXPECT_EQ(field.Text(), "a日本b");
    EXPECT_EQ(shown(), field.Text());
    EXPECT_EQ(underlined(), 0);
    host_.Ui().Keys().Compose("ごご\xff");
    host_.Ui().Keys().Compose("");
    EXPECT_EQ(shown(), "a日本b");
    // Who goes elsewhere keeps the word.
    host_.Ui().Keys().Compose("ごごご");
    player_.Press("other");
    // The text had four characters and the limit is 6, so two of the three composed ones fit.
    EXPECT_EQ(field.Text(), "a日本ごごb");
    EXPECT_EQ(shown(), field.Text());
}

// A keyboard that takes the lower part of the screen doesn't cover what it writes.
TEST_F(TouchTest, FieldsStayInSightWhenTheirPageShrinks) {
    Show(R"(<ScrollView name="page" anchor="top" size="fill 1900">
              <Column id="content" anchor="top" width="fill">
                <Node height="1700"/><TextField name="field"/><Node height="900"/>
              </Column>
            </ScrollView>)");
    player_.Press("field");
    EXPECT_EQ(Place("field").y, 1700);
    // The field begins at 1700, inside a page of 1900 but beyond 900, so the content has to move
    // up until the lower edges meet.
    Box("page").SetSize(Axis::Vertical, 900);
    host_.RunFrame();
    EXPECT_EQ(Place("field").Max().y, 900);
}

// The caret stands where the next letter will appear.
TEST_F(TouchTest, CaretFollowsTheLines) {
    Show(R"(<TextField name="field" size="600 400" multiLine="true" align="top-left"/>)");
    auto& field = Get<InputField>("field");
    const auto caret = [&] { return RectTransform::Find(*field.label->Owner().Find("caret"))->WorldBounds(); };
    player_.Press("field");
    player_.Type("one");
    const Rect first = caret();
    player_.Key(Key::Enter);
    // World bounds have y upwards, unlike Place, so a lower line has a smaller y.
    EXPECT_LT(caret().y, first.y - 30);
    EXPECT_LT(caret().x, first.x - 30);
    const Rect second = caret();
    player_.Type("two");
    EXPECT_EQ(caret().y, second.y);
    // Twenty more lines don't fit into a height of 400, so the text has to scroll to keep the
    // caret above the lower edge.
    for (int i = 0; i < 20; ++i) player_.Key(Key::Enter);
    EXPECT_GT(caret().y, Box("field").WorldBounds().y);
    player_.Key(Key::Home);
    // Home leads to the start of the whole text, not of the line, and the text scrolls back with
    // it.
    EXPECT_EQ(caret().y, first.y);
}

// Also before anything is written, and when it has blinked.
TEST_F(TouchTest, CaretComesBack) {
    Show(R"(<TextField name="field"/>)");
    player_.Press("field");
    const Node& caret = *Get<InputField>("field").label->Owner().Find("caret");
    for (int blinks = 0; blinks < 3; ++blinks) {
        // Each change gets up to a second. The caret must have its size each time it returns,
        // although the field is empty.
        ASSERT_TRUE(player_.Until([&] { return caret.Active(); }, 1));
        host_.RunFrame();
        EXPECT_GT(RectTransform::Find(caret)->Width(), 0);
        EXPECT_GT(RectTransform::Find(caret)->Height(), 30);
        ASSERT_TRUE(player_.Until([&] { return !caret.Active(); }, 1));
    }
}

TEST_F(TouchTest, TabGoesFromFieldToField) {
    Show(R"(<Column><TextField name="first"/><TextField name="off" interactable="false"/>
              <TextField name="long" size="600 200" multiLine="true"/></Column>)");
    auto &first = Get<InputField>("first"), &last = Get<InputField>("long");
    first.SetText("one");
    last.SetText("two");
    player_.Press("first");
    // Passes over the field that isn't interactable. In the longer field typing goes on at the end
    // of its text.
    player_.Key(Key::Tab);
    player_.Type("!");
    EXPECT_EQ(last.Text(), "two!");
    player_.Key(Key::Tab);
    // From the last field Tab goes round to the first and selects its text, so the 1 replaces the
    // whole word.
    player_.Type("1");
    EXPECT_EQ(first.Text(), "1");
    host_.Ui().Keys().Press(Key::Tab, true);
    EXPECT_TRUE(last.IsActive());
    EXPECT_FALSE(first.IsActive());
}

}  // namespace
}  // namespace engine
