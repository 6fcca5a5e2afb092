#pragma once

#include <memory>

#include "engine/ui/widget.h"

namespace app {

// The screens' mechanisms to try out: the real stack, factory and overlays, around a club that never logs in.
class MechanismsSample final : public engine::Widget {
public:
    MechanismsSample();
    ~MechanismsSample() override;

    // Hands the back key to the stack. False when only the sample's first screen is there.
    bool GoBack();

    void OnStart() override;
    void OnDisabled() override;

private:
    struct Stage;
    std::unique_ptr<Stage> stage_;
};

}  // namespace app
