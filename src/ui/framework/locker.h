#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>

#include "ui/framework/forward.h"

namespace ui {

// Keeps work that takes a while from overlapping. Those who wait are served in the order in which they came.
class Locker {
    // The tickets that are out; the first holds the lock.
    using Tickets = std::deque<std::uint64_t>;

public:
    // Holds the lock until it is dropped. It may outlive its locker.
    class [[nodiscard]] Unlocker {
    public:
        Unlocker() = default;
        Unlocker(Unlocker&&) noexcept = default;
        Unlocker& operator=(Unlocker&& other) noexcept;
        ~Unlocker() { Dispose(); }

        bool HasLocked() const { return tickets_ != nullptr; }
        explicit operator bool() const { return HasLocked(); }
        void Dispose();

    private:
        friend class Locker;
        std::shared_ptr<Tickets> tickets_;
        std::uint64_t ticket_ = 0;
    };

    bool IsLocked() const { return !tickets_->empty(); }
    Task<Unlocker> Lock(CancellationToken token = {});
    // Doesn't wait: when the lock is taken, the answer holds nothing, or the caller is cancelled.
    Unlocker LockIfAvailable(bool throwCancellationException = false);
    // Those who wait are cancelled.
    void Dispose() { main_.Cancel(); }
    CancellationToken MainCancellationToken() const { return main_.Token(); }

private:
    Unlocker TakeTicket();

    std::shared_ptr<Tickets> tickets_ = std::make_shared<Tickets>();
    std::uint64_t nextTicket_ = 0;
    CancellationSource main_;
};

// A locker for each name.
class LockerGroup {
public:
    Locker& GetLocker(const std::string& key) { return lockers_[key]; }
    Locker::Unlocker LockIfAvailable(const std::string& key, bool throwCancellationException = false) {
        return GetLocker(key).LockIfAvailable(throwCancellationException);
    }
    void Dispose() { std::exchange(lockers_, {}).clear(); }

private:
    std::map<std::string, Locker> lockers_;
};

}  // namespace ui
