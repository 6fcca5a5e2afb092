#pragma once

#include <memory>
#include <string>

#include "engine/assets/assets.h"
#include "engine/audio/audio_output.h"
#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/render/image.h"
#include "engine/scene/scene.h"
#include "engine/ui/ui.h"
#include "engine/views/views.h"

namespace engine {

class Renderer;
class Window;
class WindowInput;

struct HostOptions {
    std::string title = "Hero Club";
    // The screen in pixels. Without a size the window is as large as the display allows.
    Vec2 screen = {};
    // Nobody watches: time stands still unless a frame is run, nothing stored is read or left behind, and every run is
    // the same to the last byte.
    bool headless = false;
    // Whether frames are really drawn. Headless runs need it for pictures only.
    bool graphics = true;
    // Whether a frame is drawn only when its picture is asked for, which makes all others a hundred times cheaper.
    bool picturesOnly = false;
    // Whether a keyboard covers the lower part of the screen while something is written, as it does on a phone.
    // Headless runs always have one.
    bool screenKeyboard = false;
};

// Everything that a running game stands on, in the order in which one needs the other.
//
// What draws below the interface does so in Phase::Draw, when the pass into the window is open; the interface follows
// at the end of the frame.
class Host {
public:
    explicit Host(const HostOptions& options = {});
    ~Host();
    Host(const Host&) = delete;
    Host& operator=(const Host&) = delete;

    // For developers: from now on, views in a window follow the edits of their files.
    void FollowEdits() { followsEdits_ = true; }

    FrameLoop& Loop() { return loop_; }
    engine::Device& Device() { return temporary_ ? **temporary_ : *device_; }
    engine::Assets& Assets() { return assets_; }
    engine::Scene& Scene() { return scene_; }
    engine::Ui& Ui() { return ui_; }
    engine::Views& Views() { return views_; }

    // Runs frames at the loop's target rate until the player closes the window or the game asks for its end.
    void Run();
    void Quit() { open_ = false; }
    bool IsOpen() const { return open_; }
    bool IsHeadless() const { return options_.headless; }

    // One frame, when it is due. Headless, it waits for workers and for what is in flight, and this much time passes
    // first.
    void RunFrame(double seconds = 1.0 / 60);
    // Headless: the clocks jump, as they do for a game that was in the background; then one frame.
    void Skip(double seconds);
    // Headless: the user or the network sets the device's clock forward, or back; then one frame.
    void SetClock(double ahead);
    // What the last frame has drawn. Game code that wants it waits for EndOfFrame() and asks Renderer::Capture().
    Image Picture();
    void SetScreenSize(Vec2 size);
    // Takes from the safe area what a phone's camera and home bar do, until the size is set again.
    void ShowNotch();

private:
    void Begin();
    void Finish();
    void Present();
    void WaitForTurn(bool hasShownFrame);

    HostOptions options_;
    HandClock handClock_;
    SystemClock systemClock_;
    FrameLoop loop_;
    std::unique_ptr<TemporaryDevice> temporary_;
    std::unique_ptr<engine::Device> device_;
    engine::Assets assets_;
    AudioOutput audio_;
    std::unique_ptr<Window> window_;
    std::unique_ptr<Renderer> renderer_;
    Subscription begin_, finish_, keyboard_, focus_, pause_, quit_;
    engine::Scene scene_;
    engine::Ui ui_;
    engine::Views views_;
    std::unique_ptr<WindowInput> input_;
    bool followsEdits_ = false;
    double nextReload_ = 0;
    bool draws_ = !options_.picturesOnly;
    bool drawn_ = false;
    bool hasFocus_ = true;
    double turn_ = 0;  // when the last frame was due
    bool open_ = true;
};

}  // namespace engine
