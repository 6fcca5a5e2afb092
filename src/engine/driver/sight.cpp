/*
 * Works out from the graphics that the Ui shows what a player can see and touch. The constructor
 * goes through them from the bottom up, finds the topmost layer that hides what lies below, leaves
 * out what is faint, dying, without area or hidden, and passes the rest to Note. Note files each
 * graphic under its ancestors and its control, and the queries read those records. PlaceToPress
 * and OnTopOf also ask the live Ui what a point hits, so the records and the screen must still
 * agree.
 */
#include "engine/driver/sight.h"

#include <algorithm>

#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/picture.h"
#include "engine/ui/slider.h"

namespace engine {

namespace {

// Less opaque than this, nothing is made out; more opaque than that, a shade takes the eye off what is behind it.
constexpr float Faintest = 0.02f, HidingShade = 0.25f;

bool HasArea(const Rect& rect) {
    return rect.width > 0 && rect.height > 0;
}

Rect SeenPart(const Ui::Shown& shown) {
    return shown.graphic->Box().WorldBounds().Intersection(shown.clip);
}

}  // namespace

// Handlers that are switched off are passed over and the search goes on outwards. A button that is
// enabled but not interactable still counts as a control; IsDisabled tells that apart.
Node* ControlOf(const Node& node) {
    for (const Node* place = &node; place; place = place->Parent()) {
        for (const auto& component : place->Components()) {
            if (component->Enabled() && dynamic_cast<PressHandler*>(component.get())) return &component->Owner();
        }
    }
    return nullptr;
}

bool IsDisabled(const Node& control) {
    const auto* button = control.Get<Button>();
    const auto* slider = control.Get<Slider>();
    const auto* field = control.Get<InputField>();
    return (button && !button->IsInteractable()) || (slider && !slider->IsInteractable()) ||
           (field && !field->IsInteractable()) || !CanvasGroup::IsInteractable(control);
}

bool Encloses(const Rect& outer, const Rect& inner, float tolerance) {
    return inner.x >= outer.x - tolerance && inner.y >= outer.y - tolerance &&
           inner.Max().x <= outer.Max().x + tolerance && inner.Max().y <= outer.Max().y + tolerance;
}

// The gap between the two is included: 0 to 10 and 20 to 25 give 0 to 25.
Rect Around(const Rect& a, const Rect& b) {
    const Vec2 low{std::min(a.x, b.x), std::min(a.y, b.y)};
    return {low.x, low.y, std::max(a.Max().x, b.Max().x) - low.x, std::max(a.Max().y, b.Max().y) - low.y};
}

Sight::Sight(Ui& ui) : ui_(ui) {
    const Vec2 size = ui.CanvasSize();
    // The canvas has its origin in the middle, so a width of 1000 runs from -500 to 500.
    screen_ = {-size.x / 2, -size.y / 2, size.x, size.y};
    const Rect& safe = ui.GetScreen().safeArea;
    const Vec2 corner = ui.FromScreen(safe.Min());
    safeArea_ = {corner.x, corner.y, safe.width / ui.PixelsPerUnit(), safe.height / ui.PixelsPerUnit()};

    const std::vector<Ui::Shown> all = ui.AllShown();
    const auto blocks = [&](const Ui::Shown& shown) { return shown.touchable && FillsScreen(SeenPart(shown)); };
    // Opacity and alpha are multiplied: 0.5 and 0.4 give 0.2, too faint to hide anything, while
    // 0.5 and 0.6 give 0.3, which hides.
    const auto hides = [&](const Ui::Shown& shown) {
        return dynamic_cast<Picture*>(shown.graphic) && FillsScreen(SeenPart(shown)) &&
               shown.opacity * shown.graphic->GetColor().a > HidingShade;
    };
    std::size_t ground = 0;
    for (std::size_t i = 0; i < all.size(); ++i) {
        // What keeps the touches and what darkens may be two graphics, the second right above the
        // first. Later finds overwrite earlier ones, so the topmost wins. With no find, ground
        // stays 0 and nothing is dropped for lying below it.
        if (blocks(all[i]) && (hides(all[i]) || (i + 1 < all.size() && hides(all[i + 1])))) ground = i;
    }
    for (std::size_t i = 0; i < all.size(); ++i) {
        const Ui::Shown& shown = all[i];
        const Node& node = shown.graphic->Owner();
        if (shown.opacity < Faintest || node.IsDying() || !HasArea(SeenPart(shown))) continue;
        if (i < ground) {
            // A shade may have a hole, as a tutorial's has.
            const Vec2 middle = SeenPart(shown).Center();
            const Graphic& shade = *all[ground].graphic;
            if (shade.Covers(shade.Box().ToOwnSpace(middle).value_or(middle)) || !safeArea_.Contains(middle)) continue;
        }
        // Has to come before Note: the size is the index that this graphic is about to get.
        if (blocks(shown)) topLayer_ = graphics_.size();
        Note(shown);
    }
}

// Going up to the root makes every ancestor count as seen, each with a rectangle that grows around
// all that is seen in it.
void Sight::Note(const Ui::Shown& shown) {
    const Rect part = SeenPart(shown);
    for (const Node* node = &shown.graphic->Owner(); node; node = node->Parent()) {
        const auto [known, isNew] = seen_.emplace(node, part);
        if (!isNew) known->second = Around(known->second, part);
    }
    if (Node* control = shown.touchable ? ControlOf(shown.graphic->Owner()) : nullptr) {
        const Rect whole = shown.graphic->Box().WorldBounds();
        const auto known = std::ranges::find(controls_, control, &Control::node);
        if (known == controls_.end()) {
            controls_.push_back({control, whole, part, graphics_.size()});
        } else {
            known->whole = Around(known->whole, whole);
            known->seen = Around(known->seen, part);
        }
    }
    // Added last, because the size before it served as the order of a new control.
    graphics_.push_back(shown);
}

// Measured against the safe area, so a ground that stops short of a notch still fills the screen.
// An edge may fall short by 2 units.
bool Sight::FillsScreen(const Rect& area) const {
    return Encloses(area, safeArea_, 2);
}

std::optional<Vec2> Sight::PlaceToPress(const Node& node) const {
    const auto found = seen_.find(&node);
    if (found == seen_.end()) return std::nullopt;
    const RectTransform* box = RectTransform::Find(node);
    // The element's own box is preferred. Without one, or with none of it in sight, the area
    // around everything seen in the element serves.
    const Rect own = box ? box->WorldBounds().Intersection(found->second) : Rect{};
    const Rect area = HasArea(own) ? own : found->second;
    // The middle if it can be had. A control counts itself only, not the controls on it, unless it has no other place.
    // Nobody aims at an edge, but for that of a shade around a panel.
    constexpr float Shares[] = {0.5f, 0.25f, 0.75f, 0.02f, 0.98f};
    // Three shares each way give 9 places and five give 25, the middle first. In an area from 100
    // to 300 the first three across are 200, 150 and 250.
    const auto shares = std::span(Shares).first(FillsScreen(area) ? 5 : 3);
    const Node* control = ControlOf(node);
    std::optional<Vec2> inner;
    for (const float down : shares) {
        for (const float across : shares) {
            const Vec2 place = area.Min() + area.Size() * Vec2{across, down};
            const Node* hit = ui_.Hit(place);
            if (!hit) continue;
            const Node* target = ControlOf(*hit);
            if (target && target == control) return place;
            if (hit->IsWithin(node) && control != &node) return place;
            if (!target && !control && node.IsWithin(*hit)) return place;
            // Something on the element takes this touch, but as a control of its own. The place is
            // kept only for the case that no better one turns up.
            if (!inner && hit->IsWithin(node)) inner = place;
        }
    }
    return inner;
}

Node* Sight::OnTopOf(const Node& node) const {
    const auto found = seen_.find(&node);
    return found == seen_.end() ? nullptr : ui_.Hit(found->second.Center());
}

// Empty while input is blocked. Otherwise the order is that of each control's first graphic, from
// the bottom up.
std::vector<Node*> Sight::Pressable() const {
    std::vector<Node*> nodes;
    if (ui_.Input().IsBlocked()) return nodes;
    for (const Control& control : controls_) {
        if (!IsDisabled(*control.node) && PlaceToPress(*control.node)) nodes.push_back(control.node);
    }
    return nodes;
}

}  // namespace engine
