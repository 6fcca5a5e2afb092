/*
 * Keeps the list of subscribers steady while handlers change it. During a walk, leaving only marks
 * a slot and lowers the live count; the slot itself goes when the last walk ends, because its
 * handler may be the one that is running. Close marks the whole list and stops the walks under
 * way.
 */
#include "engine/core/event.h"

#include <algorithm>

namespace engine {

Subscription& Subscription::operator=(Subscription&& other) noexcept {
    if (this != &other) {
        Reset();
        event_ = std::exchange(other.event_, {});
        slot_ = std::exchange(other.slot_, nullptr);
    }
    return *this;
}

void Subscription::Reset() {
    const void* slot = std::exchange(slot_, nullptr);
    if (!slot) return;
    if (auto event = event_.lock()) event->Remove(slot);
}

EventCore::Walk::~Walk() {
    if (--core_->walks_ == 0) core_->Sweep();
}

EventCore::Slot* EventCore::Walk::Next() {
    // Goes by index up to a fixed end, as a handler may subscribe and make the vector move its
    // storage.
    while (next_ < end_ && !core_->closed_) {
        Slot* slot = core_->slots_[next_++].get();
        if (!slot->left) return slot;
    }
    return nullptr;
}

const void* EventCore::Add(std::unique_ptr<Slot> slot) {
    const void* place = slot.get();
    slots_.push_back(std::move(slot));
    ++live_;
    return place;
}

void EventCore::Remove(const void* slot) {
    auto found = std::find_if(slots_.begin(), slots_.end(), [&](const auto& held) { return held.get() == slot; });
    if (found == slots_.end() || (*found)->left) return;
    (*found)->left = true;
    --live_;
    if (walks_ > 0) return;
    // What the handler holds may itself reach back into this list: let go of it after the list is in order.
    const std::unique_ptr<Slot> gone = std::move(*found);
    slots_.erase(found);
}

void EventCore::Close() {
    closed_ = true;
    live_ = 0;
    for (auto& slot : slots_) slot->left = true;
    if (walks_ == 0) Sweep();
}

// With A, B, C and B left, C moves to the second place and the third is erased; B is destroyed
// last, when the list is whole again.
void EventCore::Sweep() {
    std::vector<std::unique_ptr<Slot>> gone;
    auto keep = slots_.begin();
    for (auto& slot : slots_) {
        if (slot->left)
            gone.push_back(std::move(slot));
        else
            *keep++ = std::move(slot);
    }
    slots_.erase(keep, slots_.end());
}

}  // namespace engine
