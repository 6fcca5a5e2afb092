#pragma once

#include "base/json_fill.h"
#include "metagame/framework/config/metagame_config_cache.h"

// For the source file of a configuration, which ends with
//     template struct metagame::Configuration<metagame::MetagameGearConfig>;
namespace metagame {

template <class T>
std::shared_ptr<T> Configuration<T>::Make() {
    return std::make_shared<T>();
}

template <class T>
void Configuration<T>::Fill(T& configuration, std::string_view json) {
    base::FillFromJson(configuration, json);
}

// Each is compiled where its class is whole, and nowhere else.
#define HC_CONFIG(name, accessor, Class) extern template struct Configuration<Class>;
#include "metagame/framework/config/configurations.inc"

}  // namespace metagame
