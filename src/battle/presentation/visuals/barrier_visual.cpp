/*
 * Picks one stage of the model by the share of HP left and plays that stage's particles when the
 * barrier is hit. Sync chooses the stage and, with it, the particles that OnHit uses, so a hit
 * before the first choice shows nothing.
 */
#include "battle/presentation/visuals/barrier_visual.h"

#include <algorithm>

#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/events/enemy_events.h"
#include "engine/core/numbers.h"
#include "engine/motion/particles.h"

namespace battle {

void BarrierVisual::Bind(IEventSub& events, int16_t entityId, engine::Vec3 initialPosition, battle::Team team) {
    entityId_ = entityId;
    position_ = initialPosition;
    team_ = team;
    // Subscribed without the entity's id, so OnHit has to sort the hits by team.
    Listen<OnBarrierHitEvent>(events, EventWrapper::NoEntity, &BarrierVisual::OnHit);
}

void BarrierVisual::OnHit(const OnBarrierHitEvent& hit) {
    if (hit.Team == team_ && attackedPs_ && !attackedPs_->IsPlaying()) attackedPs_->Play();
}

void BarrierVisual::Sync(const BarrierSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) {
    visualHp_ = me.HP;
    visualMaxHp_ = me.MaxHP;
    const float share =
        me.MaxHP == 0 ? 1 : std::clamp(static_cast<float>(me.HP) / static_cast<float>(me.MaxHP), 0.0f, 1.0f);
    if (!engine::NearlyEqual(share, lastHpPercent_)) {
        ShowState(share);
        lastHpPercent_ = share;
    }
    if (!model_) return;
    const engine::Node* const parent = model_.Root().Parent();
    const engine::Vec3 place = VisualUtils::ToVector3(me.Position);
    position_ = parent ? parent->ToWorld(place) : place;
}

// The first state whose HpPercent reaches the share wins, so the order of States matters. With
// 0.3, 0.6 and 1, a share of 0.5 shows the second and hides the others.
void BarrierVisual::ShowState(float share) {
    if (!model_) return;
    bool found = false;
    for (const VisualModel::BarrierState& state : model_->States) {
        const bool shows = !found && state.HpPercent >= share;
        found = found || shows;
        if (shows) attackedPs_ = state.Vfx;
        if (state.Visual && state.Visual->ActiveSelf() != shows) state.Visual->SetActive(shows);
    }
}

}  // namespace battle
