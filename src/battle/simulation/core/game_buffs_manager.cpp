/*
 * Draws up to three buff offers from the collection and applies buffs, either to the home
 * barrier's health or to the stats of matching heroes. Every applied index is remembered, so
 * GetNextBuffs doesn't offer it again. The draws come from the simulation's random generator, so
 * their number and order are part of the result: changing either alters what is drawn from it
 * afterwards.
 */
#include "battle/simulation/core/game_buffs_manager.h"

#include <algorithm>

#include "battle/components/field/barrier_component.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/constants.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/data/simulation_data.h"

namespace battle {

namespace {

/// The names among which the target of such a buff is drawn; nothing for a buff without a name.
const std::vector<std::string>* TargetNames(const BuffCollectionData& collection, BuffTargetType target) {
    switch (target) {
        case BuffTargetType::Faction:
            return &collection.HeroFactions;
        case BuffTargetType::Class:
            return &collection.HeroClasses;
        case BuffTargetType::Type:
            return &collection.HeroTypes;
        default:
            return nullptr;
    }
}

}  // namespace

GameBuffsManager::GameBuffsManager(GameSimulation& simulation)
    : simulation_(simulation), collection_(simulation.SimulationData().BuffCollectionData) {}

void GameBuffsManager::ApplyInitialBuffs() {
    for (const auto& [index, targetKey] : collection_.InitialBuffInputs) ApplyBuff(index, targetKey);
}

std::vector<BuffData> GameBuffsManager::GetNextBuffs(bool isLastWave) {
    const auto* barrier = simulation_.EntityPool().GetBarrierComponentByTeam(Team::Home);
    // False without a home barrier, so healing buffs then stay among the candidates.
    const bool isHealthy = barrier && barrier->HpPercent() > Constants::BuffBarrierHPThreshold;
    std::vector<const BuffData*> candidates;
    for (const BuffData& buff : collection_.Buffs) {
        if (appliedIds_.contains(buff.Index) || (isLastWave && buff.RarityType == BuffRarityType::Rare) ||
            (isHealthy && buff.EffectType == BuffEffectType::HpRecovery)) {
            continue;
        }
        candidates.push_back(&buff);
    }
    // Shuffles from the back: each step swaps a drawn candidate into the last open place. Ten
    // candidates take nine draws; a single one takes none.
    for (std::size_t count = candidates.size(); count > 1; --count) {
        const auto other = static_cast<std::size_t>(simulation_.Rng().GenInt()) % count;
        std::swap(candidates[other], candidates[count - 1]);
    }
    // Done only after the shuffle, so buffs without a possible name still count towards its draws.
    // It also keeps the modulo in GetBuffWithTargetValue from dividing by zero.
    std::erase_if(candidates, [this](const BuffData* buff) {
        const auto* names = TargetNames(collection_, buff->TargetType);
        return names && names->empty();
    });

    // Three offers with different effects and different targets, the first for all heroes.
    constexpr int OffersCount = 3;
    std::vector<BuffData> offers;
    for (int i = 0; i < OffersCount; ++i) {
        // Thanks to the shuffle the first match is a random one. If no buff for all heroes is
        // left, the first offer is omitted and the other two are still tried.
        const auto chosen = std::ranges::find_if(
            candidates, [i](const BuffData* buff) { return i != 0 || buff->TargetType == BuffTargetType::All; });
        if (chosen == candidates.end()) {
            // An offer that can't be made draws its number all the same.
            simulation_.Rng().GenInt();
            continue;
        }
        const BuffData& offer = **chosen;
        offers.push_back(GetBuffWithTargetValue(offer));
        // `offer` refers to the collection and not to `candidates`, so it survives the erasing,
        // which takes out the chosen buff as well. After an offer for all heroes, no later one of
        // this call is for all heroes.
        std::erase_if(candidates, [&offer](const BuffData* buff) {
            return buff->EffectType == offer.EffectType || buff->TargetType == offer.TargetType;
        });
    }
    return offers;
}

BuffData GameBuffsManager::GetBuffWithTargetValue(const BuffData& buff) {
    // Drawn even when the buff needs no name, so that every offer costs exactly one number. With
    // three names a draw of 7 gives 7 % 3 = 1, the second name.
    const auto draw = static_cast<std::size_t>(simulation_.Rng().GenInt());
    const auto* names = TargetNames(collection_, buff.TargetType);
    return buff.Clone(names ? std::string_view((*names)[draw % names->size()]) : std::string_view());
}

void GameBuffsManager::ApplyBuff(int buffIndex, const std::string& buffTargetKey) {
    appliedIds_.insert(buffIndex);
    // Recorded before the lookup, so an index that the collection doesn't know is listed as well.
    applied_.emplace_back(buffIndex, buffTargetKey);
    const BuffData* known = collection_.GetBuffAtIndex(buffIndex);
    if (!known) return;
    const BuffData buff = known->Clone(buffTargetKey);

    if (buff.EffectType == BuffEffectType::HpRecovery) {
        if (auto* barrier = simulation_.EntityPool().GetBarrierComponentByTeam(Team::Home)) {
            barrier->IncreaseHpPercent(buff.BaseValue);
        }
        return;
    }
    // Visits only the heroes who are in the list at this moment.
    for (const HeroComponent* hero : simulation_.Heroes()) {
        if (!IsValidTarget(buff, *hero)) continue;
        HeroStats& stats = hero->Stats();
        switch (buff.EffectType) {
            case BuffEffectType::BaseDamage:
                stats.Damage.AddPercent(buff.BaseValue);
                break;
            case BuffEffectType::AttackCooldown:
                stats.AttacksPerSec.AddPercent(buff.BaseValue);
                break;
            case BuffEffectType::CritChance:
                stats.CritChance.AddAbsolute(buff.BaseValue);
                break;
            case BuffEffectType::CritMultiplier:
                stats.CritMultiplier.AddAbsolute(buff.BaseValue);
                break;
            case BuffEffectType::EnergyRecovery:
                stats.EnergyRecovery.AddPercent(buff.BaseValue);
                break;
            default:
                break;
        }
    }
}

bool GameBuffsManager::IsValidTarget(const BuffData& buff, const HeroComponent& hero) {
    switch (buff.TargetType) {
        case BuffTargetType::All:
            return true;
        case BuffTargetType::Faction:
            return buff.TargetKey == hero.HeroData().Faction;
        case BuffTargetType::Class:
            return buff.TargetKey == hero.HeroData().Class;
        case BuffTargetType::Type:
            return buff.TargetKey == hero.HeroData().Type;
        default:
            return false;
    }
}

std::vector<BuffInput> GameBuffsManager::GetBuffInputsList() const {
    std::vector<BuffInput> chosen;
    for (const BuffInput& buff : applied_) {
        // Compared by index alone; the target key plays no part.
        const bool isInitial = std::ranges::find(collection_.InitialBuffInputs, buff.first, &BuffInput::first) !=
                               collection_.InitialBuffInputs.end();
        if (!isInitial) chosen.push_back(buff);
    }
    return chosen;
}

}  // namespace battle
