/*
 * Holds a list of speeds for each kind of scene, sets the engine's frame loop to the selected one
 * and stores its index in the device's settings. The state is static and shared: Setup installs
 * the lists and reads the stored indices, and SetState then picks a list and passes its speed to
 * the engine. Pauses and freezes share one counter. While it is above zero, a newly chosen speed
 * is only remembered, and the last resume applies it.
 */
#include "battle/presentation/match/time_manager.h"

#include <algorithm>

#include "engine/core/frame_loop.h"
#include "engine/core/numbers.h"
#include "engine/device/device.h"
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"

namespace battle {

using engine::FrameLoop;

TimeScaleConfig TimeManager::timeScaleData_;
TimeManager::State TimeManager::currentState_ = State::Undefined;
// Pauses and freezes counted together.
int TimeManager::pauseCount_ = 0;
float TimeManager::speedBeforePause_ = 1;
bool TimeManager::isPaused_ = false;

float TimeScaleData::CurrentTimeScale() const {
    if (TimeScaleList.empty()) return 1;
    // Taken only after the check for an empty list: clamp needs an upper bound that isn't below
    // the lower one, and here it would be -1.
    const auto last = static_cast<int32_t>(TimeScaleList.size()) - 1;
    return TimeScaleList[static_cast<std::size_t>(std::clamp(CurrentIndex, 0, last))].TimeScale;
}

bool TimeScaleData::IsLabelActive(std::string_view name) const {
    // A negative index turns into a huge unsigned number here, which is why the signed value is
    // tested as well before the list is read.
    const auto index = static_cast<std::size_t>(CurrentIndex);
    return CurrentIndex >= 0 && index < TimeScaleList.size() && TimeScaleList[index].Label == name;
}

int32_t TimeScaleData::GetIndexByLabel(std::string_view label) const {
    const auto found = std::find_if(TimeScaleList.begin(), TimeScaleList.end(),
                                    [label](const TSInfo& info) { return info.Label == label; });
    return found == TimeScaleList.end() ? -1 : static_cast<int32_t>(found - TimeScaleList.begin());
}

int32_t TimeScaleData::GetFirstNonEmptyIndex() const {
    const auto found = std::find_if(TimeScaleList.begin(), TimeScaleList.end(),
                                    [](const TSInfo& info) { return !info.Label.empty(); });
    return found == TimeScaleList.end() ? -1 : static_cast<int32_t>(found - TimeScaleList.begin());
}

void TimeScaleData::SetIndex(int32_t index) {
    // The inner max keeps the upper bound at 0 for an empty list. A failed search's -1 ends up as
    // 0, the first speed.
    CurrentIndex = std::clamp(index, 0, std::max(0, static_cast<int32_t>(TimeScaleList.size()) - 1));
}

TimeScaleConfig TimeManager::DefaultConfig() {
    // Gameplay starts at index 1 because its entry 0 is the unlabelled quarter speed. Default()
    // arrives at the same 1, the first entry with a label.
    return {
        {State::Metagame, {0, {{"1x", 1}, {"2x", 2}}}},
        {State::Gameplay, {1, {TSInfo(0.25f), {"1x", 1}, {"2x", 2}, {"4x", 4}, TSInfo(6)}}},
        {State::Shooter, {0, {{"1x", 1}}}},
        {State::Replay, {0, {{"1x", 1}, {"2x", 2}, {"4x", 4}}}},
    };
}

void TimeManager::Setup(State state, TimeScaleConfig data) {
    timeScaleData_ = std::move(data);
    currentState_ = state;
    Load();
}

void TimeManager::Load() {
    // The key is the state's text followed by "TimeScale". Save and Reset build the same one, so
    // all three must change together.
    const engine::Settings& settings = engine::Device::Current().Settings();
    for (auto& [state, data] : timeScaleData_) {
        // A stored choice may come from another version of the list.
        data.SetIndex(settings.Int(ToText(state) + "TimeScale", data.CurrentIndex));
    }
}

TimeScaleData* TimeManager::Current() {
    const auto found = timeScaleData_.find(currentState_);
    return found == timeScaleData_.end() ? nullptr : &found->second;
}

// For a scene with a list this is the selected speed even during a pause, not the engine's 0.
// Without a list it is the speed from before the pause, or the engine's own if nothing is paused.
float TimeManager::TimeScale() {
    if (const TimeScaleData* const data = Current()) return data->CurrentTimeScale();
    return pauseCount_ > 0 ? speedBeforePause_ : FrameLoop::Current().TimeScale();
}

void TimeManager::SetState(State state) {
    currentState_ = state;
    isPaused_ = false;
    // Must be cleared before the call below, which leaves the engine's speed alone while the count
    // is above zero.
    pauseCount_ = 0;
    if (TimeScaleData* data = Current()) SetTimeScaleIndex(*data, data->CurrentIndex);
}

void TimeManager::SetTimescaleByLabel(std::string_view label) {
    if (TimeScaleData* data = Current()) SetTimeScaleIndex(*data, data->GetIndexByLabel(label));
}

bool TimeManager::IsLabelActive(std::string_view label) {
    const TimeScaleData* const data = Current();
    return data && data->IsLabelActive(label);
}

// The index is saved under the current state, so the config has to be that state's. Chosen during
// a pause, "2x" in Gameplay sets index 2 while the engine stays at 0; the last resume then sets 2.
void TimeManager::SetTimeScaleIndex(TimeScaleData& config, int32_t index) {
    config.SetIndex(index);
    if (pauseCount_ == 0) FrameLoop::Current().SetTimeScale(config.CurrentTimeScale());
    Save(currentState_, config.CurrentIndex);
}

void TimeManager::Save(State state, int32_t index) {
    engine::Device::Current().Settings().SetInt(ToText(state) + "TimeScale", index);
}

void TimeManager::Pause() {
    InternalPause();
    isPaused_ = true;
}

void TimeManager::Resume() {
    InternalResume();
    isPaused_ = false;
}

void TimeManager::InternalPause() {
    // Only the first pause remembers the speed; a second one would read the 0 set by the first.
    if (pauseCount_++ == 0) speedBeforePause_ = FrameLoop::Current().TimeScale();
    FrameLoop::Current().SetTimeScale(0);
}

void TimeManager::InternalResume() {
    // Read before the count drops: in a scene without a list, the remembered speed is given only
    // while the count is above zero, and afterwards the engine's 0 would come back.
    const float speed = TimeScale();
    if (pauseCount_ > 0) --pauseCount_;
    if (pauseCount_ == 0) FrameLoop::Current().SetTimeScale(speed);
}

void TimeManager::Reset() {
    for (auto& [state, data] : timeScaleData_) {
        engine::Device::Current().Settings().Delete(ToText(state) + "TimeScale");
        // Selects the first labelled speed, or index 0 if none has a label. The engine's speed
        // isn't touched here.
        data.Default();
    }
}

engine::Task<> TimeUtils::TaskDelay(int32_t millisecondsDelay, engine::CancellationToken token) {
    // The selected speed, read once at the start: 1000 ms at "2x" become 500 ms, and a later
    // change of speed doesn't alter a running wait. A scale of zero counts as 1, which avoids a
    // division by zero.
    const float scale = TimeManager::TimeScale();
    const float wait = static_cast<float>(millisecondsDelay) / (scale > 0 ? scale : 1);
    return engine::RealDelay(engine::ToInt32(static_cast<double>(wait)) / 1000.0, std::move(token));
}

void TimeExtensions::BeginIndependentTimescale(engine::Animator& animator, float timescale) {
    animator.SetUnscaled(true);
    animator.SetSpeed(timescale);
}

void TimeExtensions::EndIndependentTimescale(engine::Animator& animator) {
    animator.SetUnscaled(false);
    animator.SetSpeed(1);
}

void TimeExtensions::PlayIndependentTimescale(engine::Tween& tween, float timescale) {
    tween.Unscaled().Speed(timescale);
    tween.Play();
}

}  // namespace battle
