/*
 * Carries the applied tier to the frame loop, the engine's quality level and the device's storage.
 * Each listener asks QualityDataConfig itself, so none depends on another having run first.
 */
#include "services/quality/quality_listeners.h"

#include "engine/core/frame_loop.h"
#include "engine/core/quality.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_volatile.h"

namespace services {
namespace {

std::int32_t TierFrameRate(std::string_view parameter) {
    return QualityDataConfig::GetQualityParameterInt(parameter, "QualityListenerFrameRate", 30);
}

}  // namespace

std::int32_t QualityListenerFrameRate::TargetFPSMenus() {
    return TierFrameRate("TargetFramerateMenu");
}

std::int32_t QualityListenerFrameRate::TargetFPSGameplay() {
    // Only the rate for battles honours this choice; menus take the tier's rate, or 30 if it
    // defines none.
    const auto chosen = foundation::LocalPersistenceDevice::Fps();
    return chosen ? *chosen : TierFrameRate("TargetFramerateGamePlay");
}

void QualityListenerFrameRate::UpdateFramerate() {
    const bool inBattle = foundation::LocalPersistenceVolatile::InGameplay();
    engine::FrameLoop::Current().SetTargetFrameRate(inBattle ? TargetFPSGameplay() : TargetFPSMenus());
}

void QualityListenerEngineQuality::OnQualityUpdate() {
    engine::SetQualityLevel(
        QualityDataConfig::GetQualityParameterInt("EngineQualityTier", "QualityListenerEngineQuality", 0));
}

void QualityListenerPersistence::OnQualityUpdate() {
    // Stores the tier after limiting, not the one that was asked for.
    foundation::LocalPersistenceDevice::SetQuality(QualityDataConfig::GetCurrentQualityTier());
}

}  // namespace services
