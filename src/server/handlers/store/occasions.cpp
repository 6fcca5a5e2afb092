/*
 * Sums up how far a player has come in the campaign, the tower and the weekly quests, and decides
 * from such a summary whether a product is open. IsOffered() takes the summary instead of the
 * player, so it can be asked about an earlier state as well as the present one.
 */
#include "server/handlers/store/occasions.h"

#include <algorithm>

#include "metagame/economy/store/product_metadata.h"
#include "metagame/progression/quests/quests.h"
#include "server/route.h"

namespace server {

records::StoreProgress GetStoreProgress(RouteContext& context) {
    records::StoreProgress progress;
    progress.set_campaign_stage(context.Player().campaignstageid());
    progress.set_tower_stage(context.Player().worldtowerstageid());
    const auto& quests = context.State().dataquests();
    const auto weekly = std::ranges::find(quests, metagame::Quests::Weekly, &protos::DataQuest::questid);
    if (weekly != quests.end()) progress.set_weekly_points(weekly->prizeprogress());
    return progress;
}

bool HasOccasion(const StoreCatalogue::ProductEntry& product) {
    return product.SectionId == "contextual_deals";
}

bool IsOffered(const StoreCatalogue::ProductEntry& product, const records::StoreProgress& progress) {
    const std::int32_t stage = progress.campaign_stage();
    // Open from AfterStage + 1 up to and including UntilStage: with 5 and 8, at stages 6, 7 and 8.
    if (product.AfterStage > 0 && stage <= product.AfterStage) return false;
    if (product.UntilStage > 0 && stage > product.UntilStage) return false;
    if (!HasOccasion(product)) return true;
    const auto deal = metagame::ReadMetadata<metagame::ContextualDealMetadata>(product.Metadata.Text);
    if (deal.Reason == "stage") return stage >= deal.ReasonData;
    if (deal.Reason == "tower") return progress.tower_stage() >= deal.ReasonData;
    // A deal with a reason other than these three is open to everybody.
    return !deal.Reason.starts_with("weekly_points") || progress.weekly_points() >= deal.ReasonData;
}

}  // namespace server
