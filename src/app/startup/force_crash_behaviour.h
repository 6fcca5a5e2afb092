#pragma once

#include "engine/scene/component.h"

namespace app {

// Fails on request, to see what the player and the crash reports get: `game --force-crash exception`.
class ForceCrashBehaviour final : public engine::Component {
public:
    enum class CrashType { None, EngineFatal, ThrowException, NullRef, IndexOutOfBounds };

    // Once, in the next frame.
    void ForceCrash(CrashType crash) { selectedCrash_ = crash; }

    void OnUpdate() override;

private:
    CrashType selectedCrash_ = CrashType::None;
};

}  // namespace app
