/*
 * Stores the player's items as messages and turns them into classes on request. The flags of an
 * item's definition decide, through the matcher, which class serves it. New items pass through
 * Add, which either joins an amount to a stored item or appends a new one.
 */
#include "modules/inventory/inventory.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <typeinfo>

#include "base/ordered_map.h"
#include "engine/device/guid.h"

namespace modules::inventory {

namespace {

constexpr const char* Countable = "countable";

// The caller's matches stay in front of the two defaults.
std::vector<TypeMatch> WithDefaults(std::vector<TypeMatch> matches) {
    matches.push_back(TypeMatch::For<Item>({}));
    matches.push_back(TypeMatch::For<CountableItem>({Countable}));
    return matches;
}

}  // namespace

Inventory::Inventory(std::vector<TypeMatch> matches) : matcher_(WithDefaults(std::move(matches))) {}

const protos::ItemProto* Inventory::Find(std::string_view itemId) const {
    const auto item = std::ranges::find(items_, itemId, &protos::ItemProto::id);
    return item == items_.end() ? nullptr : &*item;
}

protos::ItemProto* Inventory::Find(std::string_view itemId) {
    const auto item = std::ranges::find(items_, itemId, &protos::ItemProto::id);
    return item == items_.end() ? nullptr : &*item;
}

const ItemInfo* Inventory::FindInfo(std::string_view itemInfoId) const {
    const auto info = std::ranges::find(infos_, itemInfoId, &ItemInfo::Id);
    return info == infos_.end() ? nullptr : &*info;
}

// Compares exact types, so a definition served by a derived class doesn't count for its base. The
// pointers lead into items_ and hold until that list changes.
std::vector<const protos::ItemProto*> Inventory::ItemsServedBy(std::type_index type) const {
    std::set<std::string_view> served;
    for (const ItemInfo& info : infos_) {
        if (matcher_.GetMatchingType(info.Flags).Type == type) served.insert(info.Id);
    }
    std::vector<const protos::ItemProto*> items;
    for (const protos::ItemProto& item : items_) {
        // With a plain sword and countable gold, asking for CountableItem gives the gold alone. A
        // class that no definition leads to gives both.
        if (served.empty() || served.contains(item.item_info_id())) items.push_back(&item);
    }
    return items;
}

protos::ItemProto& Inventory::Add(protos::ItemProto item) {
    if (item.id().empty()) item.set_id(engine::RandomGuid());
    const ItemInfo* info = FindInfo(item.item_info_id());
    if (info && std::ranges::find(info->Flags, Countable) != info->Flags.end()) {
        // Looks for the kind, not the id: the stored item keeps its id and the incoming one is
        // dropped. With 5 stored and 3 incoming, the 3 is handed to AddAmount. The first of its
        // kind finds nothing here and is appended below.
        const auto stored = std::ranges::find(items_, item.item_info_id(), &protos::ItemProto::item_info_id);
        if (stored != items_.end()) {
            const TypeMatch& match = matcher_.GetMatchingType(info->Flags);
            if (!match.AddAmount) throw std::bad_cast();
            match.AddAmount(*stored, FromProto<CountableItem>(item).Amount);
            return *stored;
        }
    }
    // Checked after the joining, so a countable item that joins may carry an id that is already
    // there.
    if (ContainsItem(item.id())) throw std::invalid_argument("Trying to insert an item with existing id " + item.id());
    return items_.emplace_back(std::move(item));
}

Inventory::Protos Inventory::AddItems(const Protos& items) {
    base::OrderedMap<std::string, protos::ItemProto> stored;
    for (const protos::ItemProto& item : items) {
        const protos::ItemProto& added = Add(item);
        // Copied at once, because the next Add may reallocate items_ and invalidate the reference.
        // A later copy replaces the earlier one under the same id, so the result shows the final
        // state.
        stored[added.id()] = added;
    }
    Protos result;
    for (const auto& [id, item] : stored) result.push_back(item);
    return result;
}

void Inventory::UpdateItems(const Protos& items) {
    // Replaces the whole message in its place; amounts are overwritten, not added.
    for (const protos::ItemProto& item : items) {
        protos::ItemProto* stored = Find(item.id());
        if (!stored) throw std::invalid_argument("Trying to update non-existing item with id " + item.id());
        *stored = item;
    }
}

bool Inventory::MarkAsSeen(std::string_view itemId) {
    protos::ItemProto* item = Find(itemId);
    if (item) item->set_is_new(false);
    return item != nullptr;
}

void Inventory::Give(const std::vector<content::Item>& items) {
    for (const content::Item& item : items) {
        const ItemInfo* info = FindInfo(item.ItemInfoId);
        // Without a definition there are no flags to choose a class by. Items given before this
        // one stay.
        if (!info) throw std::invalid_argument("There is no item info " + item.ItemInfoId);
        protos::ItemProto given;
        given.set_item_info_id(item.ItemInfoId);
        given.set_custom_fields(item.CustomFields);
        // Has to come before Add, which may read the amount from the item. No id is set, so Add
        // creates one.
        matcher_.GetMatchingType(info->Flags).Normalize(given);
        Add(std::move(given));
    }
}

}  // namespace modules::inventory
