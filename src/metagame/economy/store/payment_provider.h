#pragma once

#include "engine/core/task.h"
#include "metagame/framework/result.h"
#include "modules/store/product.h"

namespace metagame {

// Sells products for real money: takes the payment and has the game's server deliver what was paid for. The game never
// grants such a product by itself.
class IPaymentProvider {
public:
    virtual ~IPaymentProvider() = default;
    // The message of the error with which Pay ends when the player has thought better of it.
    static constexpr const char* Canceled = "error_store_confirmation_popup_canceled";
    // And where nothing can be paid for.
    static constexpr const char* Unavailable = "error_store_purchases_unavailable";

    // Ends with what the server delivered.
    virtual engine::Task<Result<modules::content::Content>> Pay(const modules::store::Product& product) = 0;
};

}  // namespace metagame
