/*
 * Draws the parts of the training pitch from what the controller hands over: one of four looks for
 * a slot, and a model with its level for each leader. Nothing here reads a cache or keeps a hero.
 */
#include "ui/screens/facilities/training_pitch/training_pitch_view.h"

#include "engine/views/element.h"
#include "ui/components/assets/asset_keys.h"
#include "ui/components/colors.h"

namespace ui {

ELEMENT(TrainingPitchSlot, Widget, emptyState, lockedState, canUnlockState, heroButton)
ELEMENT(TrainingPitchLeader, Widget, button, hero3d, heroLevelText, aura)
ELEMENT(TrainingPitchView, CanvasView, heroViews, heroesArea, capacityText, levelText, slots, simpleWalletView,
        infoButton, tierSortButton, factionSortButton)

Button& TrainingPitchSlot::Show(State state, const metagame::HeroPtr& hero) {
    // The order has to match the State enum, whose value is the index: CanUnlock is 2 and picks
    // the third button.
    Button* const looks[] = {emptyState.Get(), lockedState.Get(), canUnlockState.Get(), heroButton.Get()};
    Button* const shown = looks[static_cast<int>(state)];
    for (Button* look : looks) look->SetVisible(look == shown);
    // Without a hero the item view keeps its old content, but it is then hidden, as long as the
    // state isn't Hero.
    if (hero) {
        heroButton->Setup(hero, {}, {},
                          ItemViewConfig::ShowLevel | ItemViewConfig::UseResonatedLevel | ItemViewConfig::HideNewIcon);
    }
    return *shown;
}

void TrainingPitchLeader::Setup(const metagame::Hero& hero, bool isLast) {
    heroLevelText->SetKey("level_indicator", hero.IsResonated() ? hero.Level() : hero.BaseLevel());
    heroLevelText->SetColor(isLast ? Colors::ResonatedLevelColor : Colors::NormalLevelColor);
    aura->SetActive(isLast);
    hero3d->Set3dAsset(ToHeroUIAssetName(hero));
}

void TrainingPitchView::SetTopFiveLevelHeroes(const metagame::HeroList& heroes) {
    for (std::size_t i = 0; i < heroViews.size(); ++i) {
        heroViews[i]->SetVisible(i < heroes.size());
        // Being last goes by the place, not by the list. With five places and three heroes, two
        // places are hidden and no one gets the aura.
        if (i < heroes.size()) heroViews[i]->Setup(*heroes[i], i + 1 == heroViews.size());
    }
}

}  // namespace ui
