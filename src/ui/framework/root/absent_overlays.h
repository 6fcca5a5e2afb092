#pragma once

#include "ui/framework/root/i_reward_animator.h"
#include "ui/framework/root/overlays.h"

// What screens are given in the place of an overlay that nobody has defined.
namespace ui {

class AbsentRewardAnimator final : public IRewardAnimator {
public:
    using IRewardAnimator::IRewardAnimator;
    Task<> ShowPopup(metagame::ListedItems, metagame::ListedItems, std::string, CancellationToken) override {
        return DoneTask();
    }
    void Play(metagame::ListedItems, metagame::ListedItems, bool, std::function<void()> onFinish) override {
        if (onFinish) onFinish();
    }
};

class AbsentMatchLoading final : public IMatchLoadingShower {
public:
    Task<> Show() override { return DoneTask(); }
    Task<> Hide() override { return DoneTask(); }
};

}  // namespace ui
