/*
 * Holds the letters, the excess that the player hasn't been told of, and whether new mail was
 * announced. Claims, reads and excess change the list on the device at once, and the next answer
 * from the server replaces it as a whole. What must outlast that, such as read marks and the times
 * of claims and deletion, goes to local persistence, from where new entries pick it up. Observers
 * are notified after changes to the list or the announcement.
 */
#include "metagame/social/mailbox/metagame_mailbox_cache.h"

#include <algorithm>
#include <utility>

#include "foundation/storage/local_persistence_player.h"
#include "foundation/time/safe_clock.h"
#include "metagame/economy/currencies/metagame_currencies_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/heroes/empty_id.h"
#include "metagame/heroes/hero/metagame_hero_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

void MetagameMailboxCache::OnLogin(const LoginData& login) {
    // Mail that was announced meanwhile may be missing.
    const bool isAnnounced = pendingUpdate_;
    UpdateCache(login.Payload.datamailbox());
    // UpdateCache() clears the flag, so the value from before is put back.
    pendingUpdate_ = isAnnounced;
}

void MetagameMailboxCache::UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataMailbox>& messages) {
    // A letter remains the same object: a screen that holds it over a log-in may still read or claim it.
    const std::vector<MailboxEntryPtr> before = std::exchange(entries_, {});
    for (const protos::DataMailbox& message : messages) {
        MailboxEntry entry(message, Provider().LocalPersistence());
        const auto known = std::ranges::find(before, entry.Id, &MailboxEntry::Id);
        // Letters missing from the answer leave the list, those made on the device included,
        // though a screen's pointer keeps its letter alive.
        entries_.push_back(known == before.end() ? std::make_shared<MailboxEntry>(entry) : *known);
        *entries_.back() = std::move(entry);
    }
    pendingUpdate_ = false;
    // Must follow the rebuilding of the list, since IsWaiting() counts in it. The same goes for
    // the lookup below.
    std::erase_if(untold_, [this](const Excess& excess) { return !IsWaiting(excess); });
    Provider().LocalPersistence().ForgetMail(
        [this](std::string_view id) { return std::ranges::find(entries_, id, &MailboxEntry::Id) != entries_.end(); });
    NotifyObservers();
}

// Two unclaimed letters with 100 and 50 of a kind give 150. Expired ones count as long as they are
// listed.
std::int64_t MetagameMailboxCache::CountExcess(const Reward& kind) const {
    std::int64_t count = 0;
    for (const MailboxEntryPtr& entry : entries_) {
        if (entry->Type != MailboxMessageType::ExcessItem || entry->IsClaimed()) continue;
        for (const Reward& held : entry->Rewards) count += held.IsSameReward(kind) ? held.Amount : 0;
    }
    return count;
}

std::vector<MailboxEntryPtr> MetagameMailboxCache::GetValidEntries() const {
    const std::int64_t now = Provider().SafeClock().Now();
    std::int64_t deleted = Provider().LocalPersistence().MailDeletionTimestamp();
    // By a clock that ran ahead: whatever is read until then would be gone at once.
    if (deleted > now) deleted = 0;
    std::vector<MailboxEntryPtr> valid;
    std::ranges::copy_if(entries_, std::back_inserter(valid), [&](const MailboxEntryPtr& entry) {
        // A claimed letter is hidden once the deletion is no earlier than both its creation and
        // its claim. Created at 100 and claimed at 200, it is gone after a deletion at 250 but
        // stays after one at 150. The creation time protects letters whose claim time is only
        // known as 1.
        return !entry->IsExpired(now) &&
               (!entry->IsClaimed() || deleted < entry->UnixCreatedAt || deleted < entry->UnixClaimedAt);
    });
    // Stable, so letters created in the same second keep the order of the list.
    std::ranges::stable_sort(valid, std::greater(), &MailboxEntry::UnixCreatedAt);
    return valid;
}

void MetagameMailboxCache::MarkPendingUpdate() {
    pendingUpdate_ = true;
    NotifyObservers();
}

bool MetagameMailboxCache::ShouldUpdateMail() const {
    // A letter made on the device also calls for an update, because only the server's own version
    // of it can be claimed.
    return pendingUpdate_ || std::ranges::any_of(GetValidEntries(), IsEmptyId, &MailboxEntry::Id);
}

bool MetagameMailboxCache::HasActiveMessage() const {
    const std::int64_t now = Provider().SafeClock().Now();
    return pendingUpdate_ || std::ranges::any_of(entries_, [now](const MailboxEntryPtr& entry) {
               return !entry->IsClaimed() && !entry->IsExpired(now);
           });
}

// Changes only the device's state; the caller has to send the returned ids. Ids that aren't in the
// list are passed over.
MetagameMailboxCache::Claimed MetagameMailboxCache::OptClaim(const std::vector<std::string>& ids, std::int64_t now) {
    const bool hasRoom =
        static_cast<std::int64_t>(Provider().HeroCache().Count()) < Provider().CurrenciesCache().TotalHeroSlots();

    untold_.clear();  // whoever collects has seen it
    Claimed claimed;
    for (const MailboxEntryPtr& entry : entries_) {
        // What the device has added can't be told from its like: the server's own mail is claimed instead.
        if (IsEmptyId(entry->Id) || std::ranges::find(ids, entry->Id) == ids.end()) continue;
        if (entry->IsExpired(now) || !MailboxEntry::HasAnyToClaim(entry->Rewards, hasRoom)) continue;
        claimed.Ids.push_back(entry->Id);
        claimed.Rewards.insert(claimed.Rewards.end(), entry->Rewards.begin(), entry->Rewards.end());
        MarkDone(*entry, now);
    }
    if (!claimed.Ids.empty()) NotifyObservers();
    return claimed;
}

// Both marks are needed to keep the letter read after an update: the server still reports it as
// unclaimed, so the read mark makes it count, and the time places it before or after a deletion.
void MetagameMailboxCache::MarkRead(MailboxEntry& entry) {
    Provider().LocalPersistence().MarkMailRead(entry.Id);
    MarkDone(entry, Provider().SafeClock().Now());
    NotifyObservers();
}

// Leaves notifying to the callers, so that claiming many letters notifies once.
void MetagameMailboxCache::MarkDone(MailboxEntry& entry, std::int64_t now) {
    entry.UnixClaimedAt = now;
    Provider().LocalPersistence().SetMailDoneTime(entry.Id, now);
}

void MetagameMailboxCache::OptCreateEntry(MailboxEntry entry) {
    // Counted before the letter is added. With 100 waiting and 50 more coming, Before is 100 and
    // the count becomes 150, so it is waiting; once the count is back at 100, it isn't.
    for (const Reward& reward : entry.Rewards) untold_.push_back({reward, CountExcess(reward)});
    entries_.push_back(std::make_shared<MailboxEntry>(std::move(entry)));
    NotifyObservers();
}

void MetagameMailboxCache::DeleteMails() {
    // Nothing leaves the list: GetValidEntries() applies the time, and unclaimed letters stay
    // visible.
    Provider().LocalPersistence().SetMailDeletionTimestamp(Provider().SafeClock().Now());
    NotifyObservers();
}

}  // namespace metagame
