/*
 * Converts between the world, the picture's corners and pixels. WorldToScreen goes through View,
 * while ScreenToWorld works back from size and rotation by itself, so a change to the projection
 * has to be made in both.
 */
#include "engine/render/camera.h"

namespace engine {

Transform Camera::View(float aspect) const {
    const Transform place = Transform::Of(position, rotation, {1, 1, 1}).Inverse();
    Transform lens;
    lens.xAxis.x = 1 / (orthographicSize * aspect);
    // With size 5 and aspect 2, x = 10 lands on 1; nearPlane goes to z = -1, farPlane to 1.
    lens.yAxis.y = 1 / orthographicSize;
    lens.zAxis.z = 2 / (farPlane - nearPlane);
    lens.position.z = -(farPlane + nearPlane) / (farPlane - nearPlane);
    return lens * place;
}

Vec3 Camera::Forward() const {
    return rotation * Vec3(0, 0, 1);
}

Vec3 Camera::WorldToScreen(const Vec3& world, Vec2 screenSize) const {
    const Vec3 at = View(screenSize.x / screenSize.y).Point(world);
    return {(at.x + 1) / 2 * screenSize.x, (at.y + 1) / 2 * screenSize.y, Dot(world - position, Forward())};
}

Vec3 Camera::ScreenToWorld(const Vec3& screen, Vec2 screenSize) const {
    const float height = 2 * orthographicSize, width = height * screenSize.x / screenSize.y;
    const Vec3 local((screen.x / screenSize.x - 0.5f) * width, (screen.y / screenSize.y - 0.5f) * height, screen.z);
    return position + rotation * local;
}

}  // namespace engine
