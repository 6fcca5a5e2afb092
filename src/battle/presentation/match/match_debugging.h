#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "base/named_enum.h"
#include "battle/simulation/core/debugger_manager.h"

namespace battle {

/// The parts of a tick that a profiler can tell apart.
NAMED_ENUM(DebuggerProfilerMarker, int32_t, None, SimulationUpdate, GameUpdate, PreGameUpdate, PosGameUpdate,
           HeroUpdate, HeroUpdateMyPossession, HeroUpdateTeamPossession, HeroUpdateEnemyPossession,
           HeroUpdateChasingBall, HeroUpdateReachBall, HeroUpdateForcedState, HeroUpdateProcessState,
           HeroUpdateProcessInput, HeroUpdateProcessTransform, HeroSkillUpdate, ProjectileUpdate)

class SimpleLoggerObserver final : public ILoggerObserver {};

/// A marker for each part of a tick, by its name.
class EngineProfilerObserver final : public IProfilerObserver {
public:
    struct Marker {
        std::string Name;
        int Category = 1;
    };
    EngineProfilerObserver() {
        for (int i = 0; i <= static_cast<int>(DebuggerProfilerMarker::ProjectileUpdate); ++i) {
            Markers.push_back({ToText(static_cast<DebuggerProfilerMarker>(i))});
        }
    }
    std::vector<Marker> Markers;
};

/// What a battle on the screen hangs on to its simulation.
struct MatchDebugging {
    SimpleLoggerObserver Logger;
    EngineProfilerObserver Profiler;
    DebuggerManager Manager() { return {&Logger, &Profiler}; }
};

}  // namespace battle
