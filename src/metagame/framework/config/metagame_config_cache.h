#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {
class ConfigurationStore;
}

namespace metagame {

#define HC_CONFIG(name, accessor, Class) struct Class;
#include "metagame/framework/config/configurations.inc"

// Makes and fills a configuration for those who don't need to know its class (see configuration.h).
template <class T>
struct Configuration {
    static std::shared_ptr<T> Make();
    static void Fill(T& configuration, std::string_view json);
};

// A configuration that is missing or can't be read. Its stored copy is gone, so that the next log-in fetches it anew.
class ConfigurationError : public std::runtime_error {
public:
    ConfigurationError(std::string_view name, std::string_view reason);
};

// The game's rules as the server tells them. Every configuration is there from the start, though empty; the objects
// stay the same, and each log-in fills them anew.
class MetagameConfigCache {
public:
    explicit MetagameConfigCache(const foundation::ConfigurationStore& store);

    // The names under which the server knows the configurations.
    static const std::vector<std::string>& Names();

    // Fills them from what is stored. Throws ConfigurationError.
    void UpdateCache(std::int32_t serverNumber);

#define HC_CONFIG(name, accessor, Class) \
    metagame::Class& accessor() const {  \
        return *accessor##_;             \
    }
#include "metagame/framework/config/configurations.inc"

private:
    void UpdateMonthlyCardConfig(std::int32_t serverNumber);

    const foundation::ConfigurationStore& store_;

#define HC_CONFIG(name, accessor, Class) std::shared_ptr<metagame::Class> accessor##_;
#include "metagame/framework/config/configurations.inc"
};

}  // namespace metagame
