/*
 * Declares the functions that create the guild screens, so that one screen can open another
 * without including its controller. Each gives a task to await.
 */
#pragma once

#include "ui/framework/factory/declare_screen.h"

// Guilds.
namespace ui {

DECLARE_SCREEN(GuildGameplayResultsViewController)
DECLARE_SCREEN(SearchGuildViewController)
DECLARE_SCREEN_AS(CreateCreateGuildPopupViewController, GuildCreationPopupViewController)
DECLARE_SCREEN(ChooseGuildBadgePopupViewController)
DECLARE_SCREEN(GuildPopupViewController)
class GuildHallViewController;
// Written out because refreshGuild comes before the token and has no default, so the caller has to
// decide on it.
ScreenTask<GuildHallViewController> CreateGuildHallViewController(ViewControllerFactory& factory, bool refreshGuild,
                                                                  CancellationToken token = {});
// The name is enough here, as the class is only an argument of the returned task's type.
class GuildViewController;
ScreenTask<GuildViewController> CreateGuildViewController(ViewControllerFactory& factory, bool refreshGuild,
                                                          CancellationToken token = {});
DECLARE_SCREEN(GuildSettingsPopupViewController)
DECLARE_SCREEN(GuildApplicationsPopupViewController)
DECLARE_SCREEN(GuildAnnouncementsPopupViewController)
DECLARE_SCREEN(GuildCommunityMailPopupViewController)
DECLARE_SCREEN(GuildBossViewController)
DECLARE_SCREEN(GuildBossUnlockPopupViewController)
DECLARE_SCREEN(GuildQuickBattlePopupViewController)

}  // namespace ui
