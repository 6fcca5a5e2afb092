#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The 32-bit number that stands for a name of an animation parameter, state or clip. Anything that takes one accepts
// the name itself: animator.SetTrigger("Attack"). The empty name is 0.
struct NameId {
    std::int32_t value = 0;

    constexpr NameId() = default;
    constexpr NameId(std::int32_t id) : value(id) {}
    constexpr NameId(std::string_view name) : value(Hash(name)) {}
    constexpr NameId(const char* name) : value(Hash(name)) {}
    NameId(const std::string& name) : value(Hash(name)) {}

    constexpr bool operator==(const NameId&) const = default;

private:
    static constexpr std::int32_t Hash(std::string_view name) {
        std::uint32_t hash = 2166136261u;
        for (const char c : name) hash = (hash ^ static_cast<std::uint8_t>(c)) * 16777619u;
        return name.empty() ? 0 : static_cast<std::int32_t>(hash);
    }
};

}  // namespace engine
