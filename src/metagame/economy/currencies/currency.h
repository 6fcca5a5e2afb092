#pragma once

#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "metagame/economy/items/iitem.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataCurrency;
class WalletPocket;
}  // namespace protos

namespace metagame {

// An amount of a currency: held, earned, or asked as a price. Configurations write it as {"Type": "soft", "Amount": 5}.
class Currency : public IItem {
public:
    Currency() = default;
    Currency(std::string_view type, std::int64_t amount, bool fromVIP = false, bool doubled = false)
        : type_(type), amount_(amount), fromVIP_(fromVIP), doubled_(doubled) {}

    std::string_view Category() const final { return Categories::Currency; }
    const std::string& Type() const final { return type_; }
    // Never bounded here: what is spent beyond the balance leaves it negative.
    std::int64_t Amount() const final { return amount_; }
    void SetAmount(std::int64_t amount) final { amount_ = amount; }
    TierType Tier() const final { return TierType::X; }
    const std::string& Id() const final { return type_; }
    bool Doubled() const final { return doubled_; }
    std::shared_ptr<IItem> Clone() const override { return std::make_shared<Currency>(*this); }
    // The share of an idle reward that the VIP level added.
    bool FromVIP() const { return fromVIP_; }

    // Others of the same type, without the marks. Fractions are cut off.
    Currency Multiply(std::int64_t factor) const { return {type_, amount_ * factor}; }
    Currency Multiply(std::int32_t factor) const { return Multiply(std::int64_t{factor}); }
    Currency Multiply(float factor) const;
    Currency Subtract(std::int64_t amount) const { return {type_, amount_ - amount}; }
    Currency Subtract(std::int32_t amount) const { return Subtract(std::int64_t{amount}); }
    Currency Subtract(float amount) const;

    bool operator==(const Currency& other) const {
        return type_ == other.type_ && amount_ == other.amount_ && fromVIP_ == other.fromVIP_ &&
               doubled_ == other.doubled_;
    }

    // The members that JSON fills.
    static constexpr std::string_view FieldNames() { return "Type, Amount"; }
    auto Fields() { return std::tie(type_, amount_); }
    auto Fields() const { return std::tie(type_, amount_); }

private:
    std::string type_;
    std::int64_t amount_ = 0;
    bool fromVIP_ = false;
    bool doubled_ = false;
};

std::vector<Currency> ToCurrencies(const google::protobuf::RepeatedPtrField<protos::DataCurrency>& messages);
std::vector<Currency> ToCurrencies(const google::protobuf::RepeatedPtrField<protos::WalletPocket>& pockets);

// One entry for each type, in the order in which the types first come.
std::vector<Currency> MergeCurrencies(const std::vector<Currency>& currencies);

}  // namespace metagame
