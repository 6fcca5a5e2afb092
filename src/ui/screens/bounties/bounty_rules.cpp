#include "ui/screens/bounties/bounty_rules.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <optional>

#include "metagame/heroes/hero/factions.h"

namespace ui::BountyRules {
namespace {

using metagame::TierType;

// One bounty while it is being filled. A requirement stands in its list as often as it is asked for.
struct SlotSelection {
    explicit SlotSelection(const BountySlot& slot) : Seats(static_cast<std::size_t>(slot.PlayerHeroSlotsAmount)) {
        for (const auto& [faction, amount] : slot.FactionRequirements)
            FactionRequirements.insert(FactionRequirements.end(), static_cast<std::size_t>(amount), faction);
        for (const auto& [name, amount] : slot.RarityRequirements) {
            if (const auto tier = base::EnumFromName<TierType>(name))
                TierRequirements.insert(TierRequirements.end(), static_cast<std::size_t>(amount), *tier);
        }
    }

    bool HasCopyOf(const Candidate& hero, const std::vector<Candidate>& all) const {
        return std::ranges::any_of(Selection, [&](std::size_t taken) { return all[taken].HeroKey == hero.HeroKey; });
    }

    bool IsFulfilled(const std::vector<Candidate>& all) const {
        const auto hasFaction = [&](std::string_view faction) {
            return std::ranges::count_if(Selection, [&](std::size_t taken) { return all[taken].Faction == faction; }) >=
                   std::ranges::count(FactionRequirements, faction);
        };
        const auto hasTier = [&](TierType tier) {
            return std::ranges::count_if(Selection, [&](std::size_t taken) { return all[taken].Tier >= tier; }) >=
                   std::ranges::count(TierRequirements, tier);
        };
        return std::ranges::all_of(FactionRequirements, hasFaction) && std::ranges::all_of(TierRequirements, hasTier);
    }

    std::size_t Seats;
    Proposal Selection;
    std::vector<std::string_view> FactionRequirements;
    std::vector<TierType> TierRequirements;
};

// The heroes that nobody has taken: faction by faction, and in each from the lowest tier up.
class HeroPool {
public:
    explicit HeroPool(const std::vector<Candidate>& all) : all_(all) {
        constexpr auto& factions = metagame::Factions::FactionList;
        constexpr std::size_t Tiers = static_cast<std::size_t>(TierType::A5) + 1;
        std::vector<Proposal> shelves((factions.size() + 1) * Tiers);
        for (std::size_t i = 0; i < all.size(); ++i) {
            const auto faction =
                static_cast<std::size_t>(std::ranges::find(factions, all[i].Faction) - factions.begin());
            shelves[faction * Tiers + static_cast<std::size_t>(all[i].Tier)].push_back(i);
        }
        for (const Proposal& shelf : shelves) free_.insert(free_.end(), shelf.begin(), shelf.end());
    }

    // The first of at least this tier, and of the faction if one is named.
    bool Take(SlotSelection& slot, std::string_view faction, TierType tier) {
        const auto found = std::ranges::find_if(free_, [&](std::size_t i) {
            const Candidate& hero = all_[i];
            return hero.Tier >= tier && (faction.empty() || hero.Faction == faction) && !slot.HasCopyOf(hero, all_);
        });
        if (found == free_.end()) return false;
        slot.Selection.push_back(*found);
        free_.erase(found);
        return true;
    }

private:
    const std::vector<Candidate>& all_;
    Proposal free_;
};

// The hardest seats of all bounties first. False when the heroes don't last for all seats.
bool DoOptimalSelection(std::vector<SlotSelection>& slots, const std::vector<Candidate>& all) {
    HeroPool pool(all);
    for (SlotSelection& slot : slots) {
        // One hero for a faction and a tier at once.
        std::vector<std::string_view> unmet;
        for (const std::string_view faction : slot.FactionRequirements) {
            auto tier = slot.TierRequirements.begin();
            while (tier != slot.TierRequirements.end() && !pool.Take(slot, faction, *tier)) ++tier;
            if (tier == slot.TierRequirements.end())
                unmet.push_back(faction);
            else
                slot.TierRequirements.erase(tier);
        }
        slot.FactionRequirements = std::move(unmet);
    }
    for (SlotSelection& slot : slots) {
        for (const std::string_view faction : slot.FactionRequirements) pool.Take(slot, faction, TierType::X);
    }
    for (SlotSelection& slot : slots) {
        for (const TierType tier : slot.TierRequirements) pool.Take(slot, {}, tier);
    }
    for (SlotSelection& slot : slots) {
        while (slot.Selection.size() < slot.Seats) {
            if (!pool.Take(slot, {}, TierType::X)) return false;
        }
    }
    return true;
}

// Tries the combinations of the free heroes from `start` on, until one fits or the steps are used up.
bool DoSelection(SlotSelection& slot, const std::vector<Candidate>& all, const Proposal& free, std::size_t start,
                 int& stepsLeft) {
    for (std::size_t i = start; i < free.size() && stepsLeft-- > 0; ++i) {
        if (slot.HasCopyOf(all[free[i]], all)) continue;
        slot.Selection.push_back(free[i]);
        if (slot.Selection.size() < slot.Seats ? DoSelection(slot, all, free, i + 1, stepsLeft) : slot.IsFulfilled(all))
            return true;
        slot.Selection.pop_back();
    }
    return false;
}

// One bounty after the other, as long as the heroes last.
void DoSequentialSelection(std::vector<SlotSelection>& slots, const std::vector<Candidate>& all) {
    // Enough for all combinations of a club that is short of heroes, and too few to hold up a frame.
    constexpr int StepsPerBounty = 5000;
    Proposal free(all.size());
    std::iota(free.begin(), free.end(), 0);
    for (SlotSelection& slot : slots) {
        int stepsLeft = StepsPerBounty;
        DoSelection(slot, all, free, 0, stepsLeft);
        for (const std::size_t taken : slot.Selection) std::erase(free, taken);
    }
}

}  // namespace

int StarsOnBoard(std::int32_t rank) {
    return static_cast<int>(std::ceil(static_cast<float>(rank) * 0.8f));
}

int StarsInProposal(std::int32_t rank) {
    return static_cast<int>(std::ceil(static_cast<float>(rank + 1) * 0.7f));
}

std::size_t GetRarityIndex(std::string_view rarity) {
    constexpr std::string_view Names[] = {"common", "rare", "elite", "legendary", "mythical", "ascended"};
    constexpr std::string_view Letters = "CRELMA";
    for (std::size_t index = 0; index < Letters.size(); ++index) {
        if (rarity == Names[index] || rarity == Letters.substr(index, 1)) return index;
    }
    return 0;
}

std::vector<Proposal> ProposeHeroes(const std::vector<BountySlot>& slots, const std::vector<Candidate>& candidates) {
    std::vector<SlotSelection> selections(slots.begin(), slots.end());
    if (!DoOptimalSelection(selections, candidates)) {
        selections = std::vector<SlotSelection>(slots.begin(), slots.end());
        DoSequentialSelection(selections, candidates);
    }
    std::vector<Proposal> proposals;
    for (const SlotSelection& slot : selections) proposals.emplace_back(slot.Selection.rbegin(), slot.Selection.rend());
    return proposals;
}

}  // namespace ui::BountyRules
