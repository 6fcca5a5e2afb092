#pragma once

#include "engine/core/event.h"
#include "engine/ui/pointer.h"
#include "engine/ui/widget.h"

namespace ui {

using namespace engine;

// Notices presses in its rectangle whatever lies on top, and takes them from nobody. Points are in its own space.
class ClickInterceptor final : public Widget {
public:
    Event<Vec2> ClickBegan;
    // Released close to the last press.
    Event<Vec2> ClickEnded;

    void SetRect(Vec3 worldPosition, Vec2 size);
    void ValidateClickDown(Vec2 worldPoint, TouchPhase phase);
    // Whether the last touch seen lay in a rectangle.
    bool IsValidLastPosition(const RectTransform& rect) const { return rect.Contains(lastPosition_); }

    void OnUpdate() override;

private:
    Vec2 lastPosition_, lastLocalPosition_;
};

// A press in one rectangle that is released in the middle of another.
class DragInterceptor final : public Widget {
public:
    Ref<ClickInterceptor> origin, target;
    Event<Vec2> DragBegan, DragEnded;

    void SetRects(Vec3 originPosition, Vec2 originSize, Vec3 targetPosition, Vec2 targetSize);

    void OnCreated() override;

private:
    bool isDragging_ = false;
};

}  // namespace ui
