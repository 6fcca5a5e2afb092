#include "server/handlers/mailbox/mail.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/device/guid.h"
#include "foundation/time/date_time.h"
#include "metagame/economy/rewards/rewards_output.h"
#include "metagame/social/mailbox/mailbox_entry.h"
#include "protocol/mailbox_claim_rewards.pb.h"
#include "protocol/mailbox_get_all_valid.pb.h"
#include "protocol/routes/mailbox.h"
#include "server/bounds.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/route.h"

namespace server {

namespace {

constexpr std::int64_t Kept = 30 * foundation::SecondsPerDay;

bool IsExpired(const protos::DataMailbox& mail, std::int64_t now) {
    return mail.expiresat() != 0 && mail.expiresat() < now;
}

bool IsLetter(const protos::DataMailbox& mail) {
    return mail.rewards().empty() || mail.claimedat() != 0;
}

// Others can write to a player without end, and all mail goes out with the log-in.
void DropOldestLetters(google::protobuf::RepeatedPtrField<protos::DataMailbox>& mails) {
    auto tooMany = std::ranges::count_if(mails, IsLetter) - static_cast<std::ptrdiff_t>(Bounds::MostLetters);
    if (tooMany <= 0) return;
    google::protobuf::RepeatedPtrField<protos::DataMailbox> kept;
    for (protos::DataMailbox& mail : mails) {
        if (!IsLetter(mail) || tooMany-- <= 0) kept.Add(std::move(mail));
    }
    mails.Swap(&kept);
}

}  // namespace

metagame::MailboxEntry WriteMail(const RouteContext& context, metagame::MailboxMessageType type) {
    metagame::MailboxEntry mail;
    mail.Type = type;
    mail.UnixCreatedAt = context.Now();
    mail.UnixExpiresAt = context.Now() + Kept;
    return mail;
}

void AddMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry) {
    auto& mails = *context.Account(playerId).Get<protos::AuthenticatePayload>().mutable_datamailbox();
    protos::DataMailbox& mail = *mails.Add();
    mail.set_id(engine::RandomGuid());
    mail.set_kind(static_cast<protos::MailboxMessageType>(entry.Type));
    mail.set_createdat(entry.UnixCreatedAt);
    mail.set_expiresat(entry.UnixExpiresAt);
    for (const metagame::Reward& reward : entry.Rewards) *mail.add_rewards() = reward.ToProto();
    if (!entry.Metadata.empty()) mail.mutable_metadata()->set_kind(nlohmann::json(entry.Metadata).dump());
    DropOldestLetters(mails);
}

void SendMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry) {
    AddMail(context, playerId, entry);
    context.Push<routes::NewMailboxMessages>(playerId, {});
}

// Players keep claimed mail until they delete it on their device, but not for ever.
const AtLogin clearMailbox([](RouteContext& context) {
    const std::int64_t now = context.Now();
    auto& mails = *context.State().mutable_datamailbox();
    mails.erase(std::remove_if(mails.begin(), mails.end(),
                               [&](const protos::DataMailbox& mail) {
                                   return IsExpired(mail, now) ||
                                          (mail.claimedat() != 0 && mail.claimedat() + Kept < now);
                               }),
                mails.end());
    DropOldestLetters(mails);
});

const Serve<routes::MailboxGetAllValid> getAllValid([](RouteContext& context, const protos::DefaultArgs&) {
    protos::MailboxGetAllValidResponse answer;
    for (const protos::DataMailbox& mail : context.State().datamailbox()) {
        if (!IsExpired(mail, context.Now())) *answer.add_datamailbox() = mail;
    }
    return answer;
});

const Serve<routes::MailboxClaimRewards> claimRewards([](RouteContext& context,
                                                         const protos::MailboxClaimRewardsArgs& args) {
    const bool hasRoom = context.State().heroes_size() < GetHeroSlots(context);
    std::vector<metagame::Reward> rewards;
    for (const std::string& id : args.ids()) {
        auto& mails = *context.State().mutable_datamailbox();
        const auto mail = std::ranges::find(mails, id, &protos::DataMailbox::id);
        Require(mail != mails.end() && mail->claimedat() == 0 && !IsExpired(*mail, context.Now()),
                "Mail that can't be claimed");
        const std::vector<metagame::Reward> held = metagame::ToRewards(mail->rewards());
        Require(metagame::MailboxEntry::HasAnyToClaim(held, hasRoom),
                "Mail without rewards, or no room for the hero in it");
        mail->set_claimedat(context.Now());
        std::ranges::copy(held, std::back_inserter(rewards));
    }
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantRewards(context, rewards);
    return answer;
});

}  // namespace server
