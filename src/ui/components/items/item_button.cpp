/*
 * Turns an item into the look of a tile: pictures, amount, faction, level and title. SetItem
 * writes each of these parts on every call, with an empty text or zero where the item has nothing
 * to say, because one tile serves many items in turn. The helpers above it read the faction and
 * the title from the item's class or, for currencies, from its type.
 */
#include "ui/components/items/item_button.h"

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/economy/currencies/currencies.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/time_consumables/time_consumable.h"
#include "metagame/heroes/gear/gear.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

namespace {

bool IsCurrencyItem(const metagame::IItem& item) {
    return item.Category() == metagame::Categories::Currency;
}

// Gear knows its own key, and a currency may be the summon card of a faction. For anything else
// the result is empty, which stands for no faction.
std::string GetItemFactionKey(const metagame::IItem& item) {
    if (const auto* gear = dynamic_cast<const metagame::Gear*>(&item)) return gear->GetFactionAssetKey();
    const std::string_view faction =
        IsCurrencyItem(item) ? metagame::Currencies::GetSummonCardFaction(item.Type()) : "";
    return faction.empty() ? std::string() : GetFactionAssetKey(faction);
}

// The hours of a time consumable. One that comes as a plain currency has them in its type: "timeconsumable_soft_2h".
std::string GetItemTitle(const metagame::IItem& item) {
    if (const auto* consumable = dynamic_cast<const metagame::TimeConsumable*>(&item))
        return consumable->GetLocalizedTitle();
    const std::string& type = item.Type();
    // Only a type that ends in "h" gets a title from its name; other currencies get none.
    if (!IsCurrencyItem(item) || !metagame::Currencies::IsTimeConsumable(type) || !type.ends_with('h')) return {};
    // For "timeconsumable_soft_2h" the last underscore is at 19, so the number starts at 20 and is
    // 22 - 20 - 1 = 1 character long: "2". Without an underscore rfind gives npos, which wraps to
    // 0 when 1 is added, and the text is taken from its start.
    const std::size_t hours = type.rfind('_') + 1;
    return foundation::Localize("timeconsumable_title", type.substr(hours, type.size() - hours - 1));
}

}  // namespace

std::string GetTileAmountText(const metagame::IItem& item) {
    // A currency still shows an amount of 1; only other items drop it.
    if (!IsCurrencyItem(item) && item.Amount() == 1) return {};
    if (item.Id() == metagame::Currencies::Hard) return foundation::FormatText("{0:N0}", item.Amount());
    return foundation::ToShortNumber(item.Amount());
}

void ItemButton::SetItem(const metagame::IItem& item, ItemViewConfig flags, std::function<void()> click,
                         std::function<void(BasicButtonHoldState)> hold) {
    bgImage->SetSprite(metagame::GetTierBackgroundAssetKey(item));
    borderImage->SetSprite(metagame::GetTierBorderAssetKey(item));
    foregroundImage->SetSprite(metagame::GetForegroundAssetKey(item));
    // Just one of the two pictures is visible, and only that one gets the new sprite.
    const bool showsHero = IsCurrencyItem(item) && metagame::Currencies::IsShardHero(item.Type());
    heroImage->SetVisible(showsHero);
    itemImage->SetVisible(!showsHero);
    (showsHero ? heroImage : itemImage)->SetSprite(metagame::GetUIAssetKey(item));

    // The text has to be set before SetHideAmount, which reads it to hide an empty label.
    amountText->SetText(GetTileAmountText(item));
    SetHideAmount(HasAny(flags, ItemViewConfig::HideAmount));
    SetBigAmount(HasAny(flags, ItemViewConfig::BigAmount));

    const auto* gear = dynamic_cast<const metagame::Gear*>(&item);
    const std::string faction = GetItemFactionKey(item);
    ShowFaction(faction, Colors::Tier::GetColorByTierNumber(static_cast<int>(item.Tier())));
    // The glow needs gear, a faction and the flag together, so a summon card shows its faction but
    // never glows.
    ShowMark(*marks, factionGlow_, "TileFactionGlow",
             gear && !faction.empty() && HasAny(flags, ItemViewConfig::ShowFactionGlow));
    // Zero for all but gear, so that the level of gear shown earlier doesn't stay on the tile.
    SetLevel(gear ? gear->Level() : 0);
    SetTitleText(GetItemTitle(item));
    SetMessageText({});
    Listen(std::move(click), std::move(hold));
}

ELEMENT(ItemButton, TileButton)

}  // namespace ui
