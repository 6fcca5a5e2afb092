#include "engine/driver/driver.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/driver/host.h"
#include "engine/driver/screen_text.h"
#include "engine/render/image.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"

namespace engine {

namespace {

constexpr double Frame = 1.0 / 60;
// After this time nobody looks at single frames any more.
constexpr double SmoothTime = 5;

bool IsTransparent(const Node& node) {
    const auto* group = node.Get<CanvasGroup>();
    return group && group->Alpha() <= 0;
}

// Collects what a name or a text means, in the order of drawing.
void Collect(Node& node, std::string_view wanted, std::vector<Node*>& found) {
    if (!node.Active() || node.IsDying() || IsTransparent(node)) return;
    const auto* label = node.Get<Label>();
    if (node.Name() == wanted ||
        (label && !label->Text().empty() && (label->Text() == wanted || VisibleText(node) == wanted))) {
        found.push_back(&node);
    }
    for (std::size_t i = 0; i < node.ChildCount(); ++i) Collect(node.Child(i), wanted, found);
}

}  // namespace

std::vector<Node*> Driver::Matches(std::string_view element, std::size_t& index) const {
    // A text may have slashes and brackets of its own, so it is tried as a whole first.
    std::vector<Node*> found;
    Collect(host_.Scene().Root(), element, found);
    index = 0;
    if (const std::size_t bracket = element.rfind('['); found.empty() && element.ends_with(']')) {
        std::from_chars(element.data() + bracket + 1, element.data() + element.size() - 1, index);
        element = element.substr(0, bracket);
        Collect(host_.Scene().Root(), element, found);
    }
    if (const std::size_t slash = element.find('/'); found.empty() && slash != std::string_view::npos) {
        std::vector<Node*> outer{&host_.Scene().Root()};
        for (std::string_view way = element; !way.empty();) {
            const std::size_t end = std::min(way.find('/'), way.size());
            std::vector<Node*> inner;
            for (Node* node : outer) Collect(*node, way.substr(0, end), inner);
            outer = std::move(inner);
            way.remove_prefix(std::min(end + 1, way.size()));
        }
        found = std::move(outer);
    }
    return found;
}

Node* Driver::Look(std::string_view element) const {
    std::size_t index = 0;
    std::vector<Node*> found = Matches(element, index);
    const Vec2 canvas = host_.Ui().CanvasSize();
    const Rect screen{-canvas.x / 2, -canvas.y / 2, canvas.x, canvas.y};
    std::erase_if(found, [&](const Node* node) {
        const RectTransform* box = RectTransform::Find(*node);
        return !box || !box->WorldBounds().Overlaps(screen);
    });
    return index < found.size() ? found[index] : nullptr;
}

void Driver::Fail(const std::string& message) const {
    throw DriverError(message + "\nOn the screen:\n" + Dump());
}

Node& Driver::Find(std::string_view element) const {
    Node* node = Look(element);
    if (!node) Fail(fmt::format("'{}' can't be seen", element));
    return *node;
}

Vec2 Driver::PlaceOf(std::string_view element) const {
    Node& node = Find(element);
    const Vec2 place = RectTransform::Of(node).WorldCenter().Xy();
    const Node* hit = host_.Ui().Hit(place);
    if (!hit) Fail(fmt::format("'{}' doesn't take touches", element));
    const auto* handler = dynamic_cast<Component*>(hit->GetInParents<PressHandler>());
    const Node& target = handler ? handler->Owner() : *hit;
    if (!target.IsWithin(node) && !node.IsWithin(target)) {
        Fail(fmt::format("'{}' is covered by '{}'", element, target.Name()));
    }
    return host_.Ui().ToScreen(place);
}

void Driver::Press(std::string_view element) {
    Hold(element, Frame);
}

void Driver::Hold(std::string_view element, double seconds) {
    const Vec2 place = PlaceOf(element);
    Pointers& input = host_.Ui().Input();
    input.Add({.id = 0, .phase = TouchPhase::Began, .position = place});
    Advance(seconds);
    input.Add({.id = 0, .phase = TouchPhase::Ended, .position = place});
    host_.RunFrame(Frame);
}

void Driver::Drag(std::string_view element, Vec2 way, double seconds) {
    const Vec2 start = PlaceOf(element);
    const Vec2 pixels = way * host_.Ui().PixelsPerUnit();
    Pointers& input = host_.Ui().Input();
    input.Add({.id = 0, .phase = TouchPhase::Began, .position = start});
    host_.RunFrame(Frame);
    const int frames = std::max(2, static_cast<int>(std::lround(seconds / Frame)));
    for (int i = 1; i <= frames; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(frames);
        input.Add({.id = 0, .phase = TouchPhase::Moved, .position = start + pixels * share});
        host_.RunFrame(Frame);
    }
    input.Add({.id = 0, .phase = TouchPhase::Ended, .position = start + pixels});
    host_.RunFrame(Frame);
}

void Driver::ScrollTo(std::string_view element) {
    std::size_t index = 0;
    const std::vector<Node*> found = Matches(element, index);
    if (index >= found.size()) Fail(fmt::format("there is no '{}'", element));
    const RectTransform& box = RectTransform::Of(*found[index]);
    for (Node* node = &box.Owner(); node; node = node->Parent()) {
        auto* view = node->Get<ScrollView>();
        if (!view) continue;
        const Vec2 way = (box.WorldCenter() - view->Box().WorldCenter()).Xy();
        view->SetScrollPosition(view->ScrollPosition() + Vec2{way.x, -way.y});
    }
    host_.RunFrame(Frame);
}

void Driver::Type(std::string_view text) {
    if (!host_.Ui().Keys().IsVisible()) Fail("no field is being written in");
    host_.Ui().Keys().Type(text);
    host_.RunFrame(Frame);
}

void Driver::Key(engine::Key key) {
    host_.Ui().Keys().Press(key);
    host_.RunFrame(Frame);
}

void Driver::Advance(double seconds) {
    double smooth = std::min(seconds, SmoothTime);
    double rest = seconds - smooth;
    for (; rest > 0; rest -= 1) host_.RunFrame(std::min(rest, 1.0));
    for (; smooth > 1e-9; smooth -= Frame) host_.RunFrame(std::min(smooth, Frame));
}

void Driver::WaitFor(std::string_view element, double limit) {
    for (double waited = 0; !Sees(element); waited += Frame) {
        if (waited > limit) Fail(fmt::format("'{}' did not appear within {} s", element, limit));
        host_.RunFrame(Frame);
    }
}

void Driver::WaitUntilGone(std::string_view element, double limit) {
    for (double waited = 0; Sees(element); waited += Frame) {
        if (waited > limit) Fail(fmt::format("'{}' was still there after {} s", element, limit));
        host_.RunFrame(Frame);
    }
}

std::string Driver::TextOf(std::string_view element) const {
    return VisibleText(Find(element));
}

void Driver::ExpectText(std::string_view element, std::string_view text) const {
    const std::string shown = TextOf(element);
    if (shown != text) Fail(fmt::format("'{}' shows \"{}\" instead of \"{}\"", element, shown, text));
}

std::string Driver::Dump() const {
    return DescribeElements(TopScreen(host_.Ui()));
}

void Driver::Shot(const std::filesystem::path& file) const {
    const Image picture = host_.Picture();
    if (picture.pixels.empty()) throw DriverError("pictures need a run with graphics");
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    WritePng(picture, file);
}

}  // namespace engine
