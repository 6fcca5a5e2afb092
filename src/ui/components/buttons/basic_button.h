#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/button.h"
#include "foundation/audio/event_ref.h"
#include "foundation/audio/events.h"
#include "foundation/ui/smart_text.h"

namespace ui {

using BasicButtonHoldState = engine::HoldState;

// What every button of the game is: the engine's clicks and holds, with a sound and a label. Any element becomes one:
// <Node with="BasicButton" onClick="OnOpen">; its child with id="visualRoot" sinks under the finger.
class BasicButton : public engine::Button {
public:
    engine::OptionalRef<foundation::SmartText> label;
    foundation::EventRef onClickSound{foundation::EVENTS::PLAY_SFX_UI_MAIN_TAP};
    foundation::LocalizationPreprocess localizationPreprocess = foundation::LocalizationPreprocess::None;

    // What its view file writes on it.
    engine::TextKey text;

    void SetKey(const engine::TextKey& key);
    // An empty one hides the label.
    void SetText(std::string_view text);
    void SetInteractable(bool interactable) override;

    // As if the player had tapped it.
    void Click() { OnPointerClick({}); }

    void OnCreated() override;
    void OnPointerUp(const engine::PointerEvent& event) override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    bool OnlyLeaves() const override;

protected:
    virtual void UpdateVisuals();
    virtual void PlayClickAudio();

private:
    std::optional<std::string> finished_;  // what SetText was given
};

}  // namespace ui
