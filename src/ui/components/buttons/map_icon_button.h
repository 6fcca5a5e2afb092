#pragma once

#include <vector>

#include "engine/motion/particles.h"
#include "ui/components/buttons/smart_button.h"

namespace ui {

// A building of a map with its name plate. <MapIconButton id="gym" place="placeGym" text="btn_map_gym"/>
class MapIconButton final : public SmartButton {
public:
    engine::Ref<engine::Picture> lockIcon, mapIcon;
    // Who is there once it is open.
    engine::OptionalRef<engine::Node> visitors;
    std::vector<engine::Ref<engine::Particles>> relativeParticles;
    engine::Color enabledParticleColor{1, 1, 1, 1}, disabledParticleColor{1, 1, 1, 0};

    bool IsLocked() const { return lockIcon->IsVisible(); }
    // A locked one is grey behind its padlock, and still answers a tap.
    void SetLocked(bool locked);
};

}  // namespace ui
