/*
 * Draws a styled text and tells the layout how much room it wants. Changes to the text or its
 * style drop the line layout and mark mesh and layout as outdated; the lines are laid out again
 * when Lines is next called, which Rebuild does before it fills the mesh. A new colour alone takes
 * a shorter way and keeps the lines.
 */
#include "engine/ui/label.h"

#include <cmath>

namespace engine {

void Label::SetText(std::string_view text) {
    Change(text, false);
}

void Label::SetKey(const TextKey& key) {
    const std::string* found = FindString(key.name);
    SetText(found ? *found : key.name);
}

void Label::SetPlayerText(std::string_view text) {
    Change(text, true);
}

// The same letters can look different with tags read or not, so the text counts as unchanged only
// if the literal flag agrees too.
void Label::Change(std::string_view text, bool literal) {
    if (text == text_ && literal == style_.literal) return;
    text_ = text;
    style_.literal = literal;
    laidOut_ = false;
    MarkMesh();
    MarkLayout();
}

void Label::SetStyle(const TextStyle& style) {
    // Whether tags are read belongs to the text, not to the style. Without this, a new style could
    // make a player's text be read as tags.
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
    // Colour moves no letters, so the finished layout is recoloured in place and no new measuring
    // is asked for.
    layout_.SetColor(color);
    MarkMesh();
}

void Label::SetFont(FontRef font) {
    Restyle([&](TextStyle& style) { style.font = std::move(font); });
}

void Label::SetFontSize(float size) {
    Restyle([&](TextStyle& style) { style.size = size; });
}

// The anchor's value is split as in a grid three wide: 5 gives column 5 % 3 = 2 for the align and
// row 5 / 3 = 1 for the anchor.
void Label::SetAlign(Anchor place) {
    Restyle([&](TextStyle& style) {
        style.align = static_cast<TextAlign>(static_cast<int>(place) % 3);
        style.anchor = static_cast<TextAnchor>(static_cast<int>(place) / 3);
    });
}

void Label::SetBold(bool bold) {
    Restyle([&](TextStyle& style) { style.bold = bold; });
}

void Label::SetItalic(bool italic) {
    Restyle([&](TextStyle& style) { style.italic = italic; });
}

void Label::SetWrap(bool wrap) {
    Restyle([&](TextStyle& style) { style.wrap = wrap; });
}

void Label::SetOverflow(TextOverflow overflow) {
    Restyle([&](TextStyle& style) { style.overflow = overflow; });
}

void Label::SetLineSpacing(float spacing) {
    Restyle([&](TextStyle& style) { style.lineSpacing = spacing; });
}

void Label::SetMinFontSize(float size) {
    Restyle([&](TextStyle& style) {
        style.minSize = size;
        // A size of 0 or less turns the shrinking off.
        style.autoSize = size > 0;
    });
}

void Label::SetOutlineWidth(float width) {
    Restyle([&](TextStyle& style) { style.outlineWidth = width; });
}

void Label::SetOutlineColor(Color color) {
    Restyle([&](TextStyle& style) { style.outlineColor = color; });
}

Vec2 Label::PreferredSize(float width) const {
    if (text_.empty()) return {};
    const Vec2 size = MeasureText(text_, style_, width);
    // Rounded up, so that a rectangle of this size never breaks the lines anew.
    return {std::ceil(size.x), std::ceil(size.y)};
}

LayoutSize Label::Measure(Axis axis) {
    if (axis == Axis::Horizontal) return {0, PreferredSize().x, -1};
    // A wrapping text is measured at the box's present width, so the width has to be settled
    // before the height is asked for.
    const float height = PreferredSize(style_.wrap ? Box().Width() : 0).y;
    return {height, height, -1};
}

void Label::OnResized() {
    laidOut_ = false;
    MarkMesh();
    // A new width changes the height of wrapping text alone, and that matters to the layout only
    // if the box takes its height from the content.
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
    // Works on the lines as last laid out, and finds nothing while they are outdated. The point is
    // taken into the node's space and then counted from the top left corner.
    return laidOut_ ? layout_.LinkAt(Owner().ToLocal(Vec3(worldPoint)).Xy() - TopLeft()) : nullptr;
}

void Label::Rebuild() {
    // Called for its effect: layout_ must be up to date before the mesh is built from it.
    Lines();
    mesh_.Clear();
    layout_.Build(mesh_, TopLeft());
    for (TextMesh::Part& part : mesh_.parts) ApplyEffects(part.mesh);
}

void Label::DrawMeshes(DrawList& list, Color tint) {
    if (!text_.empty()) AddText(list, mesh_, style_, layout_.FontSize(), Owner().World(), GetMaterial().get(), tint);
}

}  // namespace engine
