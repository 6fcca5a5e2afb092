#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/core/task.h"
#include "engine/ui/optional_ref.h"
#include "foundation/time/safe_clock.h"
#include "foundation/ui/smart_text.h"

namespace ui {

// The time that is left until something, never below zero. It counts while it is on screen and catches up when it
// comes back. <Countdown id="timer" text="mailbox_expires" format="letters"/>
class Countdown final : public engine::Widget {
public:
    enum class Format {
        Clock,    // 23:59:59
        Letters,  // 23h 59m
        Short,    // 23h
    };

    engine::Ref<foundation::SmartText> label;
    Format format = Format::Clock;

    // A text around the time, which stands at its {0}.
    engine::TextKey text;

    void SetKey(const engine::TextKey& key);

    // Counts down to a moment of the game's clock, and calls back once when that has come, never within this call.
    void Run(const foundation::SafeClock& clock, std::int64_t endTime, std::function<void()> atZero = {});
    // For what the server renews. At zero `refresh` runs, one at a time, and the end is asked for again; while that is
    // still in the past the pause between two refreshes grows.
    void RunAndRefresh(const foundation::SafeClock& clock, std::function<std::int64_t()> endTime,
                       std::function<engine::Task<>()> refresh);
    // Keeps its text, and calls nobody.
    void Stop();

    std::int64_t SecondsLeft() const;

    void OnUpdate() override;

private:
    void Show(std::int64_t seconds);
    void Refresh();

    // A copy, because a view that is still sliding out may outlive the game's state.
    std::optional<foundation::SafeClock> clock_;
    std::function<std::int64_t()> endTime_;
    std::function<void()> atZero_;
    std::function<engine::Task<>()> refresh_;
    engine::Task<> refreshing_;
    std::int64_t pause_ = 0, nextRefresh_ = 0;
    std::int64_t shown_ = -1;
};

}  // namespace ui
