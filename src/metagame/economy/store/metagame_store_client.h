#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "metagame/economy/rewards/rewarding_client.h"
#include "metagame/economy/store/payment_provider.h"

namespace protos {
class StoreAuthenticateOrCreateHookResponse;
}

namespace metagame {

// How much of each option of a currency that opens into rewards of the player's choice.
struct StoreConsumeItemOption {
    std::string OptionKey;
    std::int64_t Amount = 0;
};

class MetagameStoreClient final : public RewardingClient {
public:
    using RewardsCallback = Callback<const RewardsOutput&>;

    explicit MetagameStoreClient(MetagameProvider& provider);
    ~MetagameStoreClient() override;

    void SubscribeToRoutes() override;
    // The store's part of a log-in: the catalogue to go on with until it is refreshed.
    void OnAuthenticated(const protos::StoreAuthenticateOrCreateHookResponse& store);
    void OnLoggedIn() override;

    // Loads the store if that is due, or in any case.
    engine::Task<Result<>> RefreshStore(bool forceRefresh);
    // Only fetches it: nothing new is scheduled.
    engine::Task<Result<>> RefreshStoreContent();

    // Has the server deliver what was paid for and not delivered; it waits in the mailbox.
    engine::Task<Result<RewardsOutput>> ClaimPendingOrders(engine::CancellationToken token);

    // Where the outcome is known, `success` comes at once. `failure` gets the text to show; it can still come after
    // that, and the server's state is then fetched anew.
    void BuyProduct(const std::string& productId, RewardsCallback success, FailureCallback failure);
    // Without one, products for real money can't be bought.
    void SetPaymentProvider(std::shared_ptr<IPaymentProvider> provider) { payments_ = std::move(provider); }
    // For the provider that charges nothing: whether the server goes along with that; and to pay and be delivered.
    engine::Task<Result<bool>> AcceptsPlayMoney();
    engine::Task<Result<modules::content::Content>> PayWithPlayMoney(std::string productId, std::string sku);

    // Renews a section's products for a price. Free sections stay as they are.
    engine::Task<Result<>> ResetOffer(std::string offerId);
    engine::Task<Result<>> SelectStoreSpecialDealHero(std::string heroKey);
    // One choice for each slot of the bundle, and one of its prices.
    void CustomizeBundle(const std::string& productId, const std::vector<std::int32_t>& selectedSlots,
                         std::int32_t selectedPrice, SuccessCallback success, FailureCallback failure);

    // Tickets for hard currency.
    RewardsOutput ExchangeItem(const std::string& exchangeKey, std::int64_t amount, SuccessCallback success,
                               FailureCallback failure);
    // Opens a currency into rewards. Nothing happens, and nobody is called, when that isn't possible.
    RewardsOutput ConsumeCurrency(const std::string& currencyType, const std::vector<StoreConsumeItemOption>& options,
                                  SuccessCallback success, FailureCallback failure);

private:
    struct Purchase;

    engine::Task<> RefreshAndClaimOrders();
    engine::Task<> SendPurchase(Purchase purchase);
    void Deliver(const Purchase& purchase, const modules::content::Content& content);
    engine::Task<> Pay(Purchase purchase);

    struct Module;
    std::unique_ptr<Module> module_;
    std::shared_ptr<IPaymentProvider> payments_;
};

}  // namespace metagame
