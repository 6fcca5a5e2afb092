/*
 * Carries an owner's present, focus and dismiss steps on to the parts of its screen. A plain
 * component runs them on itself, a wrapped controller gets them through its own entry points, and
 * a toggle passes them to its children. The toggle remembers the owner, the active key and whether
 * it is presented, so a key can be chosen before there is anything to show.
 */
#include "ui/framework/view_controller_component.h"

#include <algorithm>
#include <stdexcept>

#include "ui/framework/view_controller.h"

namespace ui {

void ViewControllerComponent::PresentImplementation() {
    RunPresent([] {});
}
void ViewControllerComponent::DismissImplementation() {
    RunDismiss([] {});
}
void ViewControllerComponent::FocusIn() {
    RunFocusIn([] {});
}
void ViewControllerComponent::FocusOut(bool willDismiss) {
    RunFocusOut(willDismiss, [] {});
}

void ViewControllerAsComponent::OnAdded(Controller& owner) {
    controller_->BelongTo(owner);
}
void ViewControllerAsComponent::PresentImplementation() {
    controller_->PresentController();
}
void ViewControllerAsComponent::DismissImplementation() {
    controller_->DismissController();
}
void ViewControllerAsComponent::FocusIn() {
    controller_->FocusInController();
}
void ViewControllerAsComponent::FocusOut(bool willDismiss) {
    controller_->FocusOutController(willDismiss);
}

void ViewControllerToggle::AddComponent(std::string key, ViewControllerAsComponent child) {
    if (std::ranges::count(infos_, key, &ComponentInfo::Key)) throw std::logic_error("The toggle has a '" + key + "'.");
    child.ViewController().GetView().SetActive(false);
    // A child that comes after the toggle was added gets its owner here; earlier ones get theirs
    // from OnAdded.
    if (owner_) child.OnAdded(*owner_);
    infos_.push_back({std::move(key), std::move(child)});
}

void ViewControllerToggle::SetActiveComponent(std::string key) {
    // Before the toggle is presented only the key is kept, and one that wasn't added throws later,
    // when ShowActive looks it up.
    const std::string before = std::exchange(activeKey_, std::move(key));
    if (!isPresented_ || before == activeKey_) return;
    if (ComponentInfo* shown = Find(before)) {
        // False because the old child is only hidden: it stays presented until the whole toggle is
        // dismissed.
        shown->Component.FocusOut(false);
        shown->Component.ViewController().GetView().SetActive(false);
    }
    ShowActive();
    FocusIn();
}

void ViewControllerToggle::OnAdded(Controller& owner) {
    owner_ = &owner;
    for (ComponentInfo& info : infos_) info.Component.OnAdded(owner);
}

void ViewControllerToggle::PresentImplementation() {
    isPresented_ = true;
    ShowActive();
}

void ViewControllerToggle::DismissImplementation() {
    isPresented_ = false;
    for (ComponentInfo& info : infos_) {
        // Children that were never shown get no dismissal, and clearing the flag lets the others
        // be presented anew next time.
        if (std::exchange(info.HasPresented, false)) info.Component.DismissImplementation();
    }
}

void ViewControllerToggle::FocusIn() {
    if (ComponentInfo* active = Find(activeKey_)) active->Component.FocusIn();
}

void ViewControllerToggle::FocusOut(bool willDismiss) {
    if (ComponentInfo* active = Find(activeKey_)) active->Component.FocusOut(willDismiss);
}

ViewControllerToggle::ComponentInfo* ViewControllerToggle::Find(const std::string& key) {
    if (key.empty()) return nullptr;
    const auto found = std::ranges::find(infos_, key, &ComponentInfo::Key);
    if (found == infos_.end()) throw std::logic_error("The toggle has no '" + key + "'.");
    // Points into infos_, so it mustn't be kept across AddComponent, which may move the elements.
    return &*found;
}

void ViewControllerToggle::ShowActive() {
    ComponentInfo* active = Find(activeKey_);
    if (!active) return;
    active->Component.ViewController().GetView().SetActive(true);
    // Coming back to a child that was shown before only makes its view active again.
    if (!std::exchange(active->HasPresented, true)) active->Component.PresentImplementation();
}

}  // namespace ui
