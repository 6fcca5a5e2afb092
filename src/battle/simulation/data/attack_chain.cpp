/*
 * Finds a step's block through its id and gives null when either the step or the id is out of
 * range.
 */
#include "battle/simulation/data/attack_chain.h"

namespace battle {

const AttackBlockData* AttackChain::GetData(int step) const {
    if (step < 0 || step >= Count()) return nullptr;
    const int id = blockIds_[static_cast<std::size_t>(step)];
    if (id < 0 || static_cast<std::size_t>(id) >= blocks_->size()) return nullptr;
    return &(*blocks_)[static_cast<std::size_t>(id)];
}

}  // namespace battle
