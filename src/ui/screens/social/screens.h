/*
 * Declares the functions that create the social screens, so that a caller can open one without
 * including its controller's header. Most go through a macro; the two that take arguments of their
 * own are written out.
 */
#pragma once

#include <memory>
#include <string>

#include "ui/framework/factory/declare_screen.h"

namespace metagame {
// A declaration is enough here, because the entry is only passed by shared pointer.
struct MailboxEntry;
}  // namespace metagame

// The club, friends, mail and chat.
namespace ui {

DECLARE_SCREEN(FriendsViewController)
DECLARE_SCREEN(FriendsManagementViewController)
DECLARE_SCREEN(FriendsListPopupViewController)
class PublicPlayerProfileViewController;
// The task yields the concrete controller type, so a caller that includes its header can call
// ShowMoreOptionsButton on the result.
ScreenTask<PublicPlayerProfileViewController> CreatePlayerProfilePopupViewController(ViewControllerFactory& factory,
                                                                                     std::string playerId,
                                                                                     std::string deckKey,
                                                                                     CancellationToken token = {});
DECLARE_SCREEN(ChooseClubNamePopupViewController)
DECLARE_SCREEN(ChooseClubBadgePopupViewController)
DECLARE_SCREEN(MailboxViewController)
class MailboxMessageViewController;
// The shared pointer lets the caller and the screen refer to the same entry.
ScreenTask<MailboxMessageViewController> CreateMailboxMessageViewController(
    ViewControllerFactory& factory, std::shared_ptr<metagame::MailboxEntry> mailboxEntry, CancellationToken token = {});
DECLARE_SCREEN(ProfileMoreOptionsPopupViewController)
DECLARE_SCREEN(RedemptionCodePopupViewController)
DECLARE_SCREEN(ClubMenuViewController)
DECLARE_SCREEN(ChatMenuViewController)
DECLARE_SCREEN(FriendsRequestsViewController)
DECLARE_SCREEN(FriendsBlockedViewController)
DECLARE_SCREEN(FriendsSearchViewController)

}  // namespace ui
