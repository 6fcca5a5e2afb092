#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace protos {
class Content;
}

// Money and goods, as the modules speak of them.
namespace modules {

namespace wallet {

struct Currency {
    std::string Type;
    std::int64_t Amount = 0;
    bool operator==(const Currency&) const = default;
    std::string ToString() const { return "Currency { Type: " + Type + ", Amount: " + std::to_string(Amount) + " }"; }
};

}  // namespace wallet

namespace content {

struct Item {
    std::string ItemInfoId;
    std::string CustomFields;  // a JSON object of whatever the game knows about the item; may be empty
};

// What a product holds or a purchase brought.
struct Content {
    static Content FromProto(const protos::Content& message);
    protos::Content ToProto() const;

    std::vector<wallet::Currency> Currencies;
    std::vector<Item> Items;
};

}  // namespace content

}  // namespace modules
