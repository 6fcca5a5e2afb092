/*
 * Makes the props of a stage and the formations of targets that form its course, and turns these
 * into spawns. The formation functions only list keys with places, and a place may still be a
 * range at that point. PlaceTargets settles the ranges when a stage is built, so one Layout can
 * give a different course each time. Targets name their enemy or prop by id alone, so an id used
 * in a formation has to match one in the roster or the props.
 */
#include "battle/stages/shooter_layout.h"

#include <array>
#include <span>
#include <utility>

#include "engine/core/random.h"

namespace battle::shooter {

using metagame::PropConfig;

namespace {

// Shared by the prop and by the target that Finish makes for it; the two meet only through this
// id.
constexpr char FinishLineId[] = "prop_finishline_line";
constexpr char PortalId[] = "prop_portals_id";

/// Whoever runs into it loses all hit points.
PropConfig Prop(std::string id, std::string assetKey, std::string type, int32_t hp, int32_t radius) {
    // The fields go by position. UsualSpeed is also the default of EnemyKind, so a prop and an
    // ordinary enemy with the same y arrive together.
    return {std::move(id), std::move(assetKey), std::move(type), hp, UsualSpeed, 100, radius, false, {}, {}, 0};
}

// It has 0 hit points, so it is made invincible to keep hits from counting against it.
PropConfig EndOfRun(std::string id, std::string assetKey) {
    PropConfig prop = Prop(std::move(id), std::move(assetKey), "finishline", 0, 150);
    prop.IsInvincible = true;
    return prop;
}

/// Where in their span the members of a group stand, in percent.
constexpr std::array<int32_t, 5> ScatterOfFive{45, 0, 100, 20, 75};
constexpr std::array<int32_t, 10> ScatterOfTen{0, 55, 20, 97, 35, 100, 10, 68, 44, 80};

// Member i stands at percents[i] of the span: with y from 1000 to 2000, 45 percent gives 1450.
// There must be at least as many percents as xs, since the index is not checked.
Targets Scatter(Key what, const std::vector<int32_t>& xs, Span y, std::span<const int32_t> percents) {
    Targets targets;
    for (std::size_t i = 0; i < xs.size(); ++i)
        targets.push_back({what, xs[i], y.From + (y.To - y.From) * percents[i] / 100});
    return targets;
}

// For example, -60 with step 30 and count 5 gives -60, -30, 0, 30, 60.
std::vector<int32_t> SideBySide(int32_t x, int32_t step, int32_t count) {
    std::vector<int32_t> xs;
    for (int32_t i = 0; i < count; ++i) xs.push_back(x + i * step);
    return xs;
}

}  // namespace

// The value travels in the hit points of the prop.
PropConfig Fence(std::string id, int32_t value) {
    return Prop(std::move(id), "prop_fence", "fence", value, 50);
}

PropConfig Barrel(std::string id, int32_t hp, Prize prize, std::string assetKey) {
    static constexpr std::pair<const char*, const char*> Prizes[] = {{"PrizeMinion1", "prop_barrel_minion1"},
                                                                     {"PrizeMinion2", "prop_barrel_minion2"},
                                                                     {"PrizeMinion3", "prop_barrel_minion3"},
                                                                     {"PrizeUpgrade", "prop_barrel_upgrade"}};
    // Indexed by the enum's number, so the table must keep the order of Prize.
    const auto& [type, usualAsset] = Prizes[static_cast<std::size_t>(prize)];
    PropConfig barrel = Prop(std::move(id), assetKey.empty() ? usualAsset : std::move(assetKey), "barrel", hp, 40);
    barrel.PrizeType = type;
    return barrel;
}

// Unlike the other barrels it has no usual look to fall back on, so the asset is used as given.
PropConfig HeroBarrel(std::string id, int32_t hp, std::string_view heroKey, std::string assetKey) {
    PropConfig barrel = Prop(std::move(id), std::move(assetKey), "barrel", hp, 40);
    barrel.PrizeType = "PrizeHero";
    barrel.PrizeKey = heroKey;
    return barrel;
}

PropConfig FinishLine() {
    return EndOfRun(FinishLineId, "prop_finishline");
}

PropConfig Portal() {
    return EndOfRun(PortalId, "prop_portals");
}

Targets At(Key what, int32_t x, int32_t y) {
    return {{what, x, y}};
}

Targets Points(Key what, const std::vector<metagame::IntVec2>& points) {
    Targets targets;
    for (const auto& point : points) targets.push_back({what, point.X, point.Y});
    return targets;
}

Targets Lane(Key what, int32_t x, const std::vector<int32_t>& ys) {
    Targets targets;
    for (const int32_t y : ys) targets.push_back({what, x, y});
    return targets;
}

// A span of no length makes the loop in Rows run exactly once. The step is 1 because with 0 the
// loop would not end.
Targets Row(int32_t y, const std::vector<InLane>& row) {
    return Rows({y, y}, 1, row);
}

// From 0 to 300 with step 100 gives rows at 0, 100, 200 and 300; up to 250 it stops at 200. The
// step must be positive. A span that ends before it starts gives nothing.
Targets Rows(Span y, int32_t step, const std::vector<InLane>& row) {
    Targets targets;
    for (int32_t at = y.From; at <= y.To; at += step)
        for (const auto& [what, x] : row) targets.push_back({what, x, at});
    return targets;
}

// A drawn x is copied into each target as a range, so every member of the column gets a draw of
// its own.
Targets Column(Key what, Coordinate x, Span y, int32_t step) {
    return Rows(y, step, {{what, x}});
}

Targets FivePack(Key what, int32_t x, int32_t y) {
    // Towards the middle of the field. At x = 40 the pairs stand at 35 and 45, the inner one
    // first; at -40 they stand at -35 and -45.
    const int32_t inward = x > 0 ? -5 : 5;
    return Points(what,
                  {{x, y}, {x + inward, y + 10}, {x - inward, y + 10}, {x + inward, y + 20}, {x - inward, y + 20}});
}

// The copies share their places exactly, unless a coordinate is drawn; then each copy is drawn
// separately.
Targets Times(int32_t count, const Targets& group) {
    Targets targets;
    for (int32_t i = 0; i < count; ++i) targets.insert(targets.end(), group.begin(), group.end());
    return targets;
}

Targets Band(Key what, int32_t x, int32_t step, Span y) {
    return Scatter(what, SideBySide(x, step, 5), y, ScatterOfFive);
}

Targets FiveCluster(Key what, Span y) {
    return Scatter(what, {0, 30, 60, -30, -60}, y, ScatterOfFive);
}

Targets TenCluster(Key what, int32_t x, int32_t step, Span y) {
    std::vector<int32_t> xs = SideBySide(x, step, 9);
    // The tenth shares the x of the fifth, the middle one. They stand at 80 and 35 percent of the
    // span, so they do not overlap as long as it is long enough.
    xs.push_back(x + 4 * step);
    return Scatter(what, xs, y, ScatterOfTen);
}

Targets Finish(int32_t lineY, int32_t portalY) {
    return {{FinishLineId, 0, lineY}, {PortalId, 0, portalY}};
}

Layout Layout::Mirrored() const {
    Layout mirror = *this;
    // The bounds trade places as well as signs, so that Low stays the smaller: 20 to 40 becomes
    // -40 to -20.
    for (Targets& formation : mirror.Formations)
        for (Target& target : formation) target.X = {-target.X.High, -target.X.Low};
    return mirror;
}

std::vector<metagame::HeroTargetSpawnConfig> Layout::PlaceTargets(engine::Random& random) const {
    // A fixed coordinate takes no draw. Turning one into a range therefore shifts all later draws
    // that come from the same seed.
    const auto place = [&random](Coordinate at) { return at.Low == at.High ? at.Low : random.Whole(at.Low, at.High); };
    std::vector<metagame::HeroTargetSpawnConfig> spawns;
    for (const Targets& formation : Formations) {
        for (const Target& target : formation) {
            const int32_t x = place(target.X);
            const int32_t y = place(target.Y);
            spawns.emplace_back(std::string(target.What.Id), metagame::IntVec2{x, y}, 0);
        }
    }
    return spawns;
}

}  // namespace battle::shooter
