#pragma once

#include "ui/screens/campaign/setup/match_setup_view_controller.h"

namespace ui {

// Edits and saves the teams of a mode without playing: those that defend in the arena and the legends.
class DeckFormationViewController final : public MatchSetupViewController {
public:
    using MatchSetupViewController::MatchSetupViewController;

    void Setup(battle::MatchType matchType);
    // Saves the decks as they are, empty ones too, and closes.
    void ConfirmFormation();
    bool HasConfirmed() const { return hasConfirmed_; }

private:
    using MatchSetupViewController::Setup;

    std::string PlayButtonText() const override { return "btn_confirm"; }
    void OnPlayButtonPressed() override;

    bool hasConfirmed_ = false;
};

}  // namespace ui
