/*
 * Keeps the mailboxes of players: adds and joins mail, clears it at log-in, lists it and pays out
 * its rewards. GetMailbox hands out the stored list itself, so changes made through it are changes
 * to the box. Mail falls into two groups: letters, which have nothing left to claim and are
 * dropped when there are too many, and mail with rewards waiting, which isn't dropped for its
 * number. New mail goes to the end, and dropping the oldest from the front relies on that order.
 */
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
#include "server/handlers/earlier/earlier.h"
#include "server/handlers/economy/balances.h"
#include "server/handlers/economy/client_time.h"
#include "server/handlers/economy/grant_rewards.h"
#include "server/moments.h"
#include "server/route.h"

namespace server {

namespace {

using Mails = google::protobuf::RepeatedPtrField<protos::DataMailbox>;

constexpr std::int64_t Kept = 30 * foundation::SecondsPerDay;

bool IsExpired(const protos::DataMailbox& mail, std::int64_t now) {
    // 0 stands for mail that doesn't expire. In the very second of its expiry, mail is still
    // valid.
    return mail.expiresat() != 0 && mail.expiresat() < now;
}

bool IsExcess(const protos::DataMailbox& mail) {
    return mail.kind() == protos::ExcessItem;
}

bool IsLetter(const protos::DataMailbox& mail) {
    // Claimed mail counts as a letter too, since no reward is lost with it.
    return mail.rewards().empty() || mail.claimedat() != 0;
}

// Others can write to a player without end, and all mail goes out with the log-in.
void DropOldestLetters(Mails& mails) {
    auto tooMany = std::ranges::count_if(mails, IsLetter) - static_cast<std::ptrdiff_t>(Bounds::MostLetters);
    if (tooMany <= 0) return;
    Mails kept;
    for (protos::DataMailbox& mail : mails) {
        // Just letters lower the counter, as other mail is settled by the left side. With 2 too
        // many, the first two letters find 2 and 1 and are dropped; the third finds 0 and stays.
        if (!IsLetter(mail) || tooMany-- <= 0) kept.Add(std::move(mail));
    }
    mails.Swap(&kept);
}

// Whoever goes on earning with a full purse finds one letter of each currency.
bool JoinExcess(Mails& mails, const metagame::MailboxEntry& entry) {
    if (entry.Type != metagame::MailboxMessageType::ExcessItem) return false;
    if (entry.Rewards.size() != 1 || entry.Rewards[0].Category != metagame::Categories::Currency) return false;
    metagame::Reward reward = entry.Rewards[0];
    const auto same = std::ranges::find_if(mails, [&](const protos::DataMailbox& mail) {
        // Claimed mail is passed over, because an amount added to it couldn't be claimed any more.
        // IsLetter also rules out mail without rewards, so it has to come before rewards(0).
        return IsExcess(mail) && !IsLetter(mail) && mail.rewards(0).type() == reward.Type;
    });
    if (same == mails.end()) return false;
    // 300 waiting and 200 new become one reward of 500. The waiting letter keeps its id, its place
    // and its expiry; its time of creation is renewed.
    for (const metagame::Reward& waiting : metagame::ToRewards(same->rewards())) reward.Amount += waiting.Amount;
    same->clear_rewards();
    metagame::AddMessages(*same->mutable_rewards(), reward);
    same->set_createdat(entry.UnixCreatedAt);
    return true;
}

}  // namespace

Mails& GetMailbox(RouteContext& context, const std::string& playerId) {
    Document& account = context.Account(playerId);
    Mails& mails = *account.Get<protos::MailboxGetAllValidResponse>().mutable_datamailbox();
    // Runs on each access, so callers get the box with TakeOverMail already done.
    TakeOverMail(account, mails);
    return mails;
}

metagame::MailboxEntry WriteMail(const RouteContext& context, metagame::MailboxMessageType type) {
    metagame::MailboxEntry mail;
    mail.Type = type;
    mail.UnixCreatedAt = context.Now();
    mail.UnixExpiresAt = context.Now() + Kept;
    return mail;
}

void AddMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry) {
    Mails& mails = GetMailbox(context, playerId);
    // Joined mail adds nothing to the list, so there is nothing to drop either.
    if (JoinExcess(mails, entry)) return;
    protos::DataMailbox& mail = *mails.Add();
    mail.set_id(engine::RandomGuid());
    mail.set_kind(static_cast<protos::MailboxMessageType>(entry.Type));
    mail.set_createdat(entry.UnixCreatedAt);
    mail.set_expiresat(entry.UnixExpiresAt);
    for (const metagame::Reward& reward : entry.Rewards) metagame::AddMessages(*mail.mutable_rewards(), reward);
    if (!entry.Metadata.empty()) mail.mutable_metadata()->set_kind(nlohmann::json(entry.Metadata).dump());
    // Comes last, since it may move the mail to a new list, after which the reference above must
    // not be used.
    DropOldestLetters(mails);
}

void SendMail(RouteContext& context, const std::string& playerId, const metagame::MailboxEntry& entry) {
    if (!context.HasAccount(playerId)) return;
    // The mail is put in the box before the game is told, so that it is there when the game asks
    // for it.
    AddMail(context, playerId, entry);
    context.Push<routes::NewMailboxMessages>(playerId, {});
}

void CheckRoomForRewards(RouteContext& context, std::int64_t letters) {
    const Mails& mails = GetMailbox(context, context.PlayerId());
    // What counts here is mail with rewards still to claim, the opposite of IsLetter, although the
    // parameter is called letters. A box that would hold exactly MostRewardLetters still passes.
    const auto waiting = std::ranges::count_if(mails, [](const protos::DataMailbox& mail) { return !IsLetter(mail); });
    Check(letters <= 0 || waiting + letters <= static_cast<std::int64_t>(Bounds::MostRewardLetters), "mailbox_is_full");
}

// Players keep claimed mail until they delete it on their device, but not for ever.
const AtLogin clearMailbox([](RouteContext& context) {
    const std::int64_t now = context.Now();
    Mails& mails = GetMailbox(context, context.PlayerId());
    KeepExcessMail(mails);
    for (protos::DataMailbox& mail : mails) {
        const auto [start, end] = BegunBy(now, mail.createdat(), mail.expiresat());
        mail.set_createdat(start);
        // 0 has to stay 0, or mail that doesn't expire would be given an end.
        if (mail.expiresat() != 0) mail.set_expiresat(end);
    }
    mails.erase(std::remove_if(mails.begin(), mails.end(),
                               [&](const protos::DataMailbox& mail) {
                                   // Judges by the dates as adjusted above. Claimed mail goes 30
                                   // days after it was claimed, even if it doesn't expire: claimed
                                   // 31 days ago it is removed, 29 days ago it stays.
                                   return IsExpired(mail, now - Grace) ||
                                          (mail.claimedat() != 0 && mail.claimedat() + Kept < now);
                               }),
                mails.end());
    // After the removal, so that letters which are gone anyway don't count towards the limit.
    DropOldestLetters(mails);
});

const Serve<routes::MailboxGetAllValid> getAllValid([](RouteContext& context, const protos::DefaultArgs&) {
    protos::MailboxGetAllValidResponse answer;
    for (const protos::DataMailbox& mail : GetMailbox(context, context.PlayerId())) {
        // Listed without Grace, while claimRewards accepts mail for that much longer: what was
        // listed a moment before its end can still be claimed.
        if (!IsExpired(mail, context.Now())) *answer.add_datamailbox() = mail;
    }
    return answer;
});

const Serve<routes::MailboxClaimRewards> claimRewards([](RouteContext& context,
                                                         const protos::MailboxClaimRewardsArgs& args) {
    const bool hasRoom = context.State().heroes_size() < GetHeroSlots(context);
    Mails& mails = GetMailbox(context, context.PlayerId());
    std::vector<metagame::Reward> rewards;
    for (const std::string& id : args.ids()) {
        const auto mail = std::ranges::find(mails, id, &protos::DataMailbox::id);
        Require(mail != mails.end() && mail->claimedat() == 0 && !IsExpired(*mail, context.Now() - Grace),
                "Mail that can't be claimed");
        const std::vector<metagame::Reward> held = metagame::ToRewards(mail->rewards());
        Require(metagame::MailboxEntry::HasAnyToClaim(held, hasRoom),
                "Mail without rewards, or no room for the hero in it");
        // Marked within the loop, so an id that is sent twice fails the check above the second
        // time. The rewards are gathered here and granted together after the loop.
        mail->set_claimedat(context.Now());
        std::ranges::copy(held, std::back_inserter(rewards));
    }
    protos::RewardsResponse answer;
    *answer.mutable_rewards() = GrantOwedRewards(context, rewards);
    return answer;
});

}  // namespace server
