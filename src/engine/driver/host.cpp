#include "engine/driver/host.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/core/in_flight.h"
#include "engine/core/log.h"
#include "engine/core/quality.h"
#include "engine/core/random.h"
#include "engine/driver/desktop_platform.h"
#include "engine/driver/window_input.h"
#include "engine/render/renderer.h"
#include "engine/render/window.h"
#include "engine/world/world.h"

namespace engine {

namespace {

// View files are looked at this often for changes.
constexpr double ReloadInterval = 0.5;
// The part of a phone's screen that its keyboard covers.
constexpr float KeyboardShare = 0.36f;
// A longer gap between two frames, a stall, doesn't count as game time.
constexpr double LongestFrame = 0.25;
// What a camera at the top and a home bar at the bottom take, in parts of the screen's width.
constexpr float NotchShare = 0.12f, HomeBarShare = 0.08f;
// Headless frames wait this long for other threads; a machine may be very busy.
constexpr double LongestWait = 30;
constexpr int IdleFrameRate = 60;

HostOptions Prepare(HostOptions options) {
    if (options.headless) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        // It would make an event of a signal to end, which nobody reads here.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        if (options.screen == Vec2{}) options.screen = {1080, 1920};
        options.screenKeyboard = true;
        SeedChance(1);
    }
    return options;
}

// The widest phone that is as high as the display allows: on a low one, texts are small enough.
Vec2 FitDisplay() {
    SDL_Rect room{0, 0, 540, 960};
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        SDL_GetDisplayUsableBounds(0, &room);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    const float height = std::round(std::min(static_cast<float>(room.h) * 0.92f, 1920.0f));
    const Rect screen = PhoneScreenIn({static_cast<float>(room.w), height});
    return {screen.width, screen.height};
}

}  // namespace

Host::Host(const HostOptions& options)
    : options_(Prepare(options)),
      loop_(options_.headless ? static_cast<const SystemClock*>(&handClock_) : &systemClock_),
      temporary_(options_.headless ? std::make_unique<TemporaryDevice>() : nullptr),
      device_(options_.headless
                  ? nullptr
                  : std::make_unique<engine::Device>(DesktopFolders(), std::make_unique<DesktopPlatform>())),
      audio_(options_.headless ? AudioOutput::Kind::Timer : AudioOutput::Kind::Speakers),
      begin_(loop_.On(Phase::Draw).Subscribe([this] { Begin(); })),
      finish_(loop_.On(Phase::EndOfFrame).Subscribe([this] { Finish(); })),
      ui_(scene_) {
    if (options_.graphics) {
        const Vec2 size = options_.screen == Vec2{} ? FitDisplay() : options_.screen;
        window_ = std::make_unique<Window>(options_.title, static_cast<int>(size.x), static_cast<int>(size.y));
        renderer_ = std::make_unique<Renderer>(*window_);
        input_ = std::make_unique<WindowInput>(*this, *window_);
        if (!options_.headless) {
            Device().Info().graphicsDevice = Renderer::DeviceName();
            if (const AssetLocation* icon = assets_.Find("images", "windowIcon")) window_->SetIcon(ReadPng(icon->file));
        }
    } else {
        SetScreenSize(options_.screen);
    }
    if (!options_.headless) loop_.SetLongestFrame(LongestFrame);
    quit_ = Device().Platform().QuitAsked.Subscribe([this] { Quit(); });
    focus_ = Device().Platform().FocusChanged.Subscribe([this](bool focus) { hasFocus_ = focus; });
    pause_ = Device().Platform().Paused.Subscribe([this](bool paused) { audio_.SetPaused(paused); });
    if (options_.screenKeyboard) {
        keyboard_ = ui_.Keys().VisibilityChanged().Subscribe([this](bool visible) {
            Screen screen = ui_.GetScreen();
            screen.keyboardHeight = visible ? std::round(screen.size.y * KeyboardShare) : 0;
            ui_.SetScreen(screen);
        });
    }
}

Host::~Host() {
    Device().Platform().Quitting.Raise();
}

void Host::SetScreenSize(Vec2 size) {
    if (window_) window_->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    ui_.SetScreen({.size = size, .safeArea = {0, 0, size.x, size.y}, .keyboardHeight = 0});
}

void Host::ShowNotch() {
    Screen screen = ui_.GetScreen();
    const float top = std::round(screen.size.x * NotchShare), bottom = std::round(screen.size.x * HomeBarShare);
    screen.safeArea = {0, bottom, screen.size.x, screen.size.y - top - bottom};
    ui_.SetScreen(screen);
}

void Host::Skip(double seconds) {
    loop_.SetLongestFrame(LongestFrame);
    RunFrame(seconds);
    loop_.SetLongestFrame(0);
}

void Host::SetClock(double ahead) {
    handClock_.SetUtc(handClock_.UtcMicroseconds() / 1'000'000 + static_cast<std::int64_t>(ahead));
    RunFrame();
}

void Host::Run() {
    while (open_) RunFrame();
}

void Host::WaitForTurn(bool hasShownFrame) {
    int rate = loop_.TargetFrameRate();
    // Without a target the screen sets the pace, but only for frames that it is shown.
    if (rate <= 0 && hasShownFrame) return;
    if (rate <= 0) rate = IdleFrameRate;
    const double now = systemClock_.Monotonic();
    turn_ = std::max(turn_ + 1.0 / rate, now);
    std::this_thread::sleep_for(std::chrono::duration<double>(turn_ - now));
}

// The window keeps a picture only until it is shown: whoever wants it can read it until then.
void Host::Present() {
    if (renderer_) renderer_->DropFrame();
    if (std::exchange(drawn_, false) && !options_.headless) window_->Present();
}

void Host::RunFrame(double seconds) {
    const bool drawn = drawn_;
    Present();
    if (options_.headless) {
        WaitForWorkers(LongestWait);
        if (!WaitForFlights(LongestWait)) LogError("What is in flight has not arrived within {} s", LongestWait);
        handClock_.Advance(seconds);
    } else {
        WaitForTurn(drawn);
        if (input_) input_->Poll();
        if (followsEdits_ && loop_.RealTime() >= nextReload_) {
            nextReload_ = loop_.RealTime() + ReloadInterval;
            views_.ReloadChanged();
        }
    }
    loop_.RunFrame();
}

void Host::Begin() {
    if (!renderer_ || !draws_) return;
    renderer_->SetTime(loop_.Time());
    if (!options_.headless) renderer_->HoldFrame();
    const Vec2 size = ui_.CanvasSize();
    renderer_->Begin(ViewOf({-size.x / 2, -size.y / 2, size.x, size.y}), Color{0, 0, 0, 1});
    World::Draw();
}

void Host::Finish() {
    if (!draws_) return;
    ui_.Draw();
    if (!renderer_) return;
    renderer_->End();
    // Whoever does something else sees ten pictures a second. The game goes on at its own pace.
    if (!options_.headless && !hasFocus_ && !IsSparingFrame()) return renderer_->PutFrameOff();
    drawn_ = options_.headless || renderer_->DrawFrameIfChanged();
}

Image Host::Picture() {
    if (!renderer_) return {};
    if (options_.picturesOnly) {
        draws_ = true;
        RunFrame(0);
        draws_ = false;
    }
    return renderer_->Capture();
}

}  // namespace engine
