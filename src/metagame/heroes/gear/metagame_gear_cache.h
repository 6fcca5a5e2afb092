#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "metagame/economy/rewards/reward.h"
#include "metagame/framework/metagame_cache.h"
#include "metagame/heroes/gear/wardrobe.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}

namespace metagame {

// The player's gear. Lists show pieces that are alike and that nobody wears as one entry with their amount; pieces that
// are worn stand alone.
class MetagameGearCache final : public MetagameCache {
public:
    // Chests that the player was given, and the gear that the server found in them.
    struct OpenedChests {
        std::vector<Reward> Chests;
        std::vector<Reward> Gears;
    };

    explicit MetagameGearCache(MetagameProvider& provider);

    void OnLogin(const LoginData& login) override;
    std::size_t Count() const override { return wardrobe_.Gears().size(); }
    void TakeSettledIds() override;
    void UpdateCache(const google::protobuf::RepeatedPtrField<protos::DataGear>& gears);

    // The strongest first.
    const GearList& GetGears() const { return gears_; }
    const GearList& GetUnequippedGears() const { return unequipped_; }
    GearList GetAllUnequippedGearsWithoutGrouping() const;
    // Null when there is none.
    GearPtr GetGear(std::string_view gearId) const { return wardrobe_.Find(CurrentId(gearId)); }
    const GearList& GetHeroGears(const std::string& heroId) const;
    GearPtr GetHeroGearForSlot(const std::string& heroId, std::string_view slot) const;
    const GearList& GetUnequippedGearsForHero(const Hero& hero) const;
    const GearList& GetUnequippedGearsForHeroAndSlot(const Hero& hero, std::string_view slot) const;
    const GearList& GetUnequippedGearsForHeroTypeAndSlot(std::string_view heroType, std::string_view slot) const;
    // What would make the hero stronger in that slot.
    GearPtr GetGearToEquip(const Hero& hero, std::string_view slot) const;

    void AddGears(const GearList& gears);
    void DeleteGears(const GearList& gears);
    // Only the server opens chests, when the player has already been shown them. Their gear waits here for a screen that
    // tells it, too: see RewardEnricher::OpenChests().
    void TellOfChests(OpenedChests opened);
    std::vector<OpenedChests>& UntoldChests() { return untoldChests_; }
    void ForceRefreshGearsCache();
    // Without telling anybody.
    void RefreshGearsCache();

    // As the server will do it. What changes nothing says so and tells nobody.
    GearPtr OptEquipGear(const std::string& heroId, std::string_view gearId);
    bool OptRemoveGear(std::string_view gearId);
    GearList OptEquipAllGears(const Hero& hero);
    bool OptRemoveAllGears(const std::string& heroId);
    std::optional<Wardrobe::Enhancement> PlanEnhancement(const EnhanceGearInfo& info) const;
    void OptEnhanceGear(const Wardrobe::Enhancement& enhancement);
    // The heroes leave or begin anew; what they wore.
    GearList OptHeroRetire(const std::vector<std::string>& heroIds);
    GearList OptHeroReset(const std::string& heroId) { return OptHeroRetire({heroId}); }

private:
    void Index();

    Wardrobe wardrobe_;
    std::vector<OpenedChests> untoldChests_;
    GearList gears_;
    GearList unequipped_;
    std::unordered_map<std::string, GearList> byHero_;
    std::unordered_map<std::string, GearList> bySlotType_;
    std::unordered_map<std::string, GearList> byHeroType_;
};

}  // namespace metagame
