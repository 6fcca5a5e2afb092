/*
 * Fills the popup shown while stargazing is locked: the number of summons needed, a hint about the
 * wished hero, and the progress so far.
 */
#include "ui/screens/summon/summon_locked_popup_view_controller.h"

#include <fmt/format.h>

#include "foundation/util/text_utils.h"
#include "ui/components/colors.h"
#include "ui/framework/screen.h"

namespace ui {

ELEMENT(SummonLockedPopupView, CanvasView, messageTopText, messageBottomText, progress)
SCREEN(SummonLockedPopupViewController, "SummonLockedPopupView")

void SummonLockedPopupViewController::Setup(std::int64_t currentAmount, std::int64_t milestoneAmount) {
    using foundation::Localize;
    const std::string milestone = foundation::TextUtils::ApplyColor(std::to_string(milestoneAmount), Colors::Text::Red);
    // The tag is passed apart from its closing half, so each translation decides which words turn
    // red. The number above is wrapped whole instead.
    const std::string red = "<color=" + foundation::ColorUtils::ToRGBHex(Colors::Text::Red) + ">";
    view_->messageTopText->SetText(Localize("summon_locked_popup_message", milestone));
    view_->messageBottomText->SetText(Localize("stargazer_to_acquire_your_wishlist_hero", red, "</color>"));
    view_->progress->Fill(currentAmount, milestoneAmount);
    // With 12 of 50 this ends in "12/50".
    view_->progress->SetText(fmt::format("{}: {}/{}", Localize("progress_label"), currentAmount, milestoneAmount));
}

}  // namespace ui
