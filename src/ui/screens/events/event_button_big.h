#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/ui/picture.h"
#include "ui/components/buttons/smart_button.h"
#include "ui/components/time/countdown.h"
#include "ui/framework/forward.h"

namespace metagame {
struct PlayerEvent;
}

namespace ui {

// An event with two screens. One of them is shown large, and a tap on the other's tab brings that forward.
class EventButtonBig final : public Widget {
public:
    // The left half's, then the right one's.
    std::vector<Ref<Button>> cardButtons;
    std::vector<Ref<SmartButton>> smallButtons;
    Ref<Countdown> eventEndsIn, dropsEndsIn;

    struct Choice {
        metagame::BadgeType Badge;
        std::function<void()> Open;
    };
    void Setup(const metagame::PlayerEvent& event, const foundation::SafeClock& clock, std::array<Choice, 2> choices);

    void OnCreated() override;

private:
    void Select(std::size_t half);

    std::array<Choice, 2> choices_{};
    std::size_t selected_ = 0;
    std::string eventId_;
};

}  // namespace ui
