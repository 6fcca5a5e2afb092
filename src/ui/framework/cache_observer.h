#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "ui/framework/i_view_controller_component.h"

namespace ui {

// For how long a screen hears of a cache's changes: while it is presented, or only while it has the focus.
enum class ObserverType { Present, Focus };

// A screen's subscriptions to caches. Subscribing calls nothing. What changed while a presented screen couldn't listen is
// told as soon as it can.
class CacheObserver final : public IViewControllerComponent {
public:
    void Add(metagame::MetagameCache& cache, std::function<void()> callback, ObserverType type = ObserverType::Present);
    void Clear() { observers_.clear(); }

    bool IsObserving() const { return isObserving_; }
    void StartObserve() { Set(isObserving_, true); }
    void StopObserve() { Set(isObserving_, false); }

    void PresentImplementation() override { Set(isPresented_, true); }
    void DismissImplementation() override { Set(isPresented_, false); }
    void FocusIn() override { Set(isFocused_, true); }
    void FocusOut(bool) override { Set(isFocused_, false); }

private:
    friend class CacheObserveDisabler;
    struct ObserverInfo {
        metagame::MetagameCache* cache;
        std::function<void()> callback;
        ObserverType type;
        Subscription subscription{};
        bool hasMissed = false;
    };

    bool Listens(ObserverType type) const {
        return isPresented_ && isObserving_ && (isFocused_ || type == ObserverType::Present);
    }
    void Set(bool& flag, bool value);
    void Subscribe(std::size_t index);
    void Hear(std::size_t index);
    void TellWhatWasMissed();

    std::vector<ObserverInfo> observers_;
    bool isPresented_ = false, isFocused_ = false, isObserving_ = true;
    std::uint64_t deafSince_ = 0;  // the frame in which StopObserve was called last
    CancellationSource life_;
};

// Keeps an observer deaf for as long as it lives. It may outlive the observer.
class [[nodiscard]] CacheObserveDisabler {
public:
    explicit CacheObserveDisabler(CacheObserver& observer);
    CacheObserveDisabler(CacheObserveDisabler&& other) noexcept
        : stopped_(std::exchange(other.stopped_, nullptr)), life_(other.life_) {}
    ~CacheObserveDisabler() { Dispose(); }

    void Dispose();

private:
    CacheObserver* stopped_;  // null when it wasn't running anyway
    CancellationToken life_;
};

}  // namespace ui
