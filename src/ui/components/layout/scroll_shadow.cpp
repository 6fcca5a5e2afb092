/*
 * Fades the shadow in or out as the list's scroll position passes a small threshold.
 */
#include "ui/components/layout/scroll_shadow.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

using namespace engine;

void ScrollShadow::OnEnabled() {
    auto* list = Owner().Parent()->GetInChildren<ScrollView>(true);
    if (!list) return;
    scrolled_ = list->OnScrolled().Subscribe([this, list] { Follow(*list); });
    Follow(*list);
}

void ScrollShadow::Follow(const ScrollView& list) {
    const bool show = list.ScrollPosition().y > 0.5f;
    // Scrolling reports often, and only a change of state may start a fade. The group must start
    // out transparent, because an unscrolled list changes nothing here.
    if (std::exchange(isShowingShadow_, show) == show) return;
    shadowTween_ = FadeTo(*Owner().Get<CanvasGroup>(), show ? 1 : 0, 0.125f).Unscaled();
}

ELEMENT(ScrollShadow, Widget)

}  // namespace ui
