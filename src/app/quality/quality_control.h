#pragma once

#include "engine/core/event.h"
#include "services/quality/quality_listeners.h"

namespace ui {
class VCPresenter;
}

namespace app {

// Applies the quality tier for one start of the game: the one of the last run, or the device's.
class QualityControl {
public:
    explicit QualityControl(ui::VCPresenter& presenter);
    ~QualityControl() { services::QualityDataConfig::CleanAllListeners(); }

    // Back to the tier's.
    void UpdateFrameRate() { frameRate_.UpdateFramerate(); }

private:
    services::QualityListenerFrameRate frameRate_;
    services::QualityListenerEngineQuality engineQuality_;
    services::QualityListenerPersistence persistence_;
    engine::Subscription focus_;
};

}  // namespace app
