/*
 * Works out the safe area in steps: pixels, then fractions of the screen, then canvas units, from
 * which the edge offsets are taken. A simulated device replaces only the first step, so everything
 * after it behaves as on a real one. The keyboard's height is converted with the same ratio of
 * screen to canvas.
 */
#include "ui/components/layout/safe_area_utils.h"

#include "engine/ui/ui.h"

namespace ui {

using namespace engine;

namespace SafeAreaUtils {

namespace {

SimulatedDeviceType g_simulatedDevice = SimulatedDeviceType::None;

// Start and extent along the screen's long side.
Vec2 SafeSpanOf(SimulatedDeviceType device) {
    // Both values are fractions, so they fit any resolution. Devices without a case of their own
    // get the whole screen.
    switch (device) {
        case SimulatedDeviceType::iPhoneX:
            return {34.0f / 812, 748.0f / 812};
        case SimulatedDeviceType::iPhoneXsMax:
            return {34.0f / 896, 832.0f / 896};
        case SimulatedDeviceType::Pixel3XL:
            return {0, 2789.0f / 2960};
        case SimulatedDeviceType::OneVision:
            return {0, 2353.0f / 2520};
        default:
            return {0, 1};
    }
}

Rect Scaled(Rect rect, Vec2 by) {
    return {rect.x * by.x, rect.y * by.y, rect.width * by.x, rect.height * by.y};
}

}  // namespace

SimulatedDeviceType SimulatedDevice() {
    return g_simulatedDevice;
}

void SetSimulatedDevice(SimulatedDeviceType device) {
    g_simulatedDevice = device;
    // The setting can be made before there is a Ui; otherwise the areas on screen are laid out
    // again through this event.
    if (Ui::Exists()) Ui::Current().ScreenChanged().Raise();
}

Rect GetScreenSafeArea() {
    const Screen& screen = Ui::Current().GetScreen();
    if (g_simulatedDevice == SimulatedDeviceType::None) return screen.safeArea;
    const Vec2 span = SafeSpanOf(g_simulatedDevice);
    // In portrait the span runs upwards from the bottom, otherwise from the left. For iPhoneX on a
    // screen 2436 pixels high, the area starts at 102 and is 2244 high, which leaves 90 at the
    // top.
    return Scaled(IsPortrait() ? Rect{0, span.x, 1, span.y} : Rect{span.x, 0, span.y, 1}, screen.size);
}

Rect GetNormalizedSafeArea() {
    const Vec2 size = Ui::Current().GetScreen().size;
    const Rect safe = GetScreenSafeArea();
    return {safe.x / size.x, safe.y / size.y, safe.width / size.x, safe.height / size.y};
}

Rect GetCanvasSafeArea(Vec2 referenceResolution) {
    return Scaled(GetNormalizedSafeArea(), referenceResolution);
}

Vec2 GetCanvasResolution() {
    return Ui::Current().CanvasSize();
}

bool IsPortrait() {
    const Vec2 size = Ui::Current().GetScreen().size;
    // A square screen counts as landscape.
    return size.x < size.y;
}

Vec2 GetCanvasOffsetMin() {
    const Rect safe = GetCanvasSafeArea(GetCanvasResolution());
    return {safe.x, safe.y};
}

Vec2 GetCanvasOffsetMax() {
    const Rect safe = GetCanvasSafeArea(GetCanvasResolution());
    // What remains beyond the area's far corner, as positive distances.
    return GetCanvasResolution() - Vec2{safe.x + safe.width, safe.y + safe.height};
}

}  // namespace SafeAreaUtils

float KeyboardAreaUtils::GetScreenKeyboardHeight() {
    return Ui::Current().GetScreen().keyboardHeight;
}

float KeyboardAreaUtils::ConvertHeightFromScreenToCanvasSpace(float heightInScreenSpace, float canvasHeight) {
    // On a screen 2000 pixels high with a canvas of 1000, a keyboard of 800 pixels comes to 400
    // units.
    return heightInScreenSpace / (Ui::Current().GetScreen().size.y / canvasHeight);
}

}  // namespace ui
