/*
 * Starts the quality system with the stored tier and three listeners, then lets a changed rating
 * of the device replace that tier. Whenever a view controller comes into focus, the frame rate is
 * set again.
 */
#include "app/quality/quality_control.h"

#include "foundation/storage/local_persistence_device.h"
#include "ui/framework/vc_presenter.h"

namespace app {
namespace {

using foundation::LocalPersistenceDevice;
using services::QualityDataConfig;

constexpr std::int32_t NoTier = -1;

// Settings that rate the device anew, or another graphics card, override the stored tier once.
void CheckQualityRedefined() {
    const std::int32_t device = QualityDataConfig::GetDeviceQualityTier();
    // Has to be read before the next line overwrites it. With 1 stored and a device rated 2, the
    // tier changes now; the next start compares 2 with 2 and leaves it alone.
    const std::int32_t before = LocalPersistenceDevice::ConfigDefinedQuality();
    LocalPersistenceDevice::SetConfigDefinedQuality(device);
    if (before != NoTier && before != device) QualityDataConfig::ChangeQuality(device);
}

}  // namespace

QualityControl::QualityControl(ui::VCPresenter& presenter)
    : focus_(presenter.OnFocusIn.Subscribe([this](ui::ViewController&) { UpdateFrameRate(); })) {
    const std::int32_t stored = LocalPersistenceDevice::Quality();
    QualityDataConfig::AddListener(frameRate_);
    QualityDataConfig::AddListener(engineQuality_);
    QualityDataConfig::AddListener(persistence_);
    QualityDataConfig::StartQualitySystem(stored == NoTier ? std::nullopt : std::optional(stored));
    CheckQualityRedefined();
}

}  // namespace app
