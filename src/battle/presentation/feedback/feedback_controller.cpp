#include "battle/presentation/feedback/feedback_controller.h"

#include <algorithm>

#include "battle/presentation/match/time_manager.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"
#include "foundation/audio/audio_manager.h"

namespace battle {
namespace {

void PostSound(uint32_t event, const engine::Node* source) {
    auto* const audio = foundation::AudioManager::Instance();
    if (event != 0 && audio) audio->TriggerSoundEvent(event, source);
}

}  // namespace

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
    life.ThrowIfCancelled();
    if (!load.Succeeded()) throw engine::AssetError("The feedback '" + key + "' can't be loaded.");
    const bool added =
        loadedFeedbacks_.try_emplace(key, std::make_unique<FeedbackData>(load.Result(), Owner().Home())).second;
    if (!added) throw std::invalid_argument("The feedback '" + key + "' is listed twice.");
}

FeedbackData* FeedbackController::TryGetFeedbackData(std::string_view feedbackKey) {
    const auto found = loadedFeedbacks_.find(feedbackKey);
    return found == loadedFeedbacks_.end() ? nullptr : found->second.get();
}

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
                    PlayVfx({feedbackEvent, std::string(feedbackKey), entityVisual->Id()}, action, *entityVisual,
                            attach, entityId, transformParams, useTimeFreeze);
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
    if (playingVfx_.contains(key)) return;
    VfxPlayer& vfx = action.Pool->GetNextAvailable();
    vfx.Owner().SetWorldPosition(visual.VisualPosition());
    if (attach) {
        vfx.Owner().SetWorldPosition({});
        visual.Attach(vfx.Owner());
    }
    if (IsOnOverlay(entityId)) {
        vfx.SetRenderLayer(*useRenderLayer_);
        changedVfx_.emplace_back(&vfx);
    }
    vfx.ApplyTransform(transformParams);
    if (useTimeFreeze)
        vfx.PlayTimeScaleIndependent(TimeManager::TimeScale());
    else
        vfx.Play();
    playingVfx_[key] = &vfx;
}

engine::Task<> FeedbackController::Stop(std::string feedbackKey, FeedbackEvent feedbackEvent, int16_t entityId,
                                        std::shared_ptr<IEntityVisual> entityVisual,
                                        engine::Ref<engine::Node> audioSource, bool useTimeFreeze, bool instant,
                                        engine::CancellationToken token) {
    FeedbackData* const feedback = TryGetFeedbackData(feedbackKey);
    auto* const actions = feedback ? feedback->TryGetActions(feedbackEvent) : nullptr;
    if (!actions) co_return;
    for (FeedbackData::Action& action : *actions) {
        const EventAction& what = *action.What;
        if (what.Action == FeedbackAction::Vfx) {
            const PlayKey key{feedbackEvent, feedbackKey, entityId};
            const auto playing = playingVfx_.find(key);
            if (playing == playingVfx_.end()) continue;
            const engine::Ref<VfxPlayer> vfx = playing->second;
            // Another stop is on its way already.
            if (vfx && !vfx->IsPlaying()) continue;
            const int32_t delay = vfx ? vfx->Stop() : 0;
            if (!instant && delay > 0) {
                const engine::CancellationSource either({token, LifeToken()});
                const engine::CancellationToken wait = either.Token();
                co_await engine::Delay(delay / 1000.0, wait);
            }
            playingVfx_.erase(key);
            action.Pool->Return(vfx);
        } else if (what.Action == FeedbackAction::Audio) {
            PostSound(what.AudioStop, audioSource.Get());
        } else if (what.Action == FeedbackAction::Animation && entityVisual) {
            IVisualAnimator& animator = entityVisual->VisualAnimator();
            if (what.AnimationBool != 0) animator.SetBool(what.AnimationBool, false);
            if (useTimeFreeze && what.AnimTimeScaleIndependent) animator.EndIndependentTimescale();
        } else if (what.Action == FeedbackAction::ColorOverlay && entityVisual) {
            entityVisual->SetColorOverlay({0, 0, 0, 1});
        }
    }
}

void FeedbackController::StopAll() {
    std::vector<PlayKey> keys;
    for (const auto& [key, vfx] : playingVfx_) keys.push_back(key);
    for (const auto& [event, feedbackKey, entityId] : keys) {
        Stop(feedbackKey, event, entityId, nullptr, nullptr, false, true, {}).Forget();
    }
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
    // Effects that are out belong to nobody now.
    for (const auto& [key, vfx] : playingVfx_) {
        if (vfx) vfx->Owner().Destroy();
    }
    playingVfx_.clear();
    loadedFeedbacks_.clear();
}

}  // namespace battle
