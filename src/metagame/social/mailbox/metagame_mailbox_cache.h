#pragma once

#include <string>
#include <utility>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/social/mailbox/mailbox_entry.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The player's mail.
class MetagameMailboxCache final : public MetagameCache {
public:
    struct Claimed {
        std::vector<std::string> Ids;
        std::vector<Reward> Rewards;
    };

    // What the player had no room for.
    struct Excess {
        Reward What;
        std::int64_t Before = 0;  // how much of its kind waited already
    };

    using MetagameCache::MetagameCache;

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return entries_.size(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataMailbox>& messages);

    // As the server sent them; GetValidEntries() gives what to show: the newest first, without what has expired or was
    // deleted.
    const std::vector<MailboxEntryPtr>& Entries() const { return entries_; }
    std::vector<MailboxEntryPtr> GetValidEntries() const;

    // New mail was announced: it is fetched when the mailbox opens next.
    void MarkPendingUpdate();
    bool PendingUpdate() const { return pendingUpdate_; }
    bool ShouldUpdateMail() const;
    // Whether something waits to be read or claimed.
    bool HasActiveMessage() const;

    // Marks as claimed what the player has room for, and tells what it holds.
    Claimed OptClaim(const std::vector<std::string>& ids, std::int64_t now);
    // For a letter without rewards. The server isn't told.
    void MarkRead(MailboxEntry& entry);
    // Adds what the player had no room for, as the server does.
    void OptCreateEntry(MailboxEntry entry);
    // What has come that way and the player hasn't been told of yet. It counts as told once it was taken.
    bool HasUntold() const { return !untold_.empty(); }
    std::vector<Excess> TakeUntold() { return std::exchange(untold_, {}); }
    // Not any more when the server has refused what brought it, or when it was claimed.
    bool IsWaiting(const Excess& excess) const { return CountExcess(excess.What) > excess.Before; }
    // Hides, on this device, all mail that was claimed or read until now.
    void DeleteMails();

private:
    std::int64_t CountExcess(const Reward& kind) const;
    void MarkDone(MailboxEntry& entry, std::int64_t now);

    std::vector<MailboxEntryPtr> entries_;
    std::vector<Excess> untold_;
    bool pendingUpdate_ = false;
};

}  // namespace metagame
