#pragma once

#include <cstddef>
#include <memory>
#include <span>
#include <vector>

#include "battle/simulation/data/attack_block_data.h"

namespace battle {

/// The steps of an auto attack or an ultimate: each names one of the hero's blocks by its index.
class AttackChain {
public:
    /// Far above every real attack.
    static constexpr std::size_t MaxSteps = 100;

    AttackChain(std::vector<int> blockIds, std::shared_ptr<const std::vector<AttackBlockData>> blocks)
        : blockIds_(std::move(blockIds)), blocks_(std::move(blocks)) {}

    /// The number of steps, not of blocks.
    int Count() const { return static_cast<int>(blockIds_.size()); }
    /// The block of a step, or nothing: ids can be changed during a battle, and one may name no block.
    const AttackBlockData* GetData(int step) const;
    std::span<const AttackBlockData> Blocks() const { return *blocks_; }

    std::vector<int>& GetBlockIds() { return blockIds_; }
    const std::vector<int>& GetBlockIds() const { return blockIds_; }
    void SetBlockIds(std::vector<int> ids) { blockIds_ = std::move(ids); }

private:
    std::vector<int> blockIds_;
    std::shared_ptr<const std::vector<AttackBlockData>> blocks_;
};

}  // namespace battle
