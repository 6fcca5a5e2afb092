/*
 * Turns the free lane of a season's basic rewards into the packs of an offer, and finds the one
 * that is next. GetPackSteps makes one step per lane entry, in lane order, and GetFirstOpenStep
 * relies on the flags and product set there.
 */
#include "ui/screens/store/packs/pack_steps.h"

#include <algorithm>

#include "metagame/economy/seasons/player_season.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/economy/store/store_product_creation_data.h"

namespace ui {

std::vector<PackStep> GetPackSteps(const metagame::PlayerSeason& season,
                                   const std::vector<modules::store::ProductRef>& store) {
    std::vector<PackStep> steps;
    for (const metagame::RewardLane& lane : season.Config.Rewards.BasicRewards.FreeLane.Entries()) {
        const std::int64_t index = std::ssize(steps);
        PackStep& step = steps.emplace_back();
        step.IsPaid = lane.HasProduct();
        step.Product = lane.NewProduct;
        step.Rewards = step.IsPaid ? lane.NewProduct->Rewards : lane.Rewards;
        if (lane.HasCreatedProduct()) {
            const auto sold = std::ranges::find(store, lane.ProductId, &metagame::StoreProduct::Id);
            // A product missing from the store leaves the step paid but without a product, so
            // GetFirstOpenStep passes it over.
            step.Product = sold == store.end() ? nullptr : *sold;
            if (step.Product) step.Rewards = metagame::GetRewards(*step.Product);
        }
        // Without a product the collected count decides: with 2 collected, steps 0 and 1 are sold.
        step.IsSold = step.Product ? step.Product->Supply < 1 : index < season.CollectedRewardsIndex;
        step.IsLocked = season.Score < season.Config.GetRewardsScore(index);
        std::erase_if(step.Rewards, [](const auto& reward) { return reward.Type == "vip_exp"; });
    }
    return steps;
}

int GetFirstOpenStep(const std::vector<PackStep>& steps) {
    // IsLocked is not looked at, so the step found may still need more score.
    const auto isOpen = [](const PackStep& step) { return !step.IsSold && (!step.IsPaid || step.Product); };
    return static_cast<int>(std::ranges::find_if(steps, isOpen) - steps.begin());
}

}  // namespace ui
