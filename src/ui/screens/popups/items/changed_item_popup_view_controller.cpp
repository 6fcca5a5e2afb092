/*
 * Shows two items next to each other under a title, each with its name. The name depends on what
 * the item is: a hero's comes from its key, a gear's is put together from several texts, and the
 * rest use the item's own localization key.
 */
#include "ui/screens/popups/items/changed_item_popup_view_controller.h"

#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/items/items.h"
#include "metagame/heroes/gear/gear.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/items/item_view.h"
#include "ui/framework/screen.h"

namespace ui {

namespace {

using foundation::Localize;

// Joins three localized parts with spaces: the gear label, the tier and the hero type.
std::string GetGearName(const metagame::Gear& gear) {
    return Localize("gear_label") + " " + foundation::ToLocalizedTierName(static_cast<std::int32_t>(gear.Tier())) +
           " " + Localize(gear.GetHeroTypeLocalizationKey());
}

std::string GetItemName(const metagame::IItem& item) {
    if (const auto* hero = dynamic_cast<const metagame::Hero*>(&item))
        return foundation::ToLocalizedHeroName(hero->HeroKey());
    if (const auto* gear = dynamic_cast<const metagame::Gear*>(&item)) return GetGearName(*gear);
    return Localize(metagame::GetNameLocalizationKey(item));
}

}  // namespace

ELEMENT(ChangedItemPopupView, CanvasView, titleText, leftItemNameText, rightItemNameText, leftItemView, rightItemView)
SCREEN(ChangedItemPopupViewController, "ChangedItemPopupView")

void ChangedItemPopupViewController::Setup(const std::string& title, std::shared_ptr<metagame::IItem> leftItem,
                                           std::shared_ptr<metagame::IItem> rightItem) {
    // Both items are needed; with either one null the popup closes and nothing is filled in.
    if (!leftItem || !rightItem) return Close();
    view_->titleText->SetKey(title);
    // The names are read first, because the pointers are moved into the item views below.
    view_->leftItemNameText->SetText(GetItemName(*leftItem));
    view_->rightItemNameText->SetText(GetItemName(*rightItem));
    view_->leftItemView->Show(std::move(leftItem), Tips());
    view_->rightItemView->Show(std::move(rightItem), Tips());
}

}  // namespace ui
