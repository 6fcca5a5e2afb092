/*
 * Ties objects and their coroutines to a life that can end early. EndWith() and BelongTo() pass on
 * the end of a token or an owner, KeepAlive() holds the chain of owners, and Waker resumes a
 * waiting coroutine.
 */
#include "ui/framework/lifetime.h"

#include "engine/core/frame_loop.h"

namespace ui {

Lifetime::~Lifetime() {
    EndLife();
}

void Lifetime::EndWith(const CancellationToken& token) {
    links_.push_back(token.OnCancel([this] {
        // The coroutines that end here may be the last to hold this.
        const auto self = weak_from_this().lock();
        EndLife();
    }));
}

void Lifetime::BelongTo(Lifetime& owner) {
    owner_ = &owner;
    links_.push_back(owner.LifeToken().OnCancel([this] { owner_ = nullptr; }));
    EndWith(owner.LifeToken());
}

Lifetime::Hold Lifetime::KeepAlive() const {
    Hold hold;
    // An object that no shared_ptr owns, such as a flow in UIFlow, adds nothing, but the walk
    // still goes on to its owner.
    for (const Lifetime* life = this; life; life = life->owner_) {
        if (auto shared = life->weak_from_this().lock()) hold.push_back(std::move(shared));
    }
    return hold;
}

namespace detail {

Waker::Waker(std::coroutine_handle<> handle, const CancellationToken& life)
    : handle_(handle), ended_(life.OnCancel([this] { WakeNow(); })) {}

void Waker::Wake(const std::shared_ptr<Waker>& waker, Resume when) {
    if (when == Resume::AfterPhase && FrameLoop::Exists())
        FrameLoop::Current().Continue([waker] { waker->WakeNow(); });
    else
        waker->WakeNow();
}

void Waker::WakeNow() {
    ended_.Reset();
    // The handle is taken out before it resumes, so a second wake finds null and does nothing.
    if (const auto handle = std::exchange(handle_, nullptr)) handle.resume();
}

}  // namespace detail

}  // namespace ui
