/*
 * Carries the guild's requests to the server and brings the answers into the guild cache, the
 * quests, the currencies and the analytics. Pushes from the server mostly say just that something
 * changed, and a fetch follows. Reading goes through Ask, while most changes go through Change,
 * which gives a refusal its text and then runs the callbacks for a positive answer. The state
 * shared between calls is waitingRefresh_ and isRefreshDue_, which keep refreshes of the guild
 * from overlapping, and newAnnouncement_, a text that the server hasn't confirmed yet.
 */
#include "metagame/social/guild/metagame_guild_client.h"

#include <algorithm>
#include <utility>

#include "analytics/catalogue/analytics_wrapper.h"
#include "engine/core/frame_loop.h"
#include "foundation/localization/localization_manager.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/economy/rewards/reward_helper.h"
#include "metagame/framework/badges/metagame_notification_badge_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/progression/quests/metagame_quest_cache.h"
#include "metagame/social/guild/metagame_guild_cache.h"
#include "metagame/social/guild/metagame_guild_config.h"
#include "protocol/base.pb.h"
#include "protocol/create_guild.pb.h"
#include "protocol/edit_guild_announcement.pb.h"
#include "protocol/get_applications.pb.h"
#include "protocol/get_guild.pb.h"
#include "protocol/get_guild_bosses.pb.h"
#include "protocol/get_guild_for_player.pb.h"
#include "protocol/get_recommended_guilds.pb.h"
#include "protocol/join_guild.pb.h"
#include "protocol/kick_member.pb.h"
#include "protocol/manage_applications.pb.h"
#include "protocol/online_status.pb.h"
#include "protocol/play_guild_boss_quick_match.pb.h"
#include "protocol/promote_guid_member.pb.h"
#include "protocol/routes/guild.h"
#include "protocol/search_guilds.pb.h"
#include "protocol/send_guild_community_mail.pb.h"
#include "protocol/set_playing_boss.pb.h"
#include "protocol/unlock_guild_boss.pb.h"

namespace metagame {

using analytics::AnalyticsWrapper;
using engine::Task;
using Token = engine::CancellationToken;

namespace {

constexpr std::string_view JoinStep = "join_guild";

// For requests whose answer tells nothing more.
Task<Result<>> ToPlainResult(Task<Result<protos::DefaultResponse>> request) {
    const Result<protos::DefaultResponse> answer = co_await request;
    co_return answer;
}

// Currencies of a kind become one; everything else stays as it came.
std::vector<Reward> SumCurrencies(const std::vector<std::vector<Reward>>& rewardsPerMatch) {
    // Two matches that each pay 10 of one currency and one item give a single entry of 20 and two
    // entries for the items.
    std::vector<Reward> sum;
    for (const std::vector<Reward>& rewards : rewardsPerMatch) {
        for (const Reward& reward : rewards) {
            if (reward.Category == Categories::Currency) {
                RewardHelper::MergeRewards(sum, reward);
            } else {
                sum.push_back(reward);
            }
        }
    }
    return sum;
}

}  // namespace

MetagameGuildClient::MetagameGuildClient(MetagameProvider& provider)
    : MetagameClient(provider), rewardApplier_(provider) {}

void MetagameGuildClient::SubscribeToRoutes() {
    // RefreshGuild turns down a call while another is under way, which would lose this push.
    // RefreshLater remembers it instead.
    Subscribe<routes::GuildUpdated>([this](const protos::DefaultPush&) { RefreshLater(); });
    Subscribe<routes::GuildApplicationsUpdated>([this](const protos::DefaultPush&) { ReceiveApplications().Forget(); });
    Subscribe<routes::GuildOnlineStatusUpdated>([this](const protos::OnlineStatusPush& push) {
        // This push brings the status itself, so the cache is changed directly and nothing is
        // fetched.
        Provider().GuildCache().OnlineStatusUpdated(push.playerid(), static_cast<OnlineStatus>(push.status()));
    });
}

// The order matters: whether there is a guild is known after the first answer, and without one the
// boss requests are pointless. The results are not looked at, so a failed step doesn't stop the
// next one.
Task<> MetagameGuildClient::Greet() {
    const auto guild = RefreshGuild();
    co_await guild;
    if (!Provider().GuildCache().HasGuild()) co_return;
    const auto bosses = RefreshGuildBossMatches();
    co_await bosses;
    const auto rewards = SendDailyGuildBossRewards();
    co_await rewards;
}

template <class Answer>
Task<Result<Answer>> MetagameGuildClient::Explain(Task<Result<Answer>> request, Refusal refusal) {
    Result<Answer> answer = co_await request;
    if (answer) co_return answer;
    // An explained error carries the server's own message. It is kept when the refusal allows that
    // with IsToldByServer; in the other cases the refusal's text takes its place.
    const bool isToldByServer = answer.Error.Code == Error::Explained;
    // A refusal without an explanation may mean that the cache is behind the server, so the guild
    // is fetched again. Nobody waits for that, and the caller gets the error at once.
    if (refusal.NeedsRefresh && !isToldByServer) RefreshGuild().Forget();
    if (!isToldByServer || !refusal.IsToldByServer) answer.Error.Message = refusal.Text;
    co_return answer;
}

template <class Route>
Task<Result<typename Route::Answer>> MetagameGuildClient::Ask(typename Route::Args args, Refusal refusal) {
    return Explain(RequestOffQueueTask<Route>(std::move(args)), refusal);
}

template <class Route>
Task<Result<>> MetagameGuildClient::Change(typename Route::Args args, Refusal refusal, Token token,
                                           std::function<void(const typename Route::Answer&)> agreed,
                                           std::function<void()> unlessCancelled) {
    // The token is used twice: here around the whole task, and inside AskAndApply to decide
    // between the two callbacks.
    return engine::WithToken(
        AskAndApply<Route>(std::move(args), refusal, token, std::move(agreed), std::move(unlessCancelled)), token);
}

template <class Route>
Task<Result<>> MetagameGuildClient::AskAndApply(typename Route::Args args, Refusal refusal, Token token,
                                                std::function<void(const typename Route::Answer&)> agreed,
                                                std::function<void()> unlessCancelled) {
    auto request = Explain(TryTask<Route>(std::move(args)), refusal);
    const Result<typename Route::Answer> answer = co_await request;
    // A refused request runs neither callback, so the caches stay as they were.
    if (!answer) co_return answer.Error;
    // This comes before the look at the token, because the server has made the change whether or
    // not the caller still waits. What must not be missed belongs in agreed; what may be left to a
    // later refresh belongs in unlessCancelled.
    agreed(answer.Data);
    // Cancelling leaves by an exception, not by an error in the result.
    token.ThrowIfCancelled();
    if (unlessCancelled) unlessCancelled();
    co_return Result<>();
}

// ---- The player's own guild

Task<Result<>> MetagameGuildClient::RefreshGuild(Token token) {
    // One refresh runs at a time. A second caller gets an error at once; RefreshGuildInTurn is for
    // those who would rather wait.
    if (!Provider().PlayerCache().IsAuthenticated() || waitingRefresh_) {
        co_return Error("error_refresh_guild");
    }
    waitingRefresh_ = true;
    Result<> result = Error("error_refresh_guild");
    // A cancelled token or another exception must not leave waitingRefresh_ set, or each later
    // refresh would be turned down. So EndRefresh is called on this way out as well.
    try {
        const auto answer = engine::WithToken(ReceiveGuild(), token);
        result = co_await answer;
    } catch (...) {
        EndRefresh();
        throw;
    }
    EndRefresh();
    // The role is known once ReceiveGuild has filled the cache, and applications are fetched for
    // owners and deputies only. From here on the result is that of the applications: it can be an
    // error although the guild itself has been updated.
    if (!result || !Provider().GuildCache().CanManageGuild()) co_return result;
    const auto applications = engine::WithToken(ReceiveApplications(), token);
    result = co_await applications;
    co_return result;
}

Task<Result<>> MetagameGuildClient::RefreshGuildInTurn(Token token) {
    // Waits until the refresh under way has ended and then starts one of its own, so the answer is
    // not older than the call.
    const Task<> ended = engine::Until([this] { return !waitingRefresh_; }, token);
    co_await ended;
    const Task<Result<>> refreshed = RefreshGuild(token);
    co_return co_await refreshed;
}

void MetagameGuildClient::EndRefresh() {
    waitingRefresh_ = false;
    // The mark is cleared as it is read, and waitingRefresh_ is false by now, so RefreshLater
    // starts a refresh instead of setting the mark again. Three pushes during one refresh lead to
    // one more refresh, not three.
    if (std::exchange(isRefreshDue_, false)) RefreshLater();
}

// At once, or when the answer under way, which may be older, has come.
void MetagameGuildClient::RefreshLater() {
    if (waitingRefresh_) {
        isRefreshDue_ = true;
    } else {
        RefreshGuild().Forget();
    }
}

Task<Result<>> MetagameGuildClient::ReceiveGuild() {
    MetagameGuildCache& cache = Provider().GuildCache();
    // Both are read before the request, since UpdateCache overwrites them and the comparison below
    // needs the state from before.
    const bool wasRefreshed = cache.HasRefreshedGuild();
    const bool hadGuild = cache.HasGuild();
    protos::GetGuildForPlayerArgs args;
    args.set_playerid(Provider().PlayerCache().PublicId());
    auto request = Ask<routes::GetGuildForPlayer>(args, {.Text = "error_refresh_guild"});
    Result<protos::GetGuildForPlayerResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    // While an edited announcement waits for the server's word, this answer may still carry the
    // old text. The new one is put in its place, or the screen would jump back for a moment.
    if (newAnnouncement_ && answer.Data.has_dataguild()) {
        answer.Data.mutable_dataguild()->set_announcement(*newAnnouncement_);
    }
    cache.UpdateCache(answer.Data.has_dataguild() ? &answer.Data.dataguild() : nullptr, answer.Data.dataguildmembers());
    // Leaving and disbanding empty the cache themselves, so a guild that vanishes here is taken
    // for a kick.
    if (hadGuild && !cache.HasGuild()) AnalyticsWrapper::KickedFromGuild();
    // The first answer after a start merely shows a guild that the player may have had for long,
    // so it doesn't count as joining. CreateGuild fills the cache and reports by itself, so the
    // next refresh finds hadGuild true and doesn't report again.
    if (wasRefreshed && !hadGuild && cache.HasGuild()) ReportJoined();
    co_return Result<>();
}

void MetagameGuildClient::ReportJoined() {
    Provider().QuestCache().OptNotifyStep(JoinStep, 1);
    // The pointer is followed without a test, so the cache must hold a guild before this method is
    // called. Both callers see to that.
    const Guild& guild = *Provider().GuildCache().Guild();
    AnalyticsWrapper::JoinGuild(guild.Id, guild.MembersCount, guild.MaxMembers(), guild.Exp, guild.ActivityPoints,
                                guild.Level());
    // The day's tries are the player's own, but each guild hunts at its own times.
    RefreshGuildBossMatches().Forget();
}

Task<Result<>> MetagameGuildClient::ReceiveApplications() {
    auto request = Ask<routes::GuildGetApplications>({}, {.Text = "error_get_guild_applications"});
    const Result<protos::GetApplicationsResponse> answer = co_await request;
    // On an error the applications from before stay in the cache.
    if (!answer) co_return answer.Error;
    Provider().GuildCache().UpdateApplicationsCache(answer.Data.dataguildapplications());
    co_return Result<>();
}

Task<Result<>> MetagameGuildClient::CreateGuild(std::string name, std::uint64_t badgeMask, Token token) {
    protos::CreateGuildArgs args;
    args.set_guildname(name);
    args.set_guildbadgemask(badgeMask);
    args.set_guildlanguage(foundation::LocalizationManager::SelectedLanguageId());
    return Change<routes::CreateGuild>(
        args, {.Text = "error_create_guild", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [this, name, badgeMask](const protos::CreateGuildResponse& answer) {
            // All of this stands in agreed, so the guild is shown and its price is taken even if
            // the caller has cancelled. The cache comes first because ReportJoined reads the guild
            // from it.
            Provider().GuildCache().UpdateCache(&answer.dataguild(), answer.dataguildmembers());
            Provider().CurrenciesCache().SpendCurrency(Provider().ConfigCache().GuildConfig().CreationCost,
                                                       "CreateGuild");
            AnalyticsWrapper::CreateGuild(name, badgeMask);
            ReportJoined();
        });
}

Task<Result<>> MetagameGuildClient::EditGuild(std::string name, std::string languageId, std::uint64_t badgeMask,
                                              std::string guildType, std::int32_t minPlayerLevel, Token token) {
    // The same message goes to the server and then to OptEditGuild, so the cache takes over
    // exactly what was sent.
    protos::CreateGuildArgs args;
    args.set_guildname(name);
    args.set_guildbadgemask(badgeMask);
    args.set_guildtype(guildType);
    args.set_guildminplayerlevel(minPlayerLevel);
    args.set_guildlanguage(languageId);
    return Change<routes::EditGuild>(args, {.Text = "error_edit_guild", .IsToldByServer = true, .NeedsRefresh = true},
                                     token, [this, args](const protos::DefaultResponse&) {
                                         Provider().GuildCache().OptEditGuild(args);
                                         AnalyticsWrapper::EditGuild(args.guildname(), args.guildlanguage(),
                                                                     args.guildbadgemask(), args.guildtype(),
                                                                     args.guildminplayerlevel());
                                     });
}

Task<Result<>> MetagameGuildClient::EditGuildAnnouncement(std::string announcement, Token token) {
    protos::EditGuildAnnouncementArgs args;
    args.set_announcement(announcement);
    const GuildPtr& guild = Provider().GuildCache().Guild();
    // The text is copied before the next line overwrites it. It is the raw one, since Announcement
    // gives a key in place of an empty text, and restoring that would store the key as if somebody
    // had written it.
    const std::string before = guild ? guild->RawAnnouncement() : "";
    // The new text is shown at once, before the server answers. Until then newAnnouncement_
    // protects it from refreshes, and RestoreAnnouncement takes it back after a refusal.
    Provider().GuildCache().OptEditGuildAnnouncement(args);
    newAnnouncement_ = announcement;
    // AskAndApply is used without Change, so that the token is put around the request and the
    // restoring together. If the caller cancels after the server has agreed, AskAndApply throws
    // and nothing is restored, as the new text is valid.
    auto edit = AskAndApply<routes::EditGuildAnnouncement>(
        args, {.Text = "error_edit_guild_announcement", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [this, announcement](const protos::DefaultResponse&) {
            newAnnouncement_.reset();
            AnalyticsWrapper::EditGuildAnnouncement(announcement);
        });
    return engine::WithToken(RestoreAnnouncement(std::move(edit), before), token);
}

// A text that the server refuses is shown already.
Task<Result<>> MetagameGuildClient::RestoreAnnouncement(Task<Result<>> edit, std::string before) {
    const Result<> result = co_await edit;
    if (result) co_return result;
    // This has to be cleared before the refresh below, or ReceiveGuild would put the refused text
    // back in.
    newAnnouncement_.reset();
    protos::EditGuildAnnouncementArgs restored;
    restored.set_announcement(before);
    Provider().GuildCache().OptEditGuildAnnouncement(restored);
    // Explain has already started a refresh for refusals without an explanation, so this one
    // covers those with one.
    if (result.Error.Code == Error::Explained) RefreshGuild().Forget();
    co_return result;
}

Task<Result<>> MetagameGuildClient::LeaveGuild(Token token) {
    // The analytics hear of it in any case, while the cache is emptied only if the caller hasn't
    // cancelled. Otherwise the guild stays in the cache until a later answer of the server removes
    // it.
    return Change<routes::LeaveGuild>(
        {}, {.Text = "error_leave_guild"}, token,
        [](const protos::DefaultResponse&) { AnalyticsWrapper::LeaveGuild(); },
        [this] { Provider().GuildCache().OptLeaveGuild(); });
}

Task<Result<>> MetagameGuildClient::DisbandGuild(Token token) {
    return Change<routes::DisbandGuild>(
        {}, {.Text = "error_disband_guild"}, token,
        [](const protos::DefaultResponse&) { AnalyticsWrapper::DisbandGuild(); },
        [this] { Provider().GuildCache().OptDisbandGuild(); });
}

// ---- Other guilds

Task<Result<MetagameGuildClient::GuildDetails>> MetagameGuildClient::GetGuild(std::string guildId, Token token) {
    protos::GetGuildArgs args;
    args.set_guildid(guildId);
    return engine::WithToken(ReceiveDetails(args), token);
}

Task<Result<MetagameGuildClient::GuildDetails>> MetagameGuildClient::ReceiveDetails(protos::GetGuildArgs args) {
    auto request = Ask<routes::GetGuild>(args, {.Text = "error_get_guild"});
    const Result<protos::GetGuildResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    GuildDetails details;
    // These objects belong to the caller alone. The cache of the player's own guild isn't touched,
    // even when the id is that of the same guild.
    details.Guild = std::make_shared<Guild>(answer.Data.dataguild(), Provider().ConfigCache().GuildConfig());
    for (const protos::DataGuildMember& member : answer.Data.dataguildmembers()) {
        details.Members.push_back(std::make_shared<GuildMember>(member));
    }
    co_return details;
}

// Serves each route whose answer has a list named guilds. No match is an empty list, not an error.
template <class Route>
Task<Result<std::vector<GuildPtr>>> MetagameGuildClient::FindGuilds(typename Route::Args args) {
    auto request = Ask<Route>(std::move(args), {.Text = "error_get_guilds"});
    const Result<typename Route::Answer> answer = co_await request;
    if (!answer) co_return answer.Error;
    std::vector<GuildPtr> guilds;
    for (const protos::DataGuild& guild : answer.Data.guilds()) {
        guilds.push_back(std::make_shared<Guild>(guild, Provider().ConfigCache().GuildConfig()));
    }
    co_return guilds;
}

Task<Result<std::vector<GuildPtr>>> MetagameGuildClient::GetRecommendedGuilds(std::uint32_t page, Token token) {
    protos::GetRecommendedGuildsArgs args;
    args.set_page(page);
    return engine::WithToken(FindGuilds<routes::GetRecommendedGuilds>(args), token);
}

Task<Result<std::vector<GuildPtr>>> MetagameGuildClient::GetGuildsForLonePlayer(Token token) {
    return engine::WithToken(FindGuilds<routes::GetGuildsForLonePlayer>({}), token);
}

Task<Result<std::vector<GuildPtr>>> MetagameGuildClient::SearchByName(std::string name) {
    protos::SearchGuildsArgs args;
    args.set_name(name);
    auto request = FindGuilds<routes::SearchGuild>(args);
    Result<std::vector<GuildPtr>> found = co_await request;
    // A search that finds nothing is counted too; one that fails is not.
    if (found) AnalyticsWrapper::SearchGuild(name);
    co_return found;
}

Task<Result<std::vector<GuildPtr>>> MetagameGuildClient::SearchGuild(std::string name, Token token) {
    return engine::WithToken(SearchByName(std::move(name)), token);
}

Task<Result<>> MetagameGuildClient::JoinGuild(GuildPtr guild, Token token) {
    // Counted before the answer, so refused attempts are included.
    AnalyticsWrapper::GuildApplicationSent(guild->Id);
    protos::JoinGuildArgs args;
    args.set_guildid(guild->Id);
    // The callback is empty because the answer doesn't bring the guild. If the player gets in,
    // ReceiveGuild notices it with a later refresh and reports the joining there.
    return Change<routes::JoinGuild>(args, {.Text = "error_join_guild", .IsToldByServer = true}, token,
                                     [](const protos::DefaultResponse&) {});
}

// ---- Running the guild

Task<Result<>> MetagameGuildClient::KickMember(std::string memberId, Token token) {
    protos::KickMemberArgs args;
    args.set_memberid(memberId);
    // The callbacks run after this method has returned, so they hold copies of the id and the
    // arguments instead of references.
    return Change<routes::GuildKickMember>(
        args, {.Text = "error_kick_member", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [memberId](const protos::DefaultResponse&) { AnalyticsWrapper::KickMember(memberId); },
        [this, args] { Provider().GuildCache().OptKickMember(args); });
}

Task<Result<>> MetagameGuildClient::PromoteGuildMember(std::string memberId, std::string role, Token token) {
    protos::PromoteGuildMemberArgs args;
    args.set_memberid(memberId);
    args.set_role(role);
    return Change<routes::PromoteGuildMember>(
        args, {.Text = "error_promote_guild_member", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [memberId, role](const protos::DefaultResponse&) { AnalyticsWrapper::PromoteGuildMember(memberId, role); },
        [this, args] { Provider().GuildCache().OptPromoteGuildMember(args); });
}

Task<Result<>> MetagameGuildClient::ManageApplications(bool accept, std::vector<std::string> playerIds, Token token) {
    protos::ManageApplicationsArgs args;
    args.set_accept(accept);
    // One request answers for all the players given, either accepting or refusing them together.
    args.mutable_playerids()->Assign(playerIds.begin(), playerIds.end());
    return Change<routes::GuildManageApplications>(
        args, {.Text = "error_manage_applications", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [accept, playerIds](const protos::DefaultResponse&) {
            AnalyticsWrapper::ManageApplications(accept, playerIds);
        },
        [this, args] { Provider().GuildCache().OptManageApplications(args); });
}

Task<Result<>> MetagameGuildClient::SendGuildCommunityMail(std::string title, std::string message, Token token) {
    protos::SendGuildCommunityMailArgs args;
    args.set_mailtitle(title);
    args.set_mailmessage(message);
    // The mail leaves no trace in the cache, so there is no second callback.
    return Change<routes::SendGuildCommunityMail>(
        args, {.Text = "error_guild_send_community_mail", .IsToldByServer = true, .NeedsRefresh = true}, token,
        [title, message](const protos::DefaultResponse&) { AnalyticsWrapper::SendGuildCommunityMail(title, message); });
}

// ---- Bosses

Task<Result<>> MetagameGuildClient::RefreshGuildBossMatches(Token token) {
    auto request = engine::WithToken(RefreshTask<routes::GetGuildBosses>({}), token);
    const Result<protos::GetGuildBossesResponse> answer = co_await request;
    // On an error the fights known so far stay. This request doesn't pass through Explain, so the
    // error goes on to the caller without a text from here.
    if (!answer) co_return answer.Error;
    Provider().GuildCache().UpdateGuildBossesCache(answer.Data.bosses());
    co_return Result<>();
}

Task<Result<>> MetagameGuildClient::SendDailyGuildBossRewards(Token token) {
    return ToPlainResult(engine::WithToken(RequestOffQueueTask<routes::SendDailyGuildBossRewards>({}), token));
}

Task<Result<>> MetagameGuildClient::SetPlayingGuildBoss(std::string bossKey) {
    protos::SetPlayingGuildBossArgs args;
    args.set_bosskey(bossKey);
    return ToPlainResult(TryTask<routes::SetPlayingGuildBoss>(args));
}

Task<Result<>> MetagameGuildClient::UnlockGuildBoss(std::string bossKey) {
    protos::UnlockGuildBossArgs args;
    args.set_bosskey(bossKey);
    // The cache isn't changed here. The time of unlocking and the points are part of the guild,
    // which is built anew when a refresh brings it.
    return ToPlainResult(TryTask<routes::UnlockGuildBoss>(args));
}

Task<Result<MetagameGuildClient::PlayGuildBossQuickMatchRewardInfo>> MetagameGuildClient::PlayGuildBossQuickMatch(
    std::string bossKey, std::int32_t remainingTrials) {
    // The number of tries left is used for the analytics alone and doesn't limit the request.
    AnalyticsWrapper::PlayGuildQuickBattle(bossKey, remainingTrials);
    protos::PlayGuildBossQuickMatchArgs args;
    args.set_bosskey(bossKey);
    auto request = TryTask<routes::PlayGuildBossQuickMatch>(args);
    const Result<protos::PlayGuildBossQuickMatchResponse> answer = co_await request;
    if (!answer) co_return answer.Error;
    // One request can stand for several matches, and the list has an entry for each. Three entries
    // advance the quest by 3.
    Provider().QuestCache().OptNotifyStep("start_guild_hunt", answer.Data.rewardslist_size());
    PlayGuildBossQuickMatchRewardInfo info;
    for (const protos::RewardsResponse& match : answer.Data.rewardslist()) {
        info.RewardsPerMatch.push_back(
            rewardApplier_.ApplyRewards(ToRewards(match.rewards()), "GuildBossQuickMatch", false).Delivered);
        // A quick match brings no damage of its own, so the last one is reported again: the value
        // stays, while the used tries grow by one for each match.
        Provider().GuildCache().OptReportMatch(bossKey, Provider().GuildCache().GetBossLastDamage(bossKey));
    }
    // The total is made from what was delivered, so it agrees with the lists for the single
    // matches.
    info.Rewards = SumCurrencies(info.RewardsPerMatch);
    co_return info;
}

}  // namespace metagame
