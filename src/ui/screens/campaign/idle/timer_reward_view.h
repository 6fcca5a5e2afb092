#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "foundation/ui/smart_text.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/screens/campaign/idle/idle_reward_slots.h"

namespace ui {

// One idle reward: its icon, its rate, and a bar that fills until the next of it has gathered.
class TimerRewardView final : public Widget {
public:
    Ref<Node> root, commonPanel, increasePanel, highlightPanel, flyingIcons;
    Ref<AssetSpriteHandler> currencyImage;
    std::vector<Ref<AssetSpriteHandler>> animationImages;
    Ref<foundation::SmartText> rateLabel, increaseRateLabel;
    Ref<Picture> fill, glow;
    Ref<Particles> upgradeParticles;

    // Where what has gathered flies to; without one it hops in its place.
    Ref<Node> Destiny;
    Event<> GatheringStarted, GatheringEnded;

    void Setup(const IdleRewardSlot& slot, std::int32_t rate, std::int64_t cooldown, bool animEnabled);
    // Once a second, with the seconds that have gathered. A full pile stops the bar.
    void UpdateTime(std::int32_t rewardsTime, bool isPileFull);
    // What has gathered by then doesn't fly any more.
    void RefreshGatheredIndex(std::int32_t rewardsTime);
    bool HasGathered() const { return gatheredIndex_ > 0; }
    // Shows by how much the rate has risen.
    Task<> PlayIncreaseRewardAnim(std::int64_t cooldown, std::int32_t oldRate, std::int32_t newRate, float delay);

    void OnCreated() override { RestPanels(); }
    void OnUpdate() override;

private:
    void RefreshTime();
    void PlayGatheringAnim();
    void ShowFlight(float share);
    void RestPanels();

    std::string rateText_;
    std::int64_t cooldown_ = 0, gatheredIndex_ = 0;
    std::int32_t seconds_ = 0;
    double secondsAt_ = 0;  // the game's time when they last changed
    bool animEnabled_ = false, isPileFull_ = false;
    std::vector<Vec2> scatter_;  // how far beside the goal each icon lands
    Tween gathering_, increasing_;
};

}  // namespace ui
