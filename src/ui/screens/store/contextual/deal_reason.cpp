/*
 * Turns the reason kept with an offer into a key and one parameter, from which the header and
 * description texts are then localized.
 */
#include "ui/screens/store/contextual/deal_reason.h"

#include <algorithm>

#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace ui {

DealReason DealReason::Of(const std::string& reason, std::int64_t reasonData,
                          const metagame::MetagameProvider& provider) {
    // Goes back from the next floor or stage to the one just won: 8 gives 7. Data of 0 or 1 stays
    // at 1.
    const auto won = static_cast<std::int32_t>(std::max<std::int64_t>(reasonData - 1, 1));
    if (reason == "tower") return {reason, std::to_string(won)};
    if (reason == "stage") {
        const auto* stage = provider.ConfigCache().StagesConfig().GetStageConfig(battle::MatchType::Campaign, won);
        return {reason, stage ? stage->StageCode() : std::to_string(won)};
    }
    // All reasons that begin with weekly_points share one pair of texts. The data goes in as it
    // is, not less one.
    return {reason.starts_with("weekly_points") ? "weekly_points" : reason, std::to_string(reasonData)};
}

std::string DealReason::Header() const {
    return foundation::Localize("deal_extra_" + Key + "_header", Parameter);
}

std::string DealReason::Description() const {
    return foundation::Localize("deal_extra_" + Key + "_description", Parameter);
}

}  // namespace ui
