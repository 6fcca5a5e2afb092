#include "engine/ui/layout_group.h"
#include "engine/ui/view_test.h"

namespace engine {

void PrintTo(const Rect& r, std::ostream* out) {
    *out << r.x << " " << r.y << " " << r.width << " " << r.height;
}

namespace {

using LayoutTest = ViewTest;

// Where an element of the name "x" ends up, as left, top, width and height on a screen of 1080 by 1920.
TEST_F(LayoutTest, PutsElementsWhereTheirAttributesSay) {
    const struct {
        const char* view;
        Rect place;
    } cases[] = {
        {R"(<Node name="x"/>)", {0, 0, 1080, 1920}},
        {R"(<Node><Node name="x" margin="10 20 30 40"/></Node>)", {10, 20, 1040, 1860}},
        {R"(<Node><Node name="x" size="100 50"/></Node>)", {490, 935, 100, 50}},
        {R"(<Node><Node name="x" pos="-20 30" size="100 50" anchor="bottom-right"/></Node>)", {960, 1840, 100, 50}},
        {R"(<Node><Node name="x" anchor="top" size="fill 80" margin="10 0"/></Node>)", {10, 0, 1060, 80}},
        // What is left in a row goes to those that fill, and what is missing is taken from nobody that has a size.
        {R"(<Row padding="10" spacing="5"><Node size="100"/><Node name="x" size="fill 40"/><Node size="200"/></Row>)",
         {115, 10, 750, 40}},
        {R"(<Row align="right"><Node size="100"/><Node name="x" size="60"/></Row>)", {1020, 930, 60, 60}},
        {R"(<Column stretch="true"><Node height="70"/><Node name="x" height="30"/></Column>)", {0, 70, 1080, 30}},
        {R"(<Column align="center"><Node height="100" width="50"/><Node name="x" size="30"/></Column>)",
         {525, 995, 30, 30}},
        // A group is as large as its contents; so is what stands around it.
        {R"(<Node><Row name="x" anchor="top-left" padding="10"><Column><Node size="30"/><Node size="50"/></Column></Row></Node>)",
         {0, 0, 70, 100}},
        {R"(<Grid cellSize="500 100" spacing="20 10"><Node/><Node/><Node name="x"/></Grid>)", {0, 110, 500, 100}},
        {R"(<Node><Grid name="x" anchor="top-left" width="1080" cellSize="300 100" spacing="10"><Node/><Node/><Node/><Node/></Grid></Node>)",
         {0, 0, 1080, 210}},
        {R"(<Row><Node active="false" size="100"/><Node ignoreLayout="true" size="100"/><Node name="x" size="30"/></Row>)",
         {0, 0, 30, 30}},
        // Without contents a group doesn't need its padding either.
        {R"(<Column><Row padding="40"><Node active="false" size="100"/></Row><Node name="x" size="30"/></Column>)",
         {0, 0, 30, 30}},
    };
    for (const auto& test : cases) {
        Node& view = Show(test.view);
        EXPECT_EQ(Place("x"), test.place) << test.view;
        view.Destroy();
        host_.RunFrame();
    }
}

TEST_F(LayoutTest, FollowsChanges) {
    Show(
        R"(<Column name="column" anchor="top-left"><Row name="row"><Node name="a" size="100"/></Row><Node name="b" size="50"/></Column>)");
    Box("a").SetSize({200, 300});
    host_.RunFrame();
    EXPECT_EQ(Place("column"), (Rect{0, 0, 200, 350}));
    Box("row").Owner().SetActive(false);
    host_.RunFrame();
    EXPECT_EQ(Place("b"), (Rect{0, 0, 50, 50}));
}

TEST_F(LayoutTest, KeepsTextWithinItsWidth) {
    Show(
        R"(<Column anchor="top-left" width="300"><Label name="text" text="A few words that need more than one line"/><Node name="below" size="10"/></Column>)");
    EXPECT_LE(Box("text").Width(), 300);
    EXPECT_GT(Box("text").Height(), 80);
    EXPECT_EQ(Place("below").y, Box("text").Height());
}

// What others set, a tween for example, stays when the parent gets another size.
TEST_F(LayoutTest, KeepsMovedNodesRelativeToTheirAnchors) {
    Show(R"(<Node><Node name="x" anchor="top-right" size="100"/></Node>)");
    Box("x").Owner().SetPosition(Box("x").Owner().Position() + Vec3(-30, 0));
    EXPECT_EQ(Box("x").AnchoredPosition(), (Vec2{-30, 0}));
    host_.SetScreenSize({1080, 2400});
    host_.RunFrame();
    EXPECT_EQ(Box("x").AnchoredPosition(), (Vec2{-30, 0}));
    EXPECT_EQ(Box("x").WorldBounds(), (Rect{410, 1100, 100, 100}));
}

TEST_F(LayoutTest, RestsWhenNothingChanges) {
    Show(R"(<Column><Label text="one"/><Row><Picture size="40"/><Label text="two"/></Row></Column>)");
    host_.RunFrame();
    const auto before = host_.Ui().RebuildCount();
    for (int i = 0; i < 10; ++i) host_.RunFrame();
    EXPECT_EQ(host_.Ui().RebuildCount(), before);
}

}  // namespace

}  // namespace engine
