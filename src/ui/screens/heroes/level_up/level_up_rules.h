#pragma once

#include <optional>

#include "metagame/economy/currencies/currency.h"
#include "metagame/heroes/hero/hero.h"

namespace ui {

// What the level button of a hero can do, whatever the player's purse holds.
enum class LevelUpState { Resonated, Finished, NeedsAscension, Open, Capped };

LevelUpState GetLevelUpState(const metagame::Hero& hero, std::int32_t levelCap);

// The first skill that has another level afterwards.
std::optional<metagame::MetagameSkill> FindChangedSkill(const metagame::Hero& before, const metagame::Hero& after);

}  // namespace ui
