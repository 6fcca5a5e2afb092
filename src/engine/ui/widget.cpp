/*
 * Reaches a widget's rectangle and requests its layout, both through the owning node.
 */
#include "engine/ui/widget.h"

#include "engine/ui/layout_queue.h"

namespace engine {

RectTransform& Widget::Box() const {
    return RectTransform::Of(Owner());
}

void Widget::MarkLayout() const {
    LayoutQueue::Mark(Owner());
}

}  // namespace engine
