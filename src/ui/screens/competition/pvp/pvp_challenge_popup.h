/*
 * Declares the popup for picking a PvP opponent, and its view. One controller serves arena and
 * legends alike, told apart by the mode it is constructed with, and leaves the way to battle to
 * its PvPChallenge component. Through IPvPBattles the ladder can ask, once the popup is gone,
 * whether the match setup was visited.
 */
#pragma once

#include "foundation/ui/smart_text.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/competition/pvp/pvp_challenge.h"
#include "ui/screens/competition/shared/fetched_list.h"

namespace ui {

class PvPArenaChallengePopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> titleText, ticketsText, freeTicketsText;
    Ref<Picture> scene, ticketIcon;
    Ref<SmartButton> currencyInfoButton;
    Ref<FetchedList> opponents;
};

// Where the player picks an opponent, and buys tickets.
class PvPChallengePopupViewController : public ViewControllerOf<PvPArenaChallengePopupView>, public IPvPBattles {
public:
    PvPChallengePopupViewController(PvPArenaChallengePopupView& view, UIContext& context, const PvPMode& mode);

    bool HasPlayedMatch() const override { return challenge_.HasPlayedMatch(); }

private:
    void PresentImplementation() override { Refresh().Forget(); }
    Task<> Refresh();
    void OnReturned();
    void UpdateTickets();
    Task<> BuyTickets();

    // Held by reference, so the mode has to outlive the popup.
    const PvPMode& mode_;
    PvPChallenge& challenge_;
};

// Adds no behaviour; the mode comes in through the inherited constructor.
class PvPArenaChallengePopupViewController final : public PvPChallengePopupViewController {
public:
    using PvPChallengePopupViewController::PvPChallengePopupViewController;
};

class PvPLegendsChallengePopupViewController final : public PvPChallengePopupViewController {
public:
    using PvPChallengePopupViewController::PvPChallengePopupViewController;
};

}  // namespace ui
