#pragma once

#include <string>

#include "metagame/economy/premium/metagame_purchase_gift_cache.h"
#include "metagame/economy/premium/metagame_purchase_gifts_config.h"
#include "ui/framework/view.h"
#include "ui/framework/view_controller_component.h"

namespace foundation {
class SmartText;
}

namespace ui {

class AssetHeroDetailsUIHandler;
class AssetSpriteHandler;
class ItemList;
class SmartButton;

// The view of both the popup and the tab.
class PurchaseGiftView final : public CanvasView {
public:
    Ref<Node> heroStand;
    Ref<AssetHeroDetailsUIHandler> heroImage;
    Ref<AssetSpriteHandler> factionImage;
    Ref<foundation::SmartText> heroNameText, descriptionText;
    Ref<ItemList> itemList;
    Ref<SmartButton> confirmButton;
};

// What the popup and the tab do alike: show a gift around its hero, and hand it over.
class PurchaseGiftPart final : public ViewControllerComponent {
public:
    PurchaseGiftPart(PurchaseGiftView& view, UIContext& context, std::string key);

    // One that the player doesn't have can't be claimed, and holds nothing.
    metagame::PurchaseGift Gift() const;
    const metagame::MetagamePurchaseGiftsConfig::PurchaseGiftConfig& Config() const;
    bool HasUnknownHero() const;
    // What has to be spent, as a sentence.
    std::string Condition(bool highlightPrice) const;

    // All but the button.
    void Draw();
    void Claim();

    void PresentImplementation() override;
    void DismissImplementation() override;

private:
    Ref<PurchaseGiftView> view_;
    std::string key_;
};

}  // namespace ui
