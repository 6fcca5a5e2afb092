/*
 * Keeps the player's record from the log-in and changes it on the spot when the player does
 * something, telling observers after most changes. A log-in replaces the whole record, while
 * celebrations that wait are held beside it and survive. Names and badges are passed on to the
 * server cache too, and the stages of faction towers are kept by their own cache. A win goes
 * through OptAdvanceStage(), which moves the stage, records a last stage as an accomplishment and,
 * in the campaign, sets off what depends on chapters.
 */
#include "metagame/framework/player/metagame_player_cache.h"

#include <algorithm>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/player_run.h"
#include "metagame/economy/premium/metagame_premium_cache.h"
#include "metagame/economy/store/metagame_advancement_rewards_config.h"
#include "metagame/economy/vip/metagame_vip_config.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/config/metagame_player_level_config.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_server_cache.h"
#include "metagame/framework/player/player_name.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/stages/final_stage.h"
#include "metagame/progression/stages/metagame_stages_config.h"
#include "metagame/progression/stages/next_stage.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "protocol/authenticate_payload.pb.h"
#include "protocol/set_auto_retire.pb.h"
#include "protocol/simple_summon.pb.h"

namespace metagame {

using battle::MatchType;

namespace {

// A missing key counts as 0 and isn't added to the map, as operator[] would do.
template <class Map, class Key>
typename Map::mapped_type CountOf(const Map& counts, const Key& key) {
    const auto count = counts.find(key);
    return count == counts.end() ? 0 : count->second;
}

}  // namespace

// The record has to be replaced before the levels are compared, because Exp() and VipLevel() read
// from it. Observers come last and find the local marks already under this account's prefix.
void MetagamePlayerCache::OnLogin(const LoginData& login) {
    account_ = login.Account;
    createdAt_ = login.Payload.createdat();
    Provider().LocalPersistence().SetPrefix(login.Account.Id);
    player_ = Player::FromProto(login.Payload.dataplayer());
    // Levels that the server refused are no longer celebrated.
    if (Provider().ConfigCache().PlayerLevelConfig().GetLevel(Exp()) <= levelUp_.PreviousLevel) levelUp_ = {};
    // With a previous level of 3, a level of 3 from the server drops the celebration and a level
    // of 4 keeps it.
    if (VipLevel() <= vipLevelUp_.PreviousLevel) vipLevelUp_ = {};
    NotifyObservers();
}

// Falls back to the account's own id while no logged server is known; before the first log-in that
// is empty.
std::string MetagamePlayerCache::MainPlayerId() const {
    const std::string id = PublicId();
    const protos::Server* server = Provider().ServerCache().LoggedServer();
    return server ? server->mainplayerid() : id;
}

std::string MetagamePlayerCache::Name() const {
    return NameOrDefault(player_.Username);
}

void MetagamePlayerCache::SetName(const std::string& name) {
    // An unchanged name ends here, without a notification.
    if (IsServerNameSet() && player_.Username == name) return;
    player_.Username = name;
    Provider().ServerCache().UpdateCurrentName(name);
    NotifyObservers();
}

// A mask of 0 means that no badge was chosen. FromMask(0) would give -1 for each part, so the
// default with ids 0 is returned instead.
ClubBadgeInfo MetagamePlayerCache::ClubBadgeInfo() const {
    return IsServerClubBadgeSet() ? metagame::ClubBadgeInfo::FromMask(player_.ClubBadgeMask)
                                  : metagame::ClubBadgeInfo();
}

// A badge whose parts are all -1 packs to 0 and so counts as not set.
void MetagamePlayerCache::SetClubBadgeInfo(const metagame::ClubBadgeInfo& info) {
    player_.ClubBadgeMask = info.ToMask();
    Provider().ServerCache().UpdateCurrentClubBadgeMask(player_.ClubBadgeMask);
    NotifyObservers();
}

// Sets off no celebration; that is left to TriggerLevelUp().
void MetagamePlayerCache::AddExp(std::int64_t amount) {
    player_.Exp += amount;
    NotifyObservers();
}

void MetagamePlayerCache::AddVIPExp(std::int64_t amount) {
    player_.VIPExp += amount;
    NotifyObservers();
}

// Worked out from the experience at each call, so there is no stored level to keep in step with
// AddVIPExp().
std::int32_t MetagamePlayerCache::VipLevel() const {
    return Provider().ConfigCache().VIPConfig().GetVIPLevel(player_.VIPExp);
}

std::int32_t MetagamePlayerCache::GetStageId(MatchType matchType) const {
    switch (matchType) {
        case MatchType::Campaign:
            return player_.CampaignStageId;
        case MatchType::WorldTower:
            return player_.WorldTowerStageId;
        case MatchType::Shooter:
            return player_.ShooterStageId;
        default:
            // With -1 the comparison in IsStageWon() fails for every id from 0 up.
            return battle::IsFactionTower(matchType) ? Provider().FactionTowerCache().GetStageId(matchType) : -1;
    }
}

void MetagamePlayerCache::SetStageId(MatchType matchType, std::int32_t stageId, bool notify) {
    switch (matchType) {
        case MatchType::Campaign:
            player_.CampaignStageId = stageId;
            break;
        case MatchType::WorldTower:
            player_.WorldTowerStageId = stageId;
            break;
        case MatchType::Shooter:
            player_.ShooterStageId = stageId;
            break;
        default:
            // Other modes have no stage to set, and the id is dropped.
            if (battle::IsFactionTower(matchType)) Provider().FactionTowerCache().SetStageId(matchType, stageId);
            break;
    }
    // OptAdvanceStage() passes false, so that this cache's observers aren't told of the new stage
    // before the pending chapter is settled too.
    if (notify) NotifyObservers();
}

std::int32_t MetagamePlayerCache::ForestRunStageId() const {
    return ShooterProgress::GetForestStageId(player_.ShooterStageId);
}

// The stage to play next never moves past the last one, so the comparison can't show that the last
// was won. If 40 is next, 39 is won by comparison, while 40 needs its accomplishment.
bool MetagamePlayerCache::IsStageWon(MatchType matchType, std::int32_t stageId) const {
    return stageId < GetStageId(matchType) || Provider().AccomplishmentCache().CachedAccomplishments().contains(
                                                  GetFinalStageAccomplishment(matchType, stageId));
}

void MetagamePlayerCache::OptAdvanceStage(MatchType matchType) {
    const MetagameStagesConfig& stages = Provider().ConfigCache().StagesConfig();
    // Both lookups have to come before SetStageId(), which changes what GetStageId() returns.
    const auto* completed = stages.GetStageConfig(matchType, GetStageId(matchType));
    const auto next = GetNextStage(stages, matchType, GetStageId(matchType));
    if (next) {
        SetStageId(matchType, next->Id, false);
    } else if (completed && !IsStageWon(matchType, completed->Id)) {
        // There is no next stage to show this win. Once the accomplishment is cached, IsStageWon()
        // keeps a repeated win from adding another.
        Provider().AccomplishmentCache().OptIncrementAccomplishment(
            GetFinalStageAccomplishment(matchType, completed->Id));
    }
    if (matchType == MatchType::Campaign && completed) {
        // Until OptAdvanceChapter() the new stage is held back for features: if 21 begins a
        // chapter, CampaignStageIdConsideringPendingChapter() still gives 20.
        player_.PendingChapter = next && next->BeginsChapter;
        if (player_.PendingChapter) CompleteChapter(completed->Chapter);
        const auto* shooter = Provider().ShooterCache().TryGetNextStageRequirement(completed->Id);
        // True only for the win that moves just past the required stage. With a requirement of 30,
        // going on to 31 makes the forest run unseen again, and later wins leave the mark alone.
        if (next && shooter && next->Id == shooter->CampaignStageId + 1) {
            Provider().LocalPersistence().SetForestRunSeen(false);
        }
        TriggerCompleteCampaignStage(completed->Id);
    }
    NotifyObservers();
}

void MetagamePlayerCache::CompleteChapter(std::int32_t chapter) {
    constexpr std::string_view offer = "advancement_rewards";
    // The quest step counts for every completed chapter, whether or not the offer has a reward for
    // it.
    Provider().QuestCache().OptNotifyStep("complete_chapter", 1);
    const auto& rewards = Provider().ConfigCache().AdvancementRewardsConfig().Rewards;
    const bool isPaidFor = std::ranges::any_of(rewards, [&](const auto& reward) { return reward.Chapter == chapter; });
    // One more reason to buy the offer: it calls for attention again.
    if (isPaidFor && Provider().PremiumCache().GetPremiumAmount(offer) <= 0) {
        Provider().LocalPersistence().SetOfferTabSeen(offer, false);
    }
}

// The stage itself doesn't move; only the holding back of its chapter ends.
void MetagamePlayerCache::OptAdvanceChapter() {
    player_.PendingChapter = false;
    NotifyObservers();
}

std::int32_t MetagamePlayerCache::GetNumberOfTriesPerMatchType(MatchType matchType) const {
    return CountOf(player_.NumberOfTriesPerMatchType, matchType);
}

void MetagamePlayerCache::IncrementNumberOfTriesPerMatchType(MatchType matchType) {
    // A mode without an entry starts at 0, so its first call gives 1.
    ++player_.NumberOfTriesPerMatchType[matchType];
    NotifyObservers();
}

void MetagamePlayerCache::ClearNumberOfTriesPerMatchType(MatchType matchType) {
    const auto tries = player_.NumberOfTriesPerMatchType.find(matchType);
    // The exchange sets the count to 0 and returns the old one, so observers are told only if
    // there was something to clear.
    if (tries == player_.NumberOfTriesPerMatchType.end() || std::exchange(tries->second, 0) == 0) return;
    NotifyObservers();
}

std::int64_t MetagamePlayerCache::GetSummonCountForType(std::string_view type) const {
    return CountOf(player_.SummonCountByType, type);
}

std::int64_t MetagamePlayerCache::GetTenSummonCountForType(std::string_view type) const {
    return CountOf(player_.TenSummonCountByType, type);
}

// Doesn't notify, and neither does IncrementTenSummonCountForType(): the caller does so once its
// changes are complete, as OptSimpleSummon() does.
void MetagamePlayerCache::InternalIncrementSummonCountForType(const std::string& type, std::int64_t amount) {
    player_.SummonCountByType[type] += amount;
}

void MetagamePlayerCache::IncrementTenSummonCountForType(const std::string& type, std::int64_t amount) {
    player_.TenSummonCountByType[type] += amount;
}

void MetagamePlayerCache::OptSimpleSummon(const protos::SimpleSummonArgs& args) {
    const std::string& type = args.summontype();
    const std::int32_t amount = args.summonamount();
    // Only whether there ever was one matters.
    if (type == "basic" && amount == 10 && GetTenSummonCountForType(type) == 0) IncrementTenSummonCountForType(type, 1);
    // The single summons are counted in full each time: two basic summons of ten add 20 here, but
    // leave the count of tens at 1.
    InternalIncrementSummonCountForType(type, amount);
    NotifyObservers();
}

void MetagamePlayerCache::OptSetAutoRetire(const protos::SetAutoRetireArgs& args) {
    player_.AutoRetire = args.autoretire();
    // Marked at every call, even if the setting stays the same.
    Provider().ThisRun().HasToggledAutoRetire = true;
    NotifyObservers();
}

void MetagamePlayerCache::OptUpdateOnboardingStep(std::uint64_t steps, bool notify) {
    // Steps are bits, and this only adds them: 5 with 2 gives 7, and repeating a step changes
    // nothing.
    player_.OnboardingStep |= steps;
    if (notify) NotifyObservers();
}

void MetagamePlayerCache::TriggerLevelUp(std::int32_t previousLevel, std::int64_t rewardReceived) {
    // Levels that come in quick succession are celebrated together.
    if (!levelUp_.HasLeveledUp) levelUp_ = {true, previousLevel};
    // Going from 4 to 5 for 100 and from 5 to 6 for 150 leaves a previous level of 4 and a reward
    // of 250.
    levelUp_.RewardReceived += rewardReceived;
    NotifyObservers();
}

// A later call replaces the one that waits, unlike in TriggerLevelUp(), and the reward stays 0.
void MetagamePlayerCache::TriggerVIPLevelUp(std::int32_t previousLevel) {
    vipLevelUp_ = {true, previousLevel};
    NotifyObservers();
}

void MetagamePlayerCache::TriggerCompleteCampaignStage(std::int32_t stageId) {
    completeCampaignStage_ = {true, stageId};
    NotifyObservers();
}

// Only the stored account changes. PublicId() goes on giving the current one until the next
// OnLogin().
void MetagamePlayerCache::ReplaceAuthToken(const std::string& playerId, const std::string& accessToken) const {
    Provider().Accounts().Write({playerId, accessToken});
}

}  // namespace metagame
