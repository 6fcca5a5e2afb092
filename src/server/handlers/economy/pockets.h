/*
 * Copies the player's currencies into the form that answers use, in stored order; a currency
 * without an entry is left out, and a debt shows as a negative amount.
 */
#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include "protocol/wallet/wallet_pocket.pb.h"
#include "server/route.h"

namespace server {

// All balances, as answers tell them.
inline google::protobuf::RepeatedPtrField<protos::WalletPocket> GetPockets(RouteContext& context) {
    google::protobuf::RepeatedPtrField<protos::WalletPocket> pockets;
    for (const protos::DataCurrency& currency : context.State().datacurrencies()) {
        protos::WalletPocket& pocket = *pockets.Add();
        pocket.set_currency_type(currency.type());
        pocket.set_amount(currency.amount());
    }
    return pockets;
}

}  // namespace server
