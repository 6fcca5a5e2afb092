#pragma once

#include "battle/simulation/core/component_factory.h"

namespace battle {

/// The rules of the game, for every GameSimulation.
const ComponentFactory& Components();

}  // namespace battle
