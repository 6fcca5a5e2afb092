#include "engine/ui/screen_memory.h"

#include <algorithm>
#include <ranges>

#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"
#include "engine/ui/ui.h"

namespace engine {

namespace {

// What has moved by less is still where it was: lists come to rest slowly.
constexpr float Tolerance = 24;

bool Covers(const Rect& area, Vec2 place) {
    return Rect{area.x - Tolerance, area.y - Tolerance, area.width + 2 * Tolerance, area.height + 2 * Tolerance}
        .Contains(place);
}

}  // namespace

ScreenMemory::ScreenMemory(Ui& ui) {
    constexpr float opaque = 0.9f;
    for (const Ui::Shown& shown : ui.AllShown() | std::views::reverse) {
        if (!shown.touchable) continue;
        const Rect area = shown.clip.Intersection(shown.graphic->Box().WorldBounds());
        if (area.width <= 0 || area.height <= 0) continue;
        Node& node = shown.graphic->Owner();
        const bool hides =
            shown.opacity * shown.graphic->GetColor().a > opaque && !dynamic_cast<const TouchArea*>(shown.graphic);
        things_.push_back({&node, PressHandler::ElementAround(&node), area, hides});
    }
}

bool ScreenMemory::WasOnTop(const Node& element, Vec2 place, const ScreenMemory& now, bool seesThrough) const {
    for (const Thing& thing : things_) {
        if (!Covers(thing.area, place)) continue;
        if (thing.element == &element) return true;
        // What is still there covers no more than it does now: not all that has a rectangle fills it.
        const bool isStillThere = std::ranges::any_of(now.things_, [&](const Thing& other) {
            return other.graphic == thing.graphic && Covers(other.area, place);
        });
        if (!isStillThere && (thing.hides || !seesThrough)) return false;
    }
    return false;
}

void ScreenMemory::Forget(const Node& element) {
    std::erase_if(things_, [&](const Thing& thing) { return thing.graphic && thing.graphic->IsWithin(element); });
}

}  // namespace engine
