/*
 * Reports battles to the server and brings the player's local state in line with their outcome. A
 * report is answered twice: by the reply to the request, and by a verdict that arrives through a
 * subscription and waits in verdicts_ until AwaitVerdict picks it up. In the optimistic case
 * rewards and progress are applied right after the reply and the verdict later corrects the
 * rewards; otherwise nothing is applied until the verdict is there. A log-in in between changes
 * what is still to be done, which logIns_ and knownVerdicts_ keep track of. StartMatch has to come
 * first, as it resets the flags that describe the latest battle.
 */
#include "metagame/progression/match/metagame_match_client.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/progression/gauntlet/metagame_gauntlet_cache.h"
#include "metagame/progression/match/match_quests.h"
#include "metagame/progression/match/metagame_match_validator_config.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/progression/quests/quest_utils.h"
#include "metagame/progression/shooter/metagame_shooter_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/pvp/metagame_pvp_arena_cache.h"
#include "metagame/social/pvp/metagame_pvp_legends_cache.h"
#include "protocol/base.pb.h"
#include "protocol/report_match.pb.h"
#include "protocol/routes/match.h"
#include "protocol/start_match.pb.h"

namespace metagame {

using battle::MatchType;

namespace {

constexpr double LongestWait = 8;  // seconds for the server's verdict
// Freezing and unfreezing must name the same track, or the missions would stay frozen.
constexpr const char* MatchTrack = "match";

// Copies everything out and leaves the report whole, because AwaitVerdict still needs it after the
// request is made.
protos::ReportMatchArgs ToArgs(const MatchReport& report) {
    protos::ReportMatchArgs args;
    args.set_won(report.Score.Won);
    args.set_matchid(report.MatchId);
    args.set_matchtype(static_cast<std::int64_t>(report.MatchType));
    args.set_matchdata(report.MatchData);
    args.set_totaldamagehome(report.Score.TotalDamageHome);
    args.set_totaldamagevisitor(report.Score.TotalDamageVisitor);
    for (const std::string& input : report.Inputs) args.add_inputs(input);
    args.set_seed(report.Seed);
    args.set_enginehash(report.EngineHash);
    args.set_clientskipped(report.IsSkipped);
    args.set_matchindex(report.MatchIndex);
    args.set_waveindex(report.Score.WaveIndex);
    args.set_totaldamageonboss(report.Score.TotalDamageOnBoss);
    *args.mutable_buffinfos() = ToProtos(report.BuffInfos);
    args.set_heroescount(report.Score.HeroesCount);
    args.set_barrierhphome(report.BarrierHpHome);
    args.set_barrierhpvisitor(report.BarrierHpVisitor);
    args.set_finaltick(report.FinalTick);
    return args;
}

// It can be won again and again, but pays once: the server says whether it does.
bool IsFinalStage(const MetagameStagesConfig& stages, MatchType matchType, std::int32_t stageId) {
    // A stage is the last when no configuration exists for the next number: if the stages end at
    // 40, the search for 41 finds nothing. This relies on the stage numbers having no gaps.
    return (matchType == MatchType::Campaign || matchType == MatchType::WorldTower) &&
           !stages.GetStageConfig(matchType, stageId + 1);
}

// Of the first battle of a stage; nothing when the server told none.
MatchResult::MatchScore GetFirstScore(const MatchResult& result) {
    // The list may be empty or its first entry unset; either way the caller gets a default score
    // and needs no check of its own.
    const bool hasScore = !result.AllMatchesScores.empty() && result.AllMatchesScores.front();
    return hasScore ? *result.AllMatchesScores.front() : MatchResult::MatchScore();
}

}  // namespace

// Counts a report until its verdict is there.
struct MetagameMatchClient::UnderWay {
    // Held through a shared pointer by ReportMatch and AwaitVerdict, so the count falls when the
    // last of them lets go, also when a task ends early or throws. The client must outlive it.
    explicit UnderWay(MetagameMatchClient& owner) : Owner(owner) { ++Owner.reportsUnderWay_; }
    ~UnderWay() {
        // While another report is under way the verdicts stay, for one of them may be its own. The
        // last one out drops the leftovers, and knownVerdicts_ goes back to 0 with them because it
        // counts entries of that list.
        if (--Owner.reportsUnderWay_ > 0) return;
        Owner.verdicts_.clear();
        Owner.knownVerdicts_ = 0;
    }
    UnderWay(const UnderWay&) = delete;
    UnderWay& operator=(const UnderWay&) = delete;

    MetagameMatchClient& Owner;
};

MetagameMatchClient::MetagameMatchClient(MetagameProvider& provider) : MetagameClient(provider), rewards_(provider) {}
// Defined here, where the full type of the verdicts is known; the header merely declares it, and
// destroying the vector needs more than that.
MetagameMatchClient::~MetagameMatchClient() = default;

void MetagameMatchClient::SubscribeToRoutes() {
    Subscribe<routes::MatchResult>([this](const protos::ReportMatchResponse& verdict) {
        // One that nobody waits for comes too late for its battle.
        if (reportsUnderWay_ > 0) verdicts_.push_back(verdict);
    });
}

void MetagameMatchClient::OnLoggedIn() {
    // AwaitVerdict compares this number with the one it saw at its start, and so notices a log-in
    // while it waits.
    ++logIns_;
    // Whoever still waits for one of them wants to show it, but the club has its rewards already.
    knownVerdicts_ = verdicts_.size();
}

// Quest steps and tickets are booked before the server answers, and this method doesn't take them
// back on failure.
void MetagameMatchClient::StartMatch(MatchType matchType, std::int32_t matchIndex, SuccessCallback success,
                                     FailureCallback failure) {
    latest_ = matchType;
    // All three describe the latest battle and are reset together with latest_, so that nothing
    // from the battle before shows through.
    isReported_ = hasLeft_ = isCounted_ = false;
    protos::StartMatchArgs args;
    args.set_matchtype(static_cast<std::int64_t>(matchType));
    args.set_matchindex(matchIndex);
    // Taken before a ticket is spent below, so it stands for the balances without the cost of this
    // battle.
    args.set_currencyhash(Provider().CurrenciesCache().GetHash());
    const std::string_view step = MatchQuests::GetStartStep(matchType);
    if (!step.empty()) Provider().QuestCache().OptNotifyStep(step, 1);

    // Every battle of the arena costs a ticket; of the legends only the first of a row.
    if (matchType == MatchType::PvpLegends && matchIndex == 0 && !Provider().PvPLegendsCache().OptStartMatch()) {
        Provider().CurrenciesCache().SpendCurrency({Currencies::PvPLegendsTicket, 1}, "StartPvPLegendsMatch");
    }
    // Asked for an arena battle whatever its matchIndex. When OptStartMatch returns true, no
    // ticket is spent.
    if (matchType == MatchType::PvpArena && !Provider().PvPArenaCache().OptStartMatch()) {
        Provider().CurrenciesCache().SpendCurrency({Currencies::PvPArenaTicket, 1}, "StartPvPArenaMatch");
    }
    Request<routes::StartMatch>(args, std::move(success), std::move(failure));
}

engine::Task<Result<>> MetagameMatchClient::StartMatch(MatchType matchType, std::int32_t matchIndex,
                                                       engine::CancellationToken token) {
    // Wraps the form with callbacks into a task: either callback completes the source, success
    // with an empty result and failure with the server's code. The request is made at once, before
    // the token comes into play.
    const engine::CompletionSource<Result<>> source;
    StartMatch(
        matchType, matchIndex, Unguarded([source] { source.SetValue(Result<>()); }),
        Unguarded([source](const std::string& code) { source.SetValue(Result<>(Error(code, Error::Unexplained))); }));
    return engine::WithToken(source.Task(), std::move(token));
}

const char* MetagameMatchClient::GetRefusalText() const {
    // Comes before the check of the mode: an arena battle whose report was accepted counts as
    // replayed, and the same battle counts as lost until then.
    if (isCounted_) return "battle_counts_as_replayed";
    return latest_ == MatchType::PvpArena || latest_ == MatchType::PvpLegends ? "battle_counts_as_lost"
                                                                              : "battle_not_counted";
}

// A replay comes back at once with its own result, and nothing is sent. `stage` is copied before
// the first wait, so the caller's pointer needn't last longer than that.
engine::Task<Result<MatchResult>> MetagameMatchClient::ReportMatch(MatchReport report, const StageConfig* stage) {
    MatchResult result(report.MatchType, report.MatchIndex, report.Score, report.BuffInfos);
    if (battle::HasAny(report.MatchType, MatchType::Replay)) co_return result;

    // Configurations are filled anew while the report is under way, should the player have to log in.
    std::shared_ptr<const StageConfig> keptStage;
    if (stage) keptStage = std::make_shared<StageConfig>(*stage);
    // Rewards are given early only if the battle was really fought, the stage isn't the last of
    // its mode, the rules allow it and the stage consists of a single battle. With several
    // battles, one report can't settle the stage. Without a stage, the two conditions about it
    // don't stand in the way.
    const bool isOptimistic =
        !report.IsSkipped &&
        !(stage && IsFinalStage(Provider().ConfigCache().StagesConfig(), report.MatchType, stage->Id)) &&
        Provider().ConfigCache().MatchValidatorConfig().GetMatchTypeRules(report.MatchType).IsClientOptimistic &&
        (!keptStage || keptStage->GetNumberOfMatches() == 1);

    // The verdict may come before the answer.
    const auto underWay = std::make_shared<UnderWay>(*this);
    auto request = RequestTask<routes::ReportMatch>(ToArgs(report));
    // Just for measuring how long the verdict took. The time limit starts later, in AwaitVerdict:
    // if the reply takes 3 seconds and the verdict 2 more, 5 are measured but about 2 of the 8 are
    // used up.
    const double sentAt = engine::FrameLoop::Current().RealTime();
    const Result<protos::DefaultResponse> answer = co_await request;
    // Set before the answer is checked, so a failed report also ends the unreported state.
    // isCounted_ follows only on success, which keeps GetRefusalText from promising a replay after
    // a failure.
    isReported_ = true;
    if (!answer) co_return answer.Error;
    isCounted_ = true;

    if (isOptimistic) {
        // Has to run before AwaitVerdict is called, which receives the delivered rewards to
        // compare them with the server's.
        ProcessMatchResult(result, keptStage.get(), true);
        // Runs on by itself while the caller already shows the result, so a cancellation in there
        // doesn't reach the caller. The rewards are passed even when the list is empty: that they
        // are set at all is what marks the optimistic case.
        AwaitVerdict(std::move(report), keptStage, sentAt, result.Rewards, underWay).Forget();
        co_return result;
    }
    // No rewards have been delivered yet, so AwaitVerdict applies everything itself. If it is
    // cancelled, this task is too.
    auto verdict = AwaitVerdict(std::move(report), keptStage, sentAt, std::nullopt, underWay);
    result = co_await verdict;
    co_return result;
}

engine::Task<MatchResult> MetagameMatchClient::AwaitVerdict(MatchReport report,
                                                            std::shared_ptr<const StageConfig> stage, double sentAt,
                                                            std::optional<std::vector<Reward>> delivered,
                                                            std::shared_ptr<UnderWay> underWay) {
    const double end = engine::FrameLoop::Current().RealTime() + LongestWait;
    const auto find = [](std::vector<protos::ReportMatchResponse>& verdicts, MatchType type, std::int32_t index) {
        // An invalid verdict matches whichever report looks for one, since its type and index
        // aren't compared. A valid one must agree in both.
        return std::ranges::find_if(verdicts, [=](const protos::ReportMatchResponse& verdict) {
            const protos::DataMatchResult& result = verdict.datamatchresult();
            return !verdict.ismatchvalid() ||
                   (static_cast<MatchType>(result.matchtype()) == type && result.matchindex() == index);
        });
    };
    // What the player has by now comes from the server, and all that the battle brought with it.
    const auto isSettled = [this, isOptimistic = delivered.has_value(), before = logIns_] {
        // Holds just for the optimistic case. Otherwise the caller still waits for a result to
        // show, so the search goes on after a log-in.
        return isOptimistic && logIns_ != before;
    };
    auto wait = engine::Until(
        [this, find, end, isSettled, type = report.MatchType, index = report.MatchIndex] {
            return isSettled() || find(verdicts_, type, index) != verdicts_.end() ||
                   engine::FrameLoop::Current().RealTime() > end;
        },
        CancellationToken());
    co_await wait;
    // Nobody reads this empty result, as the optimistic caller has had its own long ago.
    if (isSettled()) co_return MatchResult();

    // Searched again after the wait, so a verdict that arrives just as the time runs out still
    // counts.
    const auto verdict = find(verdicts_, report.MatchType, report.MatchIndex);
    if (verdict == verdicts_.end()) {
        engine::LogError("Wait match result timeout");
        Provider().FlowControl().Resync();
        throw engine::TaskCancelled();
    }
    // The known verdicts are the first in the list, so the position tells: with two known, index 1
    // is known and index 2 isn't. Removing a known one shortens that front part, hence the
    // decrement. Both must happen before the erase.
    const bool isKnown = verdict - verdicts_.begin() < static_cast<std::ptrdiff_t>(knownVerdicts_);
    if (isKnown) --knownVerdicts_;
    const protos::ReportMatchResponse response = *verdict;
    verdicts_.erase(verdict);
    // Comes after the copy and the erase, because dropping the last share clears the list that
    // `verdict` points into.
    underWay.reset();
    analytics::AnalyticsWrapper::MatchResponseReceived(
        report.MatchId, static_cast<float>(engine::FrameLoop::Current().RealTime() - sentAt));
    if (!response.ismatchvalid()) {
        Provider().FlowControl().Resync();
        throw engine::TaskCancelled();
    }

    MatchResult result(response.datamatchresult());
    // The server doesn't repeat what the report told.
    result.WaveIndex = report.Score.WaveIndex;
    // The gauntlet needs the buffs to advance after a win, and the wave index above to record a
    // loss.
    result.BuffInfos = std::move(report.BuffInfos);
    // A stage of several battles changes nothing until the last one is played. A known verdict is
    // merely shown, since applying it would give its rewards a second time.
    if (!result.HasPlayedAllMatches() || isKnown) co_return result;
    if (delivered) {
        // Progress and quests were handled when the rewards were delivered, so only the difference
        // in rewards is left to settle.
        rewards_.SyncRewards(*delivered, result.Rewards);
        co_return result;
    }
    // With `false` this moves the mode on but leaves rewards and win quests to the two lines
    // below. The rewards are the server's own list, and it is applied after a loss as well.
    ProcessMatchResult(result, stage.get(), false);
    result.Rewards = rewards_.ApplyRewards(std::move(result.Rewards), "MatchRewards", false).Delivered;
    if (result.Won) UpdateQuestsAfterWinMatch(result.MatchType, result.MatchIndex);
    co_return result;
}

void MetagameMatchClient::ProcessMatchResult(MatchResult& result, const StageConfig* stage, bool isOptimistic) {
    MetagamePlayerCache& player = Provider().PlayerCache();
    if (result.Won) {
        player.ClearNumberOfTriesPerMatchType(result.MatchType);
    } else {
        player.IncrementNumberOfTriesPerMatchType(result.MatchType);
    }
    // Stands before the check for a win, so a lost arena battle reports the player's score too.
    if (result.MatchType == MatchType::PvpArena && result.LeaderboardScore) {
        Provider().QuestCache().OptNotifyStep("reach_arena_of_heroes_points", result.LeaderboardScore->PlayerScore);
    }
    // The damage to the boss counts whether the battle was won or lost. Without a stage the boss
    // can't be found, and the step is skipped.
    if (result.MatchType == MatchType::Guild && stage) {
        const auto* boss = Provider().ConfigCache().GuildBossesConfig().FindByStageId(stage->Id);
        if (boss) Provider().GuildCache().OptReportMatch(boss->BossKey, GetFirstScore(result).TotalDamageHome);
    }
    if (!result.Won) {
        if (result.MatchType == MatchType::Gauntlet && Provider().GauntletCache().HasGauntlet()) {
            Provider().GauntletCache().OptLoseStage(result.WaveIndex, rewards_);
        }
        return;
    }

    // Moves the mode on in both cases, but the rewards it returns are used just in the optimistic
    // one; otherwise the server's list takes their place.
    const std::vector<Reward> extraRewards = AdvanceMode(result);
    if (!isOptimistic) return;
    // Must come before the track is frozen below, so that the steps of the battle itself are still
    // shown.
    UpdateQuestsAfterWinMatch(result.MatchType, result.MatchIndex);
    std::vector<Reward> rewards;
    const bool paysItself = result.MatchType == MatchType::Shooter || battle::IsFactionTower(result.MatchType);
    // The shooter and the faction towers get their rewards from AdvanceMode, so adding the stage's
    // would pay twice. A gauntlet win gets both lists, and a campaign win just the stage's.
    if (stage && !paysItself) rewards = stage->Rewards;
    rewards.insert(rewards.end(), extraRewards.begin(), extraRewards.end());

    // The missions that a battle has advanced are shown after it, but not those that its prizes advance.
    QuestTracker& tracker = Provider().QuestCache().QuestTracker();
    tracker.SetIsTrackFreeze(MatchTrack, true);
    result.Rewards = rewards_.ApplyRewards(std::move(rewards), "MatchRewards", true).Delivered;
    tracker.SetIsTrackFreeze(MatchTrack, false);
}

// Returns what the mode gives on top of the stage's rewards; an empty list is normal. Modes
// without progress of their own, such as the arena, end in the default branch.
std::vector<Reward> MetagameMatchClient::AdvanceMode(const MatchResult& result) {
    switch (result.MatchType) {
        case MatchType::Campaign:
        case MatchType::WorldTower:
            Provider().PlayerCache().OptAdvanceStage(result.MatchType);
            return {};
        case MatchType::Gauntlet:
            if (!Provider().GauntletCache().HasGauntlet()) return {};
            return Provider().GauntletCache().OptAdvanceStage(result.BuffInfos, rewards_);
        case MatchType::Shooter:
            return Provider().ShooterCache().OptAdvanceStage(GetFirstScore(result).HeroesCount);
        default:
            if (!battle::IsFactionTower(result.MatchType)) return {};
            return Provider().FactionTowerCache().OptAdvanceStage(result.MatchType);
    }
}

void MetagameMatchClient::UpdateQuestsAfterWinMatch(MatchType matchType, std::int32_t matchIndex) {
    const std::string_view step = MatchQuests::GetWinStep(matchType);
    if (!step.empty()) Provider().QuestCache().OptNotifyStep(step, 1);
    // The heroes are read from the deck saved for this mode and index, not from the report.
    if (!MatchQuests::CountsHeroes(matchType)) return;
    QuestUtils::NotifyUseClassHeroesToWinMatches(Provider(),
                                                 Provider().DeckCache().GetDeckHeroes(matchType, matchIndex));
}

// The chapter advances locally before the request is made. Success needs no further step, so just
// the failure goes back to the caller.
void MetagameMatchClient::AdvanceChapter(FailureCallback failure) {
    Provider().PlayerCache().OptAdvanceChapter();
    Request<routes::MatchAdvanceChapter>(protos::DefaultArgs(), {}, std::move(failure));
}

void MetagameMatchClient::DeleteAllMatchesScores(MatchType matchType, SuccessCallback success,
                                                 FailureCallback failure) {
    // Borrows the arguments of a match start and fills in the mode alone, as the scores of all its
    // battles go together.
    protos::StartMatchArgs args;
    args.set_matchtype(static_cast<std::int64_t>(matchType));
    Request<routes::DeleteAllMatchesScores>(args, std::move(success), std::move(failure));
}

}  // namespace metagame
