/*
 * Builds the ground on which a battle is fought out of nodes, sprites and a map component. Load
 * looks the scene up in Places, adds a tagged node below the parent and has BuildField or
 * BuildRoad fill it. Both put an IMapInitializer on that same node, since whoever finds the node
 * by its tag asks it for the component. A field receives templates that its MapInitializer places
 * later, while a road receives its tiles at once.
 */
#include "battle/presentation/field/battle_scenes.h"

#include <algorithm>
#include <string_view>

#include "battle/presentation/field/map_initializer.h"
#include "battle/presentation/visuals/visual_utils.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/motion/particles.h"
#include "engine/motion/world_figure.h"
#include "engine/world/world_graphic.h"

namespace battle {
namespace {

using engine::Node;
using engine::Vec3;

// One row of the table below. BuildField reads the length and both pictures; BuildRoad takes only
// the ground, and gets the length of a tile from its map component.
struct Place {
    std::string_view scene;
    /// Of the ground in tiles.
    float length;
    /// A road is run along, any other ground is defended.
    bool isRoad;
    /// The pictures: the field itself, and what lies around it.
    const char* ground;
    const char* surroundings;
};
// The first row also stands in for a scene id that isn't listed, so its place in the table
// matters.
constexpr Place Places[] = {
    {"forest", 13, false, "pitch_forest", "stadium_forest"},
    {"volcano", 13, false, "pitch_volcano", "stadium_volcano"},
    {"graveyard", 13, false, "pitch_graveyard", "stadium_graveyard"},
    {"city", 13, false, "pitch_city", "stadium_city"},
    {"swamp", 13, false, "pitch_swamp", "stadium_swamp"},
    {"glacier", 13, false, "pitch_glacier", "stadium_glacier"},
    {"desert", 13, false, "pitch_desert", "stadium_desert"},
    {"temple", 13, false, "pitch_temple", "stadium_temple"},
    {"tower", 13, false, "pitch_tower", "stadium_tower"},
    // For two teams, each at its end.
    {"arena", 17, false, "pitch_arena", "stadium_arena"},
    {"guild", 13, false, "pitch_guild", "stadium_guild"},
    {"sandbox", 13, false, "pitch_sandbox", "stadium_sandbox"},
    {"forest_run", 5, true, "road_forest", ""},
};

/// How much of a length along the field is seen by a camera that looks down at 56 degrees.
constexpr float Foreshortening = 0.829f;

// The new node is named after its picture and belongs to the parent. Callers refine the returned
// sprite, and reach its node through Owner().
engine::WorldSprite& AddSprite(Node& parent, const char* key, float height, Vec3 position, int order) {
    Node& node = parent.AddChild(key);
    node.SetPosition(position);
    auto& sprite = node.Add<engine::WorldSprite>();
    sprite.SetOrder(order);
    sprite.SetHeight(height);
    sprite.SetSpriteKey(key);
    return sprite;
}

// The builder runs later, once for each portal that is placed, so it captures size and light by
// value. The glow is sized by its height, 0.378 for a size of 0.42, while the gate is scaled as a
// node and drawn one step above the glow.
InstanceTemplate Portal(const char* name, float size, engine::Color light) {
    return {.Name = name, .Build = [size, light](Node& node) {
                auto& glow = AddSprite(node, "portal_glow", size * 0.9f, {0, 0, 0.1f}, DrawOrder::Markers);
                glow.SetFacesCamera(true);
                glow.SetColor(light);
                glow.SetMaterial(engine::Material::Named("additive"));
                Node& gate = node.AddChild("Gate");
                gate.SetPosition({0, 0, 0.35f});
                gate.SetScale({size, size, size});
                auto& figure = gate.Add<engine::WorldFigure>();
                figure.SetOrder(DrawOrder::Markers + 1);
                figure.SetFacesCamera(true);
                figure.SetKey("prop_portals");
            }};
}

// The extra 0.5 is a margin of 0.25 at either end, and the pitch's position takes one of them off
// again. For a length of 13 the height is 13 * 0.829 + 0.5 = 11.277 and z is (5.6385 - 0.25) /
// 0.829 = 6.5, half the length, so the ground itself runs from 0 to 13.
void BuildField(Node& root, const Place& place) {
    // The drawings face the camera: the nearer end of the pitch and the line where the ground begins are given in them.
    const float pitchHeight = place.length * Foreshortening + 0.5f;
    constexpr float SurroundingsHeight = 19;
    auto& around = AddSprite(root, place.surroundings, SurroundingsHeight,
                             {0, 0, (SurroundingsHeight / 2 - 4.4f) / Foreshortening}, DrawOrder::Ground);
    around.SetFacesCamera(true);
    auto& pitch = AddSprite(root, place.ground, pitchHeight, {0, 0, (pitchHeight / 2 - 0.25f) / Foreshortening},
                            DrawOrder::Ground + 1);
    pitch.SetFacesCamera(true);

    // The templates have to be in place before Setup runs, because it builds from them. Haze is
    // drawn below the portals' glow and mist above their gates.
    auto& map = root.Add<MapInitializer>();
    map.RootTiles = &root.AddChild("Tiles");
    map.EnemiesSpawnTemplate = Portal("Portal", 0.42f, engine::Color::FromHex(0x8A5AE8, 0.8f));
    map.EnemiesBossSpawnTemplate = Portal("BossPortal", 0.62f, engine::Color::FromHex(0xE0334C));
    map.OverlayTemplate = {.Name = "Haze", .Build = [](Node& node) {
                               auto& haze = AddSprite(node, "portal_glow", 2.4f, {0, 0, -0.3f}, DrawOrder::Markers - 1);
                               haze.SetFacesCamera(true);
                               haze.SetColor(engine::Color::FromHex(0x5A3AA8, 0.55f));
                           }};
    map.NormalOverlayTemplate = {.Name = "Mist", .Build = [](Node& node) {
                                     auto& mist = node.Add<engine::WorldParticles>();
                                     mist.SetOrder(DrawOrder::Markers + 2);
                                     mist.SetPlayOnEnable(true);
                                     mist.SetEffectKey("portal_mist");
                                     mist.Play();
                                 }};
}

/// To the right of a stretch of road, or mirrored to its left. They hide nobody who runs past them.
void AddWoods(Node& tile, int stretch, float side) {
    // The drawings repeat after three stretches. A side of 1 or -1 sets the position and, as a
    // scale, mirrors the picture; it also shifts the two sides 1.2 apart along the road.
    constexpr const char* Drawings[] = {"road_woods_0", "road_woods_1", "road_woods_2"};
    auto& woods = AddSprite(tile, Drawings[stretch % std::ssize(Drawings)], 4, {side * 3.65f, 0, side * 0.6f},
                            DrawOrder::Ground + 1);
    woods.SetFacesCamera(true);
    woods.Owner().SetScale({side, 1, 1});
}

// Tiles start two lengths behind the origin: with an offset of 5 they stand at z from -10 to 30.
// They are added in order of rising z, which MapShooterInitializer relies on when it moves the
// first one behind the last. Nine is a multiple of the three drawings of woods, so their sequence
// goes on unbroken when that happens.
void BuildRoad(Node& root, const Place& place) {
    constexpr int TileCount = 9;
    auto& map = root.Add<MapShooterInitializer>();
    for (int i = 0; i < TileCount; ++i) {
        Node& tile = root.AddChild("Tile");
        tile.SetPosition({0, 0, static_cast<float>(i - 2) * map.RoadTileOffset});
        // A little longer than it has to be: no gap shows between two.
        auto& ground = AddSprite(tile, place.ground, map.RoadTileOffset * 1.004f, {}, DrawOrder::Ground);
        ground.Owner().SetEulerAngles({90, 0, 0});
        AddWoods(tile, i, 1);
        // One drawing ahead of the right side, so the same one never stands on both sides of a
        // tile.
        AddWoods(tile, i + 1, -1);
        map.Tiles.emplace_back(&tile.Add<MapShooterTile>());
    }
}

}  // namespace

engine::Task<engine::Ref<Node>> BattleScenes::Load(std::string sceneId, engine::Ref<Node> parent,
                                                   engine::CancellationToken token) {
    co_await engine::NextFrame(token);
    // The parent may have gone during the wait for the frame, so it is tested only now. Its loss
    // counts as a cancellation.
    if (!parent || parent->IsDying()) throw engine::TaskCancelled();
    const auto* place =
        std::find_if(std::begin(Places), std::end(Places), [&](const Place& one) { return one.scene == sceneId; });
    // An empty id takes the first place silently, while an unknown one is logged as well. The node
    // below still gets the id that was asked for as its name.
    if (place == std::end(Places)) {
        if (!sceneId.empty()) engine::LogError("There is no battle scene '{}'", sceneId);
        place = Places;
    }
    Node& scene = parent->AddChild(sceneId);
    scene.SetTag(IMapInitializer::Tag);
    if (place->isRoad)
        BuildRoad(scene, *place);
    else
        BuildField(scene, *place);
    co_return engine::Ref<Node>(&scene);
}

// Waits frame by frame until the reference turns empty, so a caller that goes on can count on the
// node being gone. An empty reference returns at once.
engine::Task<> BattleScenes::Unload(engine::Ref<Node> scene) {
    if (scene) scene->Destroy();
    while (scene) co_await engine::EndOfFrame();
}

}  // namespace battle
