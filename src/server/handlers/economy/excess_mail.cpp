#include "server/handlers/economy/excess_mail.h"

#include "engine/device/guid.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"

namespace server {

namespace {

void Mail(RouteContext& context, const metagame::MailboxEntry& entry) {
    protos::DataMailbox& mail = *context.State().add_datamailbox();
    mail.set_id(engine::RandomGuid());
    mail.set_kind(static_cast<protos::MailboxMessageType>(entry.Type));
    mail.set_createdat(entry.UnixCreatedAt);
    mail.set_expiresat(entry.UnixExpiresAt);
    for (const metagame::Reward& reward : entry.Rewards) *mail.add_rewards() = reward.ToProto();
}

}  // namespace

void MailExcessCurrency(RouteContext& context, const metagame::Currency& excess) {
    const metagame::Reward reward("currency", excess.Type(), excess.Amount());
    Mail(context, metagame::MailboxEntry::ExcessCurrency(reward, excess.Amount(), context.Now()));
}

void MailExcessHero(RouteContext& context, const std::string& heroKey) {
    Mail(context, metagame::MailboxEntry::ExcessHero(heroKey, context.Now()));
}

}  // namespace server
