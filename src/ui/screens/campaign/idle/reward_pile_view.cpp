/*
 * Turns the gathered share into one of five pile pictures and plays the bounces around it. Changes
 * of level go through SetLevel, which also saves them once Remember has supplied the store. Both
 * bounces scale the same node, so gathering is skipped while either runs, and collecting finishes
 * the gathering one first.
 */
#include "ui/screens/campaign/idle/reward_pile_view.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "foundation/storage/local_persistence_player.h"

namespace ui {

ELEMENT(RewardPileView, Widget, pile, glow, vfxCollectObject, collectParticles)

namespace {
constexpr int HighestPile = 5;
}

int GetRewardPileLevel(float share, bool forceSomeGold) {
    constexpr double FirstStep = 0.01389, Growth = 3.914;
    const int lowest = forceSomeGold ? 2 : 1;
    // Also keeps zero, negative and NaN shares away from the logarithm.
    if (!(share > 0)) return lowest;
    // Each level reaches 3.914 times as far as the one before: up to 0.01389 is level 1, up to
    // about 0.054 level 2, and a share of 0.1 gives 3.
    const double level = std::ceil(std::log(static_cast<double>(share) / FirstStep) / std::log(Growth) + 1);
    return static_cast<int>(std::clamp<double>(level, lowest, HighestPile));
}

std::string GetRewardPileAssetKey(int level) {
    return "rewardPile" + std::to_string(level);
}

void RewardPileView::Remember(foundation::LocalPersistencePlayer& player) {
    player_ = &player;
    SetLevel(std::clamp(player.RewardPileLastLevel(), 1, HighestPile));
}

void RewardPileView::SetActive(bool active, bool showNewIdleRewards) {
    SetVisible(active);
    vfxCollectObject->SetActive(!showNewIdleRewards);
}

void RewardPileView::PlayGatherCoin() {
    constexpr float FlightOfTheCoins = 0.68f;
    if (!gatherBounce_.IsPlaying() && !collectBounce_.IsPlaying()) Bounce(gatherBounce_, FlightOfTheCoins, 0.07f);
}

void RewardPileView::PlayCollect() {
    gatherBounce_.Complete();
    Bounce(collectBounce_, 0, 0.2f);
    collectParticles->Play();
    SetPercentage(0, false);
}

void RewardPileView::SetLevel(int level) {
    // level_ starts at -1, so the first call always draws.
    if (std::exchange(level_, level) == level) return;
    if (player_) player_->SetRewardPileLastLevel(level);
    pile->SetSpriteKey(GetRewardPileAssetKey(level));
    glow->SetAlpha(static_cast<float>(level - 1) / HighestPile);
}

// Made once and kept: coins come in for as long as the hub is shown.
void RewardPileView::Bounce(Tween& bounce, float delay, float strength) {
    // A kept tween replays the delay and strength of its first call, so one tween must be given
    // the same values every time.
    if (bounce) return bounce.Restart();
    bounce = Sequence(*this)
                 .Interval(delay)
                 .Append(ScaleTo(pile->Owner(), {1 + strength, 1 - strength, 1}, 0.08f))
                 .Append(ScaleTo(pile->Owner(), 1, 0.3f).Ease(Ease::OutBack, 4))
                 .Keep();
}

}  // namespace ui
