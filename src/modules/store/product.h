#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "modules/content/content.h"

namespace protos {
class Price;
class Product;
class StoreContent;
}  // namespace protos

namespace modules::store {

// Without currencies and SKU a product is free.
struct Price {
    static Price FromProto(const protos::Price& message);
    protos::Price ToProto() const;

    std::vector<wallet::Currency> Currencies;
    std::string SKU;  // by which a payment service knows the product
};

struct Product {
    static Product FromProto(const protos::Product& message);

    // Sold for real money.
    bool IsIap() const { return !Price.SKU.empty(); }

    std::string Id;
    std::string SectionId;
    std::string Type;  // "static", "dynamic" or another
    store::Price Price;
    std::string FallbackPrice;  // what to show when the payment service tells no price
    content::Content Content;
    std::string Metadata;  // JSON for the screens that show it
    bool IsSupplyLimited = false;
    bool IsTimeLimited = false;
    std::int32_t InitialSupply = 0;
    std::int32_t Supply = 0;             // purchases left
    float DiscountRatio = 0;             // below 0: highlighted
    std::int64_t AvailabilityStart = 0;  // seconds since 1970
    std::int64_t AvailabilityEnd = 0;
};

// Products are shared, so that a screen keeps the one it shows when the catalogue is replaced.
using ProductRef = std::shared_ptr<Product>;
std::vector<ProductRef> ToProducts(const protos::StoreContent& message);

}  // namespace modules::store
