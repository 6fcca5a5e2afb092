#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "engine/core/task.h"

namespace engine {
class Animator;
class Tween;
}  // namespace engine

namespace battle {

/// A speed that the game can run at. Without a label no button stands for it.
struct TSInfo {
    std::string Label;
    float TimeScale = 1;

    TSInfo(std::string label, float timeScale) : Label(std::move(label)), TimeScale(timeScale) {}
    explicit TSInfo(float timeScale) : TimeScale(timeScale) {}
};

/// The speeds of one kind of scene and the one that is selected.
struct TimeScaleData {
    int32_t CurrentIndex = 0;
    std::vector<TSInfo> TimeScaleList;

    float CurrentTimeScale() const;
    bool IsLabelActive(std::string_view name) const;
    /// -1: none.
    int32_t GetIndexByLabel(std::string_view label) const;
    int32_t GetFirstNonEmptyIndex() const;
    void Default() { SetIndex(GetFirstNonEmptyIndex()); }
    /// Indices outside of the list become the nearest one in it.
    void SetIndex(int32_t index);
};

NAMED_ENUM(TimeScaleState, int32_t, Undefined, Metagame, Gameplay, Shooter, Replay)

using TimeScaleConfig = std::map<TimeScaleState, TimeScaleData>;

/// The game's speed. Each kind of scene has its own, which the player chooses and the device remembers; pauses and
/// freezes stop the game and are counted, so that it goes on when the last of them ends.
///
/// The battle ticks on the engine's fixed step: at twice the speed it runs twice as many ticks a second.
class TimeManager {
public:
    using State = TimeScaleState;

    /// The speeds that the game offers.
    static TimeScaleConfig DefaultConfig();

    static void Setup(State state, TimeScaleConfig data);
    /// Reads the device's choices; the engine's speed stays as it is.
    static void Load();
    static float TimeScale();
    /// Also forgets all pauses.
    static void SetState(State state);
    static State CurrentState() { return currentState_; }

    /// A label that the present scene doesn't have selects its first speed.
    static void SetTimescaleByLabel(std::string_view label);
    static bool IsLabelActive(std::string_view label);
    static void SetTimeScaleIndex(TimeScaleData& config, int32_t index);
    static void Save(State state, int32_t index);

    static void Pause();
    static void Resume();
    static bool IsPaused() { return isPaused_; }
    /// Stops the game without counting as paused by the player.
    static void Freeze() { InternalPause(); }
    static void Unfreeze() { InternalResume(); }

    /// Forgets the choices of all scenes.
    static void Reset();

private:
    static void InternalPause();
    static void InternalResume();
    static TimeScaleData* Current();

    static TimeScaleConfig timeScaleData_;
    static State currentState_;
    static int pauseCount_;
    /// Before the first of the pauses: where no speeds are listed, it comes back after the last.
    static float speedBeforePause_;
    static bool isPaused_;
};

namespace TimeUtils {
/// Real time that shortens with the player's speed; pauses don't stretch it.
engine::Task<> TaskDelay(int32_t millisecondsDelay, engine::CancellationToken token = {});
}  // namespace TimeUtils

/// For what must keep its own speed whatever the game's is.
namespace TimeExtensions {
void BeginIndependentTimescale(engine::Animator& animator, float timescale);
void EndIndependentTimescale(engine::Animator& animator);
void PlayIndependentTimescale(engine::Tween& tween, float timescale);
}  // namespace TimeExtensions

}  // namespace battle
