/*
 * Once at the start, gives every animator below its node a random speed and a random point in its
 * current state, so that equal animations don't move in step.
 */
#include "ui/components/heroes/animator_randomizer.h"

#include <vector>

#include "engine/core/random.h"
#include "engine/motion/animator.h"
#include "engine/views/element.h"

namespace ui {

void AnimatorRandomizer::OnStart() {
    std::vector<Animator*> animators;
    Owner().CollectInChildren(animators);
    for (Animator* animator : animators) {
        animator->SetSpeed(Chance().Range(minSpeed, maxSpeed));
        if (animator->Controller()) animator->Play(animator->CurrentState(), Chance().Range(0, 1));
    }
}

ELEMENT(AnimatorRandomizer, Widget, minSpeed, maxSpeed)

}  // namespace ui
