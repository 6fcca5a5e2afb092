#pragma once

#include "engine/core/geometry.h"

namespace ui {

// The part of the screen that no notch, camera or rounded corner covers.
namespace SafeAreaUtils {

enum class SimulatedDeviceType { None, iPhoneX, iPhoneXsMax, Pixel3XL, OneVision, Notchless };

// Lets a developer see another phone's safe area. None: the device's own.
SimulatedDeviceType SimulatedDevice();
void SetSimulatedDevice(SimulatedDeviceType device);

// In pixels from the bottom left corner; in parts of the screen; in units of a canvas of that size.
engine::Rect GetScreenSafeArea();
engine::Rect GetNormalizedSafeArea();
engine::Rect GetCanvasSafeArea(engine::Vec2 referenceResolution);
engine::Vec2 GetCanvasResolution();
bool IsPortrait();

// How far the safe area stays from the left and bottom edges, and from the right and top ones, in canvas units.
engine::Vec2 GetCanvasOffsetMin();
engine::Vec2 GetCanvasOffsetMax();

}  // namespace SafeAreaUtils

namespace KeyboardAreaUtils {

// What the on-screen keyboard covers, in pixels.
float GetScreenKeyboardHeight();
float ConvertHeightFromScreenToCanvasSpace(float heightInScreenSpace, float canvasHeight);

}  // namespace KeyboardAreaUtils

}  // namespace ui
