#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"
#include "foundation/audio/event_ref.h"

namespace engine {
struct ClipEvent;
}

namespace foundation {

// Loads sound banks for as long as a part of the game needs them, and lets the animations and timelines on its node
// play sounds: each of their events that is called like an audio event posts it.
class AudioPlayer final : public engine::Component {
public:
    std::vector<std::string> Banks;
    bool AutoLoad = false;  // with the node, until it is destroyed

    // Done when all banks are there; at once without an audio manager.
    engine::Task<> Load();
    void UnLoad();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    static void Signal(const engine::ClipEvent& event);

    std::vector<engine::Subscription> signals_;
};

// Plays a sound when a particle effect has come to a share of its duration, once in each of its rounds.
class ParticleLifetimeAudioPlayer final : public engine::Component {
public:
    float PlayOnTime = 0.5f;
    EventRef AudioEvent;

    void OnUpdate() override;

private:
    bool triggered_ = false;
};

}  // namespace foundation
