/*
 * Puts a badge together from three parts and redraws it after each choice. Setup takes the parts
 * over, draws the badge and selects the first tab; from then on the tab index decides which part
 * the grid, Fill and Select work on, always through ShownPart. A click on a cell ends in Select,
 * which changes the part in parts_, and both the grid and the large badge are drawn from there.
 */
#include "ui/screens/social/identity/badge_editor.h"

#include "engine/motion/node_tweens.h"
#include "engine/views/element.h"

namespace ui {

ELEMENT(BadgeChoiceItem, Widget, sample, selfButton, selectedObj, randomObj)
ELEMENT(BadgeEditor, Widget, clubBadge, tabs, scrollerGrid, OnTabSelected)

void BadgeEditor::Setup(Parts parts) {
    parts_ = std::move(parts);
    UpdateClubBadge();
    tabs->SelectTab(0);
}

BadgePartChoice& BadgeEditor::ShownPart() {
    const int tab = tabs->SelectedTabIndex();
    return tab == 1 ? parts_.Pattern : tab == 2 ? parts_.Symbol : parts_.Shape;
}

void BadgeEditor::ShowOptionsToSelect(bool resetScroll) {
    // One cell more than there are sprites: item 0 is the dice and item n shows key n - 1, so 12
    // keys give 13 cells.
    scrollerGrid->Setup<BadgeChoiceItem>(ShownPart().AssetKeys().size() + 1, resetScroll,
                                         [this](BadgeChoiceItem& cell, int item) { Fill(cell, item); });
}

// Each is shown on the chosen shape.
void BadgeEditor::Fill(BadgeChoiceItem& cell, int item) {
    const BadgePartChoice& part = ShownPart();
    cell.selectedObj->SetActive(item == part.Item());
    cell.randomObj->SetActive(item == 0);
    cell.sample->SetVisible(item != 0);
    cell.WhenClicked(*cell.selfButton, [this, item] { Select(item); });
    // The dice have no key, and item - 1 would turn into a huge index.
    if (item == 0) return;
    const std::string_view key = part.AssetKeys()[static_cast<std::size_t>(item - 1)];
    cell.sample->originalColor = clubBadge->originalColor;
    cell.sample->SetIsGrayscale(false);
    // Compares addresses, not keys: ShownPart returns a reference into parts_, so just one of the
    // three tests holds.
    cell.sample->Setup(&part == &parts_.Shape ? key : parts_.Shape.AssetKey(), &part == &parts_.Symbol ? key : "",
                       &part == &parts_.Pattern ? key : "");
}

void BadgeEditor::Select(int item) {
    ShownPart().Select(item, Chance());
    // The scroll position stays, so that the player keeps sight of the cell just clicked while the
    // mark moves to it.
    ShowOptionsToSelect(false);
    UpdateClubBadge();
    clubBadge->Owner().SetScale({0.85f, 0.85f, 1});
    ScaleTo(clubBadge->Owner(), 1, 0.25f).Ease(Ease::OutBack);
}

void BadgeEditor::UpdateClubBadge() {
    clubBadge->Setup(parts_.Shape.AssetKey(), parts_.Symbol.AssetKey(), parts_.Pattern.AssetKey());
}

}  // namespace ui
