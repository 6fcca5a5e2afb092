/*
 * Writes one snapshot of the club into the labels, the experience bar and the badge of the wallet
 * strip.
 */
#include "ui/screens/hub/wallet_view.h"

#include "engine/views/element.h"
#include "foundation/localization/localization_extensions.h"
#include "ui/components/amounts/counting_number.h"
#include "ui/components/club/club_badge.h"

namespace ui {

ELEMENT(WalletView, CanvasView, labelSoft, labelHard, labelName, labelTag, labelLevel, labelPower, imageSoft, imageHard,
        imageBadge, sliderExperience, clubBadge, buttonStore, buttonProfile, buttonIconSoft, buttonIconHard,
        buttonLevel, buttonPower)

void WalletView::Setup(const Club& club) {
    labelName->SetPlayerText(club.Name);
    // Shows at most eight characters: "abcdef123456" becomes "#abcdef12". A shorter id is shown
    // whole, since substr stops at the end of the string.
    labelTag->SetPlayerText("#" + club.PublicId.substr(0, 8));
    labelSoft->CountTo(club.Soft);
    labelHard->CountTo(club.Hard);
    labelLevel->SetText(foundation::Localize("level_short_indicator", club.Level));
    labelPower->SetText(foundation::ToLongNumber(club.Power));
    // The bar's picture has a margin on both sides.
    sliderExperience->SetFillAmount(0.1f + 0.84f * club.LevelProgress);
    clubBadge->Setup(club.BadgeMask);
}

}  // namespace ui
