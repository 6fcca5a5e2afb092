#pragma once

#include <cstddef>
#include <vector>

#include "battle/simulation/core/game_component.h"

namespace battle {

/// A view over a list of components of one kind. The list is live: it follows every spawn and removal.
template <class T>
class ComponentList {
public:
    explicit ComponentList(const std::vector<GameComponent*>& items) : items_(&items) {}

    std::size_t size() const { return items_->size(); }
    bool empty() const { return items_->empty(); }
    T* operator[](std::size_t index) const { return static_cast<T*>((*items_)[index]); }

    class Iterator {
    public:
        explicit Iterator(GameComponent* const* item) : item_(item) {}
        T* operator*() const { return static_cast<T*>(*item_); }
        Iterator& operator++() {
            ++item_;
            return *this;
        }
        bool operator==(const Iterator&) const = default;

    private:
        GameComponent* const* item_;
    };
    Iterator begin() const { return Iterator(items_->data()); }
    Iterator end() const { return Iterator(items_->data() + items_->size()); }

private:
    const std::vector<GameComponent*>* items_;
};

}  // namespace battle
