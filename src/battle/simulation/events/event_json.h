#pragma once

#include <string>

namespace battle {

struct EventWrapper;
struct OnMatchEndEvent;

/// {"tick":11,"entity":4162,"event":"OnPreAttackEvent",…the record's fields by their names}. The entity is -1 for a
/// record that was published without one.
std::string ToJson(const EventWrapper& event);

/// {"OnMatchEndEvent":{…}}
std::string ToJson(const OnMatchEndEvent& result);

}  // namespace battle
