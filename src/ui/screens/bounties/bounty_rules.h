#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "metagame/heroes/tier_type.h"
#include "metagame/progression/bounties/bounty.h"

// What the screens of bounties work out before they draw.
namespace ui {

using metagame::Bounty::BountySlot;
using metagame::Bounty::BountySlotState;

namespace BountyRules {

// The board and the list of proposals count a rank's stars differently.
int StarsOnBoard(std::int32_t rank);
int StarsInProposal(std::int32_t rank);
// From common, 0, to ascended, 5; by the letter ("R") or the name ("rare").
std::size_t GetRarityIndex(std::string_view rarity);

// A hero who is free to go.
struct Candidate {
    std::string_view HeroKey, Faction;
    metagame::TierType Tier;
};
// Places in the list of candidates.
using Proposal = std::vector<std::size_t>;

// Heroes for each of the bounties, nobody for two. The candidates come weakest first, and the weak are preferred. A
// proposal may miss what its bounty asks for, or be empty.
std::vector<Proposal> ProposeHeroes(const std::vector<BountySlot>& slots, const std::vector<Candidate>& candidates);

}  // namespace BountyRules
}  // namespace ui
