/*
 * Turns a direction into a rotation by yaw and pitch, and builds model keys by adding suffixes to
 * a base key.
 */
#include "battle/presentation/visuals/visual_utils.h"

#include <cmath>

namespace battle {

engine::Quat VisualUtils::LookAlong(engine::Vec3 direction) {
    if (direction.Length() <= 0) return {};
    constexpr float Degrees = 57.29578f;
    const float across = std::hypot(direction.x, direction.z);
    // Pitch is negated, so a rising direction takes it below zero: straight up gives pitch -90
    // and, as atan2(0, 0) is 0, yaw 0; along +x gives yaw 90.
    return engine::Quat::FromEuler(
        {-std::atan2(direction.y, across) * Degrees, std::atan2(direction.x, direction.z) * Degrees, 0});
}

std::string VisualExtensions::ToHeroVisualAssetName(std::string_view key) {
    return std::string(key) + "_visual";
}
std::string VisualExtensions::ToEnemyVisualAssetName(std::string_view key, std::string_view faction) {
    return std::string(key) + "_" + std::string(faction) + "_visual";
}
std::string VisualExtensions::ToPropVisualAssetName(std::string_view key) {
    return std::string(key) + "_visual";
}
std::string VisualExtensions::ToHeroIntroUIAssetName(std::string_view key) {
    return std::string(key) + "_visual_ui_intro";
}

}  // namespace battle
