/*
 * Fills the odds popup. Setup lists the chance of each tier from a summon's pool, and
 * SetFactionSummonInfo adds the faction rotation for the faction summon and keeps it current
 * through the cache observer. The owner calls these before presenting the popup.
 */
#include "ui/screens/facilities/transfer_office/transfer_office_odds_view_controller.h"

#include <numeric>

#include "engine/views/views.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_cache.h"
#include "metagame/heroes/summon/metagame_faction_summon_config.h"
#include "ui/components/amounts/progress_bar_view.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"
#include "ui/framework/screen.h"
#include "ui/screens/summon/odds.h"

namespace ui {

ELEMENT(TransferOfficeOddsRow, Widget, tierEmblem, tierDescription, oddsPercentage, share, shareImage)
ELEMENT(FactionTurn, Widget, factionImage, selectedImage)
ELEMENT(TransferOfficeOddsView, CanvasView, titleText, nextFactionNameText, rows, factions, factionSummonContainer,
        nextPackIn, promiseText)

void TransferOfficeOddsViewController::Setup(const metagame::MetagameHeroConfig::SummonConfig& summon) {
    // Rows are added without removing earlier ones, so this is meant to run once per popup.
    const auto& pool = summon.Pool;
    // The 64-bit start value makes the whole sum run in 64 bits. Odds are weights, not
    // percentages: 30 in a pool of 30, 15 and 5 is a share of 30 out of 50.
    const std::int64_t sum = std::accumulate(pool.OddsPerRarity.begin(), pool.OddsPerRarity.end(), std::int64_t{0});
    // The two lists are matched by index, and the shorter one sets the number of rows.
    for (std::size_t i = 0; i < std::min(pool.ValidRarities.size(), pool.OddsPerRarity.size()); ++i) {
        const auto tier = Provider().ConfigCache().HeroConfig().GetInitialTierByRarity(pool.ValidRarities[i]);
        auto& row = Views::Current().Create<TransferOfficeOddsRow>(*view_->rows);
        row.tierEmblem->Setup(tier);
        row.tierDescription->SetText(foundation::ToLocalizedTierOddsDesc(static_cast<int>(tier)));
        row.oddsPercentage->SetText(ToOddsText(pool.OddsPerRarity[i], sum));
        row.share->SetValue(ProgressBarView::GetBarRatio(pool.OddsPerRarity[i], sum));
        row.shareImage->SetColor(Colors::Tier::GetColorByTierNumber(static_cast<int>(tier)));
    }
    // An EliteAfter of zero means there is no promise to show.
    view_->promiseText->SetVisible(summon.EliteAfter > 0);
    view_->promiseText->SetKey("summon_odds_note", summon.EliteAfter);
}

void TransferOfficeOddsViewController::SetFactionSummonInfo() {
    AddCacheObserverCallback(Provider().FactionSummonCache(), &TransferOfficeOddsViewController::ShowTurns);
    // Called directly as well, so the faction part is filled before any change of the cache.
    ShowTurns();
}

void TransferOfficeOddsViewController::ShowTurns() {
    constexpr Color Waiting{0.55f, 0.55f, 0.55f, 1};
    const metagame::MetagameFactionSummonCache& summon = Provider().FactionSummonCache();
    // The turns are built anew on every change, so the old ones go first.
    view_->factions->DestroyChildren();
    for (const std::string& faction : Provider().ConfigCache().FactionSummonConfig().FactionSequence) {
        const bool isSelected = faction == summon.SelectedFaction();
        auto& turn = Views::Current().Create<FactionTurn>(*view_->factions);
        turn.factionImage->SetSprite(GetFactionAssetKey(faction));
        turn.selectedImage->SetActive(isSelected);
        // The selected faction needs no colour reset, since its picture has just been created.
        if (!isSelected) turn.factionImage->Image().SetColor(Waiting);
    }
    // Set here, so the title follows the rotation while the popup is open.
    SetTitle(foundation::ToLocalizedFactionName(summon.SelectedFaction()));
    view_->nextFactionNameText->SetText(foundation::ToLocalizedFactionName(summon.NextFaction()));
    view_->factionSummonContainer->SetActive(true);
    view_->nextPackIn->Run(Provider().SafeClock(), summon.UnixRefreshAt());
}

}  // namespace ui
