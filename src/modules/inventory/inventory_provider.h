#pragma once

#include <functional>
#include <string>
#include <vector>

#include "foundation/config/metagame_configuration_client.h"
#include "modules/inventory/item.h"
#include "modules/module_client.h"

namespace protos {
class InventoryProto;
class ItemProto;
}  // namespace protos

namespace modules::inventory {

class Inventory;

// The server's side of an inventory. Changes show at once, before the server is asked, and stay when it refuses: the
// next log-in brings what is true.
class InventoryProvider final : public ModuleClient {
public:
    using Protos = std::vector<protos::ItemProto>;

    InventoryProvider(Inventory& inventory, session::IMetagameRequestHandler& queue)
        : ModuleClient(queue), inventory_(inventory) {}

    // What the player has, with each log-in.
    void OnAuthenticateOrCreate(const protos::InventoryProto& inventory);
    // Brings the definitions of items. To be added to the client that downloads configurations.
    foundation::ConfigInfo Configuration();

    engine::Task<session::Answer<Item>> MarkAsSeen(std::string itemId);
    // Cheats. They end with the items as the server has them.
    engine::Task<session::Answer<Protos>> EarnItems(Protos items);
    engine::Task<session::Answer<Protos>> UpdateItems(Protos items);

private:
    Inventory& inventory_;
};

}  // namespace modules::inventory
