/*
 * Draws a selection onto the enhancement screen without ever changing it. ShowPreview reads the
 * grade, stats and progress from the selection and passes them to three helpers for stars,
 * attribute rows and the bar, then sets the confirm button. Grid cells are drawn one by one
 * through their own UpdateView. Stars and rows are reused from one piece to the next, so each pass
 * also sets or hides those that the current piece has no use for.
 */
#include "ui/screens/gear/enhance/gear_enhancement_view.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"
#include "foundation/localization/game_localization_extensions.h"
#include "metagame/heroes/hero/stats.h"
#include "ui/components/items/gear_details_view.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

using foundation::Localize;

ELEMENT(GearEnhancementButton, Widget, itemView, amountText, decrementButton)
ELEMENT(GearAttributeRow, Widget, nameText, valueText, nextLevelValueText, nextLevel)
ELEMENT(GearEnhancementView, CanvasView, itemView, gearNameText, currentGradeText, nextGradeText, gradeInfoButton,
        progressBar, scrollerGrid, costInfo, autoSelectButton, confirmButton, cantSelectMythicGearToggleButton, stars,
        attributeInfos, enhancementEffects)

void GearEnhancementButton::UpdateView(const EnhancementSelection::Entry& entry) {
    // Two picked out of five read "2/5", none picked reads "5", and the button to take one back
    // shows just in the first case.
    const bool isPicked = entry.ConsumeAmount > 0;
    amountText->SetText(isPicked ? fmt::format("{}/{}", entry.ConsumeAmount, entry.Item->Amount())
                                 : std::to_string(entry.Item->Amount()));
    decrementButton->SetVisible(isPicked);
}

void GearEnhancementView::ShowPreview(const EnhancementSelection& selection, TipRegister& tips) {
    ShowStars(selection);
    ShowAttributes(selection, tips);
    ShowProgress(selection);
    confirmButton->SetType(selection.HasSelectedAny() ? ButtonType::Primary : ButtonType::Disabled);
}

// Those that the selection would bring are there already, but faint.
void GearEnhancementView::ShowStars(const EnhancementSelection& selection) {
    int grade = 0;
    for (const Ref<AssetSpriteHandler>& star : stars) {
        ++grade;
        // For a piece at grade 2 of at most 5 and a selection that reaches 4, stars 1 and 2 are
        // solid, 3 and 4 are lit at 0.6, and 5 is off. Stars past the highest grade are hidden.
        star->SetVisible(grade <= selection.Gear().MaxLevel());
        star->SetSprite(grade <= selection.Level() ? "iconStar" : "iconStarOff");
        star->Image().SetAlpha(grade > selection.Gear().Level() && grade <= selection.Level() ? 0.6f : 1);
    }
}

void GearEnhancementView::ShowAttributes(const EnhancementSelection& selection, TipRegister& tips) {
    const metagame::GearAttributes& attributes = selection.Gear().Attributes();
    auto next = attributeInfos.begin();
    for (std::size_t stat = 0; stat < attributes.StatsCount() && next != attributeInfos.end(); ++stat) {
        // A skipped stat uses up no row, so the visible rows have no gaps. Once the rows run out,
        // further stats are left out.
        if (attributes.GetStat(stat) < 1) continue;
        GearAttributeRow& row = **next++;
        const std::string_view name = metagame::Stats::GetNameOnGear(stat);
        row.SetVisible(true);
        row.nameText->SetText(foundation::ToLocalizedStatShortName(name));
        // GetStatPercent is in hundredths and is divided here; PreviewStat has done that division
        // already.
        row.valueText->SetText(ToTenths(static_cast<float>(attributes.GetStatPercent(stat)) / 100));
        row.nextLevelValueText->SetText(ToTenths(selection.PreviewStat(stat)));
        // Hangs on the grade, not on the picks: a selection too small to complete a grade changes
        // no stat, so there is nothing to compare.
        row.nextLevel->SetActive(selection.Level() > selection.Gear().Level());
        tips.AddMessageTip(foundation::ToLocalizedStatDescription(name), row);
    }
    // Rows left from a piece with more stats would otherwise keep showing its figures.
    for (; next != attributeInfos.end(); ++next) (*next)->SetVisible(false);
}

void GearEnhancementView::ShowProgress(const EnhancementSelection& selection) {
    const metagame::Gear& gear = selection.Gear();
    // The texts name the grade before the goal and the goal itself. At grade 2 of 5 they show 2
    // and 3; at 5 of 5 the goal stays 5, so they show 4 and 5, the latter marked as the maximum.
    const std::int32_t goal = std::min(selection.Level() + 1, gear.MaxLevel());
    currentGradeText->SetText(goal == 1 ? Localize("unenhanced_label") : Localize("enhancement_grade_n", goal - 1));
    nextGradeText->SetText(Localize("enhancement_grade_n", goal) +
                           (goal < gear.MaxLevel() ? "" : " (" + Localize("max_label") + ")"));
    // A piece that is already at its highest grade gets a full bar of 1 out of 1. The test is on
    // the piece itself, so a selection that would only bring it there still shows its numbers.
    const auto [done, length] = gear.IsMaxLevel() ? EnhancementSelection::Step{1, 1} : selection.Progress();
    progressBar->Fill(done, length);
    progressBar->progressText->SetText(gear.IsMaxLevel() ? Localize("already_maxed_out")
                                                         : fmt::format("{} / {}", done, length));
}

void GearEnhancementView::PlayEnhancementVFX() {
    for (const Ref<Particles>& effect : enhancementEffects) effect->Play();
    Node& piece = *itemView->Owner().Parent();
    // A pop from an earlier enhancement may still be running and would pull at the same scale, so
    // it is stopped before the piece is enlarged and eased back to its normal size.
    KillTweens(piece);
    piece.SetScale({1.35f, 1.35f, 1});
    ScaleTo(piece, 1, 0.45f).Ease(Ease::OutBack);
}

}  // namespace ui
