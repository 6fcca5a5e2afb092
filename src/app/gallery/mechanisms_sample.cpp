/*
 * Lets one try the screens' mechanisms on a real stack inside a single widget. Starting the widget
 * builds a Stage, which owns a headless player, a wireframe and a factory, and pushes the first
 * screen. That screen's controller turns a table of mechanisms into rows whose buttons run its
 * member functions, and each outcome is written into one label. Disabling the widget takes the
 * Stage down again.
 */
#include "app/gallery/mechanisms_sample.h"

#include "engine/core/frame_loop.h"
#include "metagame/framework/login/headless_player.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/screens/onboarding/guide.h"
#include "ui/screens/onboarding/onboarding_view.h"
#include "ui/screens/popups/consume/item_consume_popups.h"
#include "ui/screens/popups/screens.h"

namespace app {

using namespace engine;

class MechanismRow final : public Widget, public ui::ListRow {
public:
    Ref<Label> title, rule;
    // The view file fixes how many buttons a row has. A mechanism with more trials than that would
    // show just the first ones.
    std::vector<Ref<ui::SmartButton>> trials;
};
ELEMENT(MechanismRow, Widget, title, rule, trials)

class MechanismsView final : public ui::CanvasView {
public:
    Ref<ui::ScrollerGrid> list;
    Ref<ui::Countdown> timer;
    Ref<Label> outcome;
};
ELEMENT(MechanismsView, CanvasView, list, timer, outcome)

namespace {

// Stands in for a server.
Task<metagame::Result<>> AnswerAfter(double seconds, bool accepted, CancellationToken token) {
    // The wait takes the caller's token, so it can be called off with the screen that asked.
    co_await Delay(seconds, token);
    if (!accepted) co_return metagame::Error("error_generic_desc");
    co_return metagame::Result<>();
}

class MechanismsViewController final : public ui::ViewControllerOf<MechanismsView> {
public:
    MechanismsViewController(MechanismsView& view, ui::UIContext& context) : ViewControllerOf(view, context) {
        ShowRows(Mechanisms().size());
    }

private:
    using Self = MechanismsViewController;
    static constexpr double Moment = 2;  // seconds; long enough to see a state

    // Run is a pointer to a member, called with Variant as its argument. All trials share that
    // signature, which is why those with nothing to vary leave their bool unnamed.
    struct Trial {
        const char* Text;
        // The trials of one mechanism often differ in one thing only.
        Task<> (Self::*Run)(bool);
        bool Variant = false;
    };
    struct Mechanism {
        const char *Title, *Rule;
        std::vector<Trial> Trials;
    };

    // Built at the first call and kept for the program's life, so references into it stay good for
    // every controller, the extra one that Hear loads included.
    static const std::vector<Mechanism>& Mechanisms() {
        // clang-format off
        static const std::vector<Mechanism> all{
            {"Make a screen", "The factory makes it, its opener sets it up, the stack shows it.",
             {{"Open", &Self::Make}}},
            {"Close a screen", "It takes what lies above it along, once.",
             {{"Close two", &Self::CloseTwo}, {"Too early", &Self::CloseBeforePush}}},
            {"Ask the player", "One answer; any other way out is no.",
             {{"Ask", &Self::AskPlayer}}},
            {"Be busy", "Taps do nothing until the work ends, however it ends.",
             {{"Work", &Self::Work}, {"Give up", &Self::Work, true}}},
            {"Hear an answer", "A callback ends with its controller.",
             {{"Still there", &Self::Hear}, {"Gone", &Self::Hear, true}}},
            {"Call the server", "Loading, then the error or the next step.",
             {{"Accepted", &Self::CallServer, true}, {"Refused", &Self::CallServer}}},
            {"Count down", "Never below zero, and one call when it is there.",
             {{"5 seconds", &Self::CountDown}, {"Long over", &Self::CountDown, true}}},
            {"Show a list", "Count, size, fill: this is one.",
             {{"Empty it", &Self::EmptyList}}},
            {"Teach", "Rows for one runner, which gives its locks back.",
             {{"Guide me", &Self::Teach}}},
            {"Missing data", "A screen about something that isn't there never shows.",
             {{"Unknown item", &Self::OpenUnknownItem}}}};
        // clang-format on
        return all;
    }

    void ShowRows(std::size_t count) {
        // Guard ties the filler to this controller, by the rule that Hear demonstrates. The count
        // must not exceed the table's size, as it bounds the indexes that Fill is given.
        view_->list->Setup<MechanismRow>(count, Guard([this](MechanismRow& row, int index) {
                                             Fill(row, Mechanisms()[static_cast<std::size_t>(index)]);
                                         }));
    }

    void Fill(MechanismRow& row, const Mechanism& mechanism) {
        row.title->SetText(mechanism.Title);
        row.rule->SetText(mechanism.Rule);
        // Goes over the buttons, not the trials, so that a row with fewer trials hides its spare
        // buttons. The continue has to come before Trials[i] is read, which would be out of range
        // there.
        for (std::size_t i = 0; i < row.trials.size(); ++i) {
            row.trials[i]->SetVisible(i < mechanism.Trials.size());
            if (i >= mechanism.Trials.size()) continue;
            row.trials[i]->SetKey(mechanism.Trials[i].Text);
            // Copies the trial into the handler, which then depends neither on the loop nor on the
            // row.
            row.WhenClicked(*row.trials[i], Guard([this, trial = mechanism.Trials[i]] {
                // While a trial such as Work holds its busy guard, a tap is dropped, not kept for
                // later. The task runs on unawaited, as a click handler has nobody to wait for it.
                if (!IsBusy()) (this->*trial.Run)(trial.Variant).Forget();
            }));
        }
    }

    void Tell(std::string_view outcome) { view_->outcome->SetText(outcome); }

    // Makes a popup without showing it, which leaves the caller free to present it or, as
    // CloseBeforePush does, to close it first. The text is taken by value because it is used after
    // the first await, when a caller's string might be gone.
    ui::ScreenTask<ui::InfoPopupViewController> Notice(std::string text) {
        const auto popup = co_await CreateInfoPopupViewController(Factory(), DismissCancellationToken());
        popup->AddTabInfo("notice", text);
        co_return popup;
    }

    Task<> Make(bool) {
        const auto popup = co_await Notice("Fresh from the factory.");
        co_await PresentStackPopup(popup);
    }

    Task<> CloseTwo(bool) {
        const auto lower = co_await Notice("The lower one.");
        co_await PresentStackPopup(lower);
        const auto upper = co_await Notice("The one below me is about to close.");
        co_await PresentStackPopup(upper);
        co_await Delay(Moment, DismissCancellationToken());
        // Closes the lower popup only. The upper one is never closed by hand: it must go because
        // it lies above.
        lower->Close();
        Tell("Both have gone");
    }

    Task<> CloseBeforePush(bool) {
        const auto popup = co_await Notice("Nobody reads this.");
        // Closing before presenting is the point of this trial. The outcome is then asked of the
        // popup instead of being taken for granted.
        popup->Close();
        co_await PresentStackPopup(popup);
        Tell(popup->IsPresented() ? "It was shown" : "It was never shown");
    }

    Task<> AskPlayer(bool) {
        const bool yes = co_await Popups().ShowConfirmationPopup("Shall we?", DismissCancellationToken());
        Tell(yes ? "The answer is yes" : "The answer is no");
    }

    Task<> Work(bool givesUp) {
        // The guard lives in the coroutine's frame, so it is given back when the function returns
        // and equally when it throws.
        const auto busy = BeBusy();
        Tell("Busy: try another button");
        co_await Delay(Moment, DismissCancellationToken());
        Tell(givesUp ? "Cancelled, and free again" : "Done, and free again");
        // Nothing after a throw would run, so the outcome is told beforehand.
        if (givesUp) throw TaskCancelled();
    }

    Task<> Hear(bool letsGo) {
        // A second controller of this same class, never pushed on the stack. It serves only as the
        // owner of the callback's guard.
        ui::ScreenPtr<> listener = Wireframe().ViewLoader().Load<Self>("MechanismsView", Context());
        const auto callback = listener->Guard([this] { Tell("The answer was heard"); });
        if (letsGo) listener = nullptr;
        // Written first on purpose. If the listener is still there, the callback overwrites it
        // with "The answer was heard"; if it was let go, this line stays.
        Tell("Nobody has heard it");
        callback();
        // There is no co_await in here, so it is a plain function that must hand back a finished
        // task itself.
        return DoneTask();
    }

    Task<> CallServer(bool accepted) {
        Tell("Calling");
        // A refusal comes back as a result that tests false, not as an exception, so one line can
        // tell both endings.
        const auto result = co_await TryCall(AnswerAfter(Moment, accepted, DismissCancellationToken()));
        Tell(result ? "The server agrees" : "Nothing has changed");
    }

    Task<> CountDown(bool isOver) {
        const foundation::SafeClock& clock = Provider().SafeClock();
        // Told before Run, so that a callback coming at once, with an end that is already past,
        // isn't overwritten.
        Tell("Counting");
        view_->timer->SetVisible(true);
        // The end is a moment, not a length: 5 seconds ahead, or 3600 seconds ago for the case
        // that is long over. The task is done right after this, while the timer goes on by itself.
        view_->timer->Run(clock, clock.Now() + (isOver ? -3600 : 5), Guard([this] { Tell("Time is up"); }));
        return DoneTask();
    }

    Task<> EmptyList(bool) {
        // The pressed button's own row disappears here. The task belongs to the controller, so it
        // can still bring the rows back after the wait.
        ShowRows(0);
        co_await Delay(Moment, DismissCancellationToken());
        ShowRows(Mechanisms().size());
    }

    Task<> Teach(bool) {
        const auto busy = BeBusy();
        ui::ViewLoader& loader = Wireframe().ViewLoader();
        ui::OnboardingView& overlay = ui::OnboardingView::Load(loader);
        // Guide, overlay and task are all in use until the lesson ends, so the first and the last
        // are locals that live across the await.
        const ui::Guide guide(*this, ui::OnboardingStep{}, overlay, DismissCancellationToken());
        const Task<> taught =
            guide.Play({{.Dark = ui::Dark::Dim, .Say = "Welcome! Tap anywhere.", .Speaker = 1, .TapAfter = 0.5f},
                        {.At = view_->outcome,
                         .Dark = ui::Dark::Block,
                         .Hand = ui::Hand::Tap,
                         .Say = "Outcomes stand here.",
                         .TapAfter = 0.5f}});
        co_await taught;
        // Comes after the await because the guide works on this overlay to its last step.
        loader.Unload(overlay);
        Tell("Lesson learnt");
    }

    Task<> OpenUnknownItem(bool) {
        const auto popup = co_await CreateTimeConsumableItemViewController(Factory(), DismissCancellationToken());
        // No check for the unknown item is made here. The popup is presented like any other, and
        // IsPresented tells whether it came up.
        popup->Setup("timeconsumable_of_nothing");
        co_await PresentStackPopup(popup);
        Tell(popup->IsPresented() ? "It was shown" : "No item, no popup");
    }
};

}  // namespace

// Holds all that one run of the sample needs. Members are built in the order of their declaration,
// so the factory must stay last: it takes the wireframe and the club's provider. The constructor's
// body runs after that, when the factory can be handed back to the wireframe.
struct MechanismsSample::Stage final : ui::IAppDelegate {
    explicit Stage(Node& root) : wireframe(root) {
        wireframe.Initialize(factory);
        const auto first = wireframe.ViewLoader().Load<MechanismsViewController>("MechanismsView", factory.UIContext());
        wireframe.Presenter().PushFullScreen(first).Forget();
    }
    // The body of a destructor runs before its members go, so the wireframe is disposed of while
    // factory and club still exist.
    ~Stage() override { wireframe.Dispose(); }

    // The delegate's interface asks for these two, but a sample inside the gallery has no game of
    // its own to restart or leave.
    void RestartGame() override {}
    void ExitGame() override {}

    metagame::HeadlessPlayer club{metagame::HeadlessPlayer::Options()};
    ui::SceneWireframe wireframe;
    ui::ViewControllerFactory factory{*this, wireframe, club.Provider()};
};

// Defined here because the header only declares Stage, and a unique_ptr needs the complete type to
// delete it.
MechanismsSample::MechanismsSample() = default;
MechanismsSample::~MechanismsSample() = default;

void MechanismsSample::OnStart() {
    stage_ = std::make_unique<Stage>(Owner());
}

// Its views are still there now.
void MechanismsSample::OnDisabled() {
    stage_.reset();
}

bool MechanismsSample::GoBack() {
    // One entry is the sample's first screen, which is not to be popped. False, also given when
    // there is no stage, tells KitPage to close the sample as a whole.
    if (!stage_ || stage_->wireframe.Presenter().Entries().size() < 2) return false;
    stage_->wireframe.OnBackButton();
    return true;
}

ELEMENT(MechanismsSample, Widget)

}  // namespace app
