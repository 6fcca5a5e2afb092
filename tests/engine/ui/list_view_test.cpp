/*
 * Checks a list that makes cells just for the part in sight: its range and offsets, which cells it
 * keeps, and how a callback or a source fills it. The fixture writes the cell's view, and Fill
 * runs a frame so that the tests look at a finished list. Expected numbers come from cell length,
 * spacing and padding, less the length of the screen.
 */
#include "engine/ui/list_view.h"

#include "engine/ui/label.h"
#include "engine/ui/view_test.h"

namespace engine {

class TestCell : public Widget {
public:
    // Nothing here sets it: it stands for the Label with this id in the cell's view, and Fill uses
    // it unchecked.
    Ref<Label> label;
};
ELEMENT(TestCell, Widget, label)

namespace {

class ListViewTest : public ViewTest {
protected:
    ListViewTest() { Write("TestCell", R"(<TestCell height="100"><Label id="label"/></TestCell>)"); }

    ListView& ShowList(const std::string& attributes, int count) {
        auto& list = *Show("<Node><ListView name=\"list\" cell=\"TestCell\" " + attributes + "/></Node>")
                          .Find("list")
                          ->Get<ListView>();
        Fill(list, count);
        return list;
    }
    void Fill(ListView& list, int count) {
        list.Show<TestCell>(count, [this](TestCell& cell, int index) {
            ++filled_;
            cell.label->SetText(std::to_string(index));
        });
        host_.RunFrame();
    }
    std::string TextAt(ListView& list, int index) {
        const auto* cell = list.FindCell<TestCell>(index);
        return cell ? cell->label->Text() : "none";
    }
    int filled_ = 0;
};

TEST_F(ListViewTest, MakesOnlyTheCellsInSight) {
    ListView& list = ShowList(R"(columns="3" spacing="10" padding="20")", 10'000);
    // 10,000 cells in 3 columns need 3334 rows of 100 + 10, without spacing after the last one.
    EXPECT_EQ(list.Range(), 20 * 2 + 3334 * 110 - 10 - 1920);
    int made = 0;
    list.OnCellMade().Add([&](Node&) { ++made; });
    for (int i = 0; i < 200; ++i) list.SetPosition(static_cast<float>(i) * 1500);
    EXPECT_LT(made, 10);
    EXPECT_LT(list.Owner().Find("content")->ChildCount(), 100u);
    list.JumpTo(6000);
    EXPECT_EQ(list.FirstVisible(), 6000);
    EXPECT_EQ(TextAt(list, 6000), "6000");
    EXPECT_EQ(TextAt(list, 0), "none");
}

TEST_F(ListViewTest, KeepsItsPlaceAndItsCells) {
    ListView& list = ShowList("", 100);
    list.SetPosition(5000);
    Node* cell = list.FindCell(55);
    // The same count again keeps both place and node: cell 55 begins at 5500, in sight from 5000
    // to 6920.
    Fill(list, 100);
    EXPECT_EQ(list.Position(), 5000);
    EXPECT_EQ(list.FindCell(55), cell);
    // A shorter list can't stay where it was.
    Fill(list, 30);
    EXPECT_LE(list.Position(), list.Range());
    Fill(list, 0);
    EXPECT_EQ(list.FirstVisible(), -1);
    EXPECT_EQ(list.Position(), 0);
}

TEST_F(ListViewTest, TakesHeightsFromItsSource) {
    struct Rows : ListSource {
        int CellCount(ListView&) override { return 50; }
        float first = 150;
        // Lengths run 150, 50, 150, 50, so cell 20 begins after ten pairs of 200, at 2000.
        float CellLength(ListView&, int index) override { return index == 0 ? first : index % 2 ? 50 : 150; }
        Node& CellAt(ListView& list, int index) override {
            Node& cell = list.Take();
            cell.Get<TestCell>()->label->SetText("row " + std::to_string(index));
            return cell;
        }
    } rows;
    ListView& list = ShowList("", 0);
    list.SetSource(&rows);
    EXPECT_EQ(list.StartOf(3), 350);
    // Brings the middle of the cell to the middle of the view: 2000 + 75 - 960 = 1115.
    list.GlideTo(20, 0.5f, {.view = 0.5f, .cell = 0.5f});
    player_.Advance(1);
    EXPECT_EQ(list.Position(), 2000 + 75 - 960);
    EXPECT_EQ(TextAt(list, 20), "row 20");
    // One cell grows; nothing is filled anew, and the list stays where it is.
    Node* cell = list.FindCell(20);
    rows.first = 250;
    list.Remeasure();
    EXPECT_EQ(list.StartOf(20), 2100);
    EXPECT_EQ(list.Position(), 2000 + 75 - 960);
    EXPECT_EQ(list.FindCell(20), cell);
    // A finger on the list stops it.
    list.GlideTo(0, 10);
    player_.Advance(1);
    player_.Press("list");
    const float stopped = list.Position();
    player_.Advance(1);
    EXPECT_EQ(list.Position(), stopped);
    // The source ends with this function while the list lives on in the fixture, so the list has
    // to let go of it.
    list.SetSource(nullptr);
}

TEST_F(ListViewTest, RunsSidewaysToo) {
    // Replaces the fixture's view, so it must come before ShowList. The height of 100 gives way to
    // the list's 300.
    Write("TestCell", R"(<TestCell size="200 100"><Label id="label"/></TestCell>)");
    ListView& list = ShowList(R"(horizontal="true" height="300" width="fill" spacing="20")", 50);
    EXPECT_EQ(list.Range(), 50 * 220 - 20 - 1080);
    player_.Drag("list", {-400, 0});
    EXPECT_GT(list.FirstVisible(), 0);
    EXPECT_EQ(RectTransform::Of(*list.FindCell(3)).Size(), (Vec2{200, 300}));
}

TEST_F(ListViewTest, CanBeFilledBeforeItIsShown) {
    Node& view =
        Show(R"(<Node><Node name="hidden" active="false"><ListView name="list" cell="TestCell"/></Node></Node>)");
    auto& list = *view.Find("list")->Get<ListView>();
    Fill(list, 5);
    // Under an inactive node the callback waits until the node is shown.
    EXPECT_EQ(filled_, 0);
    view.Find("hidden")->SetActive(true);
    host_.RunFrame();
    EXPECT_EQ(TextAt(list, 4), "4");
}

}  // namespace
}  // namespace engine
