/*
 * Visuals for entities that show no model: they keep the place they were built with and copy a few
 * numbers from the snapshots. AttachmentList notes the nodes put at such a place, so that those
 * nobody has used since can be found again.
 */
#include "battle/presentation/visuals/null_visuals.h"

#include "engine/scene/node.h"

namespace battle {

void AttachmentList::Add(engine::Node& child, engine::Vec3 position) {
    child.SetWorldPosition(position);
    // Noted after the placement, so that this move doesn't count as a later one. The child keeps
    // its own parent.
    items_.push_back({&child, child.Parent(), child.MoveCount()});
}

std::vector<engine::Node*> AttachmentList::Untouched() const {
    std::vector<engine::Node*> untouched;
    for (const Item& item : items_) {
        // A node that is gone, has another parent or has moved since belongs to someone else by
        // now. The list itself stays as it is.
        if (item.node && item.node->Parent() == item.parent && item.node->MoveCount() == item.moves) {
            untouched.push_back(item.node.Get());
        }
    }
    return untouched;
}

NoVisualHero::NoVisualHero(engine::Vec3 position, engine::Quat rotation, std::string key, battle::Team team,
                           engine::Vec3 initialPosition)
    : key_(std::move(key)), team_(team), initialPosition_(initialPosition) {
    position_ = position;
    rotation_ = rotation;
}

// Neither HP nor position is taken from the record.
void NoVisualHero::Sync(const HeroSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) {
    energy_ = me.Energy;
    energyFullCount_ = me.EnergyFullCount;
    cooldown_ = me.Cooldown;
}

NullEnemyVisual::NullEnemyVisual(engine::Vec3 position, int16_t id) {
    position_ = position;
    rotation_ = {};
    id_ = id;
}

NullPropVisual::NullPropVisual(engine::Vec3 position, int16_t id) {
    position_ = position;
    id_ = id;
}

NoVisualBarrier::NoVisualBarrier(engine::Vec3 position, engine::Vec3 tagOffset, int16_t id) : tagOffset_(tagOffset) {
    position_ = position;
    id_ = id;
}

void NoVisualBarrier::Sync(const BarrierSnapshot& me, const Snapshot&, const IQuerySnapshot&, float, bool) {
    hp_ = me.HP;
    maxHp_ = me.MaxHP;
}

}  // namespace battle
