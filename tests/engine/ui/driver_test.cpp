/*
 * Shows small screens written as XML and checks how the simulated player sees, presses and judges
 * them. Each call of Show adds a screen above the earlier ones, named Test1, Test2 and so on, and
 * these names turn up again in the reported problems. The player works on what is really visible
 * and touchable, so the tests cover, mask, scroll, shrink or block things before it acts. The last
 * tests compare the text of the problems it finds.
 */
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/motion/node_tweens.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "view_test.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class DriverTest : public ViewTest {
protected:
    // Asks the player anew on each call. This matters for errors of the log, which are gone from
    // the second answer.
    std::vector<std::string> ProblemTexts() {
        std::vector<std::string> texts;
        for (const Problem& problem : player_.Problems()) texts.push_back(problem.Text());
        return texts;
    }
};

TEST_F(DriverTest, SeesOnlyWhatIsOnTopAndNotMaskedOut) {
    // The masked picture hangs 300 units below the top of a mask only 200 high, so nothing of it
    // shows.
    const std::string screen = R"(<Picture>
        <Picture name="collect" with="Button" anchor="center" size="200"/>
        <Picture name="off" with="Button" Button.interactable="false" anchor="bottom" size="200"/>
        <Mask anchor="top" size="200"><Picture name="masked" with="Button" anchor="top" pos="0 -300" size="100"/></Mask>
      </Picture>)";
    int below = 0, above = 0;
    Show(screen).Find("collect")->Get<Button>()->OnClick().Add([&] { ++below; });
    // The same screen again, right above the first. Only the upper button may get the press,
    // although both have the same name.
    Show(screen).Find("collect")->Get<Button>()->OnClick().Add([&] { ++above; });
    player_.Press("collect");
    EXPECT_EQ(below, 0);
    EXPECT_EQ(above, 1);
    EXPECT_FALSE(player_.Sees("masked"));
    EXPECT_FALSE(player_.Sees("Test1"));
    EXPECT_TRUE(player_.Sees("Test2"));
    // The button that is switched off does not count as pressable, though nothing covers it.
    EXPECT_THAT(player_.Pressable(), ElementsAre("collect"));
}

TEST_F(DriverTest, WithPatienceWaitsForTouchesAndScrollsToWhatItPresses) {
    int clicks = 0;
    Show(R"(<ScrollView with="Mask TouchArea" content="content"><Node id="content" anchor="top" size="1080 5000">
        <Picture name="far" with="Button" anchor="bottom" size="200"/></Node></ScrollView>)")
        .Find("far")
        ->Get<Button>()
        ->OnClick()
        .Add([&] { ++clicks; });
    // Touches are blocked until the delay of three seconds ends. The button is also at the bottom
    // of content 5000 units high, so the player must both wait and scroll.
    TouchBlock block;
    const Task<> delay = Delay(3);
    delay.Then([&] { block.Release(); });
    player_.SetPace(Leisurely);
    // The test runs no frames itself, so Press has to run them until the click has happened.
    player_.Press("far");
    EXPECT_EQ(clicks, 1);
}

TEST_F(DriverTest, WithPatienceLetsARowPopInBeforeItPressesItsButton) {
    int clicks = 0;
    Node& row = Show(R"(<Node anchor="center" size="1000 140">
        <Picture name="accept" with="Button" anchor="right" size="100"/></Node>)");
    row.Find("accept")->Get<Button>()->OnClick().Add([&] { ++clicks; });
    // The row starts without any size and begins to grow only after 0.15 seconds, taking as long
    // again. At first there is nothing to press.
    row.SetScale({0, 0, 1});
    ScaleTo(row, 1, 0.15f).Ease(Ease::OutCirc).Delay(0.15f);
    player_.SetPace(Leisurely);
    player_.Press("accept");
    EXPECT_EQ(clicks, 1);
}

TEST_F(DriverTest, FindsWhatIsWrongAndNothingElse) {
    // Pairs of elements and a part of the one problem they must cause. Many come with a harmless
    // twin: a cut text is fine if a player wrote it or it is meant so, and two labels may overlap
    // if a picture lies between them. A button of 60 is too small by itself, but a touch area with
    // a margin of -20 makes it 60 + 2 * 20 = 100.
    const struct {
        const char* elements;
        // Empty if the player must find nothing.
        const char* problem;
    } cases[] = {
        {R"(<Label text="A long text in a box that is far too small" wrap="false" anchor="center" size="200 50"/>)",
         "has a box of 200x50"},
        {R"(<Label text="A long text in a box that is far too small" anchor="center" size="200 50"/>)", "needs"},
        {R"(<Label text="Championship" anchor="center" size="150 100"/>)", "breaks within a word"},
        {R"(<Label text="A long text of the game" overflow="ellipsis" anchor="center" size="200 50"/>)", "cut off"},
        {R"(<Label playerText="A long name of a_player {0}" overflow="ellipsis" anchor="center" size="200 50"/>)", ""},
        {R"(<Label text="A long text" wrap="false" meant="cut" anchor="center" size="50 50"/>)", ""},
        {R"(<Label text="Fits its width" anchor="center" size="400 34"/>)", ""},
        {R"(<Label text="Level btn_collect" anchor="center"/>)", "shows a key"},
        {R"(<Label text="{0} coins" anchor="center"/>)", "placeholder"},
        {R"(<Label text="Tiny" fontSize="20" anchor="center"/>)", "20 units high"},
        {R"(<Label text="Under the camera" anchor="top"/>)", "safe area"},
        {R"(<Label text="One" anchor="center"/><Label text="Two" anchor="center"/>)", R"("Two" lies on "One")"},
        {R"(<Label text="One" anchor="center"/><Picture anchor="center" size="300"><Label text="Two" anchor="center"/></Picture>)",
         ""},
        {R"(<Picture with="Button" anchor="center" size="200 60"/>)", "200x60"},
        {R"(<Picture with="Button" anchor="center" size="60"><TouchArea margin="-20"/></Picture>)", ""},
        {R"(<Picture with="Button" anchor="bottom" size="100"/>)", "safe area"},
        {R"(<Picture with="Button" anchor="center" size="100"/><Picture anchor="center" size="300"/>)", "covered by"},
        {R"(<Picture with="Button" anchor="center" size="100"/><Picture with="Button" anchor="center" pos="50 0" size="100"/>)",
         "lies on the control"},
        {R"(<Label text="btn_behind" anchor="center"/><Picture color="#000000AA"/>)", ""},
    };
    // The cases about the safe area need a screen where something is cut away.
    host_.ShowNotch();
    for (const auto& [elements, problem] : cases) {
        SCOPED_TRACE(elements);
        Node& view = Show(std::string("<Picture>\n") + elements + "</Picture>");
        if (*problem) {
            // Exactly one problem: a second one for the same elements would fail the case too.
            EXPECT_THAT(ProblemTexts(), ElementsAre(testing::AllOf(HasSubstr(".xml:2 <"), HasSubstr(problem))));
        } else {
            EXPECT_THAT(ProblemTexts(), IsEmpty());
        }
        // Each screen goes before the next comes, so that it is judged alone.
        view.Destroy();
    }
}

TEST_F(DriverTest, TellsErrorsOfTheLogOnceUnlessTheyAreAllowed) {
    Node& view = Show(R"(<Picture/>)");
    view.Get<Picture>()->SetSpriteKey("noSuchSprite");
    // Part of the message is enough: this covers the error logged next, but not the one about the
    // sprite.
    player_.AllowErrors("on purpose");
    LogError("Failed on purpose");
    EXPECT_THAT(ProblemTexts(), ElementsAre(HasSubstr("Test1.xml:1"), HasSubstr("the log: There is no sprite")));
    // The fault of the view is still there and is found again, while the error of the log has been
    // told.
    EXPECT_THAT(ProblemTexts(), ElementsAre(HasSubstr("noSuchSprite")));
}

}  // namespace
}  // namespace engine
