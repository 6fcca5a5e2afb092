/*
 * Fills one row of the road: the chest and its rewards, its stretch of the bar and, in a single
 * row, the player's pin. Nothing is worked out from the whole road here; Setup takes the finished
 * numbers from Info and hands the chest to ShowChest. Bar and pin both use BarFillAmount, so the
 * pin stands where the bar ends.
 */
#include "ui/screens/events/event_kings_road_view_cell.h"

#include <map>

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/currencies/currency.h"
#include "ui/components/colors.h"
#include "ui/components/theme_color.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {
namespace {

std::string RoadChestSprite(const std::string& chestKey, bool isOpen) {
    static const std::map<std::string, std::string> Chests = {{"chest_2", "roadChest2"}, {"chest_3", "roadChest3"}};
    const auto found = Chests.find(chestKey);
    // A key that isn't in the map, the empty one included, gets the first chest's sprite, so a
    // missing config entry still shows a chest.
    return (found == Chests.end() ? "roadChest1" : found->second) + (isOpen ? "Open" : "");
}

}  // namespace

ELEMENT(EventKingsRoadViewCell, Widget, card, chestImage, milestone, barFill, selfButton, roadStart, bar, pinContainer,
        chestShine, collectHint, doneMark, waysides, barScoreText, playerScoreText, currencyInfo, rewards, clubBadge)

void EventKingsRoadViewCell::Setup(const Info& info, TipRegister& tips) {
    ShowChest(info, tips);
    barScoreText->SetText(foundation::ToLongNumber(info.CellScore));
    milestone->SetColor(ThemeColor(info.SeasonScore >= info.CellScore ? "gold" : "disabled"));
    roadStart->SetActive(info.Index == 0);
    // The bar ends at the last chest.
    RectTransform::Of(*bar).SetAnchors({0, info.IsLastCell ? 0.5f : 0}, {1, 1});
    // The last bar covers half of its row, so its share is doubled: 0.25 of the row is 0.5 of this
    // bar, and 0.5, at the chest, fills it.
    barFill->SetFillAmount(info.IsLastCell ? 2 * info.BarFillAmount : info.BarFillAmount);
    // The pin's row and its direct neighbours show no wayside. The sum is on the left because
    // Index - 1 would wrap around at 0.
    const bool isNearPin = info.Index + 1 >= info.PinCell && info.Index <= info.PinCell + 1;
    for (std::size_t i = 0; i < waysides.size(); ++i)
        waysides[i]->SetActive(!isNearPin && i == info.Index % waysides.size());

    pinContainer->SetActive(info.Index == info.PinCell);
    if (info.Index != info.PinCell) return;
    clubBadge->Setup(info.BadgeMask);
    playerScoreText->SetText(foundation::ToLongNumber(info.SeasonScore));
    RectTransform& pin = RectTransform::Of(*pinContainer);
    // Anchors count from the bottom while the road runs down from the top, hence 1 - fill: a fill
    // of 0.2 puts the pin at 0.8.
    pin.SetAnchors({0, 1 - info.BarFillAmount}, {0, 1 - info.BarFillAmount});
}

void EventKingsRoadViewCell::ShowChest(const Info& info, TipRegister& tips) {
    // Three states follow: not reached, ready to collect, collected. The price in coins shows just
    // in the first.
    const bool isReached = info.SeasonScore >= info.CellScore, canCollect = isReached && !info.HasCollected;
    card->SetSpriteKey(info.HasCollected ? "cardDone" : canCollect ? "cardGold" : "card");
    chestImage->SetSpriteKey(RoadChestSprite(info.ChestKey, info.HasCollected));
    tips.AddItemIconsTip(info.Rewards, info.HasCollected, *chestImage);
    // A tap on a chest that is ready collects it, and doesn't tell what is in it.
    chestImage->SetTouchable(!canCollect);
    chestShine->SetActive(canCollect);
    collectHint->SetActive(canCollect);
    doneMark->SetActive(info.HasCollected);
    rewards->SetItems(info.Rewards, tips, ItemViewConfig::HideNewIcon);

    currencyInfo->SetVisible(!isReached);
    currencyInfo->Setup(metagame::Currency(metagame::Currencies::KingsRoadCoin, info.CellScore), tips);
    currencyInfo->SetNumberColor(Colors::Text::Red);
}

}  // namespace ui
