#include "server/handlers/economy/excess_mail.h"

#include "metagame/social/mailbox/mailbox_entry.h"
#include "server/handlers/mailbox/mail.h"
#include "server/route.h"

namespace server {

namespace {

void Mail(RouteContext& context, metagame::MailboxEntry entry, Excess rule) {
    if (rule == Excess::IsKept) entry.UnixExpiresAt = 0;
    AddMail(context, context.PlayerId(), entry);
}

}  // namespace

void MailExcessCurrency(RouteContext& context, const metagame::Currency& excess, Excess rule) {
    const metagame::Reward reward(metagame::Categories::Currency, excess.Type(), excess.Amount());
    Mail(context, metagame::MailboxEntry::ExcessCurrency(reward, excess.Amount(), context.Now()), rule);
}

void MailExcessHero(RouteContext& context, const std::string& heroKey, Excess rule) {
    Mail(context, metagame::MailboxEntry::ExcessHero(heroKey, context.Now()), rule);
}

}  // namespace server
