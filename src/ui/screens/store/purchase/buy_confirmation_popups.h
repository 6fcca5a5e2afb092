#pragma once

#include <string_view>

#include "modules/store/product.h"
#include "ui/framework/screen_ptr.h"

namespace ui {

// The products of the two monthly cards.
inline constexpr std::string_view StandardMonthlyCardProductId = "00000000-0000-0000-0001-000000000001";
inline constexpr std::string_view DeluxeMonthlyCardProductId = "00000000-0000-0000-0001-000000000002";

// A popup that shows a product, and answers whether the player wants it.
class IBuyConfirmation {
public:
    virtual ~IBuyConfirmation() = default;
    virtual void Setup(const modules::store::Product& product) = 0;
};

// The one that fits the product.
ScreenTask<> CreateBuyConfirmation(ViewControllerFactory& factory, const modules::store::Product& product);

}  // namespace ui
