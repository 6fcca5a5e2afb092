#pragma once

#include "metagame/framework/config/metagame_config_cache.h"
#include "server/configurations.h"
#include "server/route_context.h"

namespace server {

// The name of the configuration that fills a class.
template <class T>
struct ConfigName;
#define HC_CONFIG(name, accessor, Class)                \
    template <>                                         \
    struct ConfigName<metagame::Class> {                \
        static constexpr std::string_view Value = name; \
    };
#include "metagame/framework/config/configurations.inc"

// A configuration as the class that the game has for it, empty when the content lacks it:
//     const auto& gear = Config<metagame::MetagameGearConfig>(context);
template <class T>
const T& Config(const RouteContext& context) {
    if (!context.Configs().FindPacked(ConfigName<T>::Value)) {
        static const std::shared_ptr<const T> none = metagame::Configuration<T>::Make();
        return *none;
    }
    return context.Configs().As<T>(ConfigName<T>::Value, [](const std::string& json) {
        const std::shared_ptr<T> configuration = metagame::Configuration<T>::Make();
        metagame::Configuration<T>::Fill(*configuration, json);
        return configuration;
    });
}

}  // namespace server
