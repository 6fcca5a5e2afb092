#pragma once

#include <functional>

#include "ui/framework/popups/generic_popup.h"

namespace ui {

// Makes a popup ask whether the player gives up. The back key says no.
inline void SetupGiveUpPopup(GenericPopupViewController& popup, const std::function<void(bool givesUp)>& answer,
                             bool costsPoints = false) {
    popup.Setup("gameplay_quit_title", costsPoints ? "gameplay_quit_ranked_desc" : "gameplay_quit_desc",
                BackBehaviour::UseButton2, ButtonData::TertiaryButton("btn_abandon", [answer] { answer(true); }),
                ButtonData::PrimaryButton("btn_resume", [answer] { answer(false); }));
}

}  // namespace ui
