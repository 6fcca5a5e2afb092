#pragma once

#include <string>

#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "engine/ui/picture.h"

namespace foundation {
class LocalPersistencePlayer;
}

namespace ui {

using namespace engine;

// How high the gold stands, 1 to 5, when that share of the most has gathered. It grows quickly at first.
int GetRewardPileLevel(float share, bool forceSomeGold);
std::string GetRewardPileAssetKey(int level);

// The chest in which the idle rewards gather, and the gold around it.
class RewardPileView final : public Widget {
public:
    Ref<Picture> pile, glow;
    Ref<Node> vfxCollectObject;
    Ref<Particles> collectParticles;

    // Until the time is known, it stands as the player left it.
    void Remember(foundation::LocalPersistencePlayer& player);
    void SetActive(bool active, bool showNewIdleRewards);
    void SetPercentage(float share, bool forceSomeGold) { SetLevel(GetRewardPileLevel(share, forceSomeGold)); }
    void PlayGatherCoin();
    void PlayCollect();

private:
    void SetLevel(int level);
    void Bounce(Tween& bounce, float delay, float strength);

    foundation::LocalPersistencePlayer* player_ = nullptr;
    int level_ = -1;
    Tween gatherBounce_, collectBounce_;
};

}  // namespace ui
