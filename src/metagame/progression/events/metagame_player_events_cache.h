#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/events/event_facts.h"
#include "metagame/progression/refresh_wait.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class CollectPlayerEventRewardsArgs;
}

namespace metagame {

// The live events that run for the player.
class MetagamePlayerEventsCache final : public MetagameCache {
public:
    explicit MetagamePlayerEventsCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return events_.size(); }
    void Dispose() override { refreshWait_.Reset(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataPlayerEvent>& playerEvents);

    const std::vector<PlayerEvent>& GetEvents() const { return events_; }
    // Those that run at the moment; on request also those of features that the player has not reached.
    std::vector<PlayerEvent> GetAvailableEvents(std::int64_t now, bool returnLocked) const;
    // What the running events bring along.
    std::vector<std::string> GetDroppingCurrencies(std::int64_t now) const;
    std::vector<std::string> GetActiveFlags(std::int64_t now) const;
    bool IsFlagActive(std::string_view flag, std::int64_t now) const;
    bool IsEventUnlocked(std::string_view kind) const;

    // Throws when there is none.
    const PlayerEvent& GetPlayerEventById(std::string_view eventId) const;
    // Null when there is none.
    const PlayerEvent* TryGetPlayerEventById(std::string_view eventId) const;
    const PlayerEvent* TryGetPlayerEventByKey(std::string_view eventKey) const;
    const PlayerEvent* TryGetPlayerEventByKind(std::string_view eventKind) const;

    // Nothing, and false, for an event that has ended or was collected.
    std::pair<bool, std::vector<Reward>> OptCollectPlayerEventRewards(
        const protos::CollectPlayerEventRewardsArgs& args);

private:
    EventFacts GetFacts() const;
    void WaitForNextChange();

    std::vector<PlayerEvent> events_;
    RefreshWait refreshWait_;
};

}  // namespace metagame
