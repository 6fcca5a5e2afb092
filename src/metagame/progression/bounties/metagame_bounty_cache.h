#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/ordered_map.h"
#include "foundation/time/alarm.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/progression/bounties/bounty.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class CollectBountiesArgs;
class DispatchHeroesBountyArgs;
}  // namespace protos

namespace metagame {

class IItem;

// The board of bounties. Calls with the id of a slot that isn't there throw std::out_of_range.
class MetagameBountyCache final : public MetagameCache {
public:
    explicit MetagameBountyCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    void TakeSettledIds() override;
    std::size_t Count() const override { return slots_.Size(); }
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataBountySlot>& slots);

    const Bounty::BountySlot& GetCachedSlot(const std::string& slotId) const { return slots_.At(slotId); }
    bool IsHeroOnBounty(const IItem& hero) const;
    std::vector<Bounty::BountySlot> GetSoloSlots() const;
    std::vector<Bounty::BountySlot> GetTeamSlots() const;
    bool HasQuestToCollect() const;
    bool IsSoloMission(const std::string& slotId) const { return GetCachedSlot(slotId).IsSoloSlot(); }
    // The board's level when it was last filled.
    std::int32_t CachedLevel() const { return level_; }
    // The server has a newer board.
    bool ShouldRefresh() const;
    // A refresh has come since, and no heroes are away for it: the server is about to replace it.
    bool HasEnded(const Bounty::BountySlot& slot) const;
    // Rewards are doubled by now, and the server's board says so, but this one doesn't yet.
    bool AwaitsDoubling() const;

    void OptDispatchHeroes(const protos::DispatchHeroesBountyArgs& args);
    // Nothing for bounties that still run or were collected.
    std::vector<Reward> OptCollectRewards(const protos::CollectBountiesArgs& args);

private:
    // And tells again when heroes come home or the board is due for new bounties.
    void Announce();
    void MarkDoubled();

    base::OrderedMap<std::string, Bounty::BountySlot> slots_;
    std::int32_t level_ = 0;
    foundation::Alarm nextChange_;
    engine::Subscription events_;
};

}  // namespace metagame
