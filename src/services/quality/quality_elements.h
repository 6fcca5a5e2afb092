#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/node.h"
#include "services/quality/quality_data_config.h"

namespace services {

// A component that follows the tier for as long as it exists.
class QualityElement : public engine::Component, public IQualityListener {
public:
    void OnCreated() override { QualityDataConfig::AddListener(*this); }
    void OnDestroyed() override { QualityDataConfig::RemoveListener(*this); }
    void OnQualityUpdate() final { UpdateGroups(); }
    virtual void UpdateGroups() = 0;
};

// Shows as many of its groups of effects as the tier allows: the first on every device, the third on the best.
//
//     <VFXGroupQuality>
//       <Node id="groups"><Picture sprite="glow"/></Node>
//       <Node id="groups"><Particles effect="sparkles"/></Node>
//     </VFXGroupQuality>
class VFXGroupQuality final : public QualityElement {
public:
    std::vector<engine::Ref<engine::Node>> groups;

    void UpdateGroups() override;
};

// Switches off components that keep the processor busy, unless the tier affords them. Of each element it takes the
// component that was named last: of <Picture id="components" with="Animator"/> the animator.
class QualityListenerComponentState final : public QualityElement {
public:
    std::vector<engine::Ref<engine::Node>> components;

    void UpdateGroups() override;
};

}  // namespace services
