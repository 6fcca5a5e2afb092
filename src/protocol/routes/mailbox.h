#pragma once

#include "protocol/routes.h"

// clang-format off
HC_REQUEST(MailboxClaimRewards, "metagame.mailboxHandler.claimRewards", MailboxClaimRewardsArgs, RewardsResponse)
HC_REQUEST(MailboxGetAllValid, "metagame.mailboxHandler.getAllValid", DefaultArgs, MailboxGetAllValidResponse)
HC_STATE(MailboxGetAllValid)
HC_PUSH(NewMailboxMessages, "metagame.mailboxHandler.newMailboxMessages", DefaultPush)
