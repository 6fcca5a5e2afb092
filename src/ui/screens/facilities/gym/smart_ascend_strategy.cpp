/*
 * Plans ascensions of Rx heroes within four fixed pairs. For each pair GetAscensionInfos builds a
 * PairInfo, which sorts the eligible copies by side, and calls Propose on it. Propose looks the
 * counts up in RuleConfigs and lets Take move heroes from the stock into the shared result, one
 * main with two materials at a time. Its steps must keep their order, as each works on what the
 * one before has left. The pairs share no key and Take removes what it uses, so one entry of the
 * input lands in at most one ascension.
 */
#include "ui/screens/facilities/gym/smart_ascend_strategy.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace ui::SmartAscendStrategy {
namespace {

using metagame::HeroList;
using metagame::HeroPtr;
using metagame::TierType;

using KeyPair = std::array<std::string_view, 2>;
using Counts = std::array<int, 2>;  // of the first and the second hero of a pair

constexpr KeyPair Pairs[] = {
    {"hero_fir_flamesphere", "hero_fir_meteorite"},
    {"hero_nat_missile", "hero_nat_dryad"},
    {"hero_ele_bolt", "hero_ele_strike"},
    {"hero_ice_frostnova", "hero_ice_icicle"},
};

// A row must use three Rx for each new E, and no side may rise by more than it uses, or Take runs
// out of copies. With an E stock of {0, 1} and Rx {2, 1} the second hero rises and makes it {0,
// 2}; with no E the first one does.
struct RuleConfig {
    Counts EliteStock, RarePlusStock, ProposedRarePlus, ResultElite;
};

// Counts are never negative, so this can't be mistaken for a real stock.
constexpr Counts Any = {-1, -1};
constexpr int EnoughForTwo = 6;

// clang-format off
constexpr RuleConfig RuleConfigs[] = {
    // E owned, Rx owned, Rx used, new E
    {Any,    {6, 0}, {6, 0}, {2, 0}},
    {Any,    {5, 1}, {5, 1}, {2, 0}},
    {Any,    {4, 2}, {4, 2}, {2, 0}},
    {Any,    {3, 3}, {3, 3}, {2, 0}},
    {Any,    {2, 4}, {2, 4}, {0, 2}},
    {Any,    {1, 5}, {1, 5}, {0, 2}},
    {Any,    {0, 6}, {0, 6}, {0, 2}},

    {{1, 0}, {3, 0}, {3, 0}, {1, 0}},
    {{1, 0}, {2, 1}, {2, 1}, {1, 0}},
    {{1, 0}, {1, 2}, {1, 2}, {1, 0}},
    {{1, 0}, {0, 3}, {0, 3}, {0, 1}},
    {{1, 0}, {4, 0}, {3, 0}, {1, 0}},
    {{1, 0}, {3, 1}, {2, 1}, {1, 0}},
    {{1, 0}, {2, 2}, {1, 2}, {1, 0}},
    {{1, 0}, {1, 3}, {1, 2}, {1, 0}},
    {{1, 0}, {0, 4}, {0, 3}, {0, 1}},
    {{1, 0}, {5, 0}, {3, 0}, {1, 0}},
    {{1, 0}, {4, 1}, {3, 0}, {1, 0}},
    {{1, 0}, {3, 2}, {2, 1}, {1, 0}},
    {{1, 0}, {2, 3}, {1, 2}, {1, 0}},
    {{1, 0}, {1, 4}, {1, 2}, {1, 0}},
    {{1, 0}, {0, 5}, {0, 3}, {0, 1}},

    {{0, 1}, {3, 0}, {3, 0}, {1, 0}},
    {{0, 1}, {2, 1}, {2, 1}, {0, 1}},
    {{0, 1}, {1, 2}, {1, 2}, {0, 1}},
    {{0, 1}, {0, 3}, {0, 3}, {0, 1}},
    {{0, 1}, {4, 0}, {3, 0}, {1, 0}},
    {{0, 1}, {3, 1}, {2, 1}, {0, 1}},
    {{0, 1}, {2, 2}, {1, 2}, {0, 1}},
    {{0, 1}, {1, 3}, {1, 2}, {0, 1}},
    {{0, 1}, {0, 4}, {0, 3}, {0, 1}},
    {{0, 1}, {5, 0}, {3, 0}, {1, 0}},
    {{0, 1}, {4, 1}, {2, 1}, {0, 1}},
    {{0, 1}, {3, 2}, {2, 1}, {0, 1}},
    {{0, 1}, {2, 3}, {1, 2}, {0, 1}},
    {{0, 1}, {1, 4}, {0, 3}, {0, 1}},
    {{0, 1}, {0, 5}, {0, 3}, {0, 1}},

    {{1, 1}, {3, 0}, {3, 0}, {1, 0}},
    {{1, 1}, {2, 1}, {2, 1}, {1, 0}},
    {{1, 1}, {1, 2}, {1, 2}, {1, 0}},
    {{1, 1}, {0, 3}, {0, 3}, {0, 1}},
    {{1, 1}, {4, 0}, {3, 0}, {1, 0}},
    {{1, 1}, {3, 1}, {3, 0}, {1, 0}},
    {{1, 1}, {2, 2}, {2, 1}, {1, 0}},
    {{1, 1}, {1, 3}, {0, 3}, {0, 1}},
    {{1, 1}, {0, 4}, {0, 3}, {0, 1}},
    {{1, 1}, {5, 0}, {3, 0}, {1, 0}},
    {{1, 1}, {4, 1}, {3, 0}, {1, 0}},
    {{1, 1}, {3, 2}, {2, 1}, {1, 0}},
    {{1, 1}, {2, 3}, {1, 2}, {0, 1}},
    {{1, 1}, {1, 4}, {0, 3}, {0, 1}},
    {{1, 1}, {0, 5}, {0, 3}, {0, 1}},

    {{0, 0}, {3, 0}, {3, 0}, {1, 0}},
    {{0, 0}, {2, 1}, {2, 1}, {1, 0}},
    {{0, 0}, {1, 2}, {1, 2}, {1, 0}},
    {{0, 0}, {0, 3}, {0, 3}, {0, 1}},
    {{0, 0}, {4, 0}, {3, 0}, {1, 0}},
    {{0, 0}, {3, 1}, {2, 1}, {1, 0}},
    {{0, 0}, {2, 2}, {1, 2}, {1, 0}},
    {{0, 0}, {1, 3}, {1, 2}, {0, 1}},
    {{0, 0}, {0, 4}, {0, 3}, {0, 1}},
    {{0, 0}, {5, 0}, {3, 0}, {1, 0}},
    {{0, 0}, {4, 1}, {3, 0}, {1, 0}},
    {{0, 0}, {3, 2}, {2, 1}, {1, 0}},
    {{0, 0}, {2, 3}, {1, 2}, {0, 1}},
    {{0, 0}, {1, 4}, {0, 3}, {0, 1}},
    {{0, 0}, {0, 5}, {0, 3}, {0, 1}},
};
// clang-format on

// The copies of one pair that are left to plan with.
class PairInfo {
public:
    // Trial, resonated and trained heroes are passed over in both tiers, so a trained E copy has
    // no say in which hero rises.
    PairInfo(const KeyPair& keys, const HeroList& heroes) : keys_(keys) {
        for (const HeroPtr& hero : heroes) {
            if (hero->IsTrial() || hero->IsResonated() || hero->BaseLevel() != 1 || hero->Rarity() != 2) continue;
            for (std::size_t side = 0; side < keys.size(); ++side) {
                if (hero->HeroKey() != keys[side]) continue;
                if (hero->Tier() == TierType::Rx) rarePlus_[side].push_back(hero);
                if (hero->Tier() == TierType::E) ++elites_[side];
            }
        }
        // Makes the choice independent of the order the heroes come in; the lowest Ids rise first.
        for (HeroList& copies : rarePlus_) std::ranges::stable_sort(copies, {}, &metagame::Hero::Id);
    }

    void Propose(std::vector<AscensionInfo>& ascensions) {
        const std::size_t before = ascensions.size();
        // Larger stocks count as six, so {8, 0} finds the row for {6, 0} and leaves two copies.
        // The match is exact: {6, 1} has no row.
        const Counts stock = {std::min(Stock(0), EnoughForTwo), std::min(Stock(1), EnoughForTwo)};
        const auto* rule = std::ranges::find_if(RuleConfigs, [&](const RuleConfig& each) {
            return each.RarePlusStock == stock && (each.EliteStock == Any || each.EliteStock == elites_);
        });
        if (rule != std::end(RuleConfigs)) Take(rule->ProposedRarePlus, rule->ResultElite, ascensions);
        // {12, 0} has lost six to its row and gives two more E here. {7, 6} has no row and gives
        // two of each hero in these two steps.
        if (Stock(0) >= EnoughForTwo) Take({EnoughForTwo, 0}, {2, 0}, ascensions);
        if (Stock(1) >= EnoughForTwo) Take({0, EnoughForTwo}, {0, 2}, ascensions);
        // {4, 3} gets here with nothing proposed: it has no row, and neither hero has six copies.
        // Its six oldest make {4, 2} or {3, 3}, which both have one, so the nested call goes no
        // deeper.
        if (ascensions.size() == before && Stock(0) + Stock(1) >= EnoughForTwo)
            PairInfo(keys_, Oldest()).Propose(ascensions);
    }

private:
    int Stock(std::size_t side) const { return static_cast<int>(rarePlus_[side].size()); }

    // For any six there is a rule.
    HeroList Oldest() const {
        HeroList copies = rarePlus_[0];
        copies.insert(copies.end(), rarePlus_[1].begin(), rarePlus_[1].end());
        std::ranges::stable_sort(copies, {}, &metagame::Hero::CreatedAt);
        // Needs six copies or more, which Propose checks first; with fewer, this would add null
        // heroes.
        copies.resize(EnoughForTwo);
        return copies;
    }

    // With {4, 2} used and {2, 0} rising, the first hero's first two copies become mains. The
    // first main gets that hero's other two copies, the second main both copies of the second
    // hero.
    void Take(Counts used, Counts rising, std::vector<AscensionInfo>& ascensions) {
        HeroList mains, materials;
        for (std::size_t side = 0; side < rarePlus_.size(); ++side) {
            const auto first = rarePlus_[side].begin();
            mains.insert(mains.end(), first, first + rising[side]);
            materials.insert(materials.end(), first + rising[side], first + used[side]);
            rarePlus_[side].erase(first, first + used[side]);
        }
        for (std::size_t i = 0; i < mains.size(); ++i)
            ascensions.push_back({mains[i], {materials[2 * i], materials[2 * i + 1]}});
    }

    KeyPair keys_;
    std::array<HeroList, 2> rarePlus_;
    Counts elites_ = {};
};

}  // namespace

std::vector<AscensionInfo> GetAscensionInfos(const HeroList& heroes) {
    std::vector<AscensionInfo> ascensions;
    for (const KeyPair& keys : Pairs) PairInfo(keys, heroes).Propose(ascensions);
    return ascensions;
}

}  // namespace ui::SmartAscendStrategy
