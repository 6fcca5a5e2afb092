/*
 * Runs a button with two halves, each with a large card and a small tab. Setup takes over the
 * choices and starts the countdowns, Select brings one half forward, and taps open the half in
 * front or switch to the other.
 */
#include "ui/screens/events/event_button_big.h"

#include "engine/views/element.h"
#include "foundation/time/safe_clock.h"
#include "metagame/progression/events/player_event.h"

namespace ui {

ELEMENT(EventButtonBig, Widget, cardButtons, smallButtons, eventEndsIn, dropsEndsIn)

void EventButtonBig::OnCreated() {
    // Bound once: the handlers look up choices_ at the tap, so a later Setup needs no new binding.
    // Both lists must hold two buttons by now.
    for (std::size_t half = 0; half < choices_.size(); ++half) {
        cardButtons[half]->OnClick().Bind([this, half] { choices_[half].Open(); });
        // The tab of the half in front opens its screen, as the card does.
        smallButtons[half]->OnClick().Bind([this, half] { half == selected_ ? choices_[half].Open() : Select(half); });
    }
}

void EventButtonBig::Setup(const metagame::PlayerEvent& event, const foundation::SafeClock& clock,
                           std::array<Choice, 2> choices) {
    choices_ = std::move(choices);
    for (std::size_t half = 0; half < choices_.size(); ++half)
        smallButtons[half]->SetNotificationBadgeType(choices_[half].Badge, event.Key);
    const bool isDropping = event.GetDropEndTimer(clock.Now()) > 0;
    // When no more coins drop, what is left to do is to spend them. What the player has chosen stays.
    if (std::exchange(eventId_, event.Id) != event.Id) Select(isDropping ? 0 : 1);
    eventEndsIn->Run(clock, event.EventEnd);
    dropsEndsIn->SetVisible(isDropping);
    // When the drops end, only their timer goes; the selected half stays in front.
    dropsEndsIn->Run(clock, event.DropEnd, [this] { dropsEndsIn->SetVisible(false); });
}

void EventButtonBig::Select(std::size_t half) {
    selected_ = half;
    for (std::size_t each = 0; each < choices_.size(); ++each) {
        cardButtons[each]->SetVisible(each == half);
        smallButtons[each]->SetType(each == half ? ButtonType::Primary : ButtonType::Secondary);
    }
}

}  // namespace ui
