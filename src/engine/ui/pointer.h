#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/scene/node.h"

namespace engine {

enum class TouchPhase : std::uint8_t { Began, Moved, Stationary, Ended, Cancelled };

// A finger on the screen, or the mouse with its button down. Positions are in pixels from the bottom left corner.
struct Touch {
    int id = 0;
    TouchPhase phase = TouchPhase::Began;
    Vec2 position;
    bool indirect = false;  // made on something else than the screen; the interface ignores it
};

// What the interface's elements learn about a touch. Positions are in the interface's space.
struct PointerEvent {
    int id = 0;
    Vec2 position;
    Vec2 delta;  // since the last event of this touch
    Vec2 pressPosition;
    Vec2 scroll;  // of the mouse wheel
    bool dragging = false;
    bool cancelled = false;  // taken away, by the system or since what was pressed has changed: nothing is meant by it
    Ref<Node> target;        // the topmost element under the touch
    Ref<Node> pressed;       // whoever got the press
    Ref<Node> dragged;       // whoever gets the drag
};

// Components that take part in touches derive from these beside Component. An event goes to the topmost element under
// the touch, or to the nearest one around it that handles such events.
class PressHandler {
public:
    virtual ~PressHandler() = default;
    virtual void OnPointerDown(const PointerEvent&) {}
    // Also when the press has turned into a drag.
    virtual void OnPointerUp(const PointerEvent&) {}
    // Released where it was pressed, without a drag between.
    virtual void OnPointerClick(const PointerEvent&) {}
    // Whether a press does no more than go on or back. Who taps on may mean it, though it has just come.
    virtual bool OnlyLeaves() const { return false; }
    // Whether a press takes something or leads away: who only taps on doesn't reach it, however long.
    virtual bool MayCost() const { return false; }
    // Whether a press that came too early counts when it is repeated in a calm rhythm.
    virtual bool TakesSecondTry() const { return true; }

    // The nearest element, from the node outwards, that takes presses.
    static Node* ElementAround(const Node* node);
};

class DragHandler {
public:
    virtual ~DragHandler() = default;
    // Whether a drag that begins this way is meant for it; otherwise the elements around it are asked.
    virtual bool TakesDrag(Vec2 /*way*/) const { return true; }
    // Whether it glides on after a drag: a touch then stops it, and presses nothing.
    virtual bool IsGliding() const { return false; }
    // The touch has gone down on the element; it may never move.
    virtual void OnPrepareDrag(const PointerEvent&) {}
    virtual void OnBeginDrag(const PointerEvent&) {}
    virtual void OnDrag(const PointerEvent&) {}
    virtual void OnEndDrag(const PointerEvent&) {}
};

class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(const PointerEvent&) {}
};

class ScreenMemory;
class Ui;

// Turns raw touches into presses, clicks and drags of the interface's elements.
//
// A press counts for what the player saw: what had been lying under the finger for a moment, and, in a run of taps at
// one place, what lay there when the run began. So nobody buys what slides or opens under the finger, while what stays
// may be tapped on as fast as one likes.
class Pointers {
public:
    explicit Pointers(Ui& ui) : ui_(ui) {}

    // From the window or a test; handed out in the input phase.
    void Add(const Touch& touch);
    void AddWheel(Vec2 position, Vec2 scroll) { wheel_.push_back({position, scroll}); }
    void Process();
    // Lets all fingers go, without a click: nobody will tell when they leave.
    void Cancel();

    // The touches of this frame as they are, whoever took them and whether or not touches are blocked.
    std::span<const Touch> Touches() const { return touches_; }

    // While there are blocks no touch reaches the interface; a finger that was down is let go without a click.
    void Block() { ++blocks_; }
    void Unblock() { blocks_ -= blocks_ > 0; }
    bool IsBlocked() const { return blocks_ > 0; }

    // Whether a press would count for what lies there now.
    bool IsMeant(Vec2 place) const;
    // The element shows something else from now on: another row of a list, or another price.
    void BecameAnother(const Node& element);
    // For players who take no time: they have seen all that is there.
    void LookAround();

    // Whether further fingers count while one is on the screen.
    void SetMultiTouch(bool several) { multiTouch_ = several; }

    // Whether the game has the player's attention. Without it touches are ignored.
    void SetFocus(bool focus) { focus_ = focus; }

    // How far a touch may wander before it is a drag.
    static constexpr float DragDistance = 16;

private:
    struct Tap {
        Vec2 place;
        double time;
        std::shared_ptr<ScreenMemory> before, there;  // on the screen a moment earlier, and just then
        Ref<Node> missed;                             // what it would have pressed, had it not come too early
        bool hasLeft = false;                         // it pressed something that only leaves
    };
    // What was paid last, until it shows another price.
    struct Paid {
        Ref<Node> button;
        Rect around;
        bool hasBeenLeft = false;  // by the finger, which has touched the screen elsewhere since
    };
    struct Look {
        double time;
        std::shared_ptr<ScreenMemory> screen;
    };

    void CountTap(Vec2 place, Ref<Node> missed = {});
    void ForgetTaps(Vec2 place);
    // Whether the element was paid last and costs the same, and the finger has been elsewhere since.
    bool PaysAgain(const Node& element) const { return paid_.button == &element && paid_.hasBeenLeft; }
    // Those that a tap on the element would go on with, the latest first.
    std::vector<const Tap*> TapsBefore(Vec2 place, const Node& element) const;
    void Remember();
    // What the screen showed that many seconds ago.
    std::shared_ptr<ScreenMemory> Before(double moment) const;
    bool IsMeant(const Node& element, Vec2 place) const;
    void Press(PointerEvent& pointer);
    void Move(PointerEvent& pointer);
    void Release(PointerEvent& pointer);
    PointerEvent& PointerOf(const Touch& touch);

    struct Wheel {
        Vec2 position, scroll;
    };

    Ui& ui_;
    std::vector<Touch> arriving_, touches_;
    std::vector<Wheel> wheel_;
    std::vector<PointerEvent> pointers_;
    std::vector<Look> looks_;  // the latest last
    std::vector<Tap> taps_;
    Paid paid_;
    int blocks_ = 0;
    bool focus_ = true;
    bool multiTouch_ = true;
    std::optional<int> only_;  // the finger that counts
};

// Keeps touches from the interface for as long as it lives.
class TouchBlock {
public:
    TouchBlock();
    TouchBlock(TouchBlock&& other) noexcept : held_(std::exchange(other.held_, false)) {}
    TouchBlock& operator=(TouchBlock&& other) noexcept;
    ~TouchBlock() { Release(); }
    // Harmless when done twice.
    void Release();

private:
    bool held_ = true;
};

}  // namespace engine
