/*
 * Turns store messages into products, and prices back into messages. ToProducts drives the
 * reading: it converts each product with its price and content, then adds the fallback price,
 * which the message lists separately by SKU.
 */
#include "modules/store/product.h"

#include <unordered_map>

#include "protocol/store/store_content.pb.h"

namespace modules::store {

Price Price::FromProto(const protos::Price& message) {
    Price price;
    for (const auto& currency : message.currencies()) price.Currencies.push_back({currency.name(), currency.amount()});
    price.SKU = message.sku();
    return price;
}

// Mirrors FromProto, with the same order of currencies, so a price survives the way there and
// back.
protos::Price Price::ToProto() const {
    protos::Price message;
    for (const wallet::Currency& currency : Currencies) {
        auto& entry = *message.add_currencies();
        entry.set_name(currency.Type);
        entry.set_amount(currency.Amount);
    }
    message.set_sku(SKU);
    return message;
}

Product Product::FromProto(const protos::Product& message) {
    Product product;
    product.Id = message.id();
    product.SectionId = message.section_id();
    product.Type = message.type();
    // Needs the qualifier, because inside Product the plain name Price finds the member.
    product.Price = store::Price::FromProto(message.price());
    product.Content = content::Content::FromProto(message.content());
    product.Metadata = message.metadata();
    product.IsSupplyLimited = message.is_supply_limited();
    product.IsTimeLimited = message.is_time_limited();
    product.InitialSupply = message.initial_supply();
    product.Supply = message.supply();
    product.DiscountRatio = message.discount_ratio();
    // Keeps whole seconds only. An unset time reads as 0.
    product.AvailabilityStart = message.availability_start_time().seconds();
    product.AvailabilityEnd = message.availability_end_time().seconds();
    return product;
}

std::vector<ProductRef> ToProducts(const protos::StoreContent& message) {
    std::unordered_map<std::string, std::string> prices;
    // The first entry for a SKU wins: with 1.99 and then 2.99 under the same one, 1.99 stays.
    for (const auto& sku : message.product_skus()) prices.try_emplace(sku.sku(), sku.fallback_price());
    std::vector<ProductRef> products;
    products.reserve(static_cast<std::size_t>(message.products_size()));
    for (const auto& product : message.products()) {
        products.push_back(std::make_shared<Product>(Product::FromProto(product)));
        const auto price = prices.find(products.back()->Price.SKU);
        // Products whose SKU isn't listed keep the FallbackPrice they were created with.
        if (price != prices.end()) products.back()->FallbackPrice = price->second;
    }
    return products;
}

}  // namespace modules::store
