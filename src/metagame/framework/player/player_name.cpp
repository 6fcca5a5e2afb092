/*
 * Puts the localized default in place of an empty name and returns others unchanged.
 */
#include "metagame/framework/player/player_name.h"

#include "foundation/localization/localization_extensions.h"

namespace metagame {

std::string NameOrDefault(const std::string& name) {
    return name.empty() ? foundation::Localize("default_name") : name;
}

}  // namespace metagame
