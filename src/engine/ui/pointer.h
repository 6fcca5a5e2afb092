#pragma once

#include <cstdint>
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
    Ref<Node> target;   // the topmost element under the touch
    Ref<Node> pressed;  // whoever got the press
    Ref<Node> dragged;  // whoever gets the drag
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
};

class DragHandler {
public:
    virtual ~DragHandler() = default;
    // Whether a drag that begins this way is meant for it; otherwise the elements around it are asked.
    virtual bool TakesDrag(Vec2 /*way*/) const { return true; }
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

class Ui;

// Turns raw touches into presses, clicks and drags of the interface's elements.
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

    // A tap right after a click that has closed its screen is the echo of that click: it was meant for what is gone,
    // and presses nothing that has come to light.
    bool IsEcho(Vec2 position) const;
    // For the click that is being handled: how long its echo lasts.
    void ProlongEcho(double seconds) {
        if (lastClick_) lastClick_->echoEnd += seconds;
    }

    // Whether the last tap is one of several at its place, one right after the other, that began by that moment in real
    // time. Taps count also while touches are blocked: whoever waits for an answer taps on.
    bool IsTappingSince(double time) const { return taps_.began <= time; }

    // Whether further fingers count while one is on the screen.
    void SetMultiTouch(bool several) { multiTouch_ = several; }

    // Whether the game has the player's attention. Without it touches are ignored.
    void SetFocus(bool focus) { focus_ = focus; }

    // How far a touch may wander before it is a drag.
    static constexpr float DragDistance = 16;

private:
    void CountTap(Vec2 position);
    void Press(PointerEvent& pointer);
    void Move(PointerEvent& pointer);
    void Release(PointerEvent& pointer, bool cancelled);
    PointerEvent& PointerOf(const Touch& touch);

    struct Wheel {
        Vec2 position, scroll;
    };
    struct Taps {
        Vec2 position;
        double began = 0, last = 0;
    };
    struct Click {
        double echoEnd;
        Rect area;         // of the element that was clicked
        Ref<Node> canvas;  // which it stood on
    };

    Ui& ui_;
    std::vector<Touch> arriving_, touches_;
    std::vector<Wheel> wheel_;
    std::vector<PointerEvent> pointers_;
    std::optional<Click> lastClick_;
    Taps taps_;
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
