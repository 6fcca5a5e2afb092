#pragma once

#include <string>
#include <string_view>

#include "battle/simulation/math/vec2.h"
#include "engine/scene/scene.h"

namespace battle {

namespace VisualUtils {

/// The field lies in the world's ground: what is along it there is depth here.
constexpr engine::Vec3 ToVector3(engine::Vec2 plane) {
    return {plane.x, 0, plane.y};
}
inline engine::Vec3 ToVector3(Vec2 plane) {
    return {plane.x.ToFloat(), 0, plane.y.ToFloat()};
}

/// A component of the object that carries a tag; null when there is no such object.
template <class T>
T* FindByTag(engine::Scene& scene, std::string_view tag) {
    engine::Node* const node = scene.FindByTag(tag);
    return node ? node->Get<T>() : nullptr;
}

/// The rotation that looks along a direction; none for a direction without length.
engine::Quat LookAlong(engine::Vec3 direction);

}  // namespace VisualUtils

/// Render layers.
namespace LayerConstants {
inline constexpr int32_t DefaultLayer = 0;
/// What plays above the darkened field during an ultimate.
inline constexpr int32_t OverlayLayer = 7;
}  // namespace LayerConstants

/// What lies above what on the field; equal orders go by their distance.
namespace DrawOrder {
inline constexpr int Ground = -100;
inline constexpr int Markers = -50;
inline constexpr int Figures = 0;
inline constexpr int Effects = 10;
inline constexpr int Labels = 20;
}  // namespace DrawOrder

/// The keys of the models.
namespace VisualExtensions {
std::string ToHeroVisualAssetName(std::string_view key);
std::string ToEnemyVisualAssetName(std::string_view key, std::string_view faction);
std::string ToPropVisualAssetName(std::string_view key);
/// The hero as its introduction screen shows it.
std::string ToHeroIntroUIAssetName(std::string_view key);
}  // namespace VisualExtensions

}  // namespace battle
