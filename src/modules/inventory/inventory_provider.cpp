/*
 * Applies item changes to the shared inventory and sends them to the server. Marking, earning and
 * updating each touch the inventory before the first wait, so callers see the change while the
 * request is under way. The answers to the two cheats go to the caller and aren't written back;
 * server data comes in through log-in and the downloaded definitions.
 */
#include "modules/inventory/inventory_provider.h"

#include "base/json_fill.h"
#include "modules/events.h"
#include "modules/inventory/inventory.h"
#include "protocol/catalog/modules/inventory/item_seen.pb.h"
#include "protocol/inventory/earn_items.pb.h"
#include "protocol/inventory/inventory.pb.h"
#include "protocol/inventory/mark_as_seen.pb.h"
#include "protocol/inventory/update_items.pb.h"
#include "protocol/routes/inventory.h"
#include "protocol/routes/inventory_cheats.h"

namespace modules::inventory {

namespace {

using Protos = InventoryProvider::Protos;

struct ItemInfosConfig {
    std::vector<ItemInfo> Items;
    FIELDS(Items)
};

// Has the shape of a server error, so callers find an unknown id in the same Error field as a
// refused request.
session::Answer<Item> NotFound(const std::string& itemId) {
    return {std::nullopt, session::MetagameError{"404", "Item id not found " + itemId + ".", {}}};
}

// Args can't be deduced, so the caller names it. It needs a repeated items field of ItemProto.
template <class Args>
Args WithItems(const Protos& items) {
    Args args;
    args.mutable_items()->Assign(items.begin(), items.end());
    return args;
}

// Copies the items out of the message, because the answer ends with the coroutine that awaited it.
template <class Response>
session::Answer<Protos> ToItems(const session::Answer<Response>& answer) {
    if (!answer) return {std::nullopt, answer.Error};
    return {Protos(answer.Value->items().begin(), answer.Value->items().end()), std::nullopt};
}

}  // namespace

void InventoryProvider::OnAuthenticateOrCreate(const protos::InventoryProto& inventory) {
    inventory_.UpdateCache({inventory.items().begin(), inventory.items().end()});
}

foundation::ConfigInfo InventoryProvider::Configuration() {
    return {"items", [this, life = Life()](const std::string& json) -> std::function<void()> {
                ItemInfosConfig config;
                base::FillFromJson(config, json);
                // Parsing above touches no member; only this second step does. It may run after
                // the provider is gone, so it asks the captured token before it reaches for
                // inventory_.
                return [this, life, config = std::move(config)] {
                    if (!life.IsCancelled()) inventory_.SetItemInfos(config.Items);
                };
            }};
}

engine::Task<session::Answer<Item>> InventoryProvider::MarkAsSeen(std::string itemId) {
    // An unknown id ends here, without a request.
    if (!inventory_.MarkAsSeen(itemId)) co_return NotFound(itemId);
    protos::MarkAsSeenArgs args;
    args.set_item_id(itemId);
    auto request = Request<routes::InventoryMarkAsSeen>(args);
    const auto answer = co_await request;
    if (!answer) co_return session::Answer<Item>{std::nullopt, answer.Error};

    const std::optional<Item> item = inventory_.GetItem<Item>(itemId);
    // A log-in may have taken it away meanwhile.
    if (!item) co_return NotFound(itemId);
    catalog::modules::inventory::ItemSeen event;
    event.set_item_id(itemId);
    SendEventLater(event);
    co_return session::Answer<Item>{item, std::nullopt};
}

engine::Task<session::Answer<Protos>> InventoryProvider::EarnItems(Protos items) {
    // Sends what AddItems returns, not the argument. UpdateItems sends its argument as it came.
    auto request = Request<routes::EarnItems>(WithItems<protos::EarnItemsArgs>(inventory_.AddItems(items)));
    const auto answer = co_await request;
    co_return ToItems(answer);
}

engine::Task<session::Answer<Protos>> InventoryProvider::UpdateItems(Protos items) {
    inventory_.UpdateItems(items);
    auto request = Request<routes::UpdateItems>(WithItems<protos::UpdateItemsArgs>(items));
    const auto answer = co_await request;
    co_return ToItems(answer);
}

}  // namespace modules::inventory
