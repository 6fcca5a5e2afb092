#pragma once

#include "engine/ui/optional_ref.h"
#include "engine/ui/pointer.h"
#include "engine/ui/view_event.h"
#include "engine/ui/widget.h"

namespace engine {

// Moves content that is larger than the rectangle, by dragging, with the wheel or from code. Its position is how far
// the content has been moved: 0 at the beginning (left, top), ScrollRange() at the end.
class ScrollView : public Widget, public DragHandler, public WheelHandler {
public:
    // What moves. It hangs at the top left corner, whatever its anchors were.
    OptionalRef<Node> content;

    // Raised whenever the position has changed.
    ViewEvent<>& OnScrolled() { return scrolled_; }

    bool ScrollsVertically() const { return vertical_; }
    void SetVertical(bool vertical) { vertical_ = vertical; }
    bool ScrollsHorizontally() const { return horizontal_; }
    void SetHorizontal(bool horizontal) { horizontal_ = horizontal; }
    // Whether the player may move it.
    bool CanDrag() const { return canDrag_; }
    void SetCanDrag(bool canDrag);

    Vec2 ScrollPosition() const { return position_; }
    void SetScrollPosition(Vec2 position);
    // Parts of the range, 0 to 1.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    Vec2 ScrollRange() const;
    Vec2 ContentSize() const;
    // Moves just as far as it takes to show an element of the content.
    void Reveal(const Node& element);
    // Stops the content where it is.
    void StopMoving();

    void OnCreated() override;
    void OnUpdate() override;
    void OnResized() override;
    bool TakesDrag(Vec2 way) const override;
    bool IsGliding() const override;
    void OnPrepareDrag(const PointerEvent&) override { StopMoving(); }
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    // Puts the content where the position says.
    virtual void ShowPosition();

private:
    Vec2 Allowed(Vec2 movement) const;
    void MoveTo(Vec2 position);

    ViewEvent<> scrolled_;
    Vec2 position_;
    Vec2 speed_;
    Vec2 dragStart_, dragFrom_, lastPosition_;
    bool vertical_ = true;
    bool horizontal_ = false;
    bool canDrag_ = true;
    bool dragging_ = false;
};

}  // namespace engine
