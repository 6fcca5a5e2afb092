/*
 * Shows an item on one of two inner buttons, one for heroes and one for everything else, each made
 * on first use and then kept. Both forms of Show end in Setup, which resets the marks, picks the
 * button through Use and applies the flags to it. shown_ points to the button used last and may be
 * hidden while the tile is empty. Clicks and holds of the inner button run the caller's callback
 * first and then the tile's own events.
 */
#include "ui/components/items/item_view.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/views/element.h"
#include "metagame/economy/items/items.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/heroes/hero/hero.h"
#include "ui/components/items/hero_button.h"
#include "ui/components/items/item_button.h"
#include "ui/framework/tips/i_tip_shower.h"
#include "ui/framework/tips/tip_register.h"
#include "ui/framework/ui_context.h"

namespace ui {

namespace {

constexpr std::string_view MessageTileTip = "quest_prize_bootcamp";
constexpr float TileTipSpace = 20;

}  // namespace

void ItemView::Show(Item item, ITipShower& tips, ItemViewConfig flags) {
    Setup(
        std::move(item),
        [&tips](const Item& pressed, ItemView& tile) {
            // This one type is explained by its description alone; the others get the full item
            // tip.
            if (pressed->Type() == MessageTileTip)
                tips.ShowMessageTip(metagame::GetDescriptionLocalizationKey(*pressed), TipPosition::Top, &tile.Box(),
                                    TileTipSpace);
            else
                tips.ShowItemTip(pressed, TipPosition::Top, &tile.Box(), TileTipSpace);
        },
        {}, flags);
}

void ItemView::Show(const metagame::Reward& reward, UIContext& context, ItemViewConfig flags) {
    Item item;
    try {
        item = metagame::RewardEnricher(context.Provider()).ToItem(reward);
    } catch (const std::out_of_range& unknown) {
        // The item stays null, so the call below empties the tile instead of leaving the previous
        // reward on it.
        LogError("A reward can't be shown: {}", unknown.what());
    }
    Show(std::move(item), context.TipShower(), flags);
}

template <class T>
T& ItemView::Use(Ref<T>& button) {
    if (!button) {
        button = &Views::Current().Create<T>(*layers);
        // Above the highlight, below the marks.
        button->Owner().SetSiblingIndex(highlight_ ? 1 : 0);
    }
    // Hides the other button only when the kind of item changes; refilling the same button doesn't
    // hide it.
    if (shown_ && shown_.Get() != button.Get()) shown_->SetVisible(false);
    shown_ = button.Get();
    button->SetVisible(true);
    return *button;
}

void ItemView::Setup(Item item, PressCallback onItemPressed, HoldCallback onItemHold, ItemViewConfig flags,
                     metagame::BadgeType badgeType) {
    item_ = std::move(item);
    // The marks are reset before the test for an item, so that an empty tile loses them too.
    SetHighlighted(false);
    SetVipBadgeActive(false);
    ShowMark(*layers, doubleBadge_, "TileDoubled", item_ && item_->Doubled());
    if (!item_) {
        if (shown_) shown_->SetVisible(false);
        return;
    }

    // The handlers read item_ when they run, so the callback gets the item that the tile holds
    // then.
    const auto click = [this, pressed = std::move(onItemPressed)] {
        if (pressed) pressed(item_, *this);
        OnClick().Raise();
        OnClickAsync().Raise();
        OnSelect.Invoke();
    };
    const auto hold = [this, held = std::move(onItemHold)](BasicButtonHoldState state) {
        if (held) held(item_, *this, state);
        OnHold().Raise(state);
    };
    const auto* hero = dynamic_cast<const metagame::Hero*>(item_.get());
    if (hero)
        Use(heroButton_).SetHero(*hero, flags, click, hold);
    else
        Use(itemButton_).SetItem(*item_, flags, click, hold);
    // A hero button made just now has missed earlier calls of OnResized, so its texts are fitted
    // here.
    OnResized();
    // A tick and a lock stand where the dot would.
    const bool isMarked = HasAny(flags, ItemViewConfig::IsSelected | ItemViewConfig::IsLocked);
    // The badge of a hero is looked up by its id, that of other items by their type.
    shown_->SetNotificationBadge(isMarked ? metagame::BadgeType::None : badgeType, hero ? hero->Id() : item_->Type());
    // The lock wins over the tick when both flags are set, as they can be in an
    // ItemBoxViewController.
    shown_->SetSelected(HasAny(flags, ItemViewConfig::IsSelected) && !HasAny(flags, ItemViewConfig::IsLocked));
    shown_->SetLocked(HasAny(flags, ItemViewConfig::IsLocked));
    shown_->SetGrayscale(HasAny(flags, ItemViewConfig::IsGrayscale));
    // SetInteractable reaches only the button in use, so one that was hidden or is new takes over
    // the tile's state here.
    shown_->SetInteractable(IsInteractable());
}

void ItemView::SetTipRegister(TipRegister& tipRegister) {
    SetTipRegister(tipRegister, TitledMessageTipItems);
}

void ItemView::SetTipRegister(TipRegister& tipRegister, std::span<const std::string_view> titledTypes) {
    // Without an item the tip is removed, so that a reused tile doesn't tell about its former one.
    if (!item_) return tipRegister.RemoveTip(*this);
    const std::string description = metagame::GetDescriptionLocalizationKey(*item_);
    // Tested first, so a type in the list gets its title even if it would otherwise have a plain
    // message tip.
    if (std::ranges::find(titledTypes, item_->Type()) != titledTypes.end()) {
        tipRegister.AddTitledMessageTip(metagame::GetNameLocalizationKey(*item_), description, *this, TipPosition::Top,
                                        TileTipSpace);
    } else if (item_->Type() == MessageTileTip) {
        tipRegister.AddMessageTip(description, *this, TipPosition::Top, TileTipSpace);
    } else {
        tipRegister.AddItemTip(item_, *this);
    }
}

void ItemView::SetHighlighted(bool isHighlighted) {
    // Moved to the very back, behind the buttons and the marks. Use relies on this when it places
    // a new button at index 1.
    if (Node* glow = ShowMark(*layers, highlight_, "TileHighlight", isHighlighted)) glow->SetSiblingIndex(0);
}

void ItemView::SetMessageText(std::string_view message) {
    // The text goes to the button in use, so a message set before the first item is lost.
    if (shown_) shown_->SetMessageText(message);
}

void ItemView::SetInteractable(bool interactable) {
    Button::SetInteractable(interactable);
    if (shown_) shown_->SetInteractable(interactable);
}

void ItemView::OnResized() {
    // The shorter side counts: a tile of 200 by 160 fits its texts to 160. This also reaches a
    // hero button that is hidden at the moment.
    if (heroButton_) heroButton_->FitTexts(std::min(Box().Width(), Box().Height()));
}

ELEMENT(ItemView, Button, layers)

}  // namespace ui
