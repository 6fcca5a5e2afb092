#pragma once

#include <functional>
#include <vector>

#include "ui/screens/popups/flights/reward_animation.h"

namespace ui {

// Plays a copy of its template for each flight, so that flights can overlap:
//
//     <RewardAnimationPlayer id="points">
//       <SinkingParticlesAnimator id="rewardAnimationTemplate" texture="iconStar" active="false"/>
//     </RewardAnimationPlayer>
//
// When it is hidden, its flights are gone and nobody is told of their end.
class RewardAnimationPlayer final : public Widget {
public:
    Ref<RewardAnimation> rewardAnimationTemplate;

    // Where the origin or the destination is null, the template's holds.
    void Play(Node* origin, Node* destiny, std::function<void()> onFinish);
    // Ends cancelled when the flight is taken away.
    Task<> Play(Node* origin, Node* destiny);

    // For a flight that needs a set-up: make it, fill it, launch it.
    RewardAnimation& InstantiateRewardAnimation();
    Task<> Launch(RewardAnimation& animation, Node* origin, Node* destiny);

    void DestroyAllRewardAnimations();
    void OnDisabled() override { DestroyAllRewardAnimations(); }

private:
    std::vector<Ref<RewardAnimation>> rewardAnimations_;
};

}  // namespace ui
