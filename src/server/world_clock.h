#pragma once

#include <cstdint>
#include <functional>

#include "server/records/world_time.pb.h"

namespace server {

class DocumentStore;

// The time in the players' world, in milliseconds since 1970. It follows the machine's clock, but not at once when that
// goes back: whether it was wrong before or is wrong now, only time will tell, and what was bought, begun and reached
// must not end by mistake. So the world's time goes on from where it was until the machine's clock has got there, too,
// or has run for a day and nobody plays.
class WorldClock {
public:
    WorldClock(std::function<std::int64_t()> machine, DocumentStore& documents);

    std::int64_t Now();
    // For a moment at which nobody plays: follows the machine's clock if it has stood the test of a day.
    void Settle();
    // Follows the machine's clock at once.
    void Trust();
    // Notes with the request under way how far time has got, for the next start.
    void Keep();

private:
    const std::function<std::int64_t()> machine_;
    DocumentStore& documents_;
    records::WorldTime time_;
};

}  // namespace server
