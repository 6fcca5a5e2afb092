/*
 * Looks up by a flag's or test's name when a feature opens and which group a player is in.
 */
#include "metagame/framework/config/metagame_feature_flag_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

std::int32_t MetagameFeatureFlagConfig::GetEnabledStageId(FeatureFlag flag) const {
    const std::int32_t* stage = StageIds.Find(base::ToText(flag));
    return stage ? *stage : 512;
}

std::int32_t MetagameFeatureFlagConfig::GetABTestGroup(std::string_view playerId, AbTestFeature feature) const {
    const std::int32_t* group = ABTests.Find(base::ToText(feature));
    if (playerId.empty() || !group) return 0;
    // A listed group of 0 or more goes to everyone; below 0, an id starting with 7 gives group 1,
    // one starting with a gives 0.
    if (*group >= 0) return *group;
    // Ids are hexadecimal: the first digit is odd for half of them.
    return std::string_view("13579bdf").find(playerId.front()) != std::string_view::npos ? 1 : 0;
}

}  // namespace metagame

template struct metagame::Configuration<metagame::MetagameFeatureFlagConfig>;
