/*
 * Declares the settings screen: a view that holds the widgets, and a controller that fills them
 * and answers their buttons.
 */
#pragma once

#include <string>
#include <vector>

#include "ui/framework/view_controller.h"

namespace engine {
class Label;
}

namespace ui {

class ClubBadge;
class SelectButtonGroup;
class ToggleButton;

class SettingsView final : public CanvasView {
public:
    Ref<ClubBadge> clubBadge;
    Ref<Label> clubName;
    Ref<Node> clubCustomizationPanel;
    Ref<ToggleButton> sfxToggle, musicToggle, vibrationToggle;
    Ref<SelectButtonGroup> fpsToggle;
    Ref<Button> clubNameButton, clubBadgeButton, languageButton, accountRecoveryButton, serverButton,
        redemptionCodeButton, supportButton, termsButton, privacyButton;
};

// What the player can set on this device, and the ways to their account's matters.
class SettingsViewController final : public ViewControllerOf<SettingsView> {
public:
    SettingsViewController(SettingsView& view, UIContext& context);

private:
    // Gives the switches their stored state and then their handlers; called once, from the
    // constructor.
    void SetupSwitches();
    // Runs at the start and again whenever the player cache changes, so it must stay repeatable.
    void DrawClub();
    void OnMusicClicked(bool enabled);
    Task<> OnLanguageClicked();
    void OpenPolicy(const std::string& page);
};

}  // namespace ui
