/*
 * Translates between event names and ids by searching a table built from events.inc, the same list
 * that gives the header its constants.
 */
#include "foundation/audio/events.h"

#include <algorithm>

namespace foundation::EVENTS {
namespace {

struct Entry {
    std::string_view name;
    std::uint32_t id;
};
constexpr Entry Events[] = {
#define HC_AUDIO_EVENT(name, id) {#name, id},
#include "foundation/audio/events.inc"
#undef HC_AUDIO_EVENT
};

}  // namespace

std::uint32_t FromName(std::string_view name) {
    // Only the exact spelling matches, capitals included; what is not found gives 0.
    const auto found = std::ranges::find(Events, name, &Entry::name);
    return found == std::end(Events) ? 0 : found->id;
}

std::string_view NameOf(std::uint32_t id) {
    const auto found = std::ranges::find(Events, id, &Entry::id);
    return found == std::end(Events) ? std::string_view() : found->name;
}

}  // namespace foundation::EVENTS
