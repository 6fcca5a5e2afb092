#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "modules/module_client.h"
#include "modules/store/product.h"
#include "modules/wallet/iwallet.h"

namespace modules::store {

class StoreProvider;

// Buys products for in-game currencies. Price, goods and supply change at once, before the server is asked, and stay
// changed when it refuses: the next log-in brings what is true.
class AttemptPurchaseHandler final : public ModuleClient {
public:
    using Outcome = session::Answer<content::Content>;

    // The game's part in a purchase.
    struct Host {
        wallet::IWallet& Wallet;
        // Gives the player what the product holds.
        std::function<void(const content::Content&)> Deliver;
        // Asks the player, who can't pay the price, for leave to convert other currencies. Has to call back once.
        std::function<void(const std::vector<wallet::ConversionPair>&, std::function<void(bool)> accepted)> Confirm;
    };

    AttemptPurchaseHandler(session::IMetagameRequestHandler& queue, StoreProvider& store, Host host)
        : ModuleClient(queue), store_(store), host_(std::move(host)) {}

    // Ends with what the server delivered. The reason tells the analytics where in the game the purchase was made.
    engine::Task<Outcome> BuyProduct(std::string productId, std::string reason);

private:
    struct Attempt;
    using AttemptRef = std::shared_ptr<Attempt>;

    engine::Task<Outcome> Buy(AttemptRef attempt);
    engine::Task<std::optional<session::MetagameError>> ConvertMissing(AttemptRef attempt);
    engine::Task<bool> AskPlayer(std::vector<wallet::ConversionPair> pairs) const;

    StoreProvider& store_;
    Host host_;
};

}  // namespace modules::store
