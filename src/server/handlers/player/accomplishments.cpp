/*
 * Counts named accomplishments in the player's state, with one entry for each name. An entry
 * appears with the first count, so its mere presence answers HasAccomplished.
 */
#include "server/handlers/player/accomplishments.h"

#include <algorithm>

#include "server/route.h"

namespace server {

bool HasAccomplished(RouteContext& context, const std::string& name) {
    const auto& accomplishments = context.State().dataaccomplishment();
    return std::ranges::find(accomplishments, name, &protos::DataAccomplishment::type) != accomplishments.end();
}

void CountAccomplishment(RouteContext& context, const std::string& name) {
    auto& accomplishments = *context.State().mutable_dataaccomplishment();
    const auto known = std::ranges::find(accomplishments, name, &protos::DataAccomplishment::type);
    // A new entry starts at zero, so the first call leaves a count of 1 and the next makes it 2.
    protos::DataAccomplishment& entry = known == accomplishments.end() ? *accomplishments.Add() : *known;
    entry.set_type(name);
    entry.set_count(entry.count() + 1);
}

}  // namespace server
