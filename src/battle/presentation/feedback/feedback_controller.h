#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "battle/presentation/feedback/due_list.h"
#include "battle/presentation/feedback/feedback_data.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "battle/simulation/core/recycler.h"
#include "engine/core/task.h"

namespace battle {

class IEventSub;

/// Where feedbacks find the visuals of entities. Null for an id that has none of the kind.
class IVisualProvider {
public:
    virtual ~IVisualProvider() = default;
    virtual IHeroVisualRef GetHeroVisual(int16_t id) const = 0;
    virtual IEnemyVisualRef GetEnemyVisual(int16_t id) const = 0;
    virtual IProjectileVisualRef GetProjectileVisual(int16_t id) const = 0;
    virtual IPropVisualRef GetPropVisual(int16_t id) const = 0;
    virtual IBarrierVisualRef GetBarrierVisual(int16_t id) const = 0;
};

using CameraFeedbackCallback = std::function<void(CameraFeedback feedback, float intensity)>;

/// Plays a battle's feedbacks by their keys: effects from pools, sounds, movements, tints and what the camera is asked
/// for. Which events play which is up to the class derived from it.
class FeedbackController : public engine::Component {
public:
    /// A feedback that can be asked for.
    struct FeedBack {
        /// Needed in every battle.
        bool AutoLoad = false;
        std::string Key;
        /// The file that describes it; several keys may share one.
        std::string FeedbackData;
    };
    std::vector<FeedBack> Feedbacks;

    /// Done when all that the keys need is there. Events that come earlier play nothing.
    engine::Task<> Setup(IEventSub& eventBus, IEventSub& futureEventBus, const IVisualProvider& visualProvider,
                         const std::vector<std::string>& feedbackKeys, bool loadAllFeedbacks,
                         CameraFeedbackCallback cameraFeedbackCallback, engine::Vec2 vfxLimits,
                         engine::CancellationToken token);

    /// Plays on an entity's visual, or without one what needs none. An attached effect follows the visual. False when
    /// there is no such feedback for the event. An effect that plays already isn't started again.
    bool Play(std::string_view feedbackKey, FeedbackEvent feedbackEvent, int16_t entityId,
              const std::shared_ptr<IEntityVisual>& entityVisual, bool attach, const TransformParams& transformParams,
              engine::Node* audioSource, bool useTimeFreeze);
    /// Ends what the feedback began, action by action: an effect takes its time to die away before the next one's turn,
    /// unless all is to end in an instant. Calls back when the effects are in their pools again, if the battle lasts
    /// that long.
    void Stop(std::string_view feedbackKey, FeedbackEvent feedbackEvent, int16_t entityId,
              std::shared_ptr<IEntityVisual> entityVisual, engine::Node* audioSource, bool useTimeFreeze, bool instant,
              std::function<void()> done = {});
    void StopAll();

    /// From now on what plays on the entity, and its visual then, lies on the overlay layer.
    void BeginPlayOnOverlay(int16_t entityId);
    void EndPlayOnOverlay();

    std::size_t PlayingCount() const { return playingVfx_.size(); }

    void OnUpdate() override;
    void OnDestroyed() override;

protected:
    virtual void SubscribeEvents(IEventSub& eventBus, IEventSub& futureEventBus) = 0;

    FeedbackData* TryGetFeedbackData(std::string_view feedbackKey);
    const IVisualProvider& Visuals() const { return *visualProvider_; }
    const CameraFeedbackCallback& CameraCallback() const { return cameraFeedbackCallback_; }
    engine::Vec2 VfxLimits() const { return vfxLimits_; }

private:
    /// An effect that plays: at most one for each feedback, event and entity.
    using PlayKey = std::tuple<FeedbackData*, FeedbackEvent, int16_t>;
    using Playing = std::map<PlayKey, engine::Ref<VfxPlayer>, std::less<>,
                             Recycling<std::pair<const PlayKey, engine::Ref<VfxPlayer>>>>;
    struct Stopping {
        PlayKey key;
        std::shared_ptr<IEntityVisual> visual{};
        engine::Ref<engine::Node> audioSource{};
        bool useTimeFreeze = false;
        bool instant = false;
        std::function<void()> done{};
        /// The action whose turn it is, and whether its effect is dying away.
        std::size_t action = 0;
        bool isDying = false;
    };

    engine::Task<> LoadFeedback(std::string key, std::string file, engine::CancellationToken token);
    void PlayVfx(const PlayKey& key, FeedbackData::Action& action, IEntityVisual& visual, bool attach, int16_t entityId,
                 const TransformParams& transformParams, bool useTimeFreeze);
    void Continue(Stopping stopping);
    /// The seconds that the effect still needs; 0 when it is back, or was none.
    double StopVfx(Stopping& stopping, FeedbackData::Action& action);
    bool IsOnOverlay(int16_t entityId) const { return useRenderLayer_ && entityIdLayerFilter_.contains(entityId); }

    const IVisualProvider* visualProvider_ = nullptr;
    CameraFeedbackCallback cameraFeedbackCallback_;
    engine::Vec2 vfxLimits_;
    std::map<std::string, std::unique_ptr<FeedbackData>, std::less<>> loadedFeedbacks_;
    Playing playingVfx_;
    DueList<Stopping> stopping_;

    std::optional<int32_t> useRenderLayer_;
    std::set<int16_t> entityIdLayerFilter_;
    /// What has to go back to its own layer, unless it is gone by then.
    std::vector<engine::Ref<VfxPlayer>> changedVfx_;
    std::vector<std::weak_ptr<IEntityVisual>> changedVisuals_;
};

}  // namespace battle
