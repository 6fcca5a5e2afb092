/*
 * Fills a popup that lists the stargazing prizes with their chances. Setup adds up the odds, drops
 * the prizes without an item and gives the scroller a function that draws a cell from the stored
 * list. Text and bar use different scales: the text shows a share of the sum, the bar a share of
 * the best odd.
 */
#include "ui/screens/summon/stargazing/stargazing_odds_popup_view_controller.h"

#include <algorithm>

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/items/items.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/odds.h"

namespace ui {

namespace {

const metagame::Hero* AsHero(const StargazingPrize& prize) {
    return dynamic_cast<const metagame::Hero*>(prize.Item.get());
}

std::string GetPrizeName(const metagame::IItem& item) {
    using foundation::Localize;
    if (const auto* hero = dynamic_cast<const metagame::Hero*>(&item))
        return foundation::ToLocalizedHeroName(hero->HeroKey());
    // Gear is named by its tier and hero type instead of a key of its own.
    if (const auto* gear = dynamic_cast<const metagame::Gear*>(&item))
        return Localize("gear_label") + " " + foundation::ToLocalizedTierName(static_cast<int>(gear->Tier())) + " " +
               Localize(gear->GetHeroTypeLocalizationKey());
    return Localize(metagame::GetNameLocalizationKey(item));
}

}  // namespace

ELEMENT(StargazingOddsPopupCell, Widget, ground, share, itemView, itemNameText, itemProbabilityText)
ELEMENT(StargazingOddsPopupView, CanvasView, scroller, wishedHero, promiseText)
SCREEN(StargazingOddsPopupViewController, "StargazingOddsPopupView")

void StargazingOddsPopupViewController::Setup(std::vector<StargazingPrize> prizes, int heroAfter) {
    view_->promiseText->SetKey("stargazing_odds_note", heroAfter);
    // What can't be shown is drawn all the same.
    std::int64_t sum = 0;
    // Summed before the erase: with odds 5, 3 and 2 and the last without an item, 5 reads 50.00%
    // and not 62.50%.
    for (const StargazingPrize& prize : prizes) sum += prize.Odd;
    // The cells dereference Item, so null ones must go.
    std::erase_if(prizes, [](const StargazingPrize& prize) { return !prize.Item; });
    // No chance is more than a few in a hundred, so the bars compare them with the best.
    std::int64_t best = 0;
    for (const StargazingPrize& prize : prizes) {
        best = std::max<std::int64_t>(best, prize.Odd);
        if (const auto* hero = AsHero(prize)) view_->wishedHero->Set3dAsset(ToHeroUIAssetName(*hero));
    }
    // The prizes are copied into the function because the scroller can call it for cells after
    // Setup has returned.
    view_->scroller->Setup<StargazingOddsPopupCell>(
        prizes.size(), [&tips = Tips(), prizes, sum, best](StargazingOddsPopupCell& cell, int index) {
            const StargazingPrize& prize = prizes[static_cast<std::size_t>(index)];
            cell.ground->SetSpriteKey(AsHero(prize) ? "cardGold" : "card");
            cell.share->SetStateToIncomplete();
            // With best 5, an odd of 5 fills the bar and 3 fills three fifths of it.
            cell.share->Fill(prize.Odd, best);
            cell.itemView->Show(prize.Item, tips);
            cell.itemNameText->SetText(GetPrizeName(*prize.Item));
            cell.itemProbabilityText->SetText(ToOddsText(prize.Odd, sum));
        });
}

}  // namespace ui
