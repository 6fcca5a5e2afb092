#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/progression/match/match_report.h"
#include "metagame/progression/stages/metagame_stages_config.h"

namespace protos {
class ReportMatchResponse;
}

namespace metagame {

// Tells the server of battles and takes over what they bring. Where the rules allow it, the player has it at once, and
// the server's verdict only puts right what differs.
class MetagameMatchClient final : public MetagameClient {
public:
    using StageConfig = MetagameStagesConfig::StageConfig;

    explicit MetagameMatchClient(MetagameProvider& provider);
    ~MetagameMatchClient() override;

    void SubscribeToRoutes() override;
    void OnLoggedIn() override;

    void StartMatch(battle::MatchType matchType, std::int32_t matchIndex, SuccessCallback success,
                    FailureCallback failure);
    engine::Task<Result<>> StartMatch(battle::MatchType matchType, std::int32_t matchIndex,
                                      engine::CancellationToken token = {});
    // Ends with the result to show; cancelled when the server has no verdict, or another one than the game, and the
    // game connects anew. `stage` may be null.
    engine::Task<Result<MatchResult>> ReportMatch(MatchReport report, const StageConfig* stage);

    // Whether the latest battle is one of that mode, and hasn't been reported: it is being fought, or was given up.
    bool IsUnreported(battle::MatchType matchType) const { return latest_ == matchType && !isReported_; }
    bool IsInBattle(battle::MatchType matchType) const { return IsUnreported(matchType) && !hasLeft_; }
    // The player is back in the menus.
    void LeaveBattle() { hasLeft_ = true; }
    // What to tell when the game has to begin anew in or after the latest battle. One that was reported counts as the
    // server has played it again; one against players is booked as lost when it begins.
    const char* GetRefusalText() const;

    // On to the next chapter of the campaign.
    void AdvanceChapter(FailureCallback failure);
    // Forgets the battles of a stage that was left before the last one.
    void DeleteAllMatchesScores(battle::MatchType matchType, SuccessCallback success, FailureCallback failure);

private:
    struct UnderWay;

    engine::Task<MatchResult> AwaitVerdict(MatchReport report, std::shared_ptr<const StageConfig> stage, double sentAt,
                                           std::optional<std::vector<Reward>> delivered,
                                           std::shared_ptr<UnderWay> underWay);
    void ProcessMatchResult(MatchResult& result, const StageConfig* stage, bool isOptimistic);
    std::vector<Reward> AdvanceMode(const MatchResult& result);
    void UpdateQuestsAfterWinMatch(battle::MatchType matchType, std::int32_t matchIndex);

    RewardApplier rewards_;
    std::vector<protos::ReportMatchResponse> verdicts_;  // in the order in which they came
    std::size_t knownVerdicts_ = 0;                      // the first ones: a log-in has brought what they tell
    std::int32_t reportsUnderWay_ = 0;
    std::int32_t logIns_ = 0;
    battle::MatchType latest_ = battle::MatchType::None;
    bool isReported_ = false;
    bool hasLeft_ = false;
    bool isCounted_ = false;  // the server has accepted the report
};

}  // namespace metagame
