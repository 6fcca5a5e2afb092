/*
 * Fills the widgets that the bounty screens share: heading, seats, requirement badges and level
 * card. BountyTeam builds its seats and badges on demand, keeps them for the next bounty and hands
 * each one its hero or requirement. The level card and the popups rely on GetBountyBoardLevel for
 * a level that fits the config.
 */
#include "ui/screens/bounties/bounty_widgets.h"

#include <fmt/format.h>

#include "engine/views/views.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/progression/bounties/metagame_accomplishment_cache.h"
#include "metagame/progression/bounties/metagame_bounty_config.h"
#include "ui/components/colors.h"
#include "ui/framework/screen.h"

namespace ui {
namespace {

// Makes views until there are `count`, then hides the surplus instead of destroying it. With five
// made and three wanted, the last two are hidden and can be used again. So `made` may be longer
// than what is shown.
template <class T>
void ShowSoMany(std::size_t count, std::vector<Ref<T>>& made, Node& holder) {
    while (made.size() < count) made.emplace_back(&Views::Current().Create<T>(holder));
    for (std::size_t i = 0; i < made.size(); ++i) made[i]->SetVisible(i < count);
}

}  // namespace

ELEMENT(BountyHeading, Widget, namePlate, bountyNameLabel, rewardsList, starsList)
ELEMENT(BountyHeroSlot, Widget, heroTile, slotEmptyImage, selectedMark, OnSlotPressed)
ELEMENT(BountyRequirementItem, Widget, requirementIcon, requirementAmountText, achievedIcon)
ELEMENT(BountyTeam, Widget, bountyHeroSlotsHolder, requirementsHolder)
ELEMENT(BountyLevelCard, Widget, levelHeaderText, rarities)

void BountyHeading::Setup(const BountySlot& slot, int stars, UIContext& context) {
    bountyNameLabel->SetKey(slot.MissionName);
    namePlate->SetColor(Colors::Tier::GetColorByRarityName(slot.BountyRarity));
    for (int index = 0; const Ref<Node>& star : starsList) star->SetActive(index++ < stars);
    // The rewards are listed in the reverse of the slot's order, from a temporary copy; the slot
    // itself stays as it is.
    rewardsList->Show(std::vector(slot.Rewards.rbegin(), slot.Rewards.rend()), context);
}

void BountyHeroSlot::Show(const metagame::HeroPtr& hero) {
    slotEmptyImage->SetVisible(!hero);
    heroTile->SetVisible(hero != nullptr);
    // The tile is set up for a null hero too, while hidden. A press on it goes through
    // OnSlotPressed, so listeners need only SlotClicked.
    heroTile->Setup(
        hero, [this](const ItemView::Item&, ItemView&) { OnSlotPressed(); }, {},
        ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
}

void BountyRequirementItem::Show(const std::string& requirementType, int requirementAmount,
                                 const metagame::HeroList& heroes) {
    const int achieved = metagame::MetagameBountyConfig::GetRequirementFulfillmentAmount(requirementType, heroes);
    requirementIcon->SetSprite(metagame::UIAssets::GetBountyRequirementIcon(requirementType));
    // A single demand shows no numbers, as the achieved icon says enough. One hero of two gives
    // "1/2".
    requirementAmountText->SetText(requirementAmount > 1 ? fmt::format("{}/{}", achieved, requirementAmount) : "");
    achievedIcon->SetActive(achieved >= requirementAmount);
}

void BountyTeam::Show(const BountySlot& slot, const metagame::HeroList& seated) {
    // Seats for friends' heroes count as well, so this can exceed the number of the player's own
    // seats.
    const auto seats = static_cast<std::size_t>(slot.PlayerHeroSlotsAmount + slot.FriendHeroSlotsAmount);
    ShowSoMany(seats, seats_, *bountyHeroSlotsHolder);
    // A list shorter than the seats is filled up with empty ones.
    for (std::size_t i = 0; i < seats; ++i) seats_[i]->Show(i < seated.size() ? seated[i] : nullptr);

    metagame::HeroList heroes = seated;
    // Empty seats are null in `seated`, so the badges count over a copy without them. The seats
    // above need the nulls to keep their positions.
    std::erase(heroes, nullptr);
    // Makes one badge for each entry of both lists, which keeps `badge` within bounds in the two
    // loops below: tiers first, then factions.
    ShowSoMany(slot.RarityRequirements.Size() + slot.FactionRequirements.Size(), requirements_, *requirementsHolder);
    auto badge = requirements_.begin();
    for (const auto& [tier, amount] : slot.RarityRequirements) (*badge++)->Show(tier, amount, heroes);
    for (const auto& [faction, amount] : slot.FactionRequirements) (*badge++)->Show(faction, amount, heroes);
    // The iterator has moved only if the bounty asks for something; otherwise the whole holder is
    // hidden.
    requirementsHolder->SetActive(badge != requirements_.begin());
}

void BountyLevelCard::Show(int level, const metagame::MetagameProvider& provider) {
    levelHeaderText->SetKey("level_indicator", level + 1);
    // The card is reused for other levels, so the markers of the last one are cleared before any
    // are lit.
    for (const Ref<Node>& marker : rarities) marker->SetActive(false);
    const auto& perLevel = provider.ConfigCache().BountyConfig().BountyRarityPerLevel;
    // A level past the end of the config keeps its header and shows no rarities.
    if (level >= std::ssize(perLevel)) return;
    for (const std::string& rarity : perLevel[static_cast<std::size_t>(level)])
        rarities.at(BountyRules::GetRarityIndex(rarity))->SetActive(true);
}

int GetBountyBoardLevel(const metagame::MetagameProvider& provider) {
    const metagame::MetagameBountyConfig& config = provider.ConfigCache().BountyConfig();
    const int earned = config.GetBountyLevel(provider.AccomplishmentCache().CachedAccomplishments());
    // Limits the level to the entries of the config: with six entries, an earned 9 becomes 5. The
    // size is cast before the subtraction, so an empty config gives -1 rather than a huge unsigned
    // number, and the outer max turns that into 0.
    return std::max(0, std::min(earned, static_cast<int>(config.BountyRarityPerLevel.size()) - 1));
}

}  // namespace ui
