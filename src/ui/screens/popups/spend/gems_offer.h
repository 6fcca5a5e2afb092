#pragma once

#include "metagame/economy/currencies/currency.h"
#include "ui/framework/view_controller_component.h"

namespace ui {

// The part of a screen that offers the shop of gems to a player who is short of them.
class GemsOffer final : public ViewControllerComponent {
public:
    // Whether the player wants to buy what is missing.
    Task<bool> AskToBuy(metagame::Currency cost);
    // Whether the cost can be paid, if need be after a visit to the shop.
    Task<bool> EnsureEnoughCurrencies(metagame::Currency cost);
};

}  // namespace ui
