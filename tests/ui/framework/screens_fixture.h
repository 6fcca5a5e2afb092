/*
 * Gives UI tests a headless game with a real screen stack and a probe that records what happens to
 * it. The fixture owns the host, the player's hands, the metagame and the wireframe, and pushes
 * "home" before each test. Probes made by it write into one shared list, so the order of steps
 * across several screens can be compared. Time stands still until a test runs frames, and what a
 * call does at once can be told from what comes later.
 */
#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/core/faults.h"
#include "engine/core/log.h"
#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/storage/local_persistence_volatile.h"
#include "metagame/framework/login/headless_player.h"
#include "ui/framework/root/i_app_delegate.h"
#include "ui/framework/root/scene_wireframe.h"
#include "ui/framework/screen.h"
#include "ui/framework/tab_view_controller.h"

namespace ui {

using Steps = std::vector<std::string>;

// A screen that writes down its steps.
class Probe : public TabViewController<CanvasView> {
public:
    Probe(CanvasView& view, UIContext& context, std::string name, Steps* steps)
        : TabViewController(view, context), name_(std::move(name)), steps_(steps) {
        // The other steps come from overrides; this one is heard through the event, so it also
        // shows when outsiders learn of the dismissal.
        Listen(PostDismissed, [this] { Note("gone"); });
    }
    std::string Name() const override { return name_; }

    std::function<void()> whenPresented;

private:
    void Note(const std::string& step) { steps_->push_back(name_ + " " + step); }
    void PresentImplementation() override {
        Note("present");
        if (whenPresented) whenPresented();
    }
    void DismissImplementation() override { Note("dismiss"); }
    void FocusIn() override { Note("in"); }
    void FocusOut(bool) override { Note("out"); }

    std::string name_;
    Steps* steps_;
};

// The framework without a server, with one screen at the bottom of the stack. Any fault that nobody waits for fails the
// test.
class Screens : public ::testing::Test, public IAppDelegate {
protected:
    Screens() {
        SetLogThreshold(LogLevel::Error);
        SetFaultHandler([](std::exception_ptr fault, const char*) { ADD_FAILURE() << FaultText(fault); });
        foundation::LocalizationManager::Reset();
        // The texts load over several frames, so the loop is run by hand until they are there; the
        // labels are connected after that.
        const Task<> texts = foundation::LocalizationManager::Initialize();
        while (!texts.IsDone()) host.RunFrame();
        foundation::ConnectLabels();
        wireframe->Initialize(*factory);
        home = Make("home");
        Stack().PushFullScreen(home).Forget();
        // Forgets the steps of home's own arrival, so that tests compare theirs from an empty
        // list.
        steps.clear();
    }
    ~Screens() override {
        // Frames still run after the restart so that late faults meet the handler, which is taken
        // away last.
        RestartGame();
        host.RunFrame();
        SetFaultHandler({});
    }

    // The destructor calls this again after a test has done so, hence the check. The factory holds
    // a reference to the wireframe and goes first. Afterwards Stack and Make can't be used, as
    // both reach through the wireframe.
    void RestartGame() override {
        if (!wireframe) return;
        wireframe->Dispose();
        factory.reset();
        wireframe.reset();
    }
    void ExitGame() override {}

    static constexpr const char* Page = "TipView";         // shows nothing
    static constexpr const char* Popup = "InfoPopupView";  // has a transition
    template <class T = Probe>
    ScreenPtr<T> Make(const std::string& name, const char* key = Page) {
        return wireframe->ViewLoader().Load<T>(key, factory->UIContext(), name, &steps);
    }
    VCPresenter& Stack() { return wireframe->Presenter(); }
    // From the bottom to the top. Screens that aren't probes appear under their ToString, such as
    // "InfoPopupView".
    Steps OnStack() {
        Steps names;
        for (const VCInfo& entry : Stack().Entries()) {
            const auto* probe = dynamic_cast<Probe*>(entry.ViewController.Get());
            names.push_back(probe ? probe->Name() : entry.ViewController->ToString());
        }
        return names;
    }
    void Settle() { player.Advance(0.4); }
    bool TouchesBlocked() { return host.Ui().Input().IsBlocked(); }
    // Looks for flaws in what is to be seen. With SHOTS=folder a picture of it is left there.
    void Shot(const std::string& name) {
        EXPECT_THAT(player.Problems(), ::testing::IsEmpty()) << name;
        if (shots) player.Shot(std::string(shots) + "/" + name + ".png");
    }

    // The order of these members matters: host reads shots, the factory needs the wireframe and
    // club, and steps must outlive the probes that point to it.
    const char* shots = std::getenv("SHOTS");
    Steps steps;
    Host host{{.screen = {540, 960}, .headless = true, .graphics = shots != nullptr}};
    Driver player{host};
    metagame::HeadlessPlayer club{metagame::HeadlessPlayer::Options()};
    std::unique_ptr<SceneWireframe> wireframe = std::make_unique<SceneWireframe>(host.Ui().Root());
    std::unique_ptr<ViewControllerFactory> factory =
        std::make_unique<ViewControllerFactory>(*this, *wireframe, club.Provider());
    ScreenPtr<Probe> home;
};

}  // namespace ui
