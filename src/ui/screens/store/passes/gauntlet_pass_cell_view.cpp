/*
 * Draws one step of a pass's track. Setup compares the season's score and collected counts with
 * the step and derives one state for the free lane and one for the premium lane. ShowLane turns
 * such a state into the look of the lane's tiles and makes those that are due call collect.
 * SoftenGrey comes last on locked tiles, because it replaces a grey material that has to be on
 * them already.
 */
#include "ui/screens/store/passes/gauntlet_pass_cell_view.h"

#include "engine/render/material.h"
#include "engine/ui/picture.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/seasons/player_season.h"
#include "ui/components/items/item_list.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

// What lies ahead on the track is there to be wished for, so its grey only takes the edge off the colours.
void SoftenGrey(ItemView& tile) {
    // Made on first use and shared by all tiles, so a change to this material would show on every
    // one that has it.
    static const MaterialRef pale = [] {
        const auto material = std::make_shared<Material>(Shader::Greyscale);
        material->SetFloat("_Greyness", 0.15f);
        return material;
    }();
    std::vector<Picture*> pictures;
    tile.Owner().CollectInChildren(pictures, true);
    for (Picture* picture : pictures) {
        // Pictures with another material are left alone, so a second run over the same tile
        // changes nothing.
        if (picture->GetMaterial() == Material::Named("greyscale")) picture->SetMaterial(pale);
    }
}

}  // namespace

ELEMENT(GauntletPassCellView, Widget, freeLaneHolder, premiumLaneHolder, scoreLabel, rayImage, disabledOverlay)

void GauntletPassCellView::Setup(const metagame::PlayerSeason& season, int cellIndex, UIContext& context,
                                 const std::function<void()>& collect) {
    const auto index = static_cast<std::uint32_t>(cellIndex);
    const std::uint32_t score = season.Config.GetRewardsScore(index);
    const bool isReached = season.Score >= score;
    scoreLabel->SetText(foundation::ToMiddleNumber(score));
    for (const Ref<Node>& node : rayImage) node->SetActive(isReached);
    for (const Ref<Node>& node : disabledOverlay) node->SetActive(!isReached);

    const metagame::RewardsLane& lanes = season.Config.GetLanes(index);
    ShowLane(*freeLaneHolder, lanes.GetFreeLaneRewards(score),
             {.Collected = index < season.CollectedRewardsIndex, .Locked = !isReached}, context, collect);
    // The index is compared with a count: with 3 collected, steps 0 to 2 are done and step 3 is
    // not.
    const bool hasPremiumOnes = index < season.CollectedPremiumRewardsIndex;
    // A reached step without the pass gets the lock but keeps its colours. An improved reward is
    // highlighted until it is collected, even while it is out of reach.
    ShowLane(*premiumLaneHolder, lanes.GetPremiumLaneRewards(score),
             {.Collected = hasPremiumOnes,
              .Locked = !isReached,
              .SemiLocked = isReached && !season.Premium,
              .Highlight = season.Config.IsImprovedReward(index) && !hasPremiumOnes},
             context, collect);
}

void GauntletPassCellView::ShowLane(ItemList& lane, const std::vector<metagame::Reward>& rewards,
                                    GauntletCellState state, UIContext& context, const std::function<void()>& collect) {
    ItemViewConfig look = ItemViewConfig::HideNewIcon;
    if (state.Collected) look = look | ItemViewConfig::IsSelected;
    if (state.Locked) look = look | ItemViewConfig::IsGrayscale;
    if (state.Locked || state.SemiLocked) look = look | ItemViewConfig::IsLocked;
    const bool isDue = !state.Collected && !state.Locked && !state.SemiLocked;

    const metagame::ListedItems items =
        metagame::RewardEnricher(context.Provider()).ToItems(rewards, {.ApplyAvailabilityChecker = false});
    lane.Show(items, context.TipShower(), look);
    for (int index = 0; const auto& item : items) {
        // Tiles are edited only after Show has filled the lane. A due tile keeps its own copy of
        // collect, since the reference passed in may not outlive this call.
        lane.EditItemView(index++, [&](ItemView& tile) {
            if (isDue)
                tile.Setup(
                    item, [collect](auto, auto&) { collect(); }, {}, look, metagame::BadgeType::ForceEnabled);
            if (state.Locked) SoftenGrey(tile);
            tile.SetHighlighted(state.Highlight);
        });
    }
}

}  // namespace ui
