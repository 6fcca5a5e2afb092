/*
 * Shows the seconds left until a moment of the game's clock and acts when they run out. OnUpdate
 * drives it: it redraws when the number changes, and at zero it either calls atZero_ or starts
 * refreshes with growing pauses. Run and RunAndRefresh fill the same fields, so a new start
 * replaces the last.
 */
#include "ui/components/time/countdown.h"

#include <algorithm>

#include "engine/views/element.h"

namespace ui {

using namespace engine;

namespace {

// In seconds: failed attempts in a row wait 2, 4, 8, 16, 32 and then 60 each time.
constexpr std::int64_t FirstRefreshPause = 2, LongestRefreshPause = 60;

}  // namespace

void Countdown::SetKey(const TextKey& key) {
    text = key;
    // Still -1 before the first start, when there is no time to put into the text.
    if (shown_ >= 0) Show(shown_);
}

void Countdown::Run(const foundation::SafeClock& clock, std::int64_t endTime, std::function<void()> atZero) {
    RunAndRefresh(clock, [endTime] { return endTime; }, {});
    // Set last, because RunAndRefresh empties it.
    atZero_ = std::move(atZero);
}

// The pause is kept: a screen that starts the countdown anew after each refresh must not flood the server.
void Countdown::RunAndRefresh(const foundation::SafeClock& clock, std::function<std::int64_t()> endTime,
                              std::function<Task<>()> refresh) {
    clock_ = clock;
    endTime_ = std::move(endTime);
    refresh_ = std::move(refresh);
    atZero_ = {};
    Show(SecondsLeft());
}

void Countdown::Stop() {
    clock_.reset();
    endTime_ = {};
    atZero_ = {};
    refresh_ = {};
}

std::int64_t Countdown::SecondsLeft() const {
    return clock_ ? std::max<std::int64_t>(endTime_() - clock_->Now(), 0) : 0;
}

void Countdown::OnUpdate() {
    if (!clock_) return;
    if (refreshing_ && refreshing_.IsDone()) {
        // Emptied so that Refresh may start another one; the pause counts from the end of this
        // one.
        std::exchange(refreshing_, {}).Forget();
        pause_ = std::clamp(pause_ * 2, FirstRefreshPause, LongestRefreshPause);
        nextRefresh_ = clock_->Now() + pause_;
    }
    const std::int64_t left = SecondsLeft();
    if (left != shown_) Show(left);
    // Time left resets the pause, so the next end is refreshed at once. atZero_ is emptied before
    // it is called, so it may itself start a new countdown.
    if (left > 0)
        pause_ = nextRefresh_ = 0;
    else if (atZero_)
        std::exchange(atZero_, {})();
    else
        Refresh();
}

void Countdown::Refresh() {
    if (!refresh_ || refreshing_ || clock_->Now() < nextRefresh_) return;
    // A copy, as it may start the countdown anew.
    const auto refresh = refresh_;
    refreshing_ = refresh();
}

void Countdown::Show(std::int64_t seconds) {
    shown_ = seconds;
    // What comes at the end is on its way.
    if (seconds == 0 && refresh_) return label->SetKey("loading");
    // Letters hold from 60 seconds up; at 59 the short form takes over.
    const std::string time = format == Format::Clock                      ? foundation::ToTimer(seconds)
                             : format == Format::Letters && seconds >= 60 ? foundation::ToTimerWithLetters(seconds)
                                                                          : foundation::ToTimerShortPrecise(seconds);
    text.name.empty() ? label->SetText(time) : label->SetKey(text.name, time);
}

ELEMENT(Countdown, Widget, label, format, text)

}  // namespace ui
