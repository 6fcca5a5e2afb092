/*
 * Places a tab's view inside its holder's tab area and presents it there, off the stack. SetParent
 * has to come before PresentTab, which reads the sorting order from the holder stored there.
 */
#include "ui/framework/tab_view_controller.h"

#include "foundation/audio/events.h"

namespace ui {

void ITabViewController::SetParent(ViewController& parent, Node& tabHolder) {
    holder_ = &parent;
    GetViewController().BelongTo(parent);
    View& view = GetViewController().GetView();
    view.Owner().SetParent(&tabHolder);
    // Scale and box are relative to the parent, so they are set after the move.
    view.Owner().SetScale({1, 1, 1});
    view.Box().FillParent();
}

Task<> ITabViewController::PresentTab() {
    View& view = GetViewController().GetView();
    view.OverrideSortingOrder(holder_->GetView().GetSortingOrder());
    // Drawn in its place within the holder, so that the holder's bars stay above it.
    if (auto* canvas = view.Owner().Get<Canvas>()) canvas->SetOverrideSorting(false);
    return GetViewController().PresentOffStack();
}

Task<> ITabViewController::DismissTab() {
    return GetViewController().DismissOffStack();
}

std::optional<std::uint32_t> ITabViewController::Audio() const {
    return foundation::EVENTS::PLAY_SFX_TAB_TAP;
}

}  // namespace ui
