#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "modules/content/content.h"
#include "modules/inventory/type_match.h"

namespace modules::inventory {

// What items are instances of.
struct ItemInfo {
    std::string Id;
    std::vector<std::string> Flags;
    FIELDS(Id, Flags)
};

// The player's items, in the order in which they came. Include this in source files only.
class Inventory {
public:
    using Protos = std::vector<protos::ItemProto>;

    // Items without flags are plain ones and those that are "countable" have an amount, unless a match says otherwise.
    explicit Inventory(std::vector<TypeMatch> matches = {});

    const std::vector<ItemInfo>& ItemInfos() const { return infos_; }
    void SetItemInfos(std::vector<ItemInfo> infos) { infos_ = std::move(infos); }

    const Protos& Items() const { return items_; }
    void UpdateCache(Protos items) { items_ = std::move(items); }
    bool ContainsItem(std::string_view itemId) const { return Find(itemId) != nullptr; }
    template <class T>
    std::optional<T> GetItem(std::string_view itemId) const {
        const protos::ItemProto* item = Find(itemId);
        return item ? std::optional(FromProto<T>(*item)) : std::nullopt;
    }
    // The items that this very class serves; all items, read as this class, when it serves none.
    template <class T>
    std::vector<T> GetItems() const {
        std::vector<T> items;
        for (const protos::ItemProto* item : ItemsServedBy(typeid(T))) items.push_back(FromProto<T>(*item));
        return items;
    }

    // Gives ids to those that have none. Countable items join the one of their kind that is there. Returns what is now
    // stored, each item once. An item whose id is taken throws; those before it stay.
    Protos AddItems(const Protos& items);
    // An item that isn't there throws; those before it are updated.
    void UpdateItems(const Protos& items);
    // False when it isn't there.
    bool MarkAsSeen(std::string_view itemId);
    // Adds the items of a product. Their definitions have to be known.
    void Give(const std::vector<content::Item>& items);

private:
    const protos::ItemProto* Find(std::string_view itemId) const;
    protos::ItemProto* Find(std::string_view itemId);
    const ItemInfo* FindInfo(std::string_view itemInfoId) const;
    std::vector<const protos::ItemProto*> ItemsServedBy(std::type_index type) const;
    protos::ItemProto& Add(protos::ItemProto item);

    TypeMatcher matcher_;
    std::vector<ItemInfo> infos_;
    Protos items_;
};

}  // namespace modules::inventory
