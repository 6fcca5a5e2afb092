#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/task.h"
#include "metagame/economy/rewards/reward_applier.h"
#include "metagame/framework/metagame_client.h"
#include "metagame/social/guild/guild.h"
#include "metagame/social/guild/guild_member.h"

namespace protos {
class GetGuildArgs;
}

namespace metagame {

// Everything about guilds that the server decides. A failure's message is the text to show: a key of ours, or the one
// that the server has sent. When the caller's token ends, so does the wait; the server still does what it was asked to.
class MetagameGuildClient final : public MetagameClient {
public:
    // Another guild, with its members.
    struct GuildDetails {
        GuildPtr Guild;
        std::vector<GuildMemberPtr> Members;
    };
    // What a quick match against a boss has brought.
    struct PlayGuildBossQuickMatchRewardInfo {
        std::vector<Reward> Rewards;  // in all; currencies are summed up
        std::vector<std::vector<Reward>> RewardsPerMatch;
    };

    explicit MetagameGuildClient(MetagameProvider& provider);

    void SubscribeToRoutes() override;
    void OnLoggedIn() override { Greet().Forget(); }
    void OnNewDay() override { OnLoggedIn(); }

    // The player's own guild, and for those who answer them the applications. Fails while another refresh is under way.
    engine::Task<Result<>> RefreshGuild(engine::CancellationToken token = {});
    // For a player who waits for it: after the refresh under way, if there is one, instead of failing.
    engine::Task<Result<>> RefreshGuildInTurn(engine::CancellationToken token);
    engine::Task<Result<GuildDetails>> GetGuild(std::string guildId, engine::CancellationToken token = {});
    // Pages count from 1.
    engine::Task<Result<std::vector<GuildPtr>>> GetRecommendedGuilds(std::uint32_t page,
                                                                     engine::CancellationToken token = {});
    // For whom nobody could join in a guild of their own: those that would take them. None for players with company.
    engine::Task<Result<std::vector<GuildPtr>>> GetGuildsForLonePlayer(engine::CancellationToken token = {});
    engine::Task<Result<std::vector<GuildPtr>>> SearchGuild(std::string name, engine::CancellationToken token = {});

    engine::Task<Result<>> CreateGuild(std::string name, std::uint64_t badgeMask, engine::CancellationToken token = {});
    engine::Task<Result<>> EditGuild(std::string name, std::string languageId, std::uint64_t badgeMask,
                                     std::string guildType, std::int32_t minPlayerLevel,
                                     engine::CancellationToken token = {});
    engine::Task<Result<>> EditGuildAnnouncement(std::string announcement, engine::CancellationToken token = {});
    // The guild comes with the next refresh; a guild that takes applications will have to answer first.
    engine::Task<Result<>> JoinGuild(GuildPtr guild, engine::CancellationToken token = {});
    engine::Task<Result<>> LeaveGuild(engine::CancellationToken token = {});
    engine::Task<Result<>> DisbandGuild(engine::CancellationToken token = {});

    engine::Task<Result<>> KickMember(std::string memberId, engine::CancellationToken token = {});
    // The role "owner" hands the guild over.
    engine::Task<Result<>> PromoteGuildMember(std::string memberId, std::string role,
                                              engine::CancellationToken token = {});
    engine::Task<Result<>> ManageApplications(bool accept, std::vector<std::string> playerIds,
                                              engine::CancellationToken token = {});
    engine::Task<Result<>> SendGuildCommunityMail(std::string title, std::string message,
                                                  engine::CancellationToken token = {});

    // Bosses. What they change arrives with the next refresh.
    engine::Task<Result<>> RefreshGuildBossMatches(engine::CancellationToken token = {});
    engine::Task<Result<>> SendDailyGuildBossRewards(engine::CancellationToken token = {});
    // Announces whom the next battle is fought against.
    engine::Task<Result<>> SetPlayingGuildBoss(std::string bossKey);
    engine::Task<Result<>> UnlockGuildBoss(std::string bossKey);
    // Plays the tries that are left, by the player's last damage. The player has the rewards when it ends.
    engine::Task<Result<PlayGuildBossQuickMatchRewardInfo>> PlayGuildBossQuickMatch(std::string bossKey,
                                                                                    std::int32_t remainingTrials);

private:
    // What to make of a refusal: the text to show, whether the server's own text may take its place, and whether the
    // cache may be wrong now.
    struct Refusal {
        const char* Text;
        bool IsToldByServer = false;
        bool NeedsRefresh = false;
    };

    template <class Answer>
    engine::Task<Result<Answer>> Explain(engine::Task<Result<Answer>> request, Refusal refusal);
    template <class Route>
    engine::Task<Result<typename Route::Answer>> Ask(typename Route::Args args, Refusal refusal);
    // Does what follows once the server has agreed: the first always, the second unless the caller is gone.
    template <class Route>
    engine::Task<Result<>> Change(typename Route::Args args, Refusal refusal, engine::CancellationToken token,
                                  std::function<void(const typename Route::Answer&)> agreed,
                                  std::function<void()> unlessCancelled = {});
    template <class Route>
    engine::Task<Result<>> AskAndApply(typename Route::Args args, Refusal refusal, engine::CancellationToken token,
                                       std::function<void(const typename Route::Answer&)> agreed,
                                       std::function<void()> unlessCancelled = {});
    template <class Route>
    engine::Task<Result<std::vector<GuildPtr>>> FindGuilds(typename Route::Args args);
    engine::Task<Result<std::vector<GuildPtr>>> SearchByName(std::string name);
    engine::Task<Result<GuildDetails>> ReceiveDetails(protos::GetGuildArgs args);

    engine::Task<> Greet();
    engine::Task<Result<>> ReceiveGuild();
    engine::Task<Result<>> ReceiveApplications();
    engine::Task<Result<>> RestoreAnnouncement(engine::Task<Result<>> edit, std::string before);
    void ReportJoined();
    void EndRefresh();
    void RefreshLater();

    RewardApplier rewardApplier_;
    bool waitingRefresh_ = false;
    bool isRefreshDue_ = false;  // the guild has changed since the refresh under way began
    // Until the server has it: a refresh that was asked for earlier still brings the old one.
    std::optional<std::string> newAnnouncement_;
};

}  // namespace metagame
