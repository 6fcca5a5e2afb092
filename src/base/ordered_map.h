/*
 * Keeps the entries in a vector in order of arrival and, beside it, a hash map from key to index
 * in that vector. Lookups go through the hash map and walks through the vector, so whatever adds
 * or removes an entry has to change both and keep the indexes right.
 */
#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace base {

// A map that is walked in the order in which its keys came. Writing to a key that is there keeps its place.
template <class Key, class Value, class Hash = std::hash<Key>>
class OrderedMap {
public:
    using value_type = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries) (*this)[key] = value;
    }

    // Adds a default value for a key that isn't there.
    Value& operator[](const Key& key) {
        // The size before the insertion is the index that the new entry will have; for a known key
        // try_emplace changes nothing and gives the old index.
        const auto [place, added] = places_.try_emplace(key, entries_.size());
        if (added) entries_.emplace_back(key, Value());
        // The reference, like a pointer from Find, holds until an entry is added or erased, since
        // the vector may then move its elements.
        return entries_[place->second].second;
    }
    Value* Find(const Key& key) {
        const auto place = places_.find(key);
        return place == places_.end() ? nullptr : &entries_[place->second].second;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    const Value& At(const Key& key) const {
        if (const Value* value = Find(key)) return *value;
        throw std::out_of_range("The map has no such key.");
    }
    bool Contains(const Key& key) const { return places_.contains(key); }
    bool Erase(const Key& key) {
        const auto place = places_.find(key);
        if (place == places_.end()) return false;
        const std::size_t index = place->second;
        places_.erase(place);
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(index));
        // Entries behind the gap moved down by one: erasing index 1 of 4 turns 2 and 3 into 1 and
        // 2.
        for (auto& [other, position] : places_) position -= position > index ? 1 : 0;
        return true;
    }
    void Clear() {
        entries_.clear();
        places_.clear();
    }

    std::size_t Size() const { return entries_.size(); }
    bool Empty() const { return entries_.empty(); }
    // Keys must not be changed through these.
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }
    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    std::vector<value_type> entries_;
    std::unordered_map<Key, std::size_t, Hash> places_;
};

}  // namespace base
