/*
 * Builds one node per hero with a flat, half-transparent red tile for each field of its attack
 * pattern that lies on the pitch.
 */
#include "ui/screens/battle/screen/attack_range.h"

#include "battle/presentation/visuals/visual_utils.h"
#include "battle/simulation/match/match.h"
#include "engine/scene/node.h"
#include "engine/world/world_graphic.h"

namespace ui {

Node& AddAttackRange(Node& field, const battle::MatchHero& hero, int slot) {
    Node& pattern = field.AddChild("pattern");
    // The middle slot 2 lies at x 0, so slots 0 to 4 stand at -2 to 2. Tiles are placed relative
    // to this.
    pattern.SetPosition({static_cast<float>(slot - 2), 0, 0});
    if (!hero.AttackPattern) return pattern;
    for (const auto& [x, y] : *hero.AttackPattern) {
        // The pitch has five lanes.
        if (slot + x < 0 || slot + x > 4) continue;
        Node& tile = pattern.AddChild("tile_range");
        tile.SetPosition({static_cast<float>(x), 0, static_cast<float>(y) + 0.5f});
        tile.SetEulerAngles({90, 0, 0});
        auto& sprite = tile.Add<WorldSprite>();
        sprite.SetSpriteKey("tile_range");
        sprite.SetColor({0.8f, 0.2f, 0.2f, 0.55f});
        sprite.SetOrder(battle::DrawOrder::Markers);
    }
    return pattern;
}

}  // namespace ui
