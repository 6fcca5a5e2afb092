#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/economy/items/categories.h"
#include "metagame/heroes/tier_type.h"

namespace metagame {

// Anything that can be granted, listed in an item box or shown as a reward: heroes, gear, currencies, chests…
class IItem {
public:
    virtual ~IItem() = default;

    virtual std::string_view Category() const = 0;  // the family, as Categories has them
    virtual const std::string& Type() const = 0;    // what within the family: a currency's type, a hero's key
    virtual std::int64_t Amount() const = 0;
    virtual void SetAmount(std::int64_t amount) = 0;
    virtual TierType Tier() const = 0;
    virtual const std::string& Id() const = 0;      // of this very one
    virtual bool Doubled() const { return false; }  // came from a doubled reward
    virtual std::shared_ptr<IItem> Clone() const = 0;

protected:
    IItem() = default;
    IItem(const IItem&) = default;
    IItem(IItem&&) = default;
    IItem& operator=(const IItem&) = default;
    IItem& operator=(IItem&&) = default;
};

// What screens are given to list.
using ListedItems = std::vector<std::shared_ptr<IItem>>;

}  // namespace metagame
