/*
 * Checks that a tab bar keeps its presented tab, its row of buttons and its holder screen in step.
 * The fixture builds the holder, the row and the bar, adds three tabs and pushes the holder. Tests
 * then choose tabs through the row or the bar, and call Settle before they look at the outcome.
 */
#include "ui/components/tabs/tab_bar.h"

#include "screens_fixture.h"

namespace ui {
namespace {

using testing::ElementsAre;

class Tabs : public Screens {
protected:
    Tabs() {
        for (const char* name : {"a", "b", "c"})
            bar.AddTabViewController(Make(name).As<ITabViewController>(), *name == 'b');
        Stack().PushFullScreen(holder).Forget();
        Settle();
    }

    std::string Shown() { return bar.PresentedTab() ? bar.PresentedTab()->Name() : ""; }

    // The row and the bar are built from the holder, so the order of these members matters. All
    // three exist before the constructor body runs.
    ScreenPtr<Probe> holder = Make("holder");
    TabBarView& row = *host.Views().Create("TabBarView", holder->GetView().Owner()).Get<TabBarView>();
    TabBar bar{*holder, holder->GetView().Owner(), row};
};

TEST_F(Tabs, ComeAndGoWithTheirHolder) {
    EXPECT_EQ(Shown(), "b");
    bar.CanPresentTab = [](ITabViewController& tab) { return tab.Name() != "c"; };
    // Drops what was recorded while the fixture opened, so the steps checked below come from the
    // three choices.
    steps.clear();
    for (const int index : {1, 2, 0}) row.SelectTab(index);
    Settle();
    EXPECT_THAT(steps, testing::IsSupersetOf({"b dismiss", "a present"}));
    EXPECT_THAT(steps, testing::Not(testing::Contains("c present")));
    EXPECT_EQ(Shown(), "a");

    holder->Close();
    Settle();
    EXPECT_THAT(steps, testing::Contains("a dismiss"));
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(row.SelectedTabIndex(), -1);
}

TEST_F(Tabs, EndOnTheLastOneChosenHoweverFastTheyChange) {
    Steps announced;
    const Subscription heard =
        bar.OnTabPresented.Subscribe([&](ITabViewController& tab) { announced.push_back(tab.Name()); });
    // There is no Settle between the choices, so they overlap. The last one is index 1, which is
    // b.
    for (const int index : {0, 1, 2}) bar.ShowTabViewControllerByIndex(index);
    row.SelectTab(1);
    Settle();
    EXPECT_EQ(Shown(), "b");
    EXPECT_EQ(row.SelectedTabName(), "b");
    EXPECT_EQ(announced.back(), "b");
    const auto onScreen = [&](int index) { return bar.Tab(index).GetViewController().GetView().IsVisible(); };
    EXPECT_THAT((std::vector{onScreen(0), onScreen(1), onScreen(2)}), ElementsAre(false, true, false));
}

}  // namespace
}  // namespace ui
