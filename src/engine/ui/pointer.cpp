#include "engine/ui/pointer.h"

#include <algorithm>
#include <ranges>

#include "engine/core/frame_loop.h"
#include "engine/ui/screen_memory.h"
#include "engine/ui/ui.h"

namespace engine {

namespace {

// Nobody has seen what came later than this before their press. A new price, or leaving what has opened, takes longer.
constexpr double Moment = 0.2, LongerMoment = 0.3;
// Who taps again at one place within this time taps on, without having looked.
constexpr double Pause = 0.6, PauseBeforeCosts = 0.9;
// Who comes back to pay the same again knows what they do.
constexpr double PauseBeforeSameCosts = 0.65;
// Who came too early and presses it again means it, but not within this time.
constexpr double SecondTry = 0.4;
// A thumb doesn't come down twice on one spot. "Next stage" and "Play" lie only a little farther apart.
constexpr float SamePlace = 100, SamePlaceWithoutCosts = 80;
// Whoever still taps after this time has seen what is there, unless it costs something.
constexpr double LongestRun = 1.5;
constexpr double LookInterval = 0.1;

// The nearest element, from the node outwards, that has such a handler.
template <class Handler>
Handler* HandlerOf(const Node* node) {
    for (; node; node = node->Parent()) {
        for (const auto& component : node->Components()) {
            auto* handler = component->ActiveAndEnabled() ? dynamic_cast<Handler*>(component.get()) : nullptr;
            if (handler) return handler;
        }
    }
    return nullptr;
}

template <class Handler>
Node* OwnerOf(Handler* handler) {
    return handler ? &dynamic_cast<Component*>(handler)->Owner() : nullptr;
}

// The nearest element that wants a drag in this direction.
Node* DragOwner(const Node* node, Vec2 way) {
    while (auto* handler = HandlerOf<DragHandler>(node)) {
        Node* owner = OwnerOf(handler);
        if (handler->TakesDrag(way)) return owner;
        node = owner->Parent();
    }
    return nullptr;
}

bool IsGliding(const Node* node) {
    auto* handler = HandlerOf<DragHandler>(node);
    return handler && (handler->IsGliding() || IsGliding(OwnerOf(handler)->Parent()));
}

// All places from which taps could go on there.
Rect Around(Node& element) {
    const Rect area = RectTransform::Of(element).WorldBounds();
    return {area.x - SamePlace, area.y - SamePlace, area.width + 2 * SamePlace, area.height + 2 * SamePlace};
}

// Calls all handlers of a node that may be gone by now.
template <class Handler>
void Tell(const Ref<Node>& node, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
    if (!node) return;
    for (std::size_t i = 0; node && i < node->Components().size(); ++i) {
        if (auto* handler = dynamic_cast<Handler*>(node->Components()[i].get())) (handler->*call)(event);
    }
}

}  // namespace

Node* PressHandler::ElementAround(const Node* node) {
    return OwnerOf(HandlerOf<PressHandler>(node));
}

void Pointers::Add(const Touch& touch) {
    const bool ends = touch.phase >= TouchPhase::Ended;
    if (!only_ && touch.phase == TouchPhase::Began) only_ = touch.id;
    if (!multiTouch_ && only_ != touch.id) return;
    if (only_ == touch.id && ends) only_.reset();
    arriving_.push_back(touch);
}

PointerEvent& Pointers::PointerOf(const Touch& touch) {
    const auto found =
        std::find_if(pointers_.begin(), pointers_.end(), [&](const auto& p) { return p.id == touch.id; });
    PointerEvent& pointer = found != pointers_.end() ? *found : pointers_.emplace_back();
    const Vec2 position = ui_.FromScreen(touch.position);
    pointer.delta = found != pointers_.end() ? position - pointer.position : Vec2{};
    pointer.id = touch.id;
    pointer.position = position;
    return pointer;
}

void Pointers::Process() {
    // Fingers that rest are there too.
    std::erase_if(touches_, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
    for (Touch& touch : touches_) touch.phase = TouchPhase::Stationary;
    std::vector<Touch> arrived;
    arrived.swap(arriving_);
    for (const Touch& touch : arrived) {
        const auto known =
            std::find_if(touches_.begin(), touches_.end(), [&](const auto& t) { return t.id == touch.id; });
        if (known == touches_.end())
            touches_.push_back(touch);
        else if (known->phase != TouchPhase::Began || touch.phase != TouchPhase::Moved)
            *known = touch;
        else
            known->position = touch.position;
    }
    std::vector<Wheel> wheel;
    wheel.swap(wheel_);

    Remember();
    for (const Touch& touch : arrived) {
        // A handler may have blocked the rest.
        const bool isBlocked = IsBlocked() || !focus_;
        // A finger that was down before is still let go, without a click: its button would be held for ever.
        if (touch.indirect || (isBlocked && touch.phase < TouchPhase::Ended)) {
            // Whoever waits for an answer taps on.
            if (touch.phase == TouchPhase::Began && !touch.indirect) CountTap(ui_.FromScreen(touch.position));
            continue;
        }
        // Handlers may add touches of their own: work on a copy.
        PointerEvent pointer = PointerOf(touch);
        if (touch.phase == TouchPhase::Began)
            Press(pointer);
        else if (touch.phase == TouchPhase::Moved)
            Move(pointer);
        if (touch.phase >= TouchPhase::Ended) {
            pointer.cancelled |= isBlocked || touch.phase == TouchPhase::Cancelled;
            Release(pointer);
        }
        const auto place =
            std::find_if(pointers_.begin(), pointers_.end(), [&](const auto& p) { return p.id == touch.id; });
        if (touch.phase >= TouchPhase::Ended)
            pointers_.erase(place);
        else
            *place = std::move(pointer);
    }
    for (const Wheel& turn : wheel) {
        if (IsBlocked() || !focus_) return;
        PointerEvent event;
        event.position = ui_.FromScreen(turn.position);
        event.scroll = turn.scroll;
        event.target = ui_.Hit(event.position);
        if (auto* handler = HandlerOf<WheelHandler>(event.target.Get())) handler->OnWheel(event);
        // Who turns the wheel sees where things go, and may click at once.
        looks_.clear();
        taps_.clear();
    }
}

void Pointers::Cancel() {
    std::vector<Touch> known = touches_;
    known.insert(known.end(), arriving_.begin(), arriving_.end());
    for (const Touch& touch : known) {
        if (touch.phase < TouchPhase::Ended) Add({touch.id, TouchPhase::Cancelled, touch.position, touch.indirect});
    }
}

void Pointers::Remember() {
    const double now = FrameLoop::Current().RealTime();
    if (!taps_.empty() && now - taps_.back().time > PauseBeforeCosts) taps_.clear();
    if (!looks_.empty() && now - looks_.back().time < LookInterval) return;
    // Of those that are old enough the newest is needed.
    while (looks_.size() > 1 && now - looks_[1].time >= LongerMoment) looks_.erase(looks_.begin());
    looks_.push_back({now, std::make_shared<ScreenMemory>(ui_)});
}

std::shared_ptr<ScreenMemory> Pointers::Before(double moment) const {
    const double now = FrameLoop::Current().RealTime();
    std::shared_ptr<ScreenMemory> before;
    for (const Look& look : looks_) {
        if (now - look.time >= moment) before = look.screen;
    }
    return before;
}

void Pointers::LookAround() {
    taps_.clear();
    looks_ = {{FrameLoop::Current().RealTime() - LongerMoment, std::make_shared<ScreenMemory>(ui_)}};
}

std::vector<const Pointers::Tap*> Pointers::TapsBefore(Vec2 place, const Node& element) const {
    const bool mayCost = HandlerOf<PressHandler>(&element)->MayCost();
    const double now = FrameLoop::Current().RealTime();
    // Two thumbs in turn only tap on.
    const bool hasPaused = taps_.empty() || now - taps_.back().time > PauseBeforeSameCosts;
    const double pause = !mayCost ? Pause : PaysAgain(element) && hasPaused ? PauseBeforeSameCosts : PauseBeforeCosts;
    const float samePlace = mayCost ? SamePlace : SamePlaceWithoutCosts;
    std::vector<const Tap*> run;
    double next = now;
    for (const Tap& tap : taps_ | std::views::reverse) {
        if (next - tap.time > pause || (!mayCost && now - tap.time > LongestRun)) break;
        if ((place - tap.place).Length() > samePlace) continue;
        run.push_back(&tap);
        next = tap.time;
    }
    return run;
}

void Pointers::CountTap(Vec2 place, Ref<Node> missed) {
    const auto there = std::make_shared<ScreenMemory>(ui_);
    const std::shared_ptr<ScreenMemory> before = Before(Moment);
    taps_.push_back({place, FrameLoop::Current().RealTime(), before ? before : there, there, missed});
    paid_.hasBeenLeft |= !paid_.around.Contains(place);
}

// A drag is no tap, and neither is the touch that stops what glides.
void Pointers::ForgetTaps(Vec2 place) {
    std::erase_if(taps_, [&](const Tap& tap) { return (place - tap.place).Length() <= SamePlace; });
}

bool Pointers::IsMeant(const Node& element, Vec2 place) const {
    const auto* handler = HandlerOf<PressHandler>(&element);
    const std::vector<const Tap*> run = TapsBefore(place, element);
    const ScreenMemory now(ui_);
    // Who taps on doesn't look: what they saw through a shade was covered all the same.
    const auto wasOnTop = [&](const std::shared_ptr<ScreenMemory>& look) {
        return !look || look->WasOnTop(element, place, now, /*seesThrough=*/run.empty());
    };
    const bool isNewPrice = !handler->TakesSecondTry() && !PaysAgain(element);
    // A slow double tap doesn't close what it has opened.
    const bool mayUndo = handler->OnlyLeaves() && !std::ranges::all_of(run, &Tap::hasLeft);
    const bool hasLain = wasOnTop(Before(isNewPrice || mayUndo ? LongerMoment : Moment));
    if (run.empty() || handler->OnlyLeaves()) return hasLain;
    const double sinceLast = FrameLoop::Current().RealTime() - run.front()->time;
    if (hasLain && run.front()->missed == &element && sinceLast >= SecondTry && handler->TakesSecondTry()) return true;
    // Nobody buys again who only taps away what they got.
    if (handler->MayCost())
        return hasLain && std::ranges::all_of(run, [&](const Tap* tap) { return wasOnTop(tap->there); });
    // Who has begun a little early needn't begin anew.
    return wasOnTop(run.back()->before) || (hasLain && wasOnTop(run.back()->there));
}

bool Pointers::IsMeant(Vec2 place) const {
    const Node* const target = ui_.Hit(place);
    const Node* const element = PressHandler::ElementAround(target);
    return !IsGliding(OwnerOf(HandlerOf<DragHandler>(target))) && (!element || IsMeant(*element, place));
}

void Pointers::BecameAnother(const Node& element) {
    if (paid_.button && paid_.button->IsWithin(element)) paid_ = {};
    for (const Look& look : looks_) look.screen->Forget(element);
    for (Tap& tap : taps_) {
        tap.before->Forget(element);
        tap.there->Forget(element);
        if (tap.missed && tap.missed->IsWithin(element)) tap.missed = nullptr;
    }
    for (PointerEvent& pointer : pointers_) {
        if (pointer.pressed && pointer.pressed->IsWithin(element)) pointer.cancelled = true;
    }
}

void Pointers::Press(PointerEvent& pointer) {
    pointer.pressPosition = pointer.position;
    pointer.delta = {};
    pointer.dragging = false;
    pointer.cancelled = false;
    pointer.target = ui_.Hit(pointer.position);
    pointer.pressed = PressHandler::ElementAround(pointer.target.Get());
    pointer.dragged = OwnerOf(HandlerOf<DragHandler>(pointer.target.Get()));
    if (IsGliding(pointer.dragged.Get())) {
        ForgetTaps(pointer.position);
        pointer.pressed = nullptr;
    } else {
        Ref<Node> missed;
        if (pointer.pressed && !IsMeant(*pointer.pressed, pointer.position)) std::swap(pointer.pressed, missed);
        CountTap(pointer.position, missed);
        taps_.back().hasLeft = pointer.pressed && HandlerOf<PressHandler>(pointer.pressed.Get())->OnlyLeaves();
    }
    // While a button is held the keyboard stays up; the button would move away from under the finger otherwise.
    const bool isTyping = HandlerOf<TypingHandler>(ui_.Selected()) != nullptr;
    const Node* const pressedField = OwnerOf(HandlerOf<TypingHandler>(pointer.pressed.Get()));
    if (!isTyping || !pointer.pressed || pressedField == pointer.pressed.Get()) ui_.Select(pointer.pressed.Get());
    // Everything that could move under the finger comes to rest.
    for (Ref<Node> node = pointer.dragged; node; node = OwnerOf(HandlerOf<DragHandler>(node->Parent()))) {
        Tell(node, &DragHandler::OnPrepareDrag, pointer);
        if (!node) break;
    }
    Tell(pointer.pressed, &PressHandler::OnPointerDown, pointer);
}

void Pointers::Move(PointerEvent& pointer) {
    if (!pointer.dragged) return;
    if (!pointer.dragging) {
        const Vec2 way = pointer.position - pointer.pressPosition;
        if (way.Length() < DragDistance) return;
        pointer.dragged = DragOwner(pointer.dragged.Get(), way);
        if (!pointer.dragged) return;
        pointer.dragging = true;
        ForgetTaps(pointer.pressPosition);
        // The touch belongs to the drag now: a button inside a list is let go.
        if (pointer.pressed && !(pointer.pressed == pointer.dragged)) {
            Tell(pointer.pressed, &PressHandler::OnPointerUp, pointer);
            pointer.pressed = nullptr;
        }
        Tell(pointer.dragged, &DragHandler::OnBeginDrag, pointer);
    }
    Tell(pointer.dragged, &DragHandler::OnDrag, pointer);
}

void Pointers::Release(PointerEvent& pointer) {
    pointer.target = ui_.Hit(pointer.position);
    const Ref<Node> pressed = pointer.pressed;
    // A button within a field leaves it up for good.
    Node* const field = OwnerOf(HandlerOf<TypingHandler>(ui_.Selected()));
    if (field && pressed && !pressed->IsWithin(*field)) ui_.Select(pressed.Get());
    Tell(pressed, &PressHandler::OnPointerUp, pointer);
    const bool sameElement = pressed && PressHandler::ElementAround(pointer.target.Get()) == pressed.Get();
    if (sameElement && !pointer.cancelled && !pointer.dragging) {
        if (!HandlerOf<PressHandler>(pressed.Get())->TakesSecondTry()) paid_ = {pressed, Around(*pressed)};
        Tell(pressed, &PressHandler::OnPointerClick, pointer);
    }
    if (pointer.dragging) Tell(pointer.dragged, &DragHandler::OnEndDrag, pointer);
}

TouchBlock::TouchBlock() {
    if (Ui::Exists())
        Ui::Current().Input().Block();
    else
        held_ = false;
}

TouchBlock& TouchBlock::operator=(TouchBlock&& other) noexcept {
    Release();
    held_ = std::exchange(other.held_, false);
    return *this;
}

void TouchBlock::Release() {
    if (std::exchange(held_, false) && Ui::Exists()) Ui::Current().Input().Unblock();
}

}  // namespace engine
