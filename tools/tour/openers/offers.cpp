#include "foundation/storage/local_persistence_player.h"
#include "tour/playtest/opener.h"
#include "ui/screens/store/contextual/contextual_offers_popup_view_controller.h"

namespace tour {

const Opener packOffer("PackOffer", [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
    const auto carousel = co_await factory.CreateContextualOffersPopupViewController();
    carousel->SetInitialPackOffer("packoffer.campaign.chapter_1");
    co_return carousel;
});

// The accounts have seen all offers, and an announcement that was seen closes at once.
const Opener advancementAnnouncement("AdvancementAnnouncement",
                                     [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
                                         foundation::LocalPersistencePlayer::Raw().SetBool(
                                             "deal_advancement_announcement", false);
                                         return factory.CreateAdvancementRewardsPopupViewController();
                                     });

const Opener monthlyCardAnnouncement("MonthlyCardAnnouncement",
                                     [](ui::ViewControllerFactory& factory) -> ui::ScreenTask<> {
                                         foundation::LocalPersistencePlayer::Raw().SetBool(
                                             "deal_monthly_cards_announcement", false);
                                         return factory.CreateMonthlyCardPopupViewController();
                                     });

}  // namespace tour
