/*
 * Puts a single reward into a letter marked as excess and sends it to the player whose request is
 * being served, so each call makes its own letter.
 */
#include "server/handlers/economy/excess_mail.h"

#include "metagame/social/mailbox/mailbox_entry.h"
#include "server/handlers/mailbox/mail.h"
#include "server/route.h"

namespace server {

void MailExcess(RouteContext& context, const metagame::Reward& excess) {
    metagame::MailboxEntry mail;
    mail.Type = metagame::MailboxMessageType::ExcessItem;
    mail.Rewards = {excess};
    mail.Rewards[0].UnixExpiresAt = 0;  // a loan begins when it is claimed
    mail.UnixCreatedAt = context.Now();
    AddMail(context, context.PlayerId(), mail);
}

}  // namespace server
