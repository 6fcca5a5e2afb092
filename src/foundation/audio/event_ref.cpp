/*
 * Turns the event name in a view file into its id, refusing unknown names.
 */
#include "foundation/audio/event_ref.h"

#include <string>

#include "engine/views/value.h"
#include "foundation/audio/events.h"

namespace foundation {

void Parse(std::string_view text, EventRef& value) {
    value.Value = EVENTS::FromName(text);
    // Empty text is allowed and means no event.
    if (value.Value == 0 && !text.empty())
        throw engine::ValueError("There is no audio event '" + std::string(text) + "'");
}

}  // namespace foundation
