#pragma once

#include <span>

#include "battle/presentation/feedback/feedback_controller.h"

namespace battle {

/// The battle's feedbacks: which event plays which of them, on whom and for how long.
class VqFeedbackController final : public FeedbackController {
public:
    /// What a feedback is played for decides where its visual is found and how it is placed.
    enum class Kind { Caster, StatusEffect, Projectile, TargetHit, PropDestroyed };

    /// False when the entity has no visual or the feedback nothing to play. Without parameters the default ones serve.
    bool Play(Kind kind, std::string_view feedbackKey, int16_t entityId, bool useTimeFreeze = false,
              bool attach = false, const TransformParams* parameters = nullptr);
    void Stop(Kind kind, std::string_view feedbackKey, int16_t entityId, bool useTimeFreeze = false,
              std::function<void()> done = {});
    /// Plays, waits in game time, and stops.
    void PlayOnce(Kind kind, std::string_view feedbackKey, int16_t entityId, int timeMilli, bool attach = false);

    using FeedbackController::Play;
    using FeedbackController::Stop;

    void OnUpdate() override;

protected:
    void SubscribeEvents(IEventSub& eventBus, IEventSub& futureEventBus) override;

private:
    /// A barrier, a hero, an enemy or a prop: the first that has the id.
    std::shared_ptr<IEntityVisual> GetHeroOrEnemyEntity(int16_t entityId) const;
    std::shared_ptr<IEntityVisual> VisualFor(Kind kind, int16_t entityId) const;

    TransformParams defaultTransformParam_;
    /// What plays once and has to be stopped.
    struct Once {
        Kind kind;
        std::string_view feedbackKey;
        int16_t entityId;
    };
    DueList<Once> once_;
};

}  // namespace battle
