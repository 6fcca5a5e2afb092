// What a battle shows over some time: ultimates, and the shots of enemies.

#include <algorithm>

#include "battle/presentation/feedback/vq_feedback_controller.h"
#include "battle/presentation/match/match_controller.h"
#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/feedback_holder.h"
#include "battle/simulation/data/simulation_data.h"
#include "engine/core/frame_loop.h"

namespace battle {
namespace {

using engine::CancellationToken;
using engine::FrameLoop;
using engine::Node;
using engine::Task;
using engine::Vec3;
using Kind = VqFeedbackController::Kind;

/// Real seconds of an ultimate's sequence at normal speed, and the share for which time stands still.
constexpr float UltimateTime = 1.5f;
constexpr float FrozenShare = 0.8f;
/// In duels the heroes' cards cover their places: what shines there has to reach out from under them.
constexpr float DuelUltimateScale = 1.6f;

constexpr const char* ShotFeedback = "feedback_ranged_shoot";
constexpr float BossShotScale = 3;
/// Enemies that are nearer than this hit without a shot.
constexpr float ShotMinDepth = 4;
constexpr float ShotTargetOffset = 0.5f;

/// Stops the game's time, and lets it go on however the sequence ends.
class TimeFreeze {
public:
    TimeFreeze() { TimeManager::Freeze(); }
    ~TimeFreeze() { End(); }
    TimeFreeze(const TimeFreeze&) = delete;
    TimeFreeze& operator=(const TimeFreeze&) = delete;
    void End() {
        if (frozen_) TimeManager::Unfreeze();
        frozen_ = false;
    }

private:
    bool frozen_ = true;
};

}  // namespace

std::string MatchController::PlayUltimate(int16_t id, const std::string& faction, std::string feedbackKey,
                                          bool useTimeFreeze) {
    if (!feedbacks_) return feedbackKey;
    TransformParams size = TransformParams::WithMaxLength(GetVfxLimits().y);
    if (data_->IsVisitorsEnabled) size.Scale = DuelUltimateScale;
    for (std::string key : {std::move(feedbackKey), "_ultimate_" + faction}) {
        if (feedbacks_->Play(Kind::Caster, key, id, useTimeFreeze, false, &size)) return key;
    }
    feedbacks_->Play(Kind::Caster, "_ultimate", id, useTimeFreeze, false, &size);
    return "_ultimate";
}

Task<> MatchController::UltimateCast(int16_t id, Team team, std::string faction, std::string skillId, int skillLevel,
                                     std::string feedbackKey) {
    const CancellationToken token = ReleaseCancellationToken();
    // Both the skill and its attack ask for the sequence.
    if (!ultimatePlaying_.insert(id).second) co_return;
    const float timeScale = std::max(0.01f, TimeManager::TimeScale());
    if (team != Team::Home || !GetHeroVisual(id) || !feedbacks_) {
        const std::string played = PlayUltimate(id, faction, feedbackKey, false);
        co_await engine::RealDelay(static_cast<double>(UltimateTime / timeScale), token);
        if (feedbacks_) feedbacks_->Stop(Kind::Caster, played, id);
        ultimatePlaying_.erase(id);
        co_return;
    }
    feedbacks_->BeginPlayOnOverlay(id);
    TimeFreeze freeze;
    if (Callbacks.UltimateSequenceState) Callbacks.UltimateSequenceState(true, skillId, skillLevel, timeScale, id);
    const std::string played = PlayUltimate(id, faction, feedbackKey, true);
    co_await engine::RealDelay(static_cast<double>(UltimateTime * FrozenShare / timeScale), token);
    feedbacks_->Stop(Kind::Caster, played, id, true);
    feedbacks_->EndPlayOnOverlay();
    if (Callbacks.UltimateSequenceState) Callbacks.UltimateSequenceState(false, skillId, skillLevel, timeScale, id);
    freeze.End();
    co_await engine::RealDelay(static_cast<double>(UltimateTime * (1 - FrozenShare) / timeScale), token);
    ultimatePlaying_.erase(id);
}

Task<> MatchController::UltimateUndoCast(int16_t id, std::string feedbackKey) {
    const CancellationToken token = ReleaseCancellationToken();
    while (ultimatePlaying_.contains(id)) co_await engine::NextFrame(token);
    if (feedbacks_) feedbacks_->Stop(Kind::Caster, feedbackKey, id, GetHeroVisual(id) != nullptr);
}

Task<> MatchController::EnemyProjectileIn(int16_t id, Team team, bool isBoss, Vec3 target, float travelTime,
                                          float throwIn) {
    const CancellationToken token = ReleaseCancellationToken();
    const FrameLoop& loop = FrameLoop::Current();
    // Counts from the tick that the picture has just passed. A shot that leaves late, since no frame falls on its
    // moment, flies faster.
    const double leaves = loop.FixedTime() + static_cast<double>(throwIn);
    co_await engine::Delay(leaves - loop.Time(), token);
    travelTime -= static_cast<float>(loop.Time() - leaves);
    const IEnemyVisualRef enemy = GetEnemyVisual(id);
    // A dead one stays on the field for a moment, but shoots no more.
    if (travelTime > 0 && enemy && enemy->VisualHP() > 0 && enemy->VisualPosition().z > ShotMinDepth)
        InstantiateEnemyProjectile(*enemy, team, isBoss, target, travelTime);
}

void MatchController::InstantiateEnemyProjectile(const IEnemyVisual& enemy, Team team, bool isBoss, Vec3 target,
                                                 float travelTime) {
    Node* const root = GetTeamRoot(team);
    if (!root || !feedbacks_) return;
    const auto shot = std::make_shared<FeedbackHolder>(static_cast<int16_t>(-enemy.Id()), root);
    const TransformParams boss{.Scale = BossShotScale, .Length = 0, .MaxLength = 0};
    feedbacks_->Play(ShotFeedback, FeedbackEvent::OnProjectileSpawn, shot->Id(), shot, true,
                     isBoss ? boss : TransformParams::None(), nullptr, false);
    if (!shot->IsAttached()) return;
    // An enemy's target is given in its own side's coordinates already.
    const Vec3 to = target + Vec3(0, 0, ShotTargetOffset);
    FromToProjectile(shot, root->ToLocal(enemy.VisualPosition()), to, travelTime).Forget();
}

Task<> MatchController::FromToProjectile(std::shared_ptr<FeedbackHolder> shot, Vec3 from, Vec3 to, float travelTime) {
    const CancellationToken token = ReleaseCancellationToken();
    for (float progress = 0; shot->IsAttached() && progress < 1;) {
        shot->SetPosition(engine::Lerp(from, to, progress));
        co_await engine::NextFrame(token);
        progress += FrameLoop::Current().DeltaTime() / travelTime;
    }
    shot->SetPosition(to);
    StopEnemyProjectile(shot->Id());
}

void MatchController::StopEnemyProjectile(int16_t holderId) {
    if (feedbacks_)
        feedbacks_->Stop(ShotFeedback, FeedbackEvent::OnProjectileSpawn, holderId, nullptr, nullptr, false, false);
}

}  // namespace battle
