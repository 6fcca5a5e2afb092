/*
 * Drives screens through the Screens fixture and checks how long their work, callbacks and
 * listeners live. A test puts probes on the stack or into a parent, acts as the player or the
 * server, lets frames pass with Settle or Advance, and compares the recorded steps, the stack or a
 * counter. The order of acting and letting time pass matters, because some effects must come
 * within the call and others only in a later frame. The later tests cover popups, cache observers,
 * redrawing and the lock that serves waiting tasks in turn.
 */
#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/gear/metagame_gear_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "ui/framework/keep_drawn.h"
#include "ui/framework/parts/popup_buttons.h"
#include "ui/framework/popups/generic_options.h"
#include "ui/framework/popups/generic_popup.h"
#include "ui/framework/screens_fixture.h"
#include "ui/framework/view_controller_component.h"

namespace ui {
namespace {

using metagame::Result;
using ::testing::ElementsAre;

// Both coroutines write to outcome only after their wait, so a missing entry shows that the rest
// of the body was never run. The Steps they are given must outlive them.
class Shop : public Probe {
public:
    using Probe::Probe;

    Task<> Buy(Task<Result<int>> answer, Steps* outcome) {
        // The mark lives in the coroutine's frame and so covers the wait as well. A second Buy
        // meanwhile gets a false one and returns without calling, and the mark goes however the
        // coroutine ends.
        const auto busy = BeBusy();
        if (!busy) co_return;
        const int price = co_await Call(answer);
        outcome->push_back("paid " + std::to_string(price));
    }
    Task<> CloseAndGoOn(Task<> wait, Steps* outcome) {
        // Closing comes first on purpose: what follows the wait uses the name and the view of a
        // screen that has already left the stack.
        Close();
        co_await wait;
        outcome->push_back(Name() + " in " + GetView().Owner().Name());
    }
};

TEST_F(Screens, ACoroutineKeepsItsScreenUntilItEndsButNotBeyondARestart) {
    for (const bool restart : {false, true}) {
        Steps outcome;
        const CompletionSource<> answer;
        auto shop = Make<Shop>("shop");
        const std::weak_ptr<ViewController> alive = shop.Shared();
        Stack().PushFullScreen(shop).Forget();
        // The exchange gives up the test's own pointer, so that after closing only the running
        // coroutine can keep the shop alive. The weak pointer tells at the end whether it has let
        // go.
        const Task<> work = std::exchange(shop, nullptr)->CloseAndGoOn(answer.Task(), &outcome);
        Settle();
        answer.SetValue();
        // The answer is already set at this point, yet the coroutine goes on only in a later
        // frame. A restart in between must therefore still stop it, and outcome stays empty.
        if (restart) RestartGame();
        Settle();
        EXPECT_EQ(outcome, restart ? Steps() : Steps{"shop in TipView"});
        EXPECT_TRUE(work.IsDone() && alive.expired());
    }
}

TEST_F(Screens, AGuardedCallbackDoesNothingWhenItsScreenIsGone) {
    int calls = 0;
    auto screen = Make("screen");
    const metagame::FailureCallback callback = screen->Guard([&](const std::string&) { ++calls; });
    callback("first");
    // This was the only pointer to the screen, which was never pushed. The callback itself still
    // exists and can be called, but must no longer reach the lambda.
    screen = nullptr;
    callback("second");
    EXPECT_EQ(calls, 1);
}

TEST_F(Screens, ASlowCallShowsTheLoadingPopupWhichTakesOnlyItselfAway) {
    Steps outcome;
    const auto shop = Make<Shop>("shop");
    Stack().PushFullScreen(shop).Forget();
    const Reply<int> reply;
    shop->Buy(reply.Task(), &outcome).Forget();
    // Refused, as the first purchase is still waiting. If it went through, "paid 1" would stand in
    // outcome beside "paid 7".
    shop->Buy(DoneTask(Result<int>(1)), &outcome).Forget();
    // After half a second touches are blocked but nothing is shown yet; the popup has come by the
    // end of the first second. The back button doesn't remove it.
    player.Advance(0.5);
    EXPECT_TRUE(TouchesBlocked());
    EXPECT_THAT(OnStack(), ElementsAre("home", "shop"));
    player.Advance(0.5);
    Shot("loading");
    wireframe->OnBackButton();
    Stack().PushPopup(Make("news")).Forget();
    EXPECT_THAT(OnStack(), ElementsAre("home", "shop", "ShopWaitingPopupView", "news"));

    // The answer arrives while "news" lies above the waiting popup. Taking away the top of the
    // stack, or everything above the shop, would remove the wrong screen.
    reply.Success()(7);
    host.RunFrame();
    EXPECT_THAT(OnStack(), ElementsAre("home", "shop", "news"));
    EXPECT_THAT(outcome, ElementsAre("paid 7"));
    EXPECT_FALSE(TouchesBlocked() || shop->IsBusy());
}

TEST_F(Screens, AFailedCallIsToldAndEndsItsCaller) {
    Steps outcome;
    const auto shop = Make<Shop>("shop");
    Stack().PushFullScreen(shop).Forget();
    const Reply<int> reply;
    const Task<> buying = shop->Buy(reply.Task(), &outcome);
    // The popup has to show a readable sentence, neither of the two strings given here. The
    // failure reaches Buy as a cancellation at its co_await, so nothing is paid and the busy mark
    // is freed.
    reply.Failure("error_store_product_has_no_supplies")("sold-out");
    Settle();
    Shot("error");
    player.ExpectText("descriptionText", "This offer is sold out");
    player.Press("OK");
    Settle();
    EXPECT_TRUE(buying.IsCancelled() && outcome.empty() && !shop->IsBusy());

    // The same path with CallOrClose, which also closes the shop once the message has been
    // dismissed and leaves home alone on the stack.
    const Task<> loading = shop->CallOrClose(DoneTask(Result<>(metagame::Error(""))));
    Settle();
    player.ExpectText("descriptionText", "Something went wrong. Please try again.");
    wireframe->OnBackButton();
    Settle();
    EXPECT_TRUE(loading.IsCancelled());
    EXPECT_THAT(OnStack(), ElementsAre("home"));
}

TEST_F(Screens, AQuestionIsAnsweredHoweverItsPopupGoes) {
    // Only Confirm answers yes. The last case takes the popup off the stack without the player
    // touching it, and the waiting caller must still get its no.
    const std::pair<std::function<void()>, bool> cases[] = {
        {[&] { player.Press("Confirm"); }, true},    {[&] { player.Press("Cancel"); }, false},
        {[&] { wireframe->OnBackButton(); }, false}, {[&] { player.Tap({0, -800}); }, false},
        {[&] { Stack().ShowRoot(); }, false},
    };
    for (const auto& [act, yes] : cases) {
        const Task<bool> answer = home->Popups().ShowConfirmationPopup("notice_delete_mails");
        Settle();
        Shot("confirm");
        act();
        Settle();
        EXPECT_EQ(answer.Result(), yes);
        EXPECT_THAT(OnStack(), ElementsAre("home"));
    }
}

TEST_F(Screens, TheMessageOverlayIsOneAndStaysWhileItMustNotBeDismissed) {
    int pressed = 0;
    const auto overlay = wireframe->GetMessagePopupOverlay();
    EXPECT_EQ(overlay.Get(), wireframe->GetMessagePopupOverlay().Get());
    overlay->Setup("error_header", "error_connection_message", BackBehaviour::PreventDismiss,
                   ButtonData::PrimaryButton("btn_confirm", [&] { ++pressed; }));
    overlay->ShowInfoFooter(true);
    overlay->PresentOffStack().Forget();
    Settle();
    Shot("message");
    player.Tap({0, -800});
    EXPECT_EQ(pressed, 0);
    // Finding the button here also proves that the tap before it left the overlay standing.
    player.Press("Confirm");
    EXPECT_EQ(pressed, 1);
}

TEST_F(Screens, ARestartTakesTheMessageOverlayAwayAlsoUnshown) {
    // A Ref doesn't keep the view alive but turns false when it is destroyed. The overlay is never
    // presented, so no dismissal can clean it up; the restart has to.
    const Ref<View> view = &wireframe->GetMessagePopupOverlay()->GetView();
    RestartGame();
    Settle();
    EXPECT_FALSE(view);
}

TEST_F(Screens, AToggleShowsOneChildAndDismissesAllThatItHasShown) {
    const auto screen = Make("screen"), a = Make("a"), b = Make("b");
    auto& toggle = screen->AddComponent<ViewControllerToggle>();
    toggle.AddComponent("a", a);
    toggle.AddComponent("b", b);
    // Chosen before the screen is pushed, so no step follows yet: "a present" comes only after
    // "home out", with the screen's own presentation.
    toggle.SetActiveComponent("a");
    Stack().PushPopup(screen).Forget();
    toggle.SetActiveComponent("b");
    toggle.SetActiveComponent("a");
    EXPECT_TRUE(a->GetView().IsActive() && !b->GetView().IsActive());
    // Closing the child closes the screen that holds it. The steps show that a, shown a second
    // time, isn't presented again, and that b is dismissed although it was hidden by then.
    a->Close();
    EXPECT_THAT(steps, ElementsAre("home out", "a present", "screen present", "a in", "screen in", "a out", "b present",
                                   "b in", "b out", "a in", "home in", "screen out", "a out", "screen dismiss",
                                   "a dismiss", "b dismiss"));
}

TEST_F(Screens, WhatIsHeardFromThePresentationOnEndsWithTheDismissal) {
    int ticks = 0;
    const auto tab = Make("tab");
    tab->whenPresented = [&] { tab->Listen(tab->GetView().Tick, [&] { ++ticks; }); };
    tab->SetParent(*home, home->GetView().Owner());
    // Each visit is long enough for one tick. A listener left over from the first visit would
    // count again in the second and make it 1 + 2 = 3.
    for (int visit = 0; visit < 2; ++visit) {
        tab->PresentTab().Forget();
        player.Advance(1.1);
        tab->DismissTab().Forget();
    }
    EXPECT_EQ(ticks, 2);
    EXPECT_TRUE(tab->GetView().Tick.Empty());
}

TEST_F(Screens, WhatAPartHearsFromAStepOnEndsWithThatStep) {
    struct Part final : ViewControllerComponent {
        Event<> whilePresented, whileFocused;
        void PresentImplementation() override {
            ViewControllerComponent::PresentImplementation();
            Listen(whilePresented, [] {});
        }
        void FocusIn() override {
            ViewControllerComponent::FocusIn();
            Listen(whileFocused, [] {});
        }
    };
    const auto screen = Make("screen");
    const Part& early = screen->AddComponent<Part>();
    Stack().PushFullScreen(screen).Forget();
    // Added when the screen is already presented and focused, this part has to catch up on both
    // steps, or its two events would stay empty.
    const Part& late = screen->AddComponent<Part>();
    const auto hearing = [&] {
        return std::vector{!early.whilePresented.Empty(), !late.whilePresented.Empty(), !early.whileFocused.Empty(),
                           !late.whileFocused.Empty()};
    };
    EXPECT_EQ(hearing(), (std::vector{true, true, true, true}));
    // A popup takes the focus but not the presentation, so just the listeners from FocusIn end
    // here. The others last until the screen closes.
    Stack().PushPopup(Make("above")).Forget();
    EXPECT_EQ(hearing(), (std::vector{true, true, false, false}));
    screen->Close();
    EXPECT_EQ(hearing(), (std::vector{false, false, false, false}));
}

TEST_F(Screens, OptionsTellWhichWasPressed) {
    // -1 is no index, so a callback that never came can't pass for a choice. Counting from 0,
    // "Svenska" is 2.
    int chosen = -1;
    const auto popup =
        wireframe->ViewLoader().Load<GenericOptionsViewController>("GenericOptionsView", home->Context());
    popup->Setup(
        "notice", {"English", "Deutsch", "Svenska"}, [&](int index) { chosen = index; }, 1);
    Stack().PushPopup(popup).Forget();
    Settle();
    Shot("options");
    player.Press("Svenska");
    EXPECT_EQ(chosen, 2);
}

TEST_F(Screens, AnInfoButtonWorksEachTimeItsTabIsShown) {
    const auto tab = Make("tab");
    auto& button = tab->GetView().Owner().AddChild("info").Add<Button>();
    tab->AddComponent<InfoButtonVcComponent>(
        button, "notice", InfoButtonVcComponent::Keys{"notice_delete_mails", "error_connection_message"});
    tab->SetParent(*home, home->GetView().Owner());
    for (int visit = 0; visit < 2; ++visit) {
        tab->PresentTab().Forget();
        button.OnPointerClick({});
        // The second click comes before any frame has passed and must not open a second popup. The
        // second visit shows that dismissing the tab doesn't leave the button dead.
        button.OnPointerClick({});
        Settle();
        Shot("info");
        EXPECT_THAT(OnStack(), ElementsAre("home", "InfoPopupView"));
        EXPECT_THAT(player.TextOf("messageText"), ::testing::HasSubstr("stay.\n\nThe connection"));
        wireframe->OnBackButton();
        Settle();
        tab->DismissTab().Forget();
    }
}

TEST_F(Screens, ObserversFollowTheScreenAndStayDeafOnOneThatHasLeft) {
    metagame::MetagameCache cache(club.Provider());
    std::string heard;
    const auto change = [&] {
        heard.clear();
        cache.NotifyObservers();
        return heard;
    };
    const auto screen = Make("screen");
    screen->AddCacheObserverCallback(cache, [&] { heard += "P"; });
    screen->AddCacheObserverCallback(
        cache, [&] { heard += "F"; }, ObserverType::Focus);
    EXPECT_EQ(change(), "");
    Stack().PushFullScreen(screen).Forget();
    EXPECT_EQ(change(), "PF");
    const auto popup = Make("popup");
    Stack().PushPopup(popup).Forget();
    EXPECT_EQ(change(), "P");
    {
        // The two locks nest: releasing the inner one at once must not switch the observers back
        // on while the outer one is held.
        const auto outer = screen->DisableCacheObserverForThisMethod();
        screen->DisableCacheObserverForThisMethod().Dispose();
        EXPECT_EQ(change(), "");
    }
    EXPECT_EQ(heard, "") << "a method draws its own changes";
    {
        // Here frames pass while the lock is held, as in a method that waits for the server.
        // Changes that come after that aren't the method's own, so they are kept back and told at
        // the release.
        const auto purchase = screen->DisableCacheObserverForThisMethod();
        Settle();
        EXPECT_EQ(change(), "");
        EXPECT_EQ(change(), "");
    }
    EXPECT_EQ(heard, "P") << "what came while it waited is told once";
    heard.clear();
    popup->Close();
    Settle();
    EXPECT_EQ(heard, "F") << "and so is what changed under the popup";
    // The lock outlives the screen's closing, and releasing it afterwards must not wake the
    // observers of a screen that has left.
    auto purchase = screen->DisableCacheObserverForThisMethod();
    screen->Close();
    purchase.Dispose();
    EXPECT_EQ(change(), "");
}

TEST_F(Screens, ADrawingIsKeptUpToDateOnceAFrame) {
    metagame::MetagameProvider& provider = club.Provider();
    int drawn = 0;
    const auto screen = Make("screen", Popup);
    KeepDrawn(*screen, [&] {
        ++drawn;
        // Drawing changes the cache that it listens to. If that counted as news, each redraw would
        // ask for the next and drawn would rise with every frame.
        provider.GearCache().NotifyObservers();
    });
    EXPECT_EQ(drawn, 0);
    Stack().PushFullScreen(screen).Forget();
    EXPECT_EQ(drawn, 1);
    // Two caches report within one frame and lead to one redraw, which takes drawn from 1 to 2.
    provider.GearCache().NotifyObservers();
    provider.QuestCache().NotifyObservers();
    Settle();
    EXPECT_EQ(drawn, 2);
    provider.GearCache().NotifyObservers();
    // With its transition the popup is still visible while it leaves. Neither the change just
    // before closing nor the one after it may redraw it.
    screen->Close();
    provider.QuestCache().NotifyObservers();
    Settle();
    EXPECT_EQ(drawn, 2) << "it closes as the player has left it";
}

TEST_F(Screens, ALockerServesInOrderAndSkipsWhoHasGivenUp) {
    Locker locker;
    CancellationSource impatient;
    auto first = locker.LockIfAvailable();
    const auto second = locker.Lock(impatient.Token());
    auto third = locker.Lock();
    const auto fourth = locker.Lock();
    // With true a taken lock throws instead of giving an empty result. The Dispose is there for
    // the result that must not come.
    EXPECT_THROW(locker.LockIfAvailable(true).Dispose(), TaskCancelled);
    impatient.Cancel();
    first.Dispose();
    // Releasing twice must count once. Otherwise the lock would pass over third, which still holds
    // it, and fourth would be done as well.
    first.Dispose();
    Settle();
    EXPECT_TRUE(second.IsCancelled() && third.Succeeded() && !fourth.IsDone());
    // Disposing the locker cancels those who wait, not the holder: third keeps the lock until it
    // is cleared below.
    locker.Dispose();
    EXPECT_TRUE(fourth.IsCancelled());
    third = {};
    EXPECT_FALSE(locker.IsLocked());
}

}  // namespace
}  // namespace ui
