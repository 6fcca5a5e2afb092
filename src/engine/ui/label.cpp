#include "engine/ui/label.h"

#include <cmath>

#include "engine/ui/strings.h"

namespace engine {

void Label::SetText(std::string_view text) {
    Change(text, false);
}

void Label::SetKey(std::string_view key) {
    const std::string* found = FindString(key);
    SetText(found ? std::string_view(*found) : key);
}

void Label::SetPlayerText(std::string_view text) {
    Change(text, true);
}

void Label::Change(std::string_view text, bool literal) {
    if (text == text_ && literal == style_.literal) return;
    text_ = text;
    style_.literal = literal;
    laidOut_ = false;
    MarkMesh();
    MarkLayout();
}

void Label::SetStyle(const TextStyle& style) {
    const bool literal = style_.literal;
    style_ = style;
    style_.literal = literal;
    Graphic::SetColor(style.color);
    laidOut_ = false;
    MarkMesh();
    MarkLayout();
}

void Label::SetColor(Color color) {
    if (color == style_.color) return;
    style_.color = color;
    Graphic::SetColor(color);
    laidOut_ = false;
    MarkMesh();
}

void Label::SetVisibleCharacters(std::size_t count) {
    if (count == visible_) return;
    visible_ = count;
    MarkMesh();
}

Vec2 Label::PreferredSize(float width) const {
    if (text_.empty()) return {};
    const Vec2 size = MeasureText(text_, style_, width);
    // Rounded up, so that a rectangle of this size never breaks the lines anew.
    return {std::ceil(size.x), std::ceil(size.y)};
}

LayoutSize Label::Measure(Axis axis) {
    if (axis == Axis::Horizontal) return {0, PreferredSize().x, -1};
    const float height = PreferredSize(style_.wrap ? Box().Width() : 0).y;
    return {height, height, -1};
}

void Label::OnResized() {
    laidOut_ = false;
    MarkMesh();
    if (style_.wrap && Box().FollowsContent(Axis::Vertical)) MarkLayout();
}

const TextLayout& Label::Lines() {
    if (!laidOut_) {
        layout_.Set(text_, style_, Box().Size());
        laidOut_ = true;
    }
    return layout_;
}

Vec2 Label::TopLeft() const {
    const Rect area = Box().Area();
    return {area.x, area.y + area.height};
}

const std::string* Label::LinkAt(Vec2 worldPoint) const {
    return laidOut_ ? layout_.LinkAt(Owner().ToLocal(Vec3(worldPoint)).Xy() - TopLeft()) : nullptr;
}

void Label::Rebuild() {
    Lines();
    mesh_.Clear();
    layout_.Build(mesh_, TopLeft(), visible_);
    for (TextMesh::Part& part : mesh_.parts) ApplyEffects(part.mesh);
}

void Label::DrawMeshes(DrawList& list, Color tint) {
    if (!text_.empty()) AddText(list, mesh_, style_, layout_.FontSize(), Owner().World(), GetMaterial().get(), tint);
}

}  // namespace engine
