/*
 * Demonstrates three kinds of button handler: a counted press, a hold with its start and end, and
 * a task that takes time.
 */
#include <fmt/format.h>

#include "engine/core/frame_loop.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/views/element.h"

namespace app {

using namespace engine;

class ButtonsPage : public Widget {
public:
    Ref<Label> count, hold;
    Ref<ProgressBar> answer;

    void OnCount() { count->SetText(fmt::format("pressed {} times", ++clicks_)); }

    void OnHold(HoldState state) { hold->SetText(state == HoldState::Started ? "held" : "let go"); }

    // The wait matches the one-second fill and ends early with the page's life token.
    Task<> OnAsk() {
        answer->SetValue(0);
        answer->FillTo(1, 1);
        co_await Delay(1, LifeToken());
    }

private:
    int clicks_ = 0;
};
ELEMENT(ButtonsPage, Widget, count, hold, answer, OnCount, OnHold, OnAsk)

}  // namespace app
