#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/json_fill.h"
#include "server/configurations.h"
#include "server/route_context.h"

namespace server {

// What only the server knows, from content/server/<name>.json; empty when there is no such file. Include this in source
// files only.
template <class T>
const T& OwnConfig(const RouteContext& context, std::string_view name) {
    return context.OwnConfigs().As<T>(name, [](const std::string& json) {
        const auto config = std::make_shared<T>();
        base::FillFromJson(*config, json);
        return config;
    });
}

}  // namespace server
