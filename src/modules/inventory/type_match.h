#pragma once

#include <stdexcept>
#include <string>
#include <typeindex>
#include <utility>
#include <vector>

#include "modules/inventory/countable_item.h"
#include "modules/inventory/item_proto.h"

namespace modules::inventory {

// The class that serves items whose definition has these flags, or some of them.
struct TypeMatch {
    template <std::derived_from<Item> T>
    static TypeMatch For(std::vector<std::string> flags) {
        TypeMatch match{typeid(T), std::move(flags),
                        [](protos::ItemProto& item) { item = ToProto(FromProto<T>(item)); }};
        if constexpr (std::derived_from<T, CountableItem>) {
            match.AddAmount = [](protos::ItemProto& stored, std::int64_t amount) {
                T item = FromProto<T>(stored);
                item.Amount += amount;
                stored = ToProto(item);
            };
        }
        return match;
    }

    std::type_index Type;
    std::vector<std::string> Flags;
    // Leaves an item with the fields that its class knows, and gives it those that it lacks.
    void (*Normalize)(protos::ItemProto& item);
    // Null for classes that can't be counted.
    void (*AddAmount)(protos::ItemProto& stored, std::int64_t amount) = nullptr;
};

// No class serves these flags: a match is missing in the program.
struct MissingType : std::logic_error {
    explicit MissingType(const std::vector<std::string>& flags);
};

// Finds the class that serves all the flags and the fewest others; among equals the first.
class TypeMatcher {
public:
    // A class that comes twice keeps its place and takes the later flags.
    explicit TypeMatcher(const std::vector<TypeMatch>& matches);
    const TypeMatch& GetMatchingType(const std::vector<std::string>& flags) const;

private:
    std::vector<TypeMatch> matches_;
};

}  // namespace modules::inventory
