/*
 * Checks the screen stack and what surrounds it: covering and hiding, closing at awkward moments,
 * making views, and following tabs within tabs. The tests use the fixture's probes, whose "Page"
 * views show nothing and whose "Popup" views move in and out, because many rules differ only while
 * a transition runs. Expectations directly after a call pin down what happens at once; those after
 * Settle pin down what needs frames. Several tests count views or hold a Ref to see that nothing
 * is left behind.
 */
#include "engine/views/views.h"
#include "ui/components/frames/frame.h"
#include "ui/framework/factory/assembly.h"
#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screens_fixture.h"

namespace ui {
namespace {

using ::testing::ElementsAre;

TEST_F(Screens, FullScreensHideWhatPopupsOnlyCover) {
    const auto popup = Make("popup", Popup), page = Make("page");
    Stack().PushPopup(popup).Forget();
    EXPECT_TRUE(home->GetView().IsActive() && home->IsPresented() && !home->IsFocused());
    EXPECT_TRUE(TouchesBlocked());
    Settle();
    // The full screen hides the popup as well as home, and the touches that the popup had blocked
    // are free again.
    Stack().PushFullScreen(page).Forget();
    EXPECT_FALSE(home->GetView().IsActive() || popup->GetView().IsActive() || TouchesBlocked());
    EXPECT_EQ(page->GetView().GetSortingOrder(), 200);

    wireframe->OnBackButton();
    EXPECT_TRUE(home->GetView().IsActive() && popup->IsFocused());
    Settle();
    // Home has no step after "home out": it becomes visible again under the popup but doesn't get
    // the focus. "page gone" is last, since it waits for a later frame.
    EXPECT_THAT(steps, ElementsAre("home out", "popup present", "popup in", "popup out", "page present", "page in",
                                   "popup in", "page out", "page dismiss", "page gone"));
}

TEST_F(Screens, PostDismissedNeverComesWithinTheCallThatCloses) {
    for (const char* key : {Page, Popup}) {
        const auto screen = Make("screen", key);
        Stack().PushPopup(screen).Forget();
        Settle();
        screen->Close();
        EXPECT_NE(steps.back(), "screen gone");
        // Until the screen is gone it must not react to the player: it is either hidden at once
        // or, while it moves out, covered by the block on touches.
        EXPECT_TRUE(TouchesBlocked() || !screen->GetView().IsActive()) << "it would still take presses";
        Settle();
        EXPECT_EQ(steps.back(), "screen gone");
    }
}

TEST_F(Screens, AScreenClosesItselfAndWhatIsAboveItOnce) {
    const auto a = Make("a"), b = Make("b"), c = Make("c");
    for (const auto& screen : {a, b, c}) Stack().PushFullScreen(screen).Forget();
    // Takes c away too, as it lies above b. The three calls that follow must change nothing: b and
    // c have already left, and home is the bottom of the stack.
    b->Close();
    b->Close();
    c->Close();
    home->Close();
    EXPECT_THAT(OnStack(), ElementsAre("home", "a"));
    EXPECT_TRUE(a->IsFocused() && a->GetView().IsActive());
}

TEST_F(Screens, AScreenMayCloseBeforeOrWhileItIsPresented) {
    const auto early = Make("early", Popup), late = Make("late", Popup);
    // Closed before it is pushed, early must never be presented at all, while late closes in the
    // middle of its own presentation. Both questions still get an answer, which is no.
    early->Close();
    late->whenPresented = [&] { late->Close(); };
    const Task<bool> first = home->Ask(early), second = home->Ask(late);
    EXPECT_FALSE(late->GetView().IsActive() || late->IsPresented() || late->IsFocused() || TouchesBlocked());
    Settle();
    EXPECT_THAT(OnStack(), ElementsAre("home"));
    EXPECT_TRUE(home->IsFocused());
    EXPECT_FALSE(first.Result() || second.Result());
    EXPECT_THAT(steps, ::testing::Not(::testing::Contains("early present")));
}

TEST_F(Screens, APopupThatWaitedForWhatCoveredItIsNotSeenAgain) {
    for (const char* cover : {Page, Popup}) {
        const auto used = Make("used", Popup), rewards = Make("rewards", cover);
        Stack().PushPopup(used).Forget();
        Stack().PushPopup(rewards).Forget();
        Settle();
        // The popup below closes only when it hears that its cover has gone. The subscription has
        // to be held in a variable for as long as it should listen.
        const Subscription done = rewards->PostDismissed.Subscribe([&](ViewController&) { used->Close(); });
        // Posted to the loop so that the closing happens within a frame. The loop below then stops
        // at the first frame without the cover, the one in which the used popup could flash up.
        host.Loop().Post([&] { rewards->Close(); });
        do {
            host.RunFrame();
        } while (rewards->GetView().IsActive());
        EXPECT_FALSE(used->GetView().IsActive()) << "below " << cover;
        Settle();
    }
}

TEST_F(Screens, ViewsGoWithTheirScreensAlsoOnesThatWereNeverPushedOrStillMove) {
    // The pointer from Make is gone at the end of this statement, so the view belongs to a screen
    // that nobody holds and that was never pushed.
    const Ref<View> unused = &Make("unused")->GetView();
    auto leaving = Make("leaving", Popup);
    const Ref<View> leavingView = &leaving->GetView(), homeView = &home->GetView();
    Stack().PushPopup(leaving).Forget();
    Settle();
    EXPECT_FALSE(unused);
    // The restart comes while the popup is still moving out and the test has given up its pointer.
    // Both dismissals must come within the restart, and the transition must not leave touches
    // blocked.
    std::exchange(leaving, nullptr)->Close();
    RestartGame();
    EXPECT_THAT(steps, ::testing::IsSupersetOf({"leaving dismiss", "home dismiss"}));
    Settle();
    EXPECT_FALSE(leavingView || homeView || TouchesBlocked());
}

TEST_F(Screens, TheFactoryTakesItsTimeAndFreesTheTouchesHoweverItEnds) {
    const auto making = CreateInfoPopupViewController(*factory);
    EXPECT_TRUE(!making.Untyped().IsDone() && TouchesBlocked());
    CancellationSource cancel;
    const auto unwanted = CreateInfoPopupViewController(*factory, cancel.Token());
    cancel.Cancel();
    // The missing view becomes a fault inside the task, which Result throws below. With one
    // creation that succeeds, one cancelled and one broken, a block that any of them kept would
    // show at the end.
    const auto broken = factory->Create<Probe>("NoSuchView", {}, std::string("broken"), &steps);
    Settle();
    EXPECT_EQ(making.Untyped().Result()->ToString(), "InfoPopupView");
    EXPECT_TRUE(unwanted.Untyped().IsCancelled());
    EXPECT_THROW(broken.Untyped().Result(), ViewError);
    EXPECT_FALSE(TouchesBlocked());
}

TEST_F(Screens, EveryTransitionEndsWhereTheViewFileHasThePanel) {
    for (const auto transition :
         {ViewTransition::Popup, ViewTransition::PopupOnlyIn, ViewTransition::PopupSlideBottom}) {
        const auto popup = Make("popup", Popup);
        popup->GetView().transition = transition;
        const Task<> pushed = Stack().PushPopup(popup);
        const Node& panel = *popup->GetView().Owner().GetInChildren<Frame>()->panel;
        host.RunFrame();
        // One frame in, the panel must be visibly under way, by scale or by position, or the check
        // of its resting place would prove nothing.
        EXPECT_TRUE(panel.Scale().x != 1 || panel.Position().y < -1000);
        Settle();
        EXPECT_TRUE(pushed.Succeeded());
        EXPECT_EQ(panel.Scale().x, 1);
        EXPECT_NEAR(panel.Position().y, 0, 1);
        popup->Close();
        // PopupOnlyIn has no way out and hides at once; the other two stay active while they move
        // away.
        EXPECT_EQ(popup->GetView().IsActive(), transition != ViewTransition::PopupOnlyIn);
        Settle();
    }
}

TEST_F(Screens, ACachedViewIsHandedOutOnceAndReplaced) {
    ViewLoader& loader = wireframe->ViewLoader();
    loader.CacheView(Popup, 1);
    // Counted with the spare view in place. A popup that didn't take the spare would add one child
    // at the first check, and one that wasn't destroyed after closing would add one at the second.
    // The second round shows that the replacement is used too.
    const std::size_t views = host.Ui().Root().ChildCount();
    for (int round = 0; round < 2; ++round) {
        home->PresentStackPopup(CreateInfoPopupViewController(*factory)).Forget();
        player.Advance(0.1);
        EXPECT_EQ(host.Ui().Root().ChildCount(), views);
        wireframe->OnBackButton();
        player.Advance(1);
        EXPECT_EQ(host.Ui().Root().ChildCount(), views);
    }
}

// A screen that shows one of several tabs. It points to the shown one without owning it, so the
// tab must be kept by the caller of Show or, after AddTab, by the tabs list.
class Holder : public Probe, public IViewControllerContainer {
public:
    using Probe::Probe;
    ViewController* ActiveViewController() const override { return shown; }
    void Show(ViewController& tab) {
        shown = &tab;
        OnActiveViewControllerChanged.Raise(tab);
    }
    void AddTab(std::shared_ptr<ITabViewController> tab, bool mainTab, metagame::BadgeType, const std::string&) {
        tab->SetParent(*this, GetView().Owner());
        // Read before the tab is moved into the list, which leaves the parameter empty.
        if (mainTab) shown = &tab->GetViewController();
        tabs.push_back(std::move(tab));
    }

    ViewController* shown = nullptr;
    std::vector<std::shared_ptr<ITabViewController>> tabs;
};

TEST_F(Screens, TheTopMostScreenIsFollowedThroughNestedTabsAndToldOnce) {
    const auto outer = Make<Holder>("outer"), inner = Make<Holder>("inner");
    const auto first = Make("first"), second = Make("second");
    inner->Show(*first);
    outer->Show(*inner);
    // Home is removed so that outer becomes the root, the screen ShowRoot returns to. Calling that
    // twice must not disturb what is followed.
    Stack().ClearStack(false);
    Stack().PushFullScreen(outer).Forget();
    Stack().ShowRoot();
    Stack().ShowRoot();
    EXPECT_TRUE(wireframe->IsTopMostVC(*first));

    int told = 0;
    const auto heard = wireframe->TopMostViewControllerChanged.Subscribe([&](ViewController&) { ++told; });
    // The change happens two levels down, inside a tab of a tab, and must reach the listener once,
    // not once for each level.
    inner->Show(*second);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(wireframe->IsTopMostVC(*second));
}

TEST_F(Screens, AHolderGetsItsTabsInOrderAndATabClosesItsHolder) {
    const auto tab = [&](const char* key, const char* name) {
        return TabInfo{factory->Create<Probe>(key, {}, std::string(name), &steps)};
    };
    const auto holder = [&] { return factory->Create<Holder>(Page, {}, std::string("holder"), &steps); };
    // The 1 picks the main tab, counted from 0, so "b" is shown although "a" is added first.
    const auto made = AssembleTabs(holder(), {tab(Page, "a"), tab(Page, "b")}, 1);
    Settle();
    const ScreenPtr<Holder> screen(made.Untyped().Result().Shared());
    Stack().PushFullScreen(screen).Forget();
    EXPECT_EQ(screen->shown, &screen->tabs.at(1)->GetViewController());
    screen->shown->Close();
    EXPECT_THAT(OnStack(), ElementsAre("home"));

    Settle();
    const std::size_t views = host.Ui().Root().ChildCount();
    // One tab that can't be made spoils the whole assembly. The holder and the tabs that did
    // succeed must go as well, which the unchanged number of views shows.
    const auto failed = AssembleTabs(holder(), {tab(Page, "a"), tab("NoSuchView", "b"), tab(Page, "c")});
    Settle();
    EXPECT_THROW(failed.Untyped().Result(), ViewError);
    EXPECT_EQ(host.Ui().Root().ChildCount(), views);
}

TEST_F(Screens, ABattleThatIsCalledOffLeavesTheMenusAsTheyWere) {
    struct Battle : Probe, IGameplayScreen {
        using Probe::Probe;
        Task<> Release() override {
            released = true;
            co_return;
        }
        bool released = false;
    };
    const auto battle = Make<Battle>("battle");
    const float menuStep = host.Loop().FixedStep();
    // The token is cancelled before the start, so the battle never begins. It must still be
    // released, and the gameplay flag, the loop's step and the stack must be as they were.
    EXPECT_TRUE(wireframe->PresentGameplay(battle, CancellationToken::Cancelled()).IsCancelled());
    EXPECT_TRUE(battle->released);
    EXPECT_FALSE(foundation::LocalPersistenceVolatile::InGameplay());
    EXPECT_EQ(host.Loop().FixedStep(), menuStep);
    EXPECT_THAT(OnStack(), ElementsAre("home"));
}

}  // namespace
}  // namespace ui
