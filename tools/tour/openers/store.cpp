#include "metagame/economy/currencies/currency.h"
#include "tour/playtest/opener.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"
#include "ui/screens/store/diamonds/store_exchange_item_popup_view_controller.h"

namespace tour {

const Opener flexibleDeal("FlexibleDeal", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto carousel = co_await factory.CreateContextualOffersPopupViewController();
    carousel->SetInitialContextualDeal("context_stage_44");
    co_return carousel;
});

const Opener ticketExchange("TicketExchange", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto popup = co_await factory.CreateStoreExchangeItemPopupViewController();
    popup->Setup("buy_arena_tickets_label", metagame::Currency("currency_pvp_arena_ticket", 1));
    co_return popup;
});

}  // namespace tour
