#pragma once

namespace ui {

class UIContext;

// From now on, what costs real money is "paid" on a sheet that charges nothing, where the server goes along with that.
// A build for a platform's store gives the store's client another IPaymentProvider instead.
void PayWithPlayMoney(UIContext& context);

}  // namespace ui
