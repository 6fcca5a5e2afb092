/*
 * Hands out numbered tickets in a queue whose front holds the lock. An Unlocker takes its ticket
 * out when it is dropped, which passes the turn on.
 */
#include "ui/framework/locker.h"

#include "engine/core/frame_loop.h"

namespace ui {

Locker::Unlocker& Locker::Unlocker::operator=(Unlocker&& other) noexcept {
    Dispose();
    tickets_ = std::move(other.tickets_);
    ticket_ = other.ticket_;
    return *this;
}

void Locker::Unlocker::Dispose() {
    // The ticket may stand anywhere: with 4, 5 and 6 out, a cancelled 5 leaves and 6 still follows
    // 4.
    if (const auto tickets = std::exchange(tickets_, nullptr)) std::erase(*tickets, ticket_);
}

Locker::Unlocker Locker::TakeTicket() {
    Unlocker unlocker;
    unlocker.tickets_ = tickets_;
    unlocker.ticket_ = tickets_->emplace_back(nextTicket_++);
    return unlocker;
}

Task<Locker::Unlocker> Locker::Lock(CancellationToken token) {
    Unlocker unlocker = TakeTicket();
    // The queue can't be empty here, since it holds this unlocker's own ticket.
    const auto hasTurn = [&unlocker] { return unlocker.tickets_->front() == unlocker.ticket_; };
    if (!hasTurn()) {
        const auto linked = {MainCancellationToken(), token};
        const CancellationSource waiting(linked);
        const Task<> turn = Until(hasTurn, waiting.Token());
        co_await turn;
    }
    co_return std::move(unlocker);
}

Locker::Unlocker Locker::LockIfAvailable(bool throwCancellationException) {
    if (!IsLocked()) return TakeTicket();
    if (throwCancellationException) throw TaskCancelled();
    return {};
}

}  // namespace ui
