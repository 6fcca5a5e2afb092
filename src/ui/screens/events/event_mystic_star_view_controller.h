/*
 * Declares the mystic star shop: the header row, the product row, the view that holds the list,
 * and the controller that fills them. Both rows receive what they need through Setup and keep no
 * event or product.
 */
#pragma once

#include "foundation/ui/smart_text.h"
#include "metagame/economy/store/store_product.h"
#include "metagame/progression/events/player_event.h"
#include "ui/components/amounts/cost_info.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/items/item_view.h"
#include "ui/components/lists/list_row.h"
#include "ui/components/lists/scroller_grid.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/campaign_roles.h"

namespace ui {

// Declared and not included: this header only names them in a Ref and a reference. Code that uses
// their members has to include their own headers.
class StoreFeedbackView;
class StoreListing;

// Where the coins drop.
class EventMysticStarViewScrollTopContainer final : public Widget {
public:
    Ref<Widget> idleRewards, gauntlet, sponsoredQuests, guildBoss;

    void Setup(TipRegister& tips) const;
};

class EventMysticStarScrollItem final : public Widget, public ListRow {
public:
    Ref<ItemView> itemView;
    Ref<CostInfo> costInfo;
    Ref<foundation::SmartText> exchangeLimitText, collectedText;
    Ref<SmartButton> collectButton;

    void Setup(const metagame::StoreProduct& product, metagame::MetagameProvider& provider, TipRegister& tips);
};

class EventMysticStarView final : public CanvasView {
public:
    Ref<CurrencyInfo> currencyInfo;
    Ref<Button> infoButton;
    Ref<foundation::SmartText> collectDurationText, eventDurationText;
    // Handed to StoreListing when the controller is constructed.
    Ref<StoreFeedbackView> shelf;
    Ref<ScrollerGrid> scroller;
};

// Sells what the store's section of the event's key holds, for the coins that drop while it runs.
class EventMysticStarViewController final : public ViewControllerOf<EventMysticStarView>, public IMysticStarPopup {
public:
    EventMysticStarViewController(EventMysticStarView& view, UIContext& context);
    // Must come before presenting, which closes the screen when the event's id is empty.
    void Setup(const metagame::PlayerEvent& playerEvent) override { playerEvent_ = playerEvent; }

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void ShowHeader();
    void ShowProducts();

    StoreListing& listing_;
    // A copy, so the screen outlasts the event's removal from the cache. ShowHeader replaces it
    // when the cache has an event with the same key.
    metagame::PlayerEvent playerEvent_;
};

}  // namespace ui
