/*
 * Switches a component on and off, ends it, and keeps the cell through which references learn of
 * the end. The object's end empties the cell, and whichever goes last, the object or the final
 * Ref, deletes it.
 */
#include "engine/scene/component.h"

#include "engine/core/faults.h"
#include "engine/scene/node.h"

namespace engine {

void Forget(LifeCell* cell) {
    delete cell;
}

void Object::EndReferences() {
    ended_ = true;
    if (!cell_) return;
    cell_->object = nullptr;
    if (cell_->references == 0) delete cell_;
    cell_ = nullptr;
}

LifeCell* Object::Cell() {
    // No new cell after the end, so a late Ref is empty from the start.
    if (!cell_ && !ended_) cell_ = new LifeCell{this};
    return cell_;
}

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (!node_ || !node_->Active()) return;
    if (enabled)
        node_->Enliven();
    else
        node_->Still();
}

CancellationToken Component::LifeToken() {
    if (!life_) life_ = std::make_unique<CancellationSource>();
    return life_->Token();
}

void Component::End() {
    try {
        if (created_) OnDestroyed();
        if (life_) life_->Cancel();
    } catch (...) {
        ReportCurrentFault("component");
    }
    EndReferences();
}

Component::~Component() = default;

}  // namespace engine
