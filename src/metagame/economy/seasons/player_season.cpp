/*
 * Works out how far a player's score reaches along a season's reward steps and hands out what lies
 * between there and the collected counters. A season runs in one of two modes: with a positive
 * RewardsScoreStep the steps are evenly spaced, otherwise the free entries of the basic rewards
 * name their own scores. ReachedIndex turns the score into a step, FindProgress turns a step back
 * into a score, and the lanes are searched by that score. CollectRewards relies on both and moves
 * the counters on, so a second call at the same score gives nothing.
 */
#include "metagame/economy/seasons/player_season.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>
#include <string_view>

#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/economy/seasons/season_kinds.h"
#include "metagame/economy/store/store_product_creation_data.h"
#include "protocol/data_season.pb.h"

namespace metagame {

namespace {

constexpr std::string_view DefaultProgress = "default";

// The whole text has to be a number that fits 32 bits: "120" gives 120, while "12a", "-5",
// "4294967296" and an empty text give nothing.
std::optional<std::uint32_t> ToScore(std::string_view progress) {
    std::uint32_t score = 0;
    const char* end = progress.data() + progress.size();
    const auto [last, error] = std::from_chars(progress.data(), end, score);
    return error == std::errc() && last == end ? std::optional(score) : std::nullopt;
}

void Append(std::vector<Reward>& rewards, const std::vector<Reward>& more) {
    rewards.insert(rewards.end(), more.begin(), more.end());
}

}  // namespace

RewardLane::RewardLane(const protos::LaneReward& message)
    : Progress(message.progress()), Rewards(ToRewards(message.rewards())), ProductId(message.productid()) {
    // Without a new product in the message the pointer stays null, which is what HasProduct tests.
    if (message.has_newproduct()) NewProduct = std::make_shared<StoreProductCreationData>(message.newproduct());
}

SeasonLane::SeasonLane(const google::protobuf::RepeatedPtrField<protos::LaneReward>& entries) {
    for (const protos::LaneReward& message : entries) {
        // Dropped before it is stored, so such an entry takes up no index in Entries().
        if (message.progress().empty()) continue;
        entries_.emplace_back(message);
        if (message.progress() == DefaultProgress) {
            Add(default_, entries_.size() - 1);
        } else if (const auto score = ToScore(message.progress())) {
            // Entries may share a score. Two entries of "100" become one step that holds the
            // rewards of both and remembers the first as its entry.
            Add(steps_[*score], entries_.size() - 1);
        } else {
            throw std::invalid_argument("A season's progress is no score: " + message.progress());
        }
    }
}

// Reads the entry back from entries_, so it must be stored first. A step keeps an index and not a
// pointer, because entries_ can move its elements as it grows and the lane can be copied.
void SeasonLane::Add(std::optional<Step>& step, std::size_t entry) {
    if (!step) step = Step{entry, {}};
    Append(step->Rewards, entries_[entry].Rewards);
}

// An entry for the exact score wins over the default even if its own rewards are empty. The static
// empty list lets the method return a reference when there is neither.
const std::vector<Reward>& SeasonLane::GetRewards(std::uint32_t score) const {
    static const std::vector<Reward> none;
    const auto step = steps_.find(score);
    if (step != steps_.end()) return step->second->Rewards;
    return default_ ? default_->Rewards : none;
}

const RewardLane* SeasonLane::GetEntry(std::uint32_t score) const {
    const auto step = steps_.find(score);
    if (step != steps_.end()) return &entries_[step->second->FirstEntry];
    return default_ ? &entries_[default_->FirstEntry] : nullptr;
}

bool SeasonLane::SetProductId(std::int64_t index, const std::string& productId) {
    if (index < 0 || index >= std::ssize(entries_)) return false;
    entries_[static_cast<std::size_t>(index)].ProductId = productId;
    return true;
}

// With a frequency of 5 the improved steps are 0, 4, 9, 14 and so on. With 0 it is step 0 alone,
// and the test for 0 also keeps the remainder from dividing by zero. With -1 there are none.
bool PlayerSeasonConfig::IsImprovedReward(std::int64_t index) const {
    if (ImprovedRewardsFrequency == -1) return false;
    return index == 0 || (ImprovedRewardsFrequency != 0 && (index + 1) % ImprovedRewardsFrequency == 0);
}

PlayerSeason::PlayerSeason(const protos::PlayerSeason& message)
    : Kind(message.kind()),
      Score(message.score()),
      CollectedRewardsIndex(message.collectedrewardsindex()),
      CollectedPremiumRewardsIndex(message.collectedpremiumrewardsindex()),
      Premium(message.haspremium()),
      StartsAt(message.startsat()),
      EndsAt(message.endsat()) {
    const protos::PlayerSeasonConfig& config = message.config();
    Config.RewardsAmount = config.rewardsamount();
    Config.RewardsFirstScore = config.rewardsfirstscore();
    Config.RewardsScoreStep = config.rewardsscorestep();
    Config.ImprovedRewardsFrequency = config.improvedrewardsfrequency();
    Config.LinkedCurrencyType = config.linkedcurrencytype();
    const auto toLanes = [](const protos::RewardsLane& lanes) {
        return RewardsLane{SeasonLane(lanes.freelane()), SeasonLane(lanes.premiumlane())};
    };
    Config.Rewards = {toLanes(config.rewards().basicrewards()), toLanes(config.rewards().improvedrewards())};
}

// A hero growth bundle stops at step 3 below VIP level 5, whatever its number of steps. Otherwise
// 10 steps give 9, and 0 steps give -1, which means none.
std::int64_t PlayerSeason::GetRewardMaxIndex(std::int32_t vipLevel) const {
    return SeasonKinds::IsHeroGrowthBundlesKind(Kind) && vipLevel < 5 ? 3 : Config.RewardsAmount - std::int64_t{1};
}

std::int64_t PlayerSeason::ReachedIndex(std::int32_t vipLevel) const {
    if (!IsProgressMode()) {
        // Needed because integer division rounds towards zero. With a first score of 100 and a
        // step of 50, a score of 80 would give -20 / 50 = 0 and wrongly reach step 0. A score of
        // 230 gives 130 / 50 = 2.
        if (std::int64_t{Score} < Config.RewardsFirstScore) return -1;
        const std::int64_t steps = (std::int64_t{Score} - Config.RewardsFirstScore) / Config.RewardsScoreStep;
        return std::min(steps, GetRewardMaxIndex(vipLevel));
    }
    // Searches from the end, so the highest step within the score wins: with "0", "100" and "300",
    // a score of 250 gives 1. Entries without a score, such as "default", are passed over. The VIP
    // level has no effect in this mode.
    for (std::int64_t index = std::ssize(Config.Rewards.BasicRewards.FreeLane.Entries()); --index >= 0;) {
        const auto progress = FindProgress(index);
        if (progress && *progress <= Score) return index;
    }
    return -1;
}

std::optional<std::int64_t> PlayerSeason::TryGetCurrentScoreIndex(std::int32_t vipLevel) const {
    const std::int64_t index = ReachedIndex(vipLevel);
    // An index of -1 is never uncollected, since the unsigned 32-bit counters are compared as
    // signed 64-bit numbers.
    const bool reached = IsProgressMode() ? index >= 0 : IsUncollected(index);
    return reached ? std::optional(index) : std::nullopt;
}

std::int64_t PlayerSeason::GetCurrentScoreIndex(std::int32_t vipLevel) const {
    const std::int64_t index = ReachedIndex(vipLevel);
    // In progress mode a score below all steps shows as step 0, while evenly spaced steps still
    // give -1.
    return IsProgressMode() ? std::max<std::int64_t>(index, 0) : index;
}

std::optional<std::uint32_t> PlayerSeason::FindProgress(std::int64_t index) const {
    if (!IsProgressMode()) return Config.GetRewardsScore(index);
    const auto& entries = Config.Rewards.BasicRewards.FreeLane.Entries();
    return index >= 0 && index < std::ssize(entries) ? ToScore(entries[static_cast<std::size_t>(index)].Progress)
                                                     : std::nullopt;
}

std::uint32_t PlayerSeason::CalculateProgress(std::int64_t index) const {
    if (const auto progress = FindProgress(index)) return *progress;
    const auto& entries = Config.Rewards.BasicRewards.FreeLane.Entries();
    // The range is tested again because the index itself may be why no score was found, and then
    // the message has no entry to quote.
    const bool exists = index >= 0 && index < std::ssize(entries);
    throw std::invalid_argument("Cant parse season " + Kind + " progress '" +
                                (exists ? entries[static_cast<std::size_t>(index)].Progress : std::string()) +
                                " to uint to calculate progress'");
}

bool PlayerSeason::HasPremiumRewards() const {
    return !Config.Rewards.BasicRewards.PremiumLane.Entries().empty() ||
           !Config.Rewards.ImprovedRewards.PremiumLane.Entries().empty();
}

std::vector<Reward> PlayerSeason::CollectRewards(std::int32_t vipLevel) {
    const std::int64_t reached = ReachedIndex(vipLevel);
    std::vector<Reward> rewards;
    // `lane` picks free or premium within whichever set, basic or improved, holds for the step.
    // With 1 collected and step 3 reached, steps 1, 2 and 3 are given and the counter becomes 4.
    const auto collect = [&](std::uint32_t& collected, SeasonLane RewardsLane::*lane) {
        for (std::int64_t index = collected; index <= reached; ++index) {
            const auto progress = FindProgress(index);
            if (progress) Append(rewards, (Config.GetLanes(index).*lane).GetRewards(*progress));
        }
        // Steps without a score give nothing but are still counted. The maximum keeps the counter
        // from falling when the reached step lies before it, as with -1.
        collected = static_cast<std::uint32_t>(std::max<std::int64_t>(collected, reached + 1));
    };
    collect(CollectedRewardsIndex, &RewardsLane::FreeLane);
    // While the lane is locked its counter stays put, so collecting after the unlock also gives
    // the premium rewards of the steps passed before.
    if (Premium) collect(CollectedPremiumRewardsIndex, &RewardsLane::PremiumLane);
    // Tells those who watch rewards that the offer was taken.
    if (!rewards.empty() && SeasonKinds::IsPackOfferKind(Kind)) rewards.emplace_back(Categories::Season, Kind, 1);
    return rewards;
}

// Looks neither at the counters nor at Premium, so it can also show what a locked lane would give.
std::vector<Reward> PlayerSeason::GetPremiumRewards(std::int64_t start, std::int64_t end) const {
    std::vector<Reward> rewards;
    for (std::int64_t index = start; index < end; ++index) {
        const auto progress = FindProgress(index);
        if (progress) Append(rewards, Config.GetLanes(index).GetPremiumLaneRewards(*progress));
    }
    return rewards;
}

void PlayerSeason::AddScore(std::int64_t amount) {
    constexpr std::int64_t highest = std::numeric_limits<std::uint32_t>::max();
    // The amount is capped before the addition so that the 64-bit sum can't overflow. From a score
    // of 10, an amount of -30 ends at 0.
    Score = static_cast<std::uint32_t>(std::clamp<std::int64_t>(std::min(amount, highest) + Score, 0, highest));
}

}  // namespace metagame
