/*
 * Declares the popup for a single event of doubled rewards. The event is handed over once through
 * Setup, and the countdown and the way to the mode both work from that copy.
 */
#pragma once

#include "engine/ui/picture.h"
#include "foundation/ui/smart_text.h"
#include "metagame/progression/events/player_event.h"
#include "ui/framework/view_controller.h"

namespace ui {

class DoubleRewardsPopupView final : public CanvasView {
public:
    Ref<foundation::SmartText> eventTitle, eventDescription, eventDuration;
    Ref<Picture> banner;
    Ref<Button> go;
};

// Tells that bounties or the gauntlet pay twice, and leads there.
class DoubleRewardsPopupViewController final : public ViewControllerOf<DoubleRewardsPopupView> {
public:
    DoubleRewardsPopupViewController(DoubleRewardsPopupView& view, UIContext& context);
    // Call before presenting: with an empty event id the popup closes itself.
    void Setup(metagame::PlayerEvent playerEvent);

private:
    void PresentImplementation() override;
    void DismissImplementation() override;
    void ShowDuration();
    Task<> Go();

    // Read again at each tick and at the tap on go.
    metagame::PlayerEvent playerEvent_;
};

}  // namespace ui
