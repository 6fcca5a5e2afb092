/*
 * Inspects what a sight holds of the screen and lists flaws in its texts, pictures and controls.
 * Run gathers the legible labels with the bounds of their letters, checks each one alone, then
 * compares them in pairs, and does the same with the controls. The checks pass what they find to
 * Report, which drops what is meant and what is already known. Positions in the sight's list of
 * graphics tell what lies above what, so the pair checks depend on that order.
 */
#include "engine/driver/problems.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <regex>

#include "engine/driver/screen_text.h"
#include "engine/driver/sight.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"

namespace engine {

namespace {

// What nobody notices, in canvas units.
constexpr float Slack = 3;

// A label with something on it.
struct SeenText {
    Label* label;
    Rect ink, clip;  // around its letters; what masks and the screen leave
    // Position in the sight's graphics; IsScreenedOff looks between two of these.
    std::size_t order;
};

// Needs at least one line, since it reads the first and the last; Run skips labels without
// characters before it calls this.
Rect InkOf(Label& label) {
    const TextLayout& layout = label.Lines();
    const auto lines = layout.Lines();
    float left = lines.front().left, right = lines.front().right;
    for (const TextLayout::Line& line : lines) {
        left = std::min(left, line.left);
        right = std::max(right, line.right);
    }
    // Lines are higher than their letters.
    const float top = lines.front().baseline + 0.7f * layout.FontSize(), bottom = lines.back().baseline;
    const Rect area = label.Box().Area();
    const auto corner = [&](float x, float y) {
        // Lines are measured from the left and upper edges of the box, with y upwards. At a font
        // size of 40 and a first baseline of -36, the top is -36 + 28 = -8, so the letters begin 8
        // units below the upper edge.
        const Vec3 point = label.Owner().ToWorld({area.x + x, area.Max().y + y});
        return Rect{point.x, point.y, 0, 0};
    };
    return Around(corner(left, top), corner(right, bottom));
}

// Finds two neighbouring characters on different lines that also follow each other directly in the
// text. A break at a space or a hyphen doesn't count, because both sides must be letters or
// digits.
bool BreaksAWord(Label& label) {
    const std::string& text = label.Text();
    const auto isLetter = [&](std::size_t offset) {
        return offset < text.size() && std::isalnum(static_cast<unsigned char>(text[offset]));
    };
    const auto characters = label.Lines().Characters();
    return std::ranges::adjacent_find(characters, [&](const auto& a, const auto& b) {
               return a.line != b.line && b.offset == a.offset + 1 && isLetter(a.offset) && isLetter(b.offset);
           }) != characters.end();
}

std::string Excerpt(const Node& node) {
    std::string text = VisibleText(node);
    std::ranges::replace(text, '\n', ' ');
    if (text.size() <= 50) return '"' + text + '"';
    // Byte 45 may be in the middle of a UTF-8 character. The loop steps back over continuation
    // bytes to the character's first one, so that the cut leaves whole characters only.
    std::size_t end = 45;
    while ((text[end] & 0xC0) == 0x80) --end;
    return '"' + text.substr(0, end) + "…\"";
}

float AreaOf(const Rect& rect) {
    return rect.width * rect.height;
}

class Inspection {
public:
    explicit Inspection(const Sight& sight) : sight_(sight) {}

    // Meant to be called once, as it moves the collected problems out at the end.
    std::vector<Problem> Run() {
        std::vector<SeenText> texts;
        for (std::size_t i = 0; i < sight_.Graphics().size(); ++i) {
            const Ui::Shown& shown = sight_.Graphics()[i];
            if (const auto* picture = dynamic_cast<Picture*>(shown.graphic)) CheckPicture(*picture);
            auto* label = dynamic_cast<Label*>(shown.graphic);
            // Both opacities count together: 0.8 times 0.6 is 0.48, so such a label is left out as
            // too faint. The test for characters protects InkOf.
            if (!label || shown.opacity * label->GetColor().a < 0.5f || label->Lines().Characters().empty()) continue;
            texts.push_back({label, InkOf(*label), shown.clip, i});
        }
        for (const SeenText& text : texts) {
            CheckWording(*text.label);
            CheckFit(*text.label);
            CheckPlace(text);
        }
        ForPairs(std::span<const SeenText>(texts));
        for (const Sight::Control& control : sight_.Controls()) CheckControl(control);
        ForPairs(sight_.Controls());
        return std::move(problems_);
    }

private:
    // One report stands for each flaw at each source: later finds there are dropped even if their
    // wording differs, so that repeated elements don't flood the list.
    void Report(Flaw flaw, const Node& node, std::string what) {
        if (Intent::IsMeant(node, flaw)) return;
        std::string where = SourceOf(node);
        const auto same = [&](const Problem& known) { return known.flaw == flaw && known.where == where; };
        if (std::ranges::none_of(problems_, same)) problems_.push_back({flaw, std::move(where), std::move(what)});
    }

    template <class T>
    void ForPairs(std::span<const T> items) {
        // Items must come from the lowest to the topmost, because the earlier one of a pair is
        // passed as the lower. Three items give the pairs 0-1, 0-2 and 1-2.
        for (std::size_t upper = 0; upper < items.size(); ++upper) {
            for (std::size_t lower = 0; lower < upper; ++lower) CheckOverlap(items[lower], items[upper]);
        }
    }

    void CheckPicture(const Picture& picture) {
        const SpriteRef& sprite = picture.GetSprite();
        // A picture without any sprite is not a flaw; one whose sprite fell back to the missing
        // texture is.
        if (sprite && sprite->texture == Texture::Missing()) {
            Report(Flaw::Missing, picture.Owner(), fmt::format("there is no sprite '{}'", sprite->name));
        }
    }

    void CheckWording(const Label& label) {
        if (label.Style().literal) return;
        // The first pattern finds words such as "btn_buy" that start with a small letter and have
        // an underscore; "Max_HP" doesn't match. The second finds "{count}" and "{count:00}". Both
        // are static, so they are compiled only once.
        static const std::regex key(R"((^|\s)[a-z][A-Za-z0-9-]*(_[A-Za-z0-9-]+)+($|\s))"),
            placeholder(R"(\{\w+(:[^}]*)?\})");
        const std::string text = WithoutTags(label);
        const std::string* translation = FindString(text);
        // The plain search for a character spares most texts the slower regex. A key without an
        // underscore is caught by the table instead: it has an entry there, and that entry reads
        // differently.
        if ((text.find('_') != std::string::npos && std::regex_search(text, key)) ||
            (translation && *translation != text)) {
            Report(Flaw::Key, label.Owner(), Excerpt(label.Owner()) + " shows a key instead of its text");
        } else if (text.find('{') != std::string::npos && std::regex_search(text, placeholder)) {
            Report(Flaw::Key, label.Owner(), Excerpt(label.Owner()) + " has a placeholder left");
        }
    }

    void CheckFit(Label& label) {
        const Node& node = label.Owner();
        const TextLayout& layout = label.Lines();
        // The scale turns the font size into the size on the screen: 30 at a scale of 0.5 is 15. A
        // mirrored node has a negative scale, hence the absolute value.
        const float size = layout.FontSize() * std::abs(node.WorldScale().y);
        if (size < SmallestText - 0.6f) {
            Report(Flaw::Small, node,
                   fmt::format("{} is {:.0f} units high; {} can be read", Excerpt(node), size, SmallestText));
        }
        // A field moves its text about.
        if (node.GetInParents<InputField>()) return;
        const Vec2 box = label.Box().Size(), needed = layout.Size();
        // Players write names of any length, and words too.
        const bool isGames = !label.Style().literal;
        // Height may exceed the box by half a font size: at size 40, a box 50 high takes a text of
        // up to 70. Width isn't compared for a layout that was cut, which the next branch handles
        // for the game's own texts.
        if (needed.y > box.y + 0.5f * layout.FontSize() || (!layout.IsCut() && needed.x > box.x + Slack)) {
            Report(Flaw::Cut, node,
                   fmt::format("{} needs {:.0f}x{:.0f} and has a box of {:.0f}x{:.0f}", Excerpt(node), needed.x,
                               needed.y, box.x, box.y));
        } else if (isGames && layout.IsCut()) {
            Report(Flaw::Cut, node,
                   fmt::format("{} is cut off in a box of {:.0f}x{:.0f}", Excerpt(node), box.x, box.y));
        } else if (isGames && BreaksAWord(label)) {
            Report(Flaw::Cut, node, fmt::format("{} breaks within a word at a width of {:.0f}", Excerpt(node), box.x));
        }
    }

    void CheckPlace(const SeenText& text) {
        const Node& node = text.label->Owner();
        if (node.GetInParents<InputField>()) return;
        if (!StaysWithin(sight_.SafeArea(), text.ink, node)) {
            return Report(Flaw::Outside, node, Excerpt(node) + " reaches out of the safe area");
        }
        if (!StaysWithin(text.clip, text.ink, node)) {
            return Report(Flaw::Cut, node, Excerpt(node) + " is cut off by a mask");
        }
        // A caption may be wider than its icon, but not than the bar that it stands on.
        const Node* control = ControlOf(node);
        // Without a control the bar is empty, and the next condition fails by itself as 0 is not
        // above 0. A control of 300x80 counts as a bar, one of 100x100 doesn't.
        const Rect bar = control ? RectTransform::Find(*control)->WorldBounds() : Rect{};
        if (bar.width > 1.5f * bar.height && bar.Contains(text.ink.Center()) && text.ink.width > bar.width + Slack) {
            Report(Flaw::Cut, node, fmt::format("{} is wider than its control of {:.0f}", Excerpt(node), bar.width));
        }
    }

    // What can be scrolled into the area counts as within.
    static bool StaysWithin(const Rect& area, Rect part, const Node& node) {
        // Each scroll view around the node flattens the part onto the area's edge along the axis
        // that scrolls, so that this axis always fits. A row far below a vertical list passes, but
        // one that sticks out at the side is still found.
        for (const Node* place = node.Parent(); place; place = place->Parent()) {
            const auto* view = place->Get<ScrollView>();
            if (view && view->ScrollsVertically()) part = {part.x, area.y, part.width, 0};
            if (view && view->ScrollsHorizontally()) part = {area.x, part.y, 0, part.height};
        }
        return Encloses(area, part, Slack);
    }

    // Whether something lies between two graphics that hides the lower one where they meet: a toast, a list's header.
    bool IsScreenedOff(std::size_t lower, std::size_t upper, const Rect& meeting, const Node& own) const {
        // Takes only what is strictly between the two. The upper position must be the greater one,
        // or the unsigned count would wrap around.
        const auto between = sight_.Graphics().subspan(lower + 1, upper - lower - 1);
        return std::ranges::any_of(between, [&](const Ui::Shown& shown) {
            // A single picture has to cover the whole meeting by itself, and pictures that belong
            // to the lower element don't count, since they don't hide it from the one above.
            return dynamic_cast<Picture*>(shown.graphic) && !shown.graphic->Owner().IsWithin(own) &&
                   shown.opacity * shown.graphic->GetColor().a > 0.5f &&
                   Encloses(shown.graphic->Box().WorldBounds(), meeting, Slack);
        });
    }

    void CheckOverlap(const SeenText& lower, const SeenText& upper) {
        // Letters are clipped first, so that parts hidden by a mask can't collide.
        const Rect meeting = lower.ink.Intersection(lower.clip).Intersection(upper.ink.Intersection(upper.clip));
        const Node &below = lower.label->Owner(), &above = upper.label->Owner();
        // A meeting of 200x2 is ignored, since both sides must exceed the slack. Report asks only
        // about the upper node's intent, so the lower one's is asked here.
        if (meeting.width <= Slack || meeting.height <= Slack || Intent::IsMeant(below, Flaw::Overlap)) return;
        // The same words twice are a shadow, or a fill in another colour.
        if (lower.label->Text() == upper.label->Text()) return;
        if (IsScreenedOff(lower.order, upper.order, meeting, below)) return;
        Report(Flaw::Overlap, above,
               fmt::format("{} lies on {} of {}", Excerpt(above), Excerpt(below), SourceOf(below)));
    }

    // Such as the shade that closes a popup, or the field that a battle is steered on.
    bool IsBackdrop(const Sight::Control& control) const { return AreaOf(control.whole) > AreaOf(sight_.Screen()) / 4; }

    void CheckControl(const Sight::Control& control) {
        const Node& node = *control.node;
        if (control.order < sight_.TopLayer() || IsBackdrop(control)) return;
        const Vec2 size = control.whole.Size();
        // Size is judged by everything that takes touches, while the safe area below is compared
        // with the node's own rectangle.
        if (std::min(size.x, size.y) < SmallestControl - 1) {
            Report(Flaw::Small, node,
                   fmt::format("takes touches on {:.0f}x{:.0f}; a finger needs {} (a TouchArea in it may be larger)",
                               size.x, size.y, SmallestControl));
        }
        const Rect own = RectTransform::Find(node)->WorldBounds();
        // A bar may run on under the notch, as long as enough of it doesn't.
        const Rect safe = own.Intersection(sight_.SafeArea());
        // A bar 200 high with 60 of it under the notch is judged by the remaining 140; only if
        // that is too little does reaching out count.
        if (std::min(safe.width, safe.height) < SmallestControl && !StaysWithin(sight_.SafeArea(), own, node)) {
            Report(Flaw::Outside, node, "reaches out of the safe area");
        }
        // A control in a scroll view may be covered now and free after scrolling, so it isn't
        // judged here.
        if (node.GetInParents<ScrollView>() || sight_.PlaceToPress(node)) return;
        // What another view puts on top, it puts there on purpose.
        const Node* cover = sight_.OnTopOf(node);
        if (cover && WholeViewOf(*cover) == WholeViewOf(node) && !Intent::IsMeant(*cover, Flaw::Overlap)) {
            Report(Flaw::Overlap, node, "can't be pressed: it is covered by " + SourceOf(*cover));
        }
    }

    void CheckOverlap(const Sight::Control& lower, const Sight::Control& upper) {
        const Node &below = *lower.node, &above = *upper.node;
        if (lower.order < sight_.TopLayer() || !lower.seen.Overlaps(upper.seen)) return;
        // Nested controls are left alone, as a button within a larger control overlaps it by
        // design.
        if (IsBackdrop(lower) || IsBackdrop(upper) || above.IsWithin(below) || below.IsWithin(above)) return;
        // A list passes below the buttons that float over it.
        if (below.GetInParents<ScrollView>() != above.GetInParents<ScrollView>()) return;
        const Rect a = RectTransform::Find(below)->WorldBounds(), b = RectTransform::Find(above)->WorldBounds();
        const Rect meeting = a.Intersection(b);
        // The meeting must take 35% of the smaller control. Two buttons of 100x100 that are 60
        // apart sideways share 4000 of 10000 and go on; at 70 apart they share 3000 and pass.
        if (AreaOf(meeting) < 0.35f * std::min(AreaOf(a), AreaOf(b)) || Intent::IsMeant(below, Flaw::Overlap)) return;
        // A small button on a large one, as the "i" on a card.
        if (AreaOf(b) < AreaOf(a) / 3 || IsScreenedOff(lower.order, upper.order, meeting, below)) return;
        Report(Flaw::Overlap, above, "lies on the control " + SourceOf(below));
    }

    // Only referred to, so the sight has to outlive the inspection.
    const Sight& sight_;
    std::vector<Problem> problems_;
};

}  // namespace

std::vector<Problem> FindProblems(const Sight& sight) {
    return Inspection(sight).Run();
}

}  // namespace engine
