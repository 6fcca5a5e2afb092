/*
 * Plays the game as a finger and a pair of eyes would: it finds elements by name among those that
 * can be seen, puts touches and keys into the input and runs frames so that they take effect.
 * Waiting means running frames until a condition holds or its limit has passed. With patience,
 * finding a place to press waits and may scroll; without it, one look decides. An action that
 * can't be done ends in a DriverError that describes the screen. Errors from the log gather
 * alongside until Problems hands them out.
 */
#include "engine/driver/driver.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

#include "engine/core/log.h"
#include "engine/driver/element_path.h"
#include "engine/driver/host.h"
#include "engine/driver/screen_text.h"
#include "engine/driver/sight.h"
#include "engine/motion/tween.h"
#include "engine/render/image.h"
#include "engine/ui/list_view.h"

namespace engine {

namespace {

constexpr double OneFrame = 1.0 / 60;
// After this time nobody looks at single frames any more.
constexpr double SmoothTime = 5;
// What is still wrong after so many looks, with this time between them, is not just on its way.
constexpr int SecondLooks = 5;
constexpr double LookInterval = 0.45;

// A control that comes further in a frame may be gone from under the finger when that is lifted.
constexpr float CalmStep = 4;
// What is still on the move after so many frames is pressed all the same.
constexpr int LongestAim = 30;

bool IsAnimated(const Node* node) {
    while (node && CountTweens(*node) == 0) node = node->Parent();
    return node != nullptr;
}

void ScrollIntoView(const Node& element) {
    const RectTransform* box = RectTransform::Find(element);
    // Goes from the innermost view outwards and reads the element's place anew for each one, as
    // the view before may have moved it.
    for (Node* node = element.Parent(); box && node; node = node->Parent()) {
        auto* view = node->Get<ScrollView>();
        if (!view) continue;
        const Vec2 way = (box->WorldCenter() - view->Box().WorldCenter()).Xy();
        view->SetScrollPosition(view->ScrollPosition() + Vec2{way.x, -way.y});
    }
}

}  // namespace

Driver::Driver(Host& host, Pace pace) : host_(host), pace_(pace) {
    logged_ = Logged().Subscribe([this](LogLevel level, std::string_view text) {
        const auto allows = [&](const std::string& allowed) {
            // An empty entry allows everything but exceptions; any other allows the messages that
            // contain it, exceptions too.
            return allowed.empty() ? level != LogLevel::Exception : text.find(allowed) != std::string_view::npos;
        };
        if (level < LogLevel::Assert || std::ranges::any_of(allowedErrors_, allows)) return;
        if (std::ranges::find(errors_, text, &Problem::what) == errors_.end()) {
            errors_.push_back({Flaw::Missing, "the log", std::string(text)});
        }
    });
}

std::vector<Node*> Driver::Seen(std::string_view element, const Sight& sight) const {
    NamedElements named(host_.Scene().Root(), element);
    // This comes before the index is applied: an index of 2 means the third of those that can be
    // seen, not the third in the tree.
    std::erase_if(named.nodes, [&](const Node* node) { return !sight.Sees(*node); });
    if (!named.index) return named.nodes;
    return *named.index < named.nodes.size() ? std::vector{named.nodes[*named.index]} : std::vector<Node*>();
}

bool Driver::Sees(std::string_view element) const {
    return !Seen(element, Sight(host_.Ui())).empty();
}

// Doesn't return; Find and PlaceOf rely on that. Dump and Pressable run in here, so they must not
// fail this way themselves.
void Driver::Fail(const std::string& message) const {
    throw DriverError(fmt::format("{}\nOn the screen:\n{}Can be pressed: {}", message, Dump(),
                                  host_.Ui().Input().IsBlocked() ? "nothing, touches are blocked"
                                                                 : fmt::to_string(fmt::join(Pressable(), ", "))));
}

Node& Driver::Find(std::string_view element) const {
    const std::vector<Node*> seen = Seen(element, Sight(host_.Ui()));
    if (seen.empty()) Fail(fmt::format("'{}' can't be seen", element));
    return *seen.front();
}

std::vector<std::string> Driver::Pressable() const {
    const Sight sight(host_.Ui());
    std::vector<std::string> names;
    std::map<std::string, std::vector<Node*>> byName;
    for (Node* node : sight.Pressable()) {
        const std::optional<Vec2> place = sight.PlaceToPress(*node);
        if (!place || !host_.Ui().Input().IsMeant(*place)) continue;
        std::vector<Node*>& namesakes = byName[node->Name()];
        // All visible namesakes count, also those that can't be pressed, so that the name leads
        // Seen back to the same node: the second of three is [1].
        if (namesakes.empty()) namesakes = Seen(node->Name(), sight);
        const auto index = std::ranges::find(namesakes, node) - namesakes.begin();
        names.push_back(namesakes.size() > 1 ? fmt::format("{}[{}]", node->Name(), index) : node->Name());
    }
    return names;
}

// The driver's frames all go through here, so a closed window ends a wait with an error rather
// than letting it run on.
void Driver::RunFrame(double seconds) {
    host_.RunFrame(seconds);
    if (!host_.IsHeadless() && !host_.IsOpen()) throw DriverError("the window was closed");
}

// Time is counted in frames of 1/60 s, not by the clock, so a limit of 1 is about 60 frames. The
// condition is asked once more after the last frame, and with a limit of 0 no frame runs.
bool Driver::Until(const std::function<bool()>& condition, double limit) {
    for (double waited = 0; !condition(); waited += OneFrame) {
        if (waited >= limit) return false;
        RunFrame(OneFrame);
    }
    return true;
}

bool Driver::Await(std::string_view element, const std::function<bool()>& condition) {
    if (pace_.patience <= 0) return condition();
    // It may come by itself; scrolling takes away what was seen.
    if (Until(condition, 1)) return true;
    Fetch(element);
    return Until(condition, pace_.patience);
}

Vec2 Driver::PlaceOf(std::string_view element) {
    std::optional<Vec2> place, aimedAt;
    int aimed = 0;
    // As a player does, it lets a row that is still popping in arrive.
    const auto isCalm = [&](const Node& node) {
        // An animated element needs two looks, as the first has nothing to compare with. Heights
        // of 100, 90 and 87 give steps of 10 and 3, so it is pressed at 87.
        if (!IsAnimated(&node) || ++aimed > LongestAim) return true;
        const std::optional<Vec2> before = std::exchange(aimedAt, place);
        return before && (*place - *before).Length() < CalmStep;
    };
    const auto isReached = [&] {
        const Sight sight(host_.Ui());
        for (const Node* node : Seen(element, sight)) {
            // The first element with a place decides for this look. Blocked frames don't reach
            // isCalm, so they don't use up LongestAim.
            if ((place = sight.PlaceToPress(*node)))
                return pace_.patience <= 0 ||
                       (!host_.Ui().Input().IsBlocked() && isCalm(*node) && host_.Ui().Input().IsMeant(*place));
        }
        return false;
    };
    if (Await(element, isReached)) {
        // Who presses the same again at once only taps on.
        const double now = host_.Loop().RealTime();
        const bool tapsOn = pressed_ == element && now - pressedAt_ < 0.3;
        if (pace_.patience <= 0 && !tapsOn) host_.Ui().Input().LookAround();
        pressed_ = element;
        pressedAt_ = now;
        return *place;
    }
    // From here on something is thrown. Find does it for an element that can't be seen, so the
    // rest tells one that takes no touches from one that is covered.
    if (place) Fail(fmt::format("'{}' can't be pressed: touches stay blocked", element));
    const Node* cover = Sight(host_.Ui()).OnTopOf(Find(element));
    if (!cover) Fail(fmt::format("'{}' doesn't take touches", element));
    Fail(fmt::format("'{}' is covered by '{}' ({})", element, cover->Name(), SourceOf(*cover)));
}

void Driver::Press(std::string_view element) {
    Tap(PlaceOf(element));
}

void Driver::PressTwice(std::string_view element, double after) {
    // Sought once: the second tap goes to the same spot even if the first has moved the element.
    const Vec2 place = PlaceOf(element);
    for (int tap = 0; tap < 2; ++tap) {
        // Down and up are added together, with no frame between them, unlike in HoldAt.
        for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
            host_.Ui().Input().Add({.id = 0, .phase = phase, .position = host_.Ui().ToScreen(place)});
        }
        Advance(tap == 0 ? after : OneFrame + pace_.pause);
    }
}

void Driver::Tap(Vec2 place) {
    HoldAt(place, OneFrame, pace_.pause);
}

void Driver::Hold(std::string_view element, double seconds) {
    HoldAt(PlaceOf(element), seconds, pace_.pause);
}

void Driver::HoldAt(Vec2 place, double seconds, double pause) {
    const Vec2 pixel = host_.Ui().ToScreen(place);
    Pointers& input = host_.Ui().Input();
    input.Add({.id = 0, .phase = TouchPhase::Began, .position = pixel});
    Advance(seconds);
    input.Add({.id = 0, .phase = TouchPhase::Ended, .position = pixel});
    Advance(OneFrame + pause);
}

void Driver::Drag(std::string_view element, Vec2 way, double seconds) {
    Swipe(PlaceOf(element), way, seconds);
}

void Driver::Swipe(Vec2 place, Vec2 way, double seconds) {
    const Vec2 start = host_.Ui().ToScreen(place);
    const Vec2 pixels = way * host_.Ui().PixelsPerUnit();
    Pointers& input = host_.Ui().Input();
    input.Add({.id = 0, .phase = TouchPhase::Began, .position = start});
    RunFrame(OneFrame);
    const int frames = std::max(2, static_cast<int>(std::lround(seconds / OneFrame)));
    for (int i = 1; i <= frames; ++i) {
        // Reckoned from the start and not added up, so the last move lands on the very point where
        // the finger is lifted.
        const float share = static_cast<float>(i) / static_cast<float>(frames);
        input.Add({.id = 0, .phase = TouchPhase::Moved, .position = start + pixels * share});
        RunFrame(OneFrame);
    }
    input.Add({.id = 0, .phase = TouchPhase::Ended, .position = start + pixels});
    Advance(OneFrame + pace_.pause);
}

// First tries elements that exist inside the visible scroll views, then leafs through the lists,
// whose far cells are yet to be made. True means that it has scrolled and run a frame.
bool Driver::Fetch(std::string_view element) {
    const auto reveal = [&](const Node& view) {
        NamedElements named(host_.Scene().Root(), element);
        std::erase_if(named.nodes, [&](const Node* node) { return !node->IsWithin(view); });
        // Here the index counts all namesakes in the view, hidden ones too; without an index the
        // first is taken.
        if (named.index.value_or(0) >= named.nodes.size()) return false;
        ScrollIntoView(*named.nodes[named.index.value_or(0)]);
        RunFrame(OneFrame);
        return true;
    };
    std::vector<ScrollView*> all;
    host_.Scene().Root().CollectInChildren(all);
    const Sight sight(host_.Ui());
    std::erase_if(all, [&](const ScrollView* view) { return !sight.Sees(view->Owner()); });
    const std::vector<Ref<ScrollView>> views(all.begin(), all.end());
    if (std::ranges::any_of(views, [&](const Ref<ScrollView>& view) { return reveal(view->Owner()); })) return true;
    // A list makes its cells only when they are near.
    constexpr int MostCells = 500;
    for (const Ref<ScrollView>& view : views) {
        auto* list = dynamic_cast<ListView*>(view.Get());
        if (!list) continue;
        const float before = list->Position();
        for (int cell = 0; cell < std::min(list->CellCount(), MostCells);) {
            list->JumpTo(cell);
            // The cells for the new position must be in the tree before reveal searches it.
            host_.Ui().Layout().Run();
            if (reveal(list->Owner())) return true;
            // With cells 0 to 7 in view the next jump goes to 8. The maximum makes sure that the
            // loop moves on whatever LastVisible says.
            cell = std::max(cell, list->LastVisible()) + 1;
        }
        list->SetPosition(before);
    }
    return false;
}

void Driver::ScrollTo(std::string_view element) {
    if (!Fetch(element) && !Sees(element)) Fail(fmt::format("there is no '{}'", element));
}

void Driver::Type(std::string_view text) {
    if (!host_.Ui().Keys().IsVisible()) Fail("no field is being written in");
    host_.Ui().Keys().Type(text);
    RunFrame(OneFrame);
}

void Driver::Key(engine::Key key) {
    host_.Ui().Keys().Press(key);
    Advance(OneFrame + pace_.pause);
}

// The coarse frames come first so that the end runs smoothly: 7.5 s are frames of 1, 1 and 0.5 s
// and then 5 s in steps of 1/60 s.
void Driver::Advance(double seconds) {
    double smooth = std::min(seconds, SmoothTime);
    double rest = seconds - smooth;
    for (; rest > 0; rest -= 1) RunFrame(std::min(rest, 1.0));
    // Repeated subtraction can leave a tiny remainder, which must not become a frame of its own.
    for (; smooth > 1e-9; smooth -= OneFrame) RunFrame(std::min(smooth, OneFrame));
}

void Driver::WaitFor(std::string_view element, double limit) {
    if (!Until([&] { return Sees(element); }, limit)) {
        Fail(fmt::format("'{}' did not appear within {} s", element, limit));
    }
}

void Driver::WaitUntilGone(std::string_view element, double limit) {
    if (!Until([&] { return !Sees(element); }, limit)) {
        Fail(fmt::format("'{}' was still there after {} s", element, limit));
    }
}

std::string Driver::TextOf(std::string_view element) const {
    return VisibleText(Find(element));
}

void Driver::Expect(std::string_view element) {
    if (!Await(element, [&] { return Sees(element); })) Fail(fmt::format("'{}' can't be seen", element));
}

void Driver::ExpectNo(std::string_view element) {
    if (!Until([&] { return !Sees(element); }, pace_.patience)) Fail(fmt::format("'{}' can be seen", element));
}

void Driver::ExpectText(std::string_view element, std::string_view text) {
    Expect(element);
    // Sees comes first because TextOf throws for an element that has gone.
    if (Until([&] { return Sees(element) && TextOf(element) == text; }, pace_.patience)) return;
    Fail(fmt::format("'{}' shows \"{}\" instead of \"{}\"", element, TextOf(element), text));
}

std::vector<Problem> Driver::Problems() {
    std::vector<Problem> lasting = FindProblems(Sight(host_.Ui()));
    // Flaws that show up later are not added. Up to 5 looks, 0.45 s apart, give what is on its way
    // 2.25 s to settle.
    for (int look = 0; look < SecondLooks && !lasting.empty(); ++look) {
        Advance(LookInterval);
        const std::vector<Problem> now = FindProblems(Sight(host_.Ui()));
        std::erase_if(lasting, [&](const Problem& problem) {
            return std::ranges::none_of(
                now, [&](const Problem& other) { return other.flaw == problem.flaw && other.where == problem.where; });
        });
    }
    // These get no second look, and those logged during the looks come along.
    lasting.insert(lasting.end(), errors_.begin(), errors_.end());
    errors_.clear();
    return lasting;
}

std::string Driver::Dump() const {
    return DescribeElements(host_.Scene().Root(), Sight(host_.Ui()));
}

void Driver::Shot(const std::filesystem::path& file) const {
    const Image picture = host_.Picture();
    if (picture.pixels.empty()) throw DriverError("pictures need a run with graphics");
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    WritePng(picture, file);
}

}  // namespace engine
