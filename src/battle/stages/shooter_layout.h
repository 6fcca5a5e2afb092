#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/progression/stages/stage_parts.h"

namespace engine {
class Random;
}

/// The words in which shooter stages are written. Lengths, hit points and damage of enemies are in hundredths. x runs
/// across the field from its middle; y is the time, in hundredths of a second, at which something of the usual speed
/// reaches the heroes.
namespace battle::shooter {

inline constexpr int32_t UsualSpeed = 116;

struct EnemyKind {
    std::string_view Id;
    std::string_view AssetKey;
    int32_t Hp;
    int32_t Scale;
    int32_t Radius = 27;
    int32_t Speed = UsualSpeed;
    int32_t Damage = 300;
    std::string_view Faction = "neutral";
    /// Nothing stands in its way, freezes or stuns it.
    bool IsUnstoppable = false;
};

enum class Prize { Minion1, Minion2, Minion3, Upgrade };

/// Each hit raises its value by one; a hero who runs into it gains or loses that many minions.
metagame::PropConfig Fence(std::string id, int32_t value);
/// Looks like its prize, unless an asset says otherwise.
metagame::PropConfig Barrel(std::string id, int32_t hp, Prize prize, std::string assetKey = {});
metagame::PropConfig HeroBarrel(std::string id, int32_t hp, std::string_view heroKey, std::string assetKey);
/// The ends of a run, for Finish.
metagame::PropConfig FinishLine();
metagame::PropConfig Portal();

/// A number, or one that is drawn each time the stage is built: from Low up to, but without, High.
struct Coordinate {
    Coordinate(int32_t value) : Low(value), High(value) {}
    Coordinate(int32_t low, int32_t high) : Low(low), High(high) {}
    int32_t Low, High;
};
using Drawn = Coordinate;

/// An enemy of the roster, or a prop by its id.
struct Key {
    Key(const EnemyKind& enemy) : Id(enemy.Id) {}
    Key(const char* propId) : Id(propId) {}
    std::string_view Id;
};

struct Target {
    Key What;
    Coordinate X, Y;
};
using Targets = std::vector<Target>;

struct InLane {
    Key What;
    Coordinate X;
};
struct Span {
    int32_t From, To;
};

/// Formations.
Targets At(Key what, int32_t x, int32_t y);
Targets Points(Key what, const std::vector<metagame::IntVec2>& points);
Targets Lane(Key what, int32_t x, const std::vector<int32_t>& ys);
Targets Row(int32_t y, const std::vector<InLane>& row);
/// The row again and again, the last one at the end of the span.
Targets Rows(Span y, int32_t step, const std::vector<InLane>& row);
Targets Column(Key what, Coordinate x, Span y, int32_t step);
/// One in front, and two pairs behind it.
Targets FivePack(Key what, int32_t x, int32_t y);
Targets Times(int32_t count, const Targets& group);
/// Five or ten side by side, scattered over the span; the same way every time.
Targets Band(Key what, int32_t x, int32_t step, Span y);
Targets FiveCluster(Key what, Span y);
Targets TenCluster(Key what, int32_t x, int32_t step, Span y);
/// Shows only in stages that have these two props.
Targets Finish(int32_t lineY, int32_t portalY);

struct Layout {
    std::vector<EnemyKind> Roster;
    std::vector<metagame::PropConfig> Props;
    /// Of several that are due in the same tick the earlier one appears first.
    std::vector<Targets> Formations;

    /// Left and right change places.
    Layout Mirrored() const;
    /// Draws in the order of the targets, x before y.
    std::vector<metagame::HeroTargetSpawnConfig> PlaceTargets(engine::Random& random) const;
};

/// Numbers 1 to 20, and 1 to 4. They throw std::out_of_range for others.
Layout ForestLayout(int32_t number);
Layout CampaignLayout(int32_t number);

}  // namespace battle::shooter
