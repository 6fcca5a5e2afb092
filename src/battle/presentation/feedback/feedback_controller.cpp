/*
 * Starts and ends the effects, sounds, camera requests, animator changes and tints of a feedback's
 * event. Setup subscribes to the events and hands back a task that loads what is needed. Play runs
 * through the event's actions in one pass; Stop goes through the same list, but may pause at an
 * effect that is dying away, wait in stopping_ and be resumed by OnUpdate. PlayVfx enters effects
 * in playingVfx_, where StopVfx finds them.
 */
#include "battle/presentation/feedback/feedback_controller.h"

#include <algorithm>

#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"
#include "foundation/audio/audio_manager.h"

namespace battle {
namespace {

// Event 0 stands for no sound, and without an audio manager nothing is posted, so callers pass on
// what an action holds without checking it.
void PostSound(uint32_t event, const engine::Node* source) {
    auto* const audio = foundation::AudioManager::Instance();
    if (event != 0 && audio) audio->TriggerSoundEvent(event, source);
}

}  // namespace

// Not a coroutine itself: the fields are set and the events subscribed to before it returns, and
// only the loads are left to the returned task. The address of visualProvider is kept, so it must
// outlast its use here.
engine::Task<> FeedbackController::Setup(IEventSub& eventBus, IEventSub& futureEventBus,
                                         const IVisualProvider& visualProvider,
                                         const std::vector<std::string>& feedbackKeys, bool loadAllFeedbacks,
                                         CameraFeedbackCallback cameraFeedbackCallback, engine::Vec2 vfxLimits,
                                         engine::CancellationToken token) {
    visualProvider_ = &visualProvider;
    cameraFeedbackCallback_ = std::move(cameraFeedbackCallback);
    vfxLimits_ = vfxLimits;
    std::vector<engine::Task<>> loads;
    for (const FeedBack& feedback : Feedbacks) {
        const bool needed = loadAllFeedbacks || feedback.AutoLoad ||
                            std::find(feedbackKeys.begin(), feedbackKeys.end(), feedback.Key) != feedbackKeys.end();
        if (needed) loads.push_back(LoadFeedback(feedback.Key, feedback.FeedbackData, token));
    }
    SubscribeEvents(eventBus, futureEventBus);
    return engine::WhenAll(std::move(loads));
}

engine::Task<> FeedbackController::LoadFeedback(std::string key, std::string file, engine::CancellationToken token) {
    const engine::CancellationToken life = LifeToken();
    engine::AssetHandle<FeedbackDesign> load = engine::Assets::Current().Load<FeedbackDesign>(file);
    engine::Task<> loaded = WithToken(load.Wait(), token);
    co_await loaded;
    // The controller may be gone after the wait. The token was fetched before it into a local, so
    // it can be asked before loadedFeedbacks_ or Owner() is touched.
    life.ThrowIfCancelled();
    if (!load.Succeeded()) throw engine::AssetError("The feedback '" + key + "' can't be loaded.");
    const bool added =
        loadedFeedbacks_.try_emplace(key, std::make_unique<FeedbackData>(key, load.Result(), Owner().Home())).second;
    if (!added) throw std::invalid_argument("The feedback '" + key + "' is listed twice.");
}

// The pointer stays good as a part of PlayKey, since entries leave loadedFeedbacks_ only in
// OnDestroyed.
FeedbackData* FeedbackController::TryGetFeedbackData(std::string_view feedbackKey) {
    const auto found = loadedFeedbacks_.find(feedbackKey);
    return found == loadedFeedbacks_.end() ? nullptr : found->second.get();
}

// True means that the event has actions, not that something was started: without a visual,
// effects, animations and tints are skipped, while sounds and camera requests still go out.
bool FeedbackController::Play(std::string_view feedbackKey, FeedbackEvent feedbackEvent, int16_t entityId,
                              const std::shared_ptr<IEntityVisual>& entityVisual, bool attach,
                              const TransformParams& transformParams, engine::Node* audioSource, bool useTimeFreeze) {
    FeedbackData* const feedback = TryGetFeedbackData(feedbackKey);
    auto* const actions = feedback ? feedback->TryGetActions(feedbackEvent) : nullptr;
    if (!actions) return false;
    if (entityVisual && IsOnOverlay(entityId)) {
        entityVisual->SetRenderLayer(*useRenderLayer_);
        changedVisuals_.emplace_back(entityVisual);
    }
    for (FeedbackData::Action& action : *actions) {
        const EventAction& what = *action.What;
        switch (what.Action) {
            case FeedbackAction::Vfx:
                if (entityVisual) {
                    PlayVfx({feedback, feedbackEvent, entityVisual->Id()}, action, *entityVisual, attach, entityId,
                            transformParams, useTimeFreeze);
                }
                break;
            case FeedbackAction::Audio:
                PostSound(what.AudioStart, audioSource);
                break;
            case FeedbackAction::Camera:
                if (what.Camera != CameraFeedback::None && cameraFeedbackCallback_)
                    cameraFeedbackCallback_(what.Camera, 0);
                break;
            case FeedbackAction::Animation: {
                if (!entityVisual) break;
                IVisualAnimator& animator = entityVisual->VisualAnimator();
                if (what.AnimationBool != 0) animator.SetBool(what.AnimationBool, true);
                if (what.AnimationTrigger != 0) animator.SetTrigger(what.AnimationTrigger);
                // Continue ends this only when Stop is given useTimeFreeze too, so both calls need
                // the same value.
                if (useTimeFreeze && what.AnimTimeScaleIndependent)
                    animator.BeginIndependentTimescale(TimeManager::TimeScale());
                break;
            }
            case FeedbackAction::ColorOverlay:
                if (entityVisual) entityVisual->SetColorOverlay(what.ColorOverlay);
                break;
        }
    }
    return true;
}

void FeedbackController::PlayVfx(const PlayKey& key, FeedbackData::Action& action, IEntityVisual& visual, bool attach,
                                 int16_t entityId, const TransformParams& transformParams, bool useTimeFreeze) {
    // Must come before the pool is asked: a second effect under the same key would replace the
    // first in playingVfx_, which then couldn't be returned. Of two Vfx actions in one event only
    // the first plays, as they share the key.
    if (playingVfx_.contains(key)) return;
    VfxPlayer& vfx = action.Pool->GetNextAvailable();
    vfx.Owner().SetWorldPosition(action.What->Vfx.atHand ? visual.HandPosition() : visual.VisualPosition());
    if (attach) {
        vfx.Owner().SetWorldPosition({});
        visual.Attach(vfx.Owner());
    }
    if (IsOnOverlay(entityId)) {
        vfx.SetRenderLayer(*useRenderLayer_);
        // The entry outlasts the effect's return to its pool, so a pooled player gets its default
        // layer back too.
        changedVfx_.emplace_back(&vfx);
    }
    vfx.ApplyTransform(transformParams);
    if (useTimeFreeze)
        vfx.PlayTimeScaleIndependent(TimeManager::TimeScale());
    else
        vfx.Play();
    playingVfx_[key] = &vfx;
}

// When the key isn't loaded or the event has no actions, done is called at once, so nobody waits
// for it in vain.
void FeedbackController::Stop(std::string_view feedbackKey, FeedbackEvent feedbackEvent, int16_t entityId,
                              std::shared_ptr<IEntityVisual> entityVisual, engine::Node* audioSource,
                              bool useTimeFreeze, bool instant, std::function<void()> done) {
    FeedbackData* const feedback = TryGetFeedbackData(feedbackKey);
    if (feedback && feedback->TryGetActions(feedbackEvent)) {
        Continue({.key = {feedback, feedbackEvent, entityId},
                  .visual = std::move(entityVisual),
                  .audioSource = audioSource,
                  .useTimeFreeze = useTimeFreeze,
                  .instant = instant,
                  .done = std::move(done)});
    } else if (done) {
        done();
    }
}

// Goes on from stopping.action, which is 0 for a new stop. The state comes by value, so each stop
// keeps its own place in the list. The event must have actions: Stop checks that, and Play did for
// the keys in playingVfx_.
void FeedbackController::Continue(Stopping stopping) {
    const auto& [feedback, event, entityId] = stopping.key;
    std::vector<FeedbackData::Action>& actions = *feedback->TryGetActions(event);
    for (; stopping.action < actions.size(); ++stopping.action) {
        FeedbackData::Action& action = actions[stopping.action];
        const EventAction& what = *action.What;
        if (what.Action == FeedbackAction::Vfx) {
            // The index isn't advanced, so the same effect comes up again when due. If action 0
            // needs 0.25 s at time 10, the rest waits for the first update at 10.25 or later; then
            // StopVfx returns 0 and action 1 has its turn.
            if (const double wait = StopVfx(stopping, action); wait > 0) {
                stopping_.Add(engine::FrameLoop::Current().Time() + wait, std::move(stopping));
                return;
            }
        } else if (what.Action == FeedbackAction::Audio) {
            PostSound(what.AudioStop, stopping.audioSource.Get());
        } else if (what.Action == FeedbackAction::Animation && stopping.visual) {
            IVisualAnimator& animator = stopping.visual->VisualAnimator();
            if (what.AnimationBool != 0) animator.SetBool(what.AnimationBool, false);
            if (stopping.useTimeFreeze && what.AnimTimeScaleIndependent) animator.EndIndependentTimescale();
        } else if (what.Action == FeedbackAction::ColorOverlay && stopping.visual) {
            stopping.visual->SetColorOverlay({0, 0, 0, 1});
        }
    }
    if (stopping.done) stopping.done();
}

// Called twice for an effect that dies away: the first call stops it, sets isDying and gives the
// wait, the second sees isDying and returns it to the pool. An instant stop, or a delay of 0, does
// both in one call.
double FeedbackController::StopVfx(Stopping& stopping, FeedbackData::Action& action) {
    const auto playing = playingVfx_.find(stopping.key);
    if (playing == playingVfx_.end()) return 0;
    const engine::Ref<VfxPlayer> vfx = playing->second;
    if (!stopping.isDying) {
        // Another stop is on its way already.
        if (vfx && !vfx->IsPlaying()) return 0;
        const int32_t delay = vfx ? vfx->Stop() : 0;
        stopping.isDying = !stopping.instant && delay > 0;
        // The delay is in milliseconds, the frame loop's time in seconds: 250 gives 0.25.
        if (stopping.isDying) return delay / 1000.0;
    }
    stopping.isDying = false;
    playingVfx_.erase(playing);
    action.Pool->Return(vfx);
    return 0;
}

void FeedbackController::OnUpdate() {
    stopping_.Run(engine::FrameLoop::Current().Time(), [this](Stopping due) {
        // Whoever is called back may end the battle; then nobody waits for the others any more.
        if (!Owner().IsDying()) Continue(std::move(due));
    });
}

// The keys are copied first because Continue erases from playingVfx_. These stops carry no visual,
// so animator flags and tints stay as they are, and a feedback without an effect in playingVfx_
// isn't reached.
void FeedbackController::StopAll() {
    std::vector<PlayKey> keys;
    for (const auto& [key, vfx] : playingVfx_) keys.push_back(key);
    for (const PlayKey& key : keys) Continue({.key = key, .instant = true});
}

void FeedbackController::BeginPlayOnOverlay(int16_t entityId) {
    useRenderLayer_ = LayerConstants::OverlayLayer;
    entityIdLayerFilter_.insert(entityId);
}

void FeedbackController::EndPlayOnOverlay() {
    for (const engine::Ref<VfxPlayer>& vfx : changedVfx_) {
        if (vfx) vfx->SetRenderLayer(LayerConstants::DefaultLayer);
    }
    for (const std::weak_ptr<IEntityVisual>& changed : changedVisuals_) {
        if (const auto visual = changed.lock()) visual->SetRenderLayer(LayerConstants::DefaultLayer);
    }
    changedVfx_.clear();
    changedVisuals_.clear();
    entityIdLayerFilter_.clear();
    useRenderLayer_.reset();
}

void FeedbackController::OnDestroyed() {
    // Effects that are out belong to nobody now, and a sound that ends with its effect must not go on without it.
    for (const auto& [key, vfx] : playingVfx_) {
        const auto& [feedback, event, entityId] = key;
        if (!vfx) continue;
        for (const FeedbackData::Action& action : *feedback->TryGetActions(event)) {
            if (vfx->IsPlaying()) PostSound(action.What->AudioStop, nullptr);
        }
        vfx->Owner().Destroy();
    }
    // Goes first, as its keys point to what loadedFeedbacks_ owns.
    playingVfx_.clear();
    loadedFeedbacks_.clear();
}

}  // namespace battle
