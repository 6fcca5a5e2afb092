#pragma once

#include <memory>

#include "battle/presentation/tags/tag_slider.h"
#include "battle/presentation/visuals/visual_contracts.h"

namespace engine {
class WorldCamera;
}

namespace battle {

/// Floats above an entity of the field and follows it from frame to frame. Tags live in pools: each use begins with a
/// Setup.
class AEntityTag : public engine::Widget {
public:
    /// All that is seen of the tag.
    engine::Ref<engine::Node> content;

    virtual void Setup(std::shared_ptr<ITagInfoProvider> tagInfoProvider, engine::WorldCamera& gameplayCamera,
                       engine::RectTransform& canvas, bool isBoss);
    virtual void UpdateInfo(const ITagInfoProvider& target) = 0;
    virtual void Reset() = 0;
    virtual void UpdatePosition(engine::Vec3 pos3d);

    void OnLateUpdate() override;

protected:
    bool IsBoss() const { return isBoss_; }

private:
    std::weak_ptr<ITagInfoProvider> tagInfo_;
    engine::Ref<engine::WorldCamera> camera_;
    engine::Ref<engine::RectTransform> canvas_;
    engine::Vec3 offset_;
    bool isBoss_ = false;
};

}  // namespace battle
