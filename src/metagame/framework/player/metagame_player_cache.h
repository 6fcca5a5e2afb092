#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "analytics/catalogue/player_data_provider.h"
#include "foundation/storage/account_store.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/framework/player/club_badge_info.h"
#include "metagame/framework/player/player.h"

namespace protos {
class SetAutoRetireArgs;
class SimpleSummonArgs;
}  // namespace protos

namespace metagame {

// A level that was reached and not celebrated yet.
struct PlayerLevelUpInfo {
    bool HasLeveledUp = false;
    std::int32_t PreviousLevel = 0;
    std::int64_t RewardReceived = 0;  // the rest had no room
    bool operator==(const PlayerLevelUpInfo&) const = default;
};

// A campaign stage that was won and not celebrated yet.
struct PlayerCompleteCampaignStageInfo {
    bool HasCompletedCampaignStage = false;
    std::int32_t CampaignStageId = 0;
    bool operator==(const PlayerCompleteCampaignStageInfo&) const = default;
};

// The player's own progress. Before the first log-in everything is empty.
class MetagamePlayerCache final : public MetagameCache, public analytics::IPlayerDataProvider {
public:
    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;

    bool IsAuthenticated() const { return account_.has_value(); }
    // The account's id.
    std::string PublicId() const override { return account_ ? account_->Id : std::string(); }
    // The id of the player's first account, which the others on further servers belong to.
    std::string MainPlayerId() const;
    std::int64_t CreatedAt() const { return createdAt_; }  // seconds since 1970

    std::string Name() const;
    bool IsServerNameSet() const { return !player_.Username.empty(); }
    void SetName(const std::string& name);

    std::uint64_t ClubBadgeMask() const { return player_.ClubBadgeMask; }
    bool IsServerClubBadgeSet() const { return player_.ClubBadgeMask != 0; }
    // The first parts of each kind until the player has chosen a badge.
    metagame::ClubBadgeInfo ClubBadgeInfo() const;
    void SetClubBadgeInfo(const metagame::ClubBadgeInfo& info);

    std::int64_t Exp() const { return player_.Exp; }
    void AddExp(std::int64_t amount);
    std::int64_t VIPExp() const { return player_.VIPExp; }
    void AddVIPExp(std::int64_t amount);
    std::int32_t VipLevel() const;
    std::int32_t ServerNumber() const { return player_.ServerNumber; }

    // The stage to play next in a mode; -1 for modes without stages.
    std::int32_t GetStageId(battle::MatchType matchType) const;
    void SetStageId(battle::MatchType matchType, std::int32_t stageId, bool notify = true);
    std::int32_t CampaignStageId() const { return player_.CampaignStageId; }
    std::int32_t WorldTowerStageId() const { return player_.WorldTowerStageId; }
    std::int32_t ShooterStageId() const { return player_.ShooterStageId; }
    std::int32_t ForestRunStageId() const;
    bool PendingChapter() const { return player_.PendingChapter; }
    // The stage by which features open: one still counts as not reached while its chapter waits to be entered.
    std::int32_t CampaignStageIdConsideringPendingChapter() const {
        return player_.CampaignStageId - (player_.PendingChapter ? 1 : 0);
    }
    bool HasShooter() const { return false; }
    bool HasPendingShooter() const { return false; }
    // It has paid its rewards.
    bool IsStageWon(battle::MatchType matchType, std::int32_t stageId) const;
    // After a win: on to the next stage, if there is one.
    void OptAdvanceStage(battle::MatchType matchType);
    void OptAdvanceChapter();

    // Battles lost in a mode since the last win.
    std::int32_t GetNumberOfTriesPerMatchType(battle::MatchType matchType) const;
    void IncrementNumberOfTriesPerMatchType(battle::MatchType matchType);
    void ClearNumberOfTriesPerMatchType(battle::MatchType matchType);

    std::int64_t GetSummonCountForType(std::string_view type) const;
    std::int64_t GetTenSummonCountForType(std::string_view type) const;
    void InternalIncrementSummonCountForType(const std::string& type, std::int64_t amount);
    void IncrementTenSummonCountForType(const std::string& type, std::int64_t amount);
    void OptSimpleSummon(const protos::SimpleSummonArgs& args);
    bool AutoRetire() const { return player_.AutoRetire; }
    void OptSetAutoRetire(const protos::SetAutoRetireArgs& args);
    std::int32_t TavernTokens() const { return player_.TavernTokens; }
    void SetTavernTokens(std::int32_t tokens) { player_.TavernTokens = tokens; }

    std::uint64_t OnboardingStep() const { return player_.OnboardingStep; }
    // Adds finished steps.
    void OptUpdateOnboardingStep(std::uint64_t steps, bool notify = true);

    // What waits to be celebrated. It outlives log-ins, and goes when the player has seen it.
    const PlayerLevelUpInfo& LevelUpInfo() const { return levelUp_; }
    const PlayerLevelUpInfo& VIPLevelUpInfo() const { return vipLevelUp_; }
    // The hub celebrates new levels as soon as it is in front.
    bool HasUnseenLevelUp() const { return levelUp_.HasLeveledUp || vipLevelUp_.HasLeveledUp; }
    const PlayerCompleteCampaignStageInfo& CompleteCampaignStageInfo() const { return completeCampaignStage_; }
    void TriggerLevelUp(std::int32_t previousLevel, std::int64_t rewardReceived);
    void TriggerVIPLevelUp(std::int32_t previousLevel);
    void TriggerCompleteCampaignStage(std::int32_t stageId);
    void MarkSeenLevelUp() { levelUp_ = {}; }
    void MarkSeenVIPLevelUp() { vipLevelUp_ = {}; }
    void MarkSeenCompleteCampaignStage() { completeCampaignStage_ = {}; }

    // The next log-in will be with another account.
    void ReplaceAuthToken(const std::string& playerId, const std::string& accessToken) const;

private:
    void CompleteChapter(std::int32_t chapter);

    std::optional<foundation::AccountRecord> account_;
    Player player_;
    std::int64_t createdAt_ = 0;
    PlayerLevelUpInfo levelUp_;
    PlayerLevelUpInfo vipLevelUp_;
    PlayerCompleteCampaignStageInfo completeCampaignStage_;
};

}  // namespace metagame
