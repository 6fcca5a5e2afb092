#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(CreateGuild, "metagame.guildHandler.createGuild", CreateGuildArgs, CreateGuildResponse)
HC_REQUEST(DisbandGuild, "metagame.guildHandler.disbandGuild", DefaultArgs, DefaultResponse)
HC_REQUEST(EditGuild, "metagame.guildHandler.editGuild", CreateGuildArgs, DefaultResponse)
HC_REQUEST(EditGuildAnnouncement, "metagame.guildHandler.editGuildAnnouncement", EditGuildAnnouncementArgs, DefaultResponse)
HC_REQUEST(GuildGetApplications, "metagame.guildHandler.getApplications", DefaultArgs, GetApplicationsResponse)
HC_REQUEST(GetGuild, "metagame.guildHandler.getGuild", GetGuildArgs, GetGuildResponse)
HC_REQUEST(GetGuildBosses, "metagame.guildHandler.getGuildBosses", DefaultArgs, GetGuildBossesResponse)
HC_STATE(GetGuildBosses)
HC_REQUEST(GetGuildForPlayer, "metagame.guildHandler.getGuildForPlayer", GetGuildForPlayerArgs, GetGuildForPlayerResponse)
HC_REQUEST(GetRecommendedGuilds, "metagame.guildHandler.getRecommendedGuilds", GetRecommendedGuildsArgs, GetRecommendedGuildsResponse)
HC_PUSH(GuildApplicationsUpdated, "metagame.guildHandler.guildApplicationsUpdated", DefaultPush)
HC_PUSH(GuildOnlineStatusUpdated, "metagame.guildHandler.guildOnlineStatusUpdated", OnlineStatusPush)
HC_PUSH(GuildUpdated, "metagame.guildHandler.guildUpdated", DefaultPush)
HC_REQUEST(JoinGuild, "metagame.guildHandler.joinGuild", JoinGuildArgs, DefaultResponse)
HC_REQUEST(GuildKickMember, "metagame.guildHandler.kickMember", KickMemberArgs, DefaultResponse)
HC_REQUEST(LeaveGuild, "metagame.guildHandler.leaveGuild", DefaultArgs, DefaultResponse)
HC_REQUEST(GuildManageApplications, "metagame.guildHandler.manageApplications", ManageApplicationsArgs, DefaultResponse)
HC_REQUEST(PlayGuildBossQuickMatch, "metagame.guildHandler.playGuildBossQuickMatch", PlayGuildBossQuickMatchArgs, PlayGuildBossQuickMatchResponse)
HC_REQUEST(PromoteGuildMember, "metagame.guildHandler.promoteGuildMember", PromoteGuildMemberArgs, DefaultResponse)
HC_REQUEST(SearchGuild, "metagame.guildHandler.searchGuild", SearchGuildsArgs, SearchGuildsResponse)
HC_REQUEST(SendDailyGuildBossRewards, "metagame.guildHandler.sendDailyGuildBossRewards", DefaultArgs, DefaultResponse)
HC_REQUEST(SendGuildCommunityMail, "metagame.guildHandler.sendGuildCommunityMail", SendGuildCommunityMailArgs, DefaultResponse)
HC_REQUEST(SetPlayingGuildBoss, "metagame.guildHandler.setPlayingGuildBoss", SetPlayingGuildBossArgs, DefaultResponse)
HC_REQUEST(UnlockGuildBoss, "metagame.guildHandler.unlockGuildBoss", UnlockGuildBossArgs, DefaultResponse)
