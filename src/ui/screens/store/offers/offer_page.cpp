/*
 * Reports the opening and closing of a page to the analytics, and marks its section as seen at
 * each opening. Both reports take their name from info_.AnalyticsName, so that a closing can be
 * matched with its opening.
 */
#include "ui/screens/store/offers/offer_page.h"

#include "analytics/catalogue/analytics_wrapper.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/storage/local_persistence_player.h"
#include "metagame/framework/metagame_provider.h"
#include "ui/framework/ui_context.h"

namespace ui {

std::string OfferPageVisit::Name() const {
    return foundation::Localize(info_.NameKey);
}

void OfferPageVisit::PresentImplementation() {
    analytics::AnalyticsWrapper::OpenView(info_.AnalyticsName);
    if (!info_.SectionId.empty()) context_.Provider().LocalPersistence().SetOfferTabSeen(info_.SectionId, true);
}

void OfferPageVisit::DismissImplementation() {
    analytics::AnalyticsWrapper::CloseView(info_.AnalyticsName);
}

}  // namespace ui
