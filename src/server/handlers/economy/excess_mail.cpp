#include "server/handlers/economy/excess_mail.h"

#include "metagame/social/mailbox/mailbox_entry.h"
#include "server/handlers/mailbox/mail.h"
#include "server/route.h"

namespace server {

void MailExcessCurrency(RouteContext& context, const metagame::Currency& excess) {
    const metagame::Reward reward("currency", excess.Type(), excess.Amount());
    AddMail(context, context.PlayerId(),
            metagame::MailboxEntry::ExcessCurrency(reward, excess.Amount(), context.Now()));
}

void MailExcessHero(RouteContext& context, const std::string& heroKey) {
    AddMail(context, context.PlayerId(), metagame::MailboxEntry::ExcessHero(heroKey, context.Now()));
}

}  // namespace server
