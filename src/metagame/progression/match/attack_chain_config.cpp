#include "metagame/progression/match/attack_chain_config.h"

#include "metagame/framework/config/configuration.h"

namespace metagame {

void FillValue(base::JsonValue json, AttackChainConfig& config) {
    base::FillValue(json, config.Chains);
    // Battles want the list, though most blocks have no effects.
    for (auto& [id, blocks] : config.Chains) {
        for (battle::HeroAttackBlockModel& block : blocks) {
            if (!block.Effects) block.Effects.emplace();
        }
    }
}

}  // namespace metagame

template struct metagame::Configuration<metagame::AttackChainConfig>;
