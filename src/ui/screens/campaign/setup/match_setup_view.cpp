/*
 * Draws the line-ups, deck buttons, team bonuses and attack range from the values it is handed,
 * and passes input on as events of the view. OnCreated connects the slots and deck buttons to
 * those events, which the controller listens to, so the controller needn't know the single
 * widgets. Both line-ups are drawn by SetTeam and differ in whether they can be edited. Slots and
 * decks are numbered from 0, by their position in the view's lists.
 */
#include "ui/screens/campaign/setup/match_setup_view.h"

#include "engine/views/element.h"

namespace ui {

ELEMENT(MatchSetupView, CanvasView, heroesBoxView, factionFilterView, stageLabel, playButton, clearDeckButton, field,
        visitorSlotsPanel, homeSlots, visitorSlots, homeTeamBonusView, visitorTeamBonusView, homeTeamBonusButton,
        visitorTeamBonusButton, deckNumberButtons, enemySpawns, attackRangeTiles, OnPlayButtonClick)

namespace {

// Goes by the slots, not the heroes: with five slots and three heroes, slots 3 and 4 are set up
// with null, and heroes beyond the last slot are ignored. Setting the flags each time also lifts
// the limits that AllowOnlySwap has put on the slots.
void SetTeam(const std::vector<Ref<MatchSetupSlot>>& slots, const metagame::HeroList& heroes, bool isEditable) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const metagame::Hero* hero = i < heroes.size() ? heroes[i].get() : nullptr;
        slots[i]->Interactable = true;
        slots[i]->Draggable = slots[i]->Swappable = isEditable;
        slots[i]->Setup(static_cast<int>(i), hero, nullptr, {.ShowSlotId = !hero && isEditable});
    }
}

}  // namespace

void MatchSetupView::OnCreated() {
    CanvasView::OnCreated();
    for (int i = 0; i < std::ssize(deckNumberButtons); ++i)
        deckNumberButtons[static_cast<std::size_t>(i)]->Setup(i, [this](int deck) { DeckNumberClicked.Raise(deck); });
    // The visitor's slots are left out, so touching them raises none of these events.
    for (const auto& slot : homeSlots) {
        slot->OnClick.ForwardTo(HomeSlotClicked).Detach();
        slot->OnSwap.ForwardTo(HomeSlotSwapped).Detach();
        slot->OnDrag.ForwardTo(HomeSlotDragged).Detach();
    }
    attackRangeTiles->PopulateTiles();
    // After PopulateTiles, so that the new tiles start hidden.
    HideAllAttackRangeTiles();
}

void MatchSetupView::SetStage(const std::string& stageName, std::string_view fieldMaterialKey) {
    stageLabel->SetText(stageName);
    field->SetSprite(fieldMaterialKey);
}

void MatchSetupView::SetNumberOfDecks(int numberOfDecks) {
    // For 3 decks and five buttons, buttons 0 to 2 show and the rest hide. For 1 the first
    // condition fails for each button, so all hide.
    for (int i = 0; const auto& button : deckNumberButtons)
        button->SetVisible(numberOfDecks > 1 && i++ < numberOfDecks);
}

void MatchSetupView::SetSelectedDeckNumberButton(int deckIndex) {
    for (int i = 0; const auto& button : deckNumberButtons) button->SetSelected(i++ == deckIndex);
}

void MatchSetupView::SetDeckNumberButtonNotificationDotVisible(int deckIndex, bool isVisible) {
    // A negative index turns into a huge unsigned one, so the single comparison below rejects both
    // ends.
    const auto index = static_cast<std::size_t>(deckIndex);
    if (index < deckNumberButtons.size()) deckNumberButtons[index]->SetNotificationDotVisible(isVisible);
}

void MatchSetupView::SetHomeTeam(const metagame::HeroList& heroes) {
    SetTeam(homeSlots, heroes, true);
}

void MatchSetupView::SetVisitorTeam(const metagame::HeroList& heroes) {
    // The panel is switched on together with its first team; nothing in this class switches it off
    // again.
    visitorSlotsPanel->SetActive(true);
    SetTeam(visitorSlots, heroes, false);
}

void MatchSetupView::SetHomeTeamBonus(bool visible, const std::vector<std::string>& teamFactions,
                                      metagame::TeamBonusType type) {
    // `visible` governs the button alone; the bonus view is set up either way.
    homeTeamBonusButton->SetVisible(visible);
    homeTeamBonusView->Setup(false, teamFactions, type);
}

void MatchSetupView::SetVisitorTeamBonus(bool visible, const std::vector<std::string>& teamFactions,
                                         metagame::TeamBonusType type) {
    visitorTeamBonusButton->SetVisible(visible);
    visitorTeamBonusView->Setup(true, teamFactions, type);
}

void MatchSetupView::ShowAttackRangeTiles(int slotPosition, std::span<const metagame::IntVec2> tileCoords) {
    std::vector<std::pair<int, int>> tiles;
    for (const metagame::IntVec2& tile : tileCoords) tiles.emplace_back(tile.X, tile.Y);
    attackRangeTiles->SetSlotPosition(slotPosition, static_cast<int>(homeSlots.size()));
    attackRangeTiles->ShowRange(tiles);
}

}  // namespace ui
