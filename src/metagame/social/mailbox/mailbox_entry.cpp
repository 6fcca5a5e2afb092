#include "metagame/social/mailbox/mailbox_entry.h"

namespace metagame {

namespace {

constexpr std::int64_t kDay = 24 * 60 * 60;

MailboxEntry Excess(Reward reward, std::int64_t now, std::int64_t days) {
    MailboxEntry entry;
    entry.Type = MailboxMessageType::ExcessItem;
    entry.Rewards.push_back(std::move(reward));
    entry.UnixCreatedAt = now;
    entry.UnixExpiresAt = now + days * kDay;
    return entry;
}

}  // namespace

MailboxEntry MailboxEntry::ExcessCurrency(const Reward& reward, std::int64_t amount, std::int64_t now) {
    return Excess(Reward(reward.Category, reward.Type, amount), now, 30);
}

MailboxEntry MailboxEntry::ExcessHero(const std::string& heroKey, std::int64_t now) {
    return Excess(Reward("hero", heroKey, 1), now, 7);
}

}  // namespace metagame
