#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace battle {

/// A small map from text that keeps the order in which its entries were added.
template <class T>
class OrderedMap {
public:
    using Entry = std::pair<std::string, T>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) (*this)[entry.first] = entry.second;
    }

    /// The value of a key, made first when there is none.
    T& operator[](std::string_view key) {
        for (Entry& entry : entries_) {
            if (entry.first == key) return entry.second;
        }
        return entries_.emplace_back(std::string(key), T()).second;
    }
    /// Nothing when the key isn't there.
    const T* Find(std::string_view key) const {
        for (const Entry& entry : entries_) {
            if (entry.first == key) return &entry.second;
        }
        return nullptr;
    }

    std::size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    std::vector<Entry> entries_;
};

}  // namespace battle
