/*
 * Serves changes to the items in a player's own inventory: marking one as seen and, where cheats
 * are allowed, earning and updating whole items. The handlers look an item up by its id with
 * FindItem and write into the stored inventory through the pointer it returns. The two cheats
 * answer with the items as they were sent.
 */
#include <algorithm>

#include "protocol/inventory/earn_items.pb.h"
#include "protocol/inventory/inventory.pb.h"
#include "protocol/inventory/mark_as_seen.pb.h"
#include "protocol/inventory/update_items.pb.h"
#include "protocol/routes/inventory.h"
#include "protocol/routes/inventory_cheats.h"
#include "server/handlers/cheats/cheats.h"
#include "server/route.h"

namespace server {

namespace {

// Null when the player has no such item.
protos::ItemProto* FindItem(RouteContext& context, const std::string& id) {
    auto& items = *context.Own<protos::InventoryProto>().mutable_items();
    const auto item = std::ranges::find(items, id, &protos::ItemProto::id);
    return item == items.end() ? nullptr : &*item;
}

}  // namespace

const Serve<routes::InventoryMarkAsSeen> inventoryMarkAsSeen([](RouteContext& context,
                                                                const protos::MarkAsSeenArgs& args) {
    protos::ItemProto* item = FindItem(context, args.item_id());
    Require(item != nullptr, "No item " + args.item_id());
    item->set_is_new(false);
});

// What is countable comes with its new amount, under the id that it has already.
const Serve<routes::EarnItems> earnItems([](RouteContext& context, const protos::EarnItemsArgs& args) {
    RequireCheats(context);
    protos::EarnItemsResponse answer;
    for (const protos::ItemProto& earned : args.items()) {
        Require(!earned.id().empty(), "An item without an id");
        // An item that is there already is replaced as a whole, amount included: 5 held and 8 sent
        // leaves 8, not 13. An unknown id is added at the end.
        protos::ItemProto* item = FindItem(context, earned.id());
        if (!item) item = context.Own<protos::InventoryProto>().add_items();
        *item = earned;
        *answer.add_items() = earned;
    }
    return answer;
});

const Serve<routes::UpdateItems> updateItems([](RouteContext& context, const protos::UpdateItemsArgs& args) {
    RequireCheats(context);
    protos::UpdateItemsResponse answer;
    for (const protos::ItemProto& updated : args.items()) {
        protos::ItemProto* item = FindItem(context, updated.id());
        // Unlike earning, updating adds nothing: the item must be there already.
        Require(item != nullptr, "No item " + updated.id());
        *item = updated;
        *answer.add_items() = updated;
    }
    return answer;
});

}  // namespace server
