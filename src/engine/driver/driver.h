#pragma once

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/driver/problems.h"
#include "engine/scene/node.h"
#include "engine/ui/keyboard.h"

namespace engine {

class Host;

// What was asked for could not be done; the message says why, and shows what is on the screen and can be pressed.
class DriverError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// How a driver takes its time, in seconds of the game. Without any, it acts within the frame and fails at once.
struct Pace {
    double patience = 0;  // for what is to be pressed or expected; what is scrolled away is fetched meanwhile
    double pause = 0;     // after a press, a drag or a key
};
// As a person plays.
inline constexpr Pace Leisurely{.patience = 10, .pause = 0.6};

// Plays the game in a player's place, and sees what a player sees (sight.h).
//
// Elements are named by their id, their view file, a text that stands on them or its key, or by a way to them: "buy",
// "ShopView", "Buy now", "btn_buy", "ShopView/buy". Of several that are seen the first counts; "cell[2]" is the third.
class Driver {
public:
    explicit Driver(Host& host, Pace pace = {});
    Driver(const Driver&) = delete;
    Driver& operator=(const Driver&) = delete;

    void SetPace(Pace pace) { pace_ = pace; }

    void Press(std::string_view element);
    // As impatient fingers do: the second press lands on the same place after this time, whatever is there by then. At
    // once, no answer of the server comes between the two.
    void PressTwice(std::string_view element, double after = 0);
    void Hold(std::string_view element, double seconds);
    // A place in canvas units from the middle of the screen, whatever is there.
    void Tap(Vec2 place);
    // Begins on the element and ends this far away, in canvas units; x to the right, y upwards.
    void Drag(std::string_view element, Vec2 way, double seconds = 0.25);
    void Swipe(Vec2 place, Vec2 way, double seconds = 0.25);
    // Moves the scroll views around an element so that it can be seen. Lists are leafed through for it.
    void ScrollTo(std::string_view element);
    // Into the field that was pressed last.
    void Type(std::string_view text);
    void Key(engine::Key key);
    void Back() { Key(engine::Key::Back); }

    // Lets time pass: frame by frame at first, then in steps of a second.
    void Advance(double seconds);
    // Runs frames until the condition holds; false when it doesn't within the limit.
    bool Until(const std::function<bool()>& condition, double limit = 30);
    void WaitFor(std::string_view element, double limit = 30);
    void WaitUntilGone(std::string_view element, double limit = 30);

    bool Sees(std::string_view element) const;
    // Throws when it can't be seen.
    Node& Find(std::string_view element) const;
    // All that stands on an element.
    std::string TextOf(std::string_view element) const;
    void Expect(std::string_view element);
    void ExpectNo(std::string_view element);
    void ExpectText(std::string_view element, std::string_view text);

    // What can be pressed now, by names that Press takes.
    std::vector<std::string> Pressable() const;
    // What is wrong with the screen, and the errors that were logged since the last call. What is in motion gets some
    // seconds to come right.
    std::vector<Problem> Problems();
    // Errors that contain this text are meant from now on; an empty one stands for all but exceptions.
    void AllowErrors(std::string text) { allowedErrors_.push_back(std::move(text)); }

    // What is seen as text: one line for each element that has a name, a text or a state.
    std::string Dump() const;
    void Shot(const std::filesystem::path& file) const;
    [[noreturn]] void Fail(const std::string& message) const;

private:
    // Throws when somebody has closed the window.
    void RunFrame(double seconds);
    std::vector<Node*> Seen(std::string_view element, const Sight& sight) const;
    // Where a press on the element reaches it.
    Vec2 PlaceOf(std::string_view element);
    void HoldAt(Vec2 place, double seconds, double pause);
    bool Fetch(std::string_view element);
    // Waits with the pace's patience for something that holds of an element.
    bool Await(std::string_view element, const std::function<bool()>& condition);

    Host& host_;
    Pace pace_;
    std::string pressed_;  // last, and when
    double pressedAt_ = 0;
    std::vector<std::string> allowedErrors_;
    std::vector<Problem> errors_;
    Subscription logged_;
};

}  // namespace engine
