#include "app/program/reports.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "analytics/pipeline/local_gravo_binding.h"
#include "engine/device/guid.h"
#include "foundation/storage/local_persistence_device.h"

namespace app {

std::unique_ptr<analytics::Analytics> StartReports(const std::string& file) {
    // Events name the player from the first one on. The first account takes this id over.
    if (foundation::LocalPersistenceDevice::CachedPlayerId().empty()) {
        foundation::LocalPersistenceDevice::SetCachedPlayerId(engine::RandomGuid());
    }
    auto reports = std::make_unique<analytics::Analytics>(std::make_unique<analytics::LocalGravoBinding>(file));
    analytics::AnalyticsWrapper::Init();
    return reports;
}

}  // namespace app
