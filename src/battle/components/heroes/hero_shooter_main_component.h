#pragma once

#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "battle/components/heroes/shooter_hero_displacement.h"
#include "battle/simulation/core/game_entity.h"

namespace battle {

class GameSimulation;
class HeroComponent;
class HeroShooterComponent;
struct HeroData;
struct OnPropFenceDestroyedEvent;
struct OnPropUnspawnedEvent;

/// Leads the group of a shooter run: heroes and minions that were won join the main hero here, each on a place of its
/// own around it. Minions only add firepower.
class HeroShooterMainComponent final : public GameComponent {
public:
    HeroShooterMainComponent(HeroShooterComponent& hero, GameSimulation& simulation)
        : hero_(hero), simulation_(simulation) {}

    /// The hero joins in the next PreGameUpdate, when there is room for it.
    void AddHero(std::shared_ptr<HeroData> data);
    /// The same for one of the heroes that the match keeps for this; an unknown key does nothing.
    void AddHero(std::string_view heroKey);
    /// A negative count takes minions away.
    void AddMinions(int64_t count);
    /// Makes the main hero's attack better, three times at most.
    void UpgradeStats();

    void Awake() override;
    void PreGameUpdate(int tick, int tickReal) override;
    void HashState(StateHash& hash) const override;

private:
    void OnPropFenceDestroyed(const OnPropFenceDestroyedEvent& fence);
    void OnPropUnspawned(const OnPropUnspawnedEvent& prop);

    /// These return whether the group changed.
    bool RemoveDeadFollowers();
    bool LetHeroesJoin(int tick);
    bool AddScheduledMinions(int tick);
    bool RemoveScheduledMinions(int tick);
    /// False when the field has no room for it.
    bool AddFollower(const HeroData& data, bool isHero, int tick);
    void TakeOut(std::size_t index);
    void TellMinions();

    HeroShooterComponent& hero_;
    GameSimulation& simulation_;
    /// In the order in which they joined.
    std::vector<ComponentRef<HeroComponent>> followers_;
    ShooterHeroDisplacement displacement_;
    std::deque<std::shared_ptr<HeroData>> heroesScheduled_;
    int64_t minionsScheduled_ = 0;
    /// Fences that gave their minions and haven't left yet.
    std::vector<int16_t> countedFenceIds_;
    int upgradeLevel_ = 1;
};

}  // namespace battle
