#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/core/task.h"
#include "engine/motion/curve.h"
#include "engine/motion/tween.h"
#include "engine/ui/optional_ref.h"
#include "engine/ui/widget.h"
#include "foundation/audio/event_ref.h"

namespace ui {

using namespace engine;

// Something that flies from an origin to where it is kept, with its sounds. It goes on while the game is paused.
class RewardAnimation : public Widget {
public:
    using Callback = std::function<void(RewardAnimation&)>;

    // Without an origin it starts where it stands; without a destination it is over at once.
    OptionalRef<Node> originTransform, destinyTransform;
    foundation::EventRef onStartAudioEvent, onFinishAudioEvent, onElementReachedAudioEvent;
    float elementReachedTimeout = 0.35f;  // the least time between two sounds of arrival

    float lifeTime = 1;
    float maxSpeed = 2000;  // in canvas units a second
    float dieDistance = 0.01f;
    Curve speedOverLifetime = Curve::Constant(1);

    void SetOriginTransform(Node* origin) { originTransform = origin; }
    void SetDestinyTransform(Node* destiny) { destinyTransform = destiny; }

    void Play(Callback onFinish);
    void Play(Node* origin, Node* destiny, Callback onFinish);
    // Ends cancelled when the animation is destroyed on its way.
    Task<> Play();

protected:
    // Both are points of this element's own space.
    virtual void DoPlay(Vec2 origin, Vec2 destiny) = 0;

    // Calls `step` in every frame with the time since now, until it answers false or `seconds` are over; then `end`,
    // and the animation has finished.
    void RunFor(float seconds, std::function<bool(float time)> step, std::function<void()> end);
    void ElementReached();

private:
    void Finish();

    Callback onFinish_;
    std::optional<double> lastAudioPlayed_;
};

}  // namespace ui
