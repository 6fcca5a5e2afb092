#include "ui/components/input/click_interceptor.h"

#include <utility>

#include "engine/views/element.h"
#include "ui/components/input/first_touch.h"

namespace ui {

void ClickInterceptor::SetRect(Vec3 worldPosition, Vec2 size) {
    Box().SetSize(size);
    Owner().SetWorldPosition(worldPosition);
}

void ClickInterceptor::OnUpdate() {
    if (const auto touch = FirstTouch()) ValidateClickDown(touch->position, touch->phase);
}

void ClickInterceptor::ValidateClickDown(Vec2 worldPoint, TouchPhase phase) {
    constexpr float ClickDistance = 10;
    lastPosition_ = worldPoint;
    const auto point = Box().ToOwnSpace(worldPoint);
    if (!point || !Box().Area().Contains(*point)) return;
    if (phase == TouchPhase::Began) {
        lastLocalPosition_ = *point;
        ClickBegan.Raise(*point);
    } else if (phase == TouchPhase::Ended && (*point - lastLocalPosition_).Length() <= ClickDistance) {
        ClickEnded.Raise(*point);
    }
}

void DragInterceptor::SetRects(Vec3 originPosition, Vec2 originSize, Vec3 targetPosition, Vec2 targetSize) {
    origin->SetRect(originPosition, originSize);
    target->SetRect(targetPosition, targetSize);
}

void DragInterceptor::OnCreated() {
    const auto forget = [this](Vec2) { isDragging_ = false; };
    origin->ClickBegan
        .Subscribe([this](Vec2 point) {
            isDragging_ = true;
            DragBegan.Raise(point);
        })
        .Detach();
    origin->ClickEnded.Subscribe(forget).Detach();
    target->ClickBegan.Subscribe(forget).Detach();
    target->ClickEnded
        .Subscribe([this](Vec2 point) {
            if (std::exchange(isDragging_, false)) DragEnded.Raise(point);
        })
        .Detach();
}

ELEMENT(ClickInterceptor, Widget)
ELEMENT(DragInterceptor, Widget, origin, target)

}  // namespace ui
