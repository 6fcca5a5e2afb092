/*
 * Puts a club's name and badge on the card, and tweens the picture that ToBlack makes opaque back
 * to clear.
 */
#include "ui/screens/battle/overlays/victory_celebration_view.h"

#include "engine/motion/ui_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(VictoryCelebrationView, CanvasView, homeClubBadge, homeClubName, fade)

void VictoryCelebrationView::SetTeamInfo(std::string_view clubName, std::uint64_t badgeId) {
    homeClubName->SetPlayerText(clubName);
    homeClubBadge->Setup(badgeId);
}

void VictoryCelebrationView::FadeOut() {
    FadeTo(*fade, 0, 1);
}

}  // namespace ui
