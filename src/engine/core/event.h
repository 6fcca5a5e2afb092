#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

class EventCore;

// A place in an event's list of subscribers. Dropping it leaves the list.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    Subscription(std::weak_ptr<EventCore> event, const void* slot) : event_(std::move(event)), slot_(slot) {}
    Subscription(Subscription&& other) noexcept
        : event_(std::exchange(other.event_, {})), slot_(std::exchange(other.slot_, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept;
    ~Subscription() { Reset(); }

    // Leaves the event now; harmless when it is gone already.
    void Reset();
    // Stays subscribed for as long as the event lives.
    void Detach() { slot_ = nullptr; }
    explicit operator bool() const { return slot_ != nullptr; }

private:
    std::weak_ptr<EventCore> event_;
    const void* slot_ = nullptr;
};

// The list behind an event, free of the argument types.
class EventCore {
public:
    struct Slot {
        virtual ~Slot() = default;
        bool left = false;
    };

    // Keeps the list steady while it is walked: slots that leave are only marked, and cleared after the last walk.
    class Walk {
    public:
        explicit Walk(std::shared_ptr<EventCore> core) : core_(std::move(core)), end_(core_->slots_.size()) {
            ++core_->walks_;
        }
        ~Walk();
        Walk(const Walk&) = delete;
        Walk& operator=(const Walk&) = delete;
        // The next subscriber that was there when the walk began and has not left since; null at the end.
        Slot* Next();

    private:
        std::shared_ptr<EventCore> core_;
        std::size_t next_ = 0;
        std::size_t end_;
    };

    const void* Add(std::unique_ptr<Slot> slot);
    void Remove(const void* slot);
    void Close();
    bool Empty() const { return live_ == 0; }
    std::size_t Count() const { return live_; }

private:
    void Sweep();

    std::vector<std::unique_ptr<Slot>> slots_;
    std::size_t live_ = 0;
    int walks_ = 0;
    bool closed_ = false;
};

// Passes the error that is being handled to the fault hook (see faults.h).
void ReportCurrentFault(const char* where);

// A list of callbacks. Raising calls those who were subscribed when the raise began, in the order in which they came,
// and skips any that leave meanwhile. Subscribing, leaving and even destroying the event are safe while it is raised.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() {
        if (core_) core_->Close();
    }

    Subscription Subscribe(Handler handler) {
        if (!core_) core_ = std::make_shared<EventCore>();
        auto slot = std::make_unique<HandlerSlot>();
        slot->handler = std::move(handler);
        return Subscription(core_, core_->Add(std::move(slot)));
    }

    void Raise(Args... args) const {
        if (Empty()) return;
        EventCore::Walk walk(core_);
        while (auto* slot = static_cast<HandlerSlot*>(walk.Next())) slot->handler(args...);
    }

    // As Raise, but a subscriber that throws is reported and the others are still called.
    void RaiseGuarded(const char* where, Args... args) const {
        if (Empty()) return;
        EventCore::Walk walk(core_);
        while (auto* slot = static_cast<HandlerSlot*>(walk.Next())) {
            try {
                slot->handler(args...);
            } catch (...) {
                ReportCurrentFault(where);
            }
        }
    }

    // Drops every subscriber.
    void Clear() {
        if (core_) core_->Close();
        core_.reset();
    }

    bool Empty() const { return !core_ || core_->Empty(); }
    std::size_t Count() const { return core_ ? core_->Count() : 0; }

private:
    struct HandlerSlot final : EventCore::Slot {
        Handler handler;
    };

    std::shared_ptr<EventCore> core_;
};

}  // namespace engine
