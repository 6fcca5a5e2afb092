/*
 * Lets buttons open popups: a click creates one, fills it and then presents it. Creation takes
 * DismissCancellationToken(), so a popup isn't awaited any longer once its screen has closed.
 */
#include "ui/framework/parts/popup_buttons.h"

#include "ui/framework/factory/screen_roles.h"
#include "ui/framework/popups/info_popup.h"
#include "ui/framework/popups/screens.h"
#include "ui/framework/screen.h"
#include "ui/screens/popups/screens.h"

namespace ui {

InfoButtonVcComponent::InfoButtonVcComponent(Button& infoButton, std::string tabTitle, const Keys& tabMessages)
    : tabTitle_(std::move(tabTitle)) {
    // The texts are localized once, here, and joined by a blank line: two keys give "A", a gap,
    // then "B". No gap comes before the first.
    for (const std::string& key : tabMessages)
        tabMessage_ += (tabMessage_.empty() ? "" : "\n\n") + foundation::Localize(key);
    OnClick(infoButton, &InfoButtonVcComponent::OnInfoClicked);
}

Task<> InfoButtonVcComponent::OnInfoClicked() {
    const auto popup = co_await CreateInfoPopupViewController(Factory(), DismissCancellationToken());
    popup->AddTabInfo(tabTitle_, tabMessage_);
    co_await PresentStackPopup(popup);
}

KingsRoadMoreButtonVcComponent::KingsRoadMoreButtonVcComponent(Button& moreButton) {
    OnClick(moreButton, &KingsRoadMoreButtonVcComponent::OnMoreClicked);
}

Task<> KingsRoadMoreButtonVcComponent::OnMoreClicked() {
    const ScreenPtr<> popup = co_await CreateAcquireResourcesPopupViewController(Factory(), DismissCancellationToken());
    // Set up before it is presented, so the player doesn't see it unfilled.
    popup.As<IAcquireResourcesPopup>()->SetupToKingsRoadButtons();
    co_await PresentStackPopup(popup);
}

}  // namespace ui
