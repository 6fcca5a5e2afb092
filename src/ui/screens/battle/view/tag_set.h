#pragma once

#include <cstdint>
#include <map>
#include <utility>

#include "battle/presentation/pools/instance_pool.h"
#include "engine/scene/node.h"
#include "engine/views/views.h"

namespace ui {

// The tags of one kind of entity, by the entities' ids.
template <class T>
class TagSet {
public:
    TagSet(const char* view, int capacity, engine::Node& root)
        : pool_({.Name = view,
                 .Make = [view](engine::Node& parent) -> engine::Node& {
                     return engine::Views::Current().Create(view, parent);
                 }},
                capacity, root.Home(), nullptr, &root.AddChild(view)),
          capacity_(capacity) {}

    // Setup is the caller's.
    T& Add(std::int16_t id) {
        Remove(id);
        T& tag = pool_.GetNextAvailable();
        tags_[id] = &tag;
        return tag;
    }
    T* Find(std::int16_t id) const {
        const auto found = tags_.find(id);
        return found == tags_.end() ? nullptr : found->second.Get();
    }
    void Clear() {
        for (const auto& [id, tag] : std::exchange(tags_, {})) pool_.Return(tag);
        // A one-sided duel has a thousand enemies on the field.
        pool_.Shrink(capacity_);
    }
    void Remove(std::int16_t id) {
        if (auto tag = tags_.extract(id)) pool_.Return(tag.mapped());
    }

private:
    battle::GameComponentPool<T> pool_;
    int capacity_;
    std::map<std::int16_t, engine::Ref<T>> tags_;
};

}  // namespace ui
