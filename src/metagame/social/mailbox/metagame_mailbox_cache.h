#pragma once

#include <utility>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/social/mailbox/mailbox_entry.h"

namespace metagame {

// The player's mail.
class MetagameMailboxCache final : public MetagameCache {
public:
    using MetagameCache::MetagameCache;

    std::size_t Count() const override { return entries_.size(); }
    const std::vector<MailboxEntry>& Entries() const { return entries_; }
    // Adds what the server will send too.
    void OptCreateEntry(MailboxEntry entry) {
        entries_.push_back(std::move(entry));
        NotifyObservers();
    }

private:
    std::vector<MailboxEntry> entries_;
};

}  // namespace metagame
