#pragma once

#include <array>
#include <string>
#include <string_view>

#include "analytics/catalogue/written.h"

namespace analytics {

// A parameter of an event. Parameters take the arguments one after the other; `argument` names another.
struct Key {
    const char* name;
    int argument;
    constexpr Key(const char* keyName, int argumentIndex = -1) : name(keyName), argument(argumentIndex) {}
};

void SendReport(const char* event, const Key* keys, std::size_t keyCount, std::string* written);

// An event that is sent by calling it: Report<Text, Number> LevelUp{"LevelUp", {"HeroKey", "Level"}} is sent with
// LevelUp("archer", 5).
template <class... Arguments>
struct Report {
    const char* event;
    std::array<Key, sizeof...(Arguments)> keys;

    constexpr Report(const char* name, std::array<Key, sizeof...(Arguments)> parameters)
        : event(name), keys(parameters) {}

    void operator()(Arguments... arguments) const {
        std::string written[] = {std::move(arguments.written)...};
        SendReport(event, keys.data(), keys.size(), written);
    }
};

template <>
struct Report<> {
    const char* event;
    constexpr Report(const char* name) : event(name) {}
    void operator()() const { SendReport(event, nullptr, 0, nullptr); }
};

}  // namespace analytics
