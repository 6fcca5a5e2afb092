/*
 * Copies the whole hero record, then overwrites just the position and the configuration values, so
 * a newly added field is copied too.
 */
#include "battle/simulation/data/hero_data.h"

#include "battle/simulation/core/recycler.h"

namespace battle {

std::shared_ptr<HeroData> HeroData::Clone(Vec2 initialPosition) const {
    auto clone = MakeRecycled<HeroData>(*this);
    clone->InitialPosition = initialPosition;
    clone->Configs = GameConfigCollection();
    return clone;
}

}  // namespace battle
