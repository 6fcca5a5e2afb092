/*
 * Shows one purchase gift, found by its key, and claims it on behalf of the controller that owns
 * this component. Gift reads the player's state and Config the fixed description; both are looked
 * up anew at each call and give a default when the key is unknown, so callers need no null test.
 * Draw fills the view from the config alone, which leaves the button, the part that depends on the
 * state, to the owner.
 */
#include "ui/screens/store/gift/purchase_gift_part.h"

#include <algorithm>

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/audio/events.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/economy/premium/metagame_purchase_gift_client.h"
#include "metagame/economy/rewards/reward_enricher.h"
#include "metagame/economy/store/metagame_store_cache.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/heroes/hero/hero.h"
#include "metagame/heroes/hero/metagame_hero_config.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/items/item_list.h"
#include "ui/components/sound.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(PurchaseGiftView, CanvasView, heroStand, heroImage, factionImage, heroNameText, descriptionText, itemList,
        confirmButton)

PurchaseGiftPart::PurchaseGiftPart(PurchaseGiftView& view, UIContext& context, std::string key)
    : ViewControllerComponent(context), view_(&view), key_(std::move(key)) {}

// Returns a copy, so a caller can go on testing the state it had before a claim even if the cache
// has changed since.
metagame::PurchaseGift PurchaseGiftPart::Gift() const {
    const metagame::PurchaseGift* gift = Provider().PurchaseGiftCache().FindPurchaseGift(key_);
    return gift ? *gift : metagame::PurchaseGift{key_};
}

const metagame::MetagamePurchaseGiftsConfig::PurchaseGiftConfig& PurchaseGiftPart::Config() const {
    // Static because a reference to it is returned and has to outlive the call.
    static const metagame::MetagamePurchaseGiftsConfig::PurchaseGiftConfig none;
    const auto* config = Provider().ConfigCache().PurchaseGiftsConfig().PurchaseGifts.Find(key_);
    return config ? *config : none;
}

bool PurchaseGiftPart::HasUnknownHero() const {
    return std::ranges::any_of(Config().Rewards, [this](const metagame::Reward& reward) {
        return reward.Category == metagame::Categories::Hero &&
               !Provider().ConfigCache().HeroConfig().FindHero(reward.Type);
    });
}

// Draw asks for the price with size and colour tags, for the text in the view; the tab asks for it
// plain, for a tip.
std::string PurchaseGiftPart::Condition(bool highlightPrice) const {
    const std::string price = foundation::Localize(Provider().StoreCache().GetPriceForSku(Config().PriceSku));
    return foundation::Localize("spend_n_on_a_single_purchase_to_receive",
                                highlightPrice ? "<size=55><color=#FFD664>" + price + "</color></size>" : price);
}

void PurchaseGiftPart::Draw() {
    const metagame::ListedItems items = metagame::RewardEnricher(Provider()).ToItems(Config().Rewards);
    view_->itemList->Show(items, Tips());
    const metagame::Hero* first = nullptr;
    // Tiles are matched to items by position, so the index advances for every item, hero or not.
    // With coins, hero A and hero B, tiles 1 and 2 are highlighted and A, the first hero, fills
    // the stand.
    for (int index = 0; const auto& item : items) {
        const auto* hero = dynamic_cast<const metagame::Hero*>(item.get());
        view_->itemList->EditItemView(index++, [hero](ItemView& tile) { tile.SetHighlighted(hero != nullptr); });
        if (!first) first = hero;
    }
    view_->descriptionText->SetText(Condition(true));
    view_->heroStand->SetActive(first != nullptr);
    // Without a hero the stand is hidden, and there is nothing to take a name, image or faction
    // from.
    if (!first) return;
    view_->heroNameText->SetText(foundation::ToLocalizedHeroName(first->Type()));
    view_->heroImage->Set3dAsset(ToHeroUIAssetName(*first));
    view_->factionImage->SetSprite(GetFactionAssetKey(*first));
}

// Doesn't test whether the gift can be claimed: callers check CanClaim first.
void PurchaseGiftPart::Claim() {
    Rewards().Play(Provider().PurchaseGiftClient().ClaimPurchaseGift(key_, {}, {}), false);
}

void PurchaseGiftPart::PresentImplementation() {
    ViewControllerComponent::PresentImplementation();
    analytics::AnalyticsWrapper::OpenPurchaseGiftPopup(key_, Gift().CanClaim);
    PlaySound(foundation::EVENTS::PLAY_SFX_OFFER_POPUP);
}

// Mirrors the order of presenting: the base class goes first there and last here. CanClaim is read
// anew, so it may differ from what was reported on opening.
void PurchaseGiftPart::DismissImplementation() {
    analytics::AnalyticsWrapper::ClosePurchaseGiftPopup(key_, Gift().CanClaim);
    ViewControllerComponent::DismissImplementation();
}

}  // namespace ui
