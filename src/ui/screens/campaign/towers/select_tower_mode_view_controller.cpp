/*
 * Lets the player choose a tower and opens its floors. One table of towers drives it all: the
 * constructor ties each tower to its button, and UpdateView goes through the same table to set
 * floor, days and lock. It runs when the screen is presented or focused and when the faction tower
 * cache changes. A press checks the day again before the floors are opened.
 */
#include "ui/screens/campaign/towers/select_tower_mode_view_controller.h"

#include "foundation/time/safe_clock.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_cache.h"
#include "metagame/progression/towers/metagame_faction_tower_config.h"
#include "ui/framework/screen.h"
#include "ui/screens/campaign/screens.h"
#include "ui/screens/campaign/towers/challenges_view_controller.h"
#include "ui/screens/campaign/towers/tower_floor.h"

namespace ui {

ELEMENT(SelectTowerModeButton, BasicButton, nameText, weekDaysText, floorText, lockIcon, weekDaysPanel, coloredObjects,
        floorTextColor, grayTextColor)
ELEMENT(SelectTowerModeView, CanvasView, towerButtons)
SCREEN(SelectTowerModeViewController, "SelectTowerModeView")

void SelectTowerModeButton::SetupFactionTower(int floorNumber, const std::string& weekDays, bool isOpen) {
    floorText->SetText(GetFloorText(floorNumber));
    floorText->SetColor(isOpen ? floorTextColor : grayTextColor);
    nameText->SetColor(isOpen ? Color{1, 1, 1, 1} : grayTextColor);
    weekDaysText->SetText(weekDays);
    // The days show only on a closed tower, so the empty text that the world tower passes is never
    // seen.
    weekDaysPanel->SetActive(!isOpen);
    lockIcon->SetActive(!isOpen);
    // Null takes the grey off again when a closed tower opens, as the same button is set up many
    // times.
    for (const auto& graphic : coloredObjects) graphic->SetMaterial(isOpen ? nullptr : Material::Named("greyscale"));
}

SelectTowerModeViewController::SelectTowerModeViewController(SelectTowerModeView& view, UIContext& context)
    : ViewControllerOf(view, context) {
    for (const TowerLook& tower : TowerLooks) {
        // A tower without a button in the view is skipped here and in UpdateView.
        if (auto* button = FindButton(tower)) OnClick(*button, [this, tower] { return OnTowerModeSelected(tower); });
    }
    AddCacheObserverCallback(Provider().FactionTowerCache(), &SelectTowerModeViewController::UpdateView);
}

SelectTowerModeButton* SelectTowerModeViewController::FindButton(const TowerLook& tower) const {
    // Uses find and not the index operator, which would add an empty entry for a missing key.
    const auto found = view_->towerButtons.find(std::string(tower.NameKey));
    return found == view_->towerButtons.end() ? nullptr : found->second.Get();
}

void SelectTowerModeViewController::UpdateView() {
    const int today = Provider().SafeClock().GetSameDayOfWeek();
    for (const TowerLook& tower : TowerLooks) {
        SelectTowerModeButton* button = FindButton(tower);
        if (!button) continue;
        // 0 when the tower is won, which the button shows as cleared.
        const int floor = GetNextFloor(Provider(), tower.MatchType);
        if (tower.Faction.empty()) {
            button->SetupDefaultTower(floor);
            continue;
        }
        const auto* rules = Provider().ConfigCache().FactionTowerConfig().ConfigMap.Find(std::string(tower.Faction));
        // A faction without a config has no known days, so its button is hidden instead of locked.
        button->SetVisible(rules);
        if (rules) button->SetupFactionTower(floor, rules->GetWeekDayLocalizedNames(), rules->IsValidWeekDay(today));
    }
}

// The tower is taken by value, since the coroutine goes on after its caller has returned.
Task<> SelectTowerModeViewController::OnTowerModeSelected(TowerLook tower) {
    if (RefuseClosedTower(*this, tower.MatchType)) co_return;
    const auto floors = co_await CreateChallengesViewController(Factory(), DismissCancellationToken());
    // Has to come before the push, because the floors screen closes itself when focused without a
    // tower.
    floors->Setup(tower.MatchType);
    co_await PresentStackFullScreen(floors);
}

void SelectTowerModeViewController::HandleOnboardingStep(OnboardingStep step, const Guide& guide) {
    if (step != OnboardingStep::FactionTowerUnlocked) return;
    guide.Run({{.Say = "onboading_faction_tower_2", .Speaker = 0, .TapAfter = 0.5f},
               {.Complete = true, .Report = "OpenTowerView"}});
}

}  // namespace ui
