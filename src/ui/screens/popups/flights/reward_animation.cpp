/*
 * Carries a reward's flight from its first sound to the callback at its end. Play stores the
 * callback, turns both ends into points of this element's space and passes them to the subclass's
 * DoPlay. A subclass can drive its motion with RunFor, which calls Finish after the last step.
 */
#include "ui/screens/popups/flights/reward_animation.h"

#include <memory>

#include "engine/core/frame_loop.h"
#include "engine/views/element.h"
#include "ui/components/sound.h"

namespace ui {

namespace {

Vec2 CenterWithin(const Node& space, const Node& node) {
    const RectTransform* box = RectTransform::Find(node);
    const Vec3 center = space.ToLocal(box ? box->WorldCenter() : node.WorldPosition());
    return {center.x, center.y};
}

}  // namespace

ELEMENT(RewardAnimation, Widget, originTransform, destinyTransform, onStartAudioEvent, onFinishAudioEvent,
        onElementReachedAudioEvent, elementReachedTimeout, lifeTime, maxSpeed, dieDistance, speedOverLifetime)

void RewardAnimation::Play(Callback onFinish) {
    onFinish_ = std::move(onFinish);
    SetVisible(true);
    // Comes before the start sound, so without a destination only the finish sound is played.
    if (!destinyTransform) return Finish();
    PlaySound(onStartAudioEvent.Value);
    DoPlay(originTransform ? CenterWithin(Owner(), *originTransform) : Vec2(),
           CenterWithin(Owner(), *destinyTransform));
}

void RewardAnimation::Play(Node* origin, Node* destiny, Callback onFinish) {
    SetOriginTransform(origin);
    SetDestinyTransform(destiny);
    Play(std::move(onFinish));
}

Task<> RewardAnimation::Play() {
    const CompletionSource<> finished;
    // An earlier play that is still on its way loses its callback, but not its end.
    Play([finished, earlier = std::exchange(onFinish_, {})](RewardAnimation& animation) {
        if (earlier) earlier(animation);
        finished.SetValue();
    });
    return WithToken(finished.Task(), LifeToken());
}

void RewardAnimation::RunFor(float seconds, std::function<bool(float)> step, std::function<void()> end) {
    // Everything is passed as a parameter and nothing captured: parameters live in the coroutine,
    // while the lambda itself is gone after this statement.
    [](Ref<RewardAnimation> self, float length, std::function<bool(float)> next,
       std::function<void()> last) -> Task<> {
        const double start = FrameLoop::Current().RealTime();
        // The first step runs at once with time 0. A time beyond the length ends the loop without
        // a step, so steps don't see one.
        for (float time = 0; time <= length && next(time);) {
            const Task<> frame = NextFrame(self->LifeToken());
            co_await frame;
            // The animation can be destroyed during the wait, and Finish would then work on an
            // object that is gone.
            if (!self) co_return;
            time = static_cast<float>(FrameLoop::Current().RealTime() - start);
        }
        last();
        self->Finish();
    }(this, seconds, std::move(step), std::move(end))
                                          .Forget();
}

void RewardAnimation::ElementReached() {
    const double now = FrameLoop::Current().RealTime();
    // Counts from the last sound played, not the last arrival. At 0.35 seconds, after a sound at
    // 10.0 an arrival at 10.2 is silent and one at 10.4 is heard.
    if (lastAudioPlayed_ && now - *lastAudioPlayed_ <= static_cast<double>(elementReachedTimeout)) return;
    lastAudioPlayed_ = now;
    PlaySound(onElementReachedAudioEvent.Value);
}

void RewardAnimation::Finish() {
    PlaySound(onFinishAudioEvent.Value);
    // Emptied before the call, so the callback runs once and may start another play. The local
    // copy also outlives an animation that is destroyed in its own callback.
    if (const Callback onFinish = std::exchange(onFinish_, {})) onFinish(*this);
}

}  // namespace ui
