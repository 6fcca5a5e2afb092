#pragma once

#include "ui/framework/forward.h"

namespace battle {
struct MatchHero;
}
namespace engine {
class Node;
}

namespace ui {

// Lays the tiles that a hero in this place of the home team can hit on the field; they go with the node.
Node& AddAttackRange(Node& field, const battle::MatchHero& hero, int slot);

}  // namespace ui
