#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/json_value.h"

namespace metagame {

// A configuration's list of records, found at once by their `Id` or another member; of several with the same id the
// first one counts. Records are never changed: filling the list again makes new ones, and whoever shares an old one
// keeps it.
template <class T, auto Key = &T::Id>
class IndexedList {
public:
    IndexedList() = default;
    IndexedList(std::vector<T> records) { *this = std::move(records); }
    IndexedList& operator=(std::vector<T> records) {
        records_ = std::make_shared<const std::vector<T>>(std::move(records));
        places_.clear();
        for (const T& record : *records_) places_.try_emplace(record.*Key, &record);
        return *this;
    }

    auto begin() const { return records_->begin(); }
    auto end() const { return records_->end(); }
    std::size_t size() const { return records_->size(); }
    const T& operator[](std::size_t index) const { return (*records_)[index]; }

    // Null when there is none.
    const T* Find(std::string_view id) const {
        const auto place = places_.find(id);
        return place == places_.end() ? nullptr : place->second;
    }
    // A record of this list, to be kept beyond the next log-in.
    std::shared_ptr<const T> Share(const T& record) const { return {records_, &record}; }

private:
    std::shared_ptr<const std::vector<T>> records_ = std::make_shared<const std::vector<T>>();
    std::unordered_map<std::string_view, const T*> places_;
};

template <class T, auto Key>
void FillValue(base::JsonValue json, IndexedList<T, Key>& list) {
    std::vector<T> records;
    FillValue(json, records);
    list = std::move(records);
}

}  // namespace metagame
