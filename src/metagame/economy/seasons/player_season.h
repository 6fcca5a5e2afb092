#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "metagame/economy/rewards/reward.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class LaneReward;
class PlayerSeason;
}  // namespace protos

namespace metagame {

struct StoreProductCreationData;

// What one step of a season gives, or sells.
struct RewardLane {
    explicit RewardLane(const protos::LaneReward& message);

    bool HasProduct() const { return NewProduct != nullptr; }
    bool HasCreatedProduct() const { return !ProductId.empty(); }

    std::string Progress;  // the step's score in digits; "default" for all steps that have no entry
    std::vector<Reward> Rewards;
    std::string ProductId;                                       // empty until the server has made the product
    std::shared_ptr<const StoreProductCreationData> NewProduct;  // the product that it will make
};

// The free or the premium rewards of a season, found by the score of a step. Steps without an entry have the default
// ones.
class SeasonLane {
public:
    SeasonLane() = default;
    // Throws std::invalid_argument for an entry whose progress is no score.
    explicit SeasonLane(const google::protobuf::RepeatedPtrField<protos::LaneReward>& entries);

    const std::vector<RewardLane>& Entries() const { return entries_; }
    const std::vector<Reward>& GetRewards(std::uint32_t score) const;
    // Null when there is neither an entry for the score nor a default one.
    const RewardLane* GetEntry(std::uint32_t score) const;
    // False when there is no such entry.
    bool SetProductId(std::int64_t index, const std::string& productId);

private:
    struct Step {
        std::size_t FirstEntry = 0;
        std::vector<Reward> Rewards;  // of all its entries
    };
    void Add(std::optional<Step>& step, std::size_t entry);

    std::vector<RewardLane> entries_;
    std::unordered_map<std::uint32_t, std::optional<Step>> steps_;
    std::optional<Step> default_;
};

struct RewardsLane {
    const std::vector<Reward>& GetFreeLaneRewards(std::uint32_t score) const { return FreeLane.GetRewards(score); }
    const std::vector<Reward>& GetPremiumLaneRewards(std::uint32_t score) const {
        return PremiumLane.GetRewards(score);
    }
    const RewardLane* GetPremiumRewardLane(std::uint32_t score) const { return PremiumLane.GetEntry(score); }

    SeasonLane FreeLane;
    SeasonLane PremiumLane;
};

struct PlayerSeasonConfig {
    // The score of a step, where steps are evenly spaced.
    std::uint32_t GetRewardsScore(std::int64_t index) const {
        return static_cast<std::uint32_t>(RewardsFirstScore + index * RewardsScoreStep);
    }
    bool IsImprovedReward(std::int64_t index) const;
    // The lanes that hold for a step.
    const RewardsLane& GetLanes(std::int64_t index) const {
        return IsImprovedReward(index) ? Rewards.ImprovedRewards : Rewards.BasicRewards;
    }

    std::int32_t RewardsAmount = 0;  // number of steps
    std::int32_t RewardsFirstScore = 0;
    std::int32_t RewardsScoreStep = 0;  // 0 and less: each free entry says the score of its own step
    std::int32_t ImprovedRewardsFrequency = -1;
    std::string LinkedCurrencyType;  // what is earned of it counts as score too
    struct {
        RewardsLane BasicRewards;
        RewardsLane ImprovedRewards;
    } Rewards;
};

// How far the player is on a track of rewards that runs for a limited time.
struct PlayerSeason {
    PlayerSeason() = default;
    explicit PlayerSeason(const protos::PlayerSeason& message);

    bool IsAvailable(std::int64_t now) const { return StartsAt <= now && now <= EndsAt; }
    // The last step that the player may reach.
    std::int64_t GetRewardMaxIndex(std::int32_t vipLevel) const;
    // The step that the score has reached; below 0 when none is.
    std::int64_t ReachedIndex(std::int32_t vipLevel) const;
    // The same as screens ask for it. Nothing when none is reached; with evenly spaced steps, also when there is
    // nothing new.
    std::optional<std::int64_t> TryGetCurrentScoreIndex(std::int32_t vipLevel) const;
    std::int64_t GetCurrentScoreIndex(std::int32_t vipLevel) const;
    bool HasPrizeToCollect(std::int32_t vipLevel) const { return IsUncollected(ReachedIndex(vipLevel)); }
    // The score at which a step is reached. Throws std::invalid_argument where none is said.
    std::uint32_t CalculateProgress(std::int64_t index) const;
    bool HasCollectedAllNonPremiumRewards() const {
        return CollectedRewardsIndex >= Config.RewardsAmount - std::int64_t{1};
    }
    bool HasPremiumRewards() const;

    // Gives what is reached and not collected, and counts it as collected.
    std::vector<Reward> CollectRewards(std::int32_t vipLevel);
    // The premium rewards of the steps from `start` up to, without, `end`.
    std::vector<Reward> GetPremiumRewards(std::int64_t start, std::int64_t end) const;
    // Scores stop at the highest number instead of beginning anew.
    void AddScore(std::int64_t amount);

    std::string Kind;
    std::uint32_t Score = 0;
    std::uint32_t CollectedRewardsIndex = 0;  // the next free step to collect
    std::uint32_t CollectedPremiumRewardsIndex = 0;
    bool Premium = false;  // the premium lane is unlocked
    PlayerSeasonConfig Config;
    std::int64_t StartsAt = 0;
    std::int64_t EndsAt = 0;

private:
    bool IsProgressMode() const { return Config.RewardsScoreStep <= 0; }
    bool IsUncollected(std::int64_t index) const {
        return index >= CollectedRewardsIndex || (Premium && index >= CollectedPremiumRewardsIndex);
    }
    // Nothing for a step that says no score of its own.
    std::optional<std::uint32_t> FindProgress(std::int64_t index) const;
};

}  // namespace metagame
