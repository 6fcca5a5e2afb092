#pragma once

#include <string>

#include "foundation/ui/smart_text.h"
#include "ui/framework/i_view_controller_component.h"
#include "ui/framework/view.h"

namespace ui {

// Lets a label count down to the end of a live event. An event that isn't there any more has finished, unless it has
// begun anew.
class TimerEventEndVcComponent final : public IViewControllerComponent {
public:
    TimerEventEndVcComponent(CanvasView& view, foundation::SmartText& timerText, metagame::MetagameProvider& provider,
                             std::string playerEventId = {});

    void Setup(std::string playerEventId);
    // Of the time alone, from the next second on.
    void SetTimerColor(Color color);

    void PresentImplementation() override;
    void DismissImplementation() override { tick_.Reset(); }

private:
    void RefreshTimer();

    CanvasView& view_;
    foundation::SmartText& timerText_;
    metagame::MetagameProvider& provider_;
    std::string playerEventId_, eventKey_;
    std::string text_ = "event_ends_in";  // or that key's text with a colour around its {0}
    Subscription tick_;
};

}  // namespace ui
