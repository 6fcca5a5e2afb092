/*
 * Flies copies of a template, so that several can be on their way at once. Each Play makes a copy
 * and launches it, and the copy is destroyed when its flight has finished. The list of references
 * serves to destroy those that are still flying.
 */
#include "ui/screens/popups/flights/reward_animation_player.h"

#include "engine/views/element.h"
#include "engine/views/views.h"

namespace ui {

ELEMENT(RewardAnimationPlayer, Widget, rewardAnimationTemplate)

void RewardAnimationPlayer::Play(Node* origin, Node* destiny, std::function<void()> onFinish) {
    [](Task<> flight, std::function<void()> then) -> Task<> {
        co_await flight;
        if (then) then();
    }(Play(origin, destiny), std::move(onFinish))
                                                         .Forget();
}

Task<> RewardAnimationPlayer::Play(Node* origin, Node* destiny) {
    return Launch(InstantiateRewardAnimation(), origin, destiny);
}

RewardAnimation& RewardAnimationPlayer::InstantiateRewardAnimation() {
    // Copies that have been destroyed leave empty references, which are swept out here so that the
    // list doesn't grow with every flight.
    std::erase_if(rewardAnimations_, [](const Ref<RewardAnimation>& animation) { return !animation; });
    RewardAnimation& copy = Views::Current().Copy(*rewardAnimationTemplate, &Owner());
    rewardAnimations_.push_back(&copy);
    return copy;
}

Task<> RewardAnimationPlayer::Launch(RewardAnimation& animation, Node* origin, Node* destiny) {
    const CompletionSource<> finished;
    // Has to be taken before Play: without a destination the copy finishes and is destroyed within
    // that call, and could no longer be asked for its token.
    const Task<> flight = WithToken(finished.Task(), animation.LifeToken());
    animation.Play(origin ? origin : rewardAnimationTemplate->originTransform.Get(),
                   destiny ? destiny : rewardAnimationTemplate->destinyTransform.Get(),
                   [finished](RewardAnimation& ended) {
                       // Set before the copy is destroyed, or the end of its life would cancel the
                       // flight first.
                       finished.SetValue();
                       ended.Owner().Destroy();
                   });
    return flight;
}

void RewardAnimationPlayer::DestroyAllRewardAnimations() {
    // The member is emptied first, so a launch during the loop can't alter the list it runs over.
    for (const Ref<RewardAnimation>& animation : std::exchange(rewardAnimations_, {})) {
        if (animation) animation->Owner().Destroy();
    }
}

}  // namespace ui
