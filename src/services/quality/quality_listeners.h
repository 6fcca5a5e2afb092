#pragma once

#include <cstdint>

#include "services/quality/quality_data_config.h"

namespace services {

// Sets the frame rate, one for menus and one for battles. Update it whenever a screen comes into focus.
class QualityListenerFrameRate final : public IQualityListener {
public:
    static std::int32_t TargetFPSMenus();
    // The player's own choice goes first.
    static std::int32_t TargetFPSGameplay();
    static void UpdateFramerate();

    void OnQualityUpdate() override { UpdateFramerate(); }
};

// Sets the engine's own level, which thins out effects.
class QualityListenerEngineQuality final : public IQualityListener {
public:
    void OnQualityUpdate() override;
};

// Stores the tier for the next start.
class QualityListenerPersistence final : public IQualityListener {
public:
    void OnQualityUpdate() override;
};

}  // namespace services
