/*
 * Passes the applied tier's values on to scene nodes, showing groups up to a level or switching
 * components, and redoes this for the whole list at each update.
 */
#include "services/quality/quality_elements.h"

#include "engine/views/element.h"

namespace services {

ELEMENT(VFXGroupQuality, Component, groups)
ELEMENT(QualityListenerComponentState, Component, components)

void VFXGroupQuality::UpdateGroups() {
    const std::int32_t highest = QualityDataConfig::GetQualityParameterInt("VFXMaxGroup", "VFXGroupQuality", 2);
    for (std::int32_t level = 0; const auto& group : groups) {
        // With VFXMaxGroup at 1, levels 0 and 1 show and 2 is hidden. An empty reference still
        // uses up its level.
        if (group) group->SetActive(level <= highest);
        ++level;
    }
}

void QualityListenerComponentState::UpdateGroups() {
    const bool affordable =
        QualityDataConfig::GetQualityParameterBool("CPUIntensiveComponents", "QualityListenerComponentState", false);
    for (const auto& element : components)
        if (element) element->Components().back()->SetEnabled(affordable);
}

}  // namespace services
