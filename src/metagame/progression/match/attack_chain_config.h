/*
 * Keeps the heroes' attack sequences by id, each a list of blocks in order, as read from JSON.
 */
#pragma once

#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "battle/simulation/match/hero_attack_block_model.h"

namespace base {
class JsonValue;
}

namespace metagame {

// The sequences in which heroes attack.
struct AttackChainConfig {
    // Throws std::out_of_range.
    const std::vector<battle::HeroAttackBlockModel>& GetAttackBlockData(const std::string& id) const {
        return Chains.At(id);
    }

    base::OrderedMap<std::string, std::vector<battle::HeroAttackBlockModel>> Chains;
};
// Gives blocks that come without Effects an empty list, so code that builds chains in another way
// must set Effects itself.
void FillValue(base::JsonValue json, AttackChainConfig& config);

}  // namespace metagame
