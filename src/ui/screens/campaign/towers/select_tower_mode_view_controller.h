#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/picture.h"
#include "ui/components/buttons/basic_button.h"
#include "ui/framework/view_controller.h"
#include "ui/screens/campaign/towers/tower_looks.h"
#include "ui/screens/onboarding/guide.h"

namespace ui {

// A tower on its island. A closed one is grey and tells its days, but can still be pressed.
class SelectTowerModeButton final : public BasicButton {
public:
    Ref<foundation::SmartText> nameText, weekDaysText, floorText;
    Ref<Node> lockIcon, weekDaysPanel;
    std::vector<Ref<Graphic>> coloredObjects;
    Color floorTextColor, grayTextColor;

    // Without a number all floors are won.
    void SetupDefaultTower(int floorNumber) { SetupFactionTower(floorNumber, "", true); }
    void SetupFactionTower(int floorNumber, const std::string& weekDays, bool isOpen);
};

class SelectTowerModeView final : public CanvasView {
public:
    // By the key of the tower's name. Light and dark have none.
    std::map<std::string, Ref<SelectTowerModeButton>> towerButtons;
};

// The towers to choose from: the world's is always open, those of the factions on their days of the week.
class SelectTowerModeViewController final : public ViewControllerOf<SelectTowerModeView>,
                                            public IOnboardingViewController {
public:
    SelectTowerModeViewController(SelectTowerModeView& view, UIContext& context);

    void HandleOnboardingStep(OnboardingStep step, const Guide& guide) override;

private:
    void PresentImplementation() override { UpdateView(); }
    void FocusIn() override { UpdateView(); }

    // Null for a tower that the view doesn't show.
    SelectTowerModeButton* FindButton(const TowerLook& tower) const;
    void UpdateView();
    Task<> OnTowerModeSelected(TowerLook tower);
};

}  // namespace ui
