/*
 * Builds the title of a time consumable from a localized text that takes its hours.
 */
#include "metagame/economy/time_consumables/time_consumable.h"

#include "foundation/localization/localization_extensions.h"

namespace metagame {

std::string TimeConsumable::GetLocalizedTitle() const {
    return foundation::Localize("timeconsumable_title", Hours());
}

}  // namespace metagame
