#pragma once

#include <string_view>

namespace metagame {

class CustomFlagsHelper;
class Hero;
class MetagameProvider;

// When heroes, gear, portraits and summons call for attention. Whether they are open is asked before.
class HeroBadges {
public:
    HeroBadges(const MetagameProvider& provider, const CustomFlagsHelper& custom)
        : provider_(provider), custom_(custom) {}

    bool CanAscend(std::string_view heroId) const;
    bool HasAnyAscendableHero() const;
    bool HasUnlockedSkill(std::string_view heroId) const;

    bool HasGearToEquip(std::string_view heroId) const;
    // Only the heroes that the player plays with count in lists.
    bool HasHeroListViewNotification(std::string_view heroId) const;
    bool HasAnyHeroListViewNotification() const;
    // There is enough to raise the piece by a level.
    bool CanEnhanceGear(std::string_view gearId) const;
    bool CanEnhanceGearOnSlot(std::string_view gearId) const;

    bool HasPortraitOrStoryNotSeen(std::string_view heroKey) const;
    bool HasStoryNotSeen(std::string_view heroKey) const;
    bool HasAnyStoryNotSeen() const;
    bool HasPortraitProgression(std::string_view heroKey) const;
    bool HasAnyPortraitProgression() const;

    bool HasResonatingCrystalSlotToUnlock() const;
    bool HasSummonStargazingNotification() const;
    // For ten at once, of the summon that takes this currency.
    static bool HasEnoughToSummon(const MetagameProvider& provider, std::string_view currency);

private:
    bool HasGearToEquip(const Hero& hero) const;
    bool IsInUse(const Hero& hero) const;

    const MetagameProvider& provider_;
    const CustomFlagsHelper& custom_;
};

}  // namespace metagame
