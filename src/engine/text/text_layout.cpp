/*
 * Turns a styled source string into placed glyphs, pictures, lines and caret edges, and those into
 * quads. TextLayout::Set reads the markup, shapes it, breaks it into lines at a size that may have
 * to be searched for, cuts it if need be, and lets a Placer fill the layout's vectors. Build only
 * reads these vectors, so one layout can be built again with another origin, colour or number of
 * characters; AddText then queues the meshes. The shaped text and the scratch vectors are static
 * and shared by all layouts, so only one Set may run at a time.
 */
#include "engine/text/text_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/theme.h"
#include "engine/render/draw_list.h"
#include "engine/text/font_face.h"
#include "engine/text/line_breaker.h"

namespace engine {

namespace {

constexpr char32_t Ellipsis = 0x2026;

// The style's own font comes first, then the theme's "body", then a font without files that is
// made once, so that callers need no check for null.
const Font& FontOf(const TextStyle& style) {
    if (style.font) return *style.font;
    static const FontRef none = std::make_shared<Font>("none", Font::Files{});
    const FontRef body = Theme::Current().FindFont("body");
    return body ? *body : *none;
}

// A broken word fails even when there is room enough, so automatic sizing goes smaller before it
// accepts a split word. The hundredth of a unit absorbs rounding in the sums of widths and
// heights.
bool Fits(const LineBreaker& breaker, Vec2 box) {
    return !breaker.HasBrokenWord() && (box.x <= 0 || breaker.Width() <= box.x + 0.01f) &&
           (box.y <= 0 || breaker.Height() <= box.y + 0.01f);
}

// The largest size with which the text fits; half units are fine enough for the eye.
float FitSize(LineBreaker& breaker, const TextStyle& style, Vec2 box, float limit) {
    // The wanted size is tried first. After that low and high count half units: sizes from 10 to
    // 20 give low 20 and high 39, and the first probe is 30, which is size 15. Rounding the middle
    // up matters, for with low 20 and high 21 a middle of 20 would never end the loop. If nothing
    // fits, low stays at the smallest size, which is returned untested.
    breaker.Break(style.size, limit);
    if (Fits(breaker, box)) return style.size;
    int low = static_cast<int>(std::ceil(style.minSize * 2)), high = static_cast<int>(std::ceil(style.size * 2)) - 1;
    while (low < high) {
        const int middle = (low + high + 1) / 2;
        breaker.Break(static_cast<float>(middle) / 2, limit);
        if (Fits(breaker, box))
            low = middle;
        else
            high = middle - 1;
    }
    // Rounding up to half units may pass the wanted size: a smallest size of 20.1 becomes 20.5,
    // which a style size of 20.2 brings back down.
    return std::min(static_cast<float>(low) / 2, style.size);
}

// Drops the lines below the box; whether any were, or the last is too wide.
bool CutLines(LineBreaker& breaker, Vec2 box) {
    float height = 0;
    std::size_t shown = 0;
    for (const TextLine& line : breaker.Lines()) {
        height += breaker.HeightOf(line);
        // The first line stays even when it is higher than the box. With lines of 20 in a box of
        // 50 the sums are 20, 40 and 60, so two lines stay.
        if (shown > 0 && box.y > 0 && height > box.y + 0.01f) break;
        ++shown;
    }
    const bool cut = shown < breaker.Lines().size() || (box.x > 0 && breaker.Lines()[shown - 1].width > box.x + 0.01f);
    breaker.Lines().resize(shown);
    return cut;
}

// A part of a line that runs in one direction.
struct Stretch {
    // Points into the shaped text's items, so it holds only until the next text is shaped.
    const ShapedText::Item* item;
    std::uint32_t first, end;  // characters
};

}  // namespace

// A part found by its texture keeps the letters flag it has, so one texture must not serve both
// kinds. The reference holds only until a later call adds a part, since the vector may then move
// its parts.
Mesh& TextMesh::For(const TextureRef& texture, bool letters) {
    for (Part& part : parts)
        if (part.texture == texture) return part.mesh;
    // A part that is empty serves again with its memory.
    for (Part& part : parts) {
        if (!part.mesh.vertices.empty()) continue;
        part.texture = texture;
        part.letters = letters;
        return part.mesh;
    }
    parts.push_back({texture, letters, {}});
    return parts.back().mesh;
}

// Gives everything in the lines its place.
struct TextLayout::Placer {
    TextLayout& to;
    const ShapedText& text;
    const TextStyle& style;
    Vec2 box;

    FontFace& form = FontOf(style).Form(style.bold, style.italic);
    Vec2 room{};
    // From line to line top and baseline go down; pen goes right within a line.
    float top = 0, baseline = 0, pen = 0;
    // Carried from line to line, as both lines and items follow the order of the text.
    std::size_t nextItem = 0;

    // Kept from text to text.
    static inline std::vector<std::uint32_t> places;  // of each character in Characters()
    // Filled anew for each line by CollectStretches.
    static inline std::vector<Stretch> stretches;

    const MarkedText::Character& At(std::uint32_t character) const { return text.text.characters[character]; }
    const TextRun& RunOf(std::uint32_t character) const { return text.text.runs[At(character).run]; }
    // Advances are stored for a font size of 1, so they are scaled by the size of the character's
    // own run.
    float AdvanceOf(std::uint32_t character) const {
        return text.advance[character] * SizeOf(RunOf(character), to.fontSize_);
    }

    void Place(LineBreaker& breaker, bool ellipsis) {
        places.assign(text.text.characters.size(), 0);
        to.size_ = {};
        for (const TextLine& line : breaker.Lines()) {
            to.size_.x = std::max(to.size_.x, line.width);
            to.size_.y += breaker.HeightOf(line);
        }
        // A side without limit takes the size of the text itself, which leaves the anchors and
        // alignments below nothing to shift for the widest line or the height.
        room = {box.x > 0 ? box.x : to.size_.x, box.y > 0 ? box.y : to.size_.y};
        // A text 40 high in a box of 100 starts at -30 in the middle and at -60 at the bottom. A
        // text higher than its box gets a positive top and sticks out above.
        if (style.anchor == TextAnchor::Middle) top = (to.size_.y - room.y) / 2;
        if (style.anchor == TextAnchor::Bottom) top = to.size_.y - room.y;
        for (const TextLine& line : breaker.Lines())
            PlaceLine(line, breaker.HeightOf(line), ellipsis && &line == &breaker.Lines().back());
    }

    void PlaceLine(const TextLine& line, float height, bool withDots) {
        std::uint32_t end = line.end;
        while (end > line.first && IsSpace(At(end - 1).code)) --end;

        FontFace& dotsFace = Font::FaceFor(Ellipsis, form, false);
        const std::uint32_t dots = withDots ? dotsFace.GlyphOf(Ellipsis) : 0;
        float width = line.width;
        if (withDots) {
            // The dots count first, then characters go from the end until the rest fits: a line of
            // 95 with dots of 10 in a box of 100 loses a letter of 8 and ends at 97. The second
            // loop keeps the cut from falling inside what the reader sees as one character.
            width += dotsFace.Advance(dots) * to.fontSize_;
            while (end > line.first && box.x > 0 && width > box.x) width -= AdvanceOf(--end);
            while (end > line.first && end < text.begins.size() && !text.begins[end]) --end;
        }

        // In a room of 200 a line of 120 starts at 80 when aligned right and at 40 when centred. A
        // line wider than the room gets a negative start.
        pen = style.align == TextAlign::Left ? 0 : room.x - width;
        if (style.align == TextAlign::Center) pen /= 2;
        // Centres the letters' ascent and descent in the height of the line. With ascent 0.9,
        // descent 0.3, size 20 and height 30, the baseline lies 15 + 6 = 21 below the top, which
        // leaves 3 units free above and below.
        baseline = top - height / 2 - line.size * (form.Ascent() - form.Descent()) / 2;
        // Has to come before AddCharacters, which takes the index of the newest line, and before
        // PlaceSpaces, which starts from its edges.
        to.lines_.push_back({top, top - height, baseline, pen, pen + width});
        top -= height;

        // Fills places, which PlaceStretch looks up, so it must run first. Characters that the
        // dots replace get no entry.
        AddCharacters(line.first, withDots ? end : line.end);
        CollectStretches(line.first, end);
        // The first item of the whole text decides on which side the spaces at the end of a line
        // go; odd levels run from right to left.
        const bool leftwards = !stretches.empty() && text.items[0].level % 2 != 0;
        for (const Stretch& stretch : stretches) PlaceStretch(stretch);
        if (withDots) {
            const auto last = static_cast<std::uint32_t>(std::max<std::size_t>(to.characters_.size(), 1) - 1);
            // The dots belong to the last character, so they appear together with it. They have no
            // colour of their own and take the label's in Build.
            to.glyphs_.push_back({dotsFace.Number(), dots, pen, baseline, to.fontSize_, {}, false, false, last});
        } else {
            PlaceSpaces(end, line.end, leftwards);
        }
    }

    void AddCharacters(std::uint32_t first, std::uint32_t end) {
        const auto line = static_cast<std::int32_t>(to.lines_.size()) - 1;
        for (std::uint32_t i = first; i < end; ++i) {
            // Equal left and right mark a character that has no glyph yet; PlaceGlyph tests for
            // this.
            if (text.begins[i]) to.characters_.push_back({At(i).offset, line, pen, pen, RunOf(i).link});
            // A character that begins nothing shares the place of the one before: "e" and a
            // combining accent both get the place of the "e".
            places[i] = static_cast<std::uint32_t>(std::max<std::size_t>(to.characters_.size(), 1) - 1);
        }
    }

    // The stretches of a line in the order in which they are seen, from left to right.
    void CollectStretches(std::uint32_t first, std::uint32_t end) {
        stretches.clear();
        // The last item of the line before may go on in this one.
        if (nextItem > 0) --nextItem;
        int highest = 0;
        for (; nextItem < text.items.size() && text.items[nextItem].first < end; ++nextItem) {
            const ShapedText::Item& item = text.items[nextItem];
            // An item that ended with the line before, or held only its spaces at the end, has
            // nothing here.
            if (item.end <= first) continue;
            // An item of characters 0 to 20 that is broken at 12 gives 0 to 12 on one line and 12
            // to 20 on the next.
            stretches.push_back({&item, std::max(item.first, first), std::min(item.end, end)});
            highest = std::max<int>(highest, item.level);
        }
        // The reordering rule of the Unicode bidirectional algorithm: from the highest level down
        // to 1, each row of neighbours at that level or above is reversed. Stretches A B C D with
        // levels 0 1 2 1 become A D C B. Whole stretches are enough, since the shaper already
        // delivers the glyphs inside them from left to right.
        for (int level = highest; level > 0; --level) {
            const auto below = [level](const Stretch& stretch) { return stretch.item->level < level; };
            for (auto from = stretches.begin(); from != stretches.end();) {
                from = std::find_if_not(from, stretches.end(), below);
                const auto until = std::find_if(from, stretches.end(), below);
                std::reverse(from, until);
                from = until;
            }
        }
    }

    void PlaceStretch(const Stretch& stretch) {
        for (std::uint32_t i = stretch.item->firstGlyph; i < stretch.item->endGlyph; ++i) {
            const ShapedText::Glyph& glyph = text.glyphs[i];
            // An item is shaped once even if it spans several lines, so its glyphs are picked by
            // character. In a right-to-left item the first characters have the last glyphs, so a
            // simple split of the glyph range would not do.
            if (glyph.character >= stretch.first && glyph.character < stretch.end) PlaceGlyph(*stretch.item, glyph);
        }
    }

    void PlaceGlyph(const ShapedText::Item& item, const ShapedText::Glyph& glyph) {
        const TextRun& run = RunOf(glyph.character);
        const float size = SizeOf(run, to.fontSize_), advance = glyph.advance * size;
        const std::uint32_t place = places[glyph.character];
        // Without a colour of its own a run contributes only its alpha; Build puts in the label's
        // colour, which is why SetColor needs no new layout.
        Color32 color = run.ownColor ? run.color : Color32();
        color.a = static_cast<std::uint8_t>(color.a * run.alpha / 255);
        if (item.sprite) {
            const Rect rect{pen, baseline - SpriteDrop * size, advance, SpriteHeight * size};
            to.pictures_.push_back({run.sprite->texture, rect, run.sprite->uv, {255, 255, 255, color.a}, true, place});
        } else {
            const bool colored = FontFace::Number(item.face).IsColored();
            // White with the own colour flag keeps the label's colour away from coloured glyphs;
            // only alpha still acts on them.
            if (colored) color = {255, 255, 255, color.a};
            to.glyphs_.push_back({item.face, glyph.index, pen + glyph.x * size, baseline + glyph.y * size, size, color,
                                  run.ownColor || colored, item.slanted, place});
        }
        if (run.underlined)
            Underline({pen, baseline - 0.16f * size, advance, 0.07f * size}, color, run.ownColor, place);

        // A character may be made of several glyphs.
        Character& character = to.characters_[place];
        // The first glyph sets the edges and later ones widen them: 10 to 18, then a glyph with an
        // advance of 3, gives 10 to 21. Both edges go into min and max because they are stored
        // swapped when the text runs leftwards.
        const bool fresh = character.left == character.right;
        const float left = fresh ? pen : std::min({pen, character.left, character.right});
        const float right = fresh ? pen + advance : std::max({pen + advance, character.left, character.right});
        const bool leftwards = item.level % 2 != 0;
        character.left = leftwards ? right : left;
        character.right = leftwards ? left : right;
        pen += advance;
    }

    void Underline(const Rect& rule, Color32 color, bool ownColor, std::uint32_t place) {
        if (!to.pictures_.empty()) {
            Picture& before = to.pictures_.back();
            const float end = before.rect.x + before.rect.width;
            // Glyphs side by side share one rule instead of a quad each. A sprite in between,
            // another colour or another height starts a new one.
            if (!before.texture && before.rect.y == rule.y && before.color == color && std::abs(end - rule.x) < 0.01f) {
                before.rect.width += rule.width;
                return;
            }
        }
        to.pictures_.push_back({nullptr, rule, {}, color, ownColor, place});
    }

    // Spaces at the end take no room, but a caret moves over them.
    void PlaceSpaces(std::uint32_t first, std::uint32_t end, bool leftwards) {
        // After a line that ends at 120, a space of 5 gets the edges 120 and 125, outside the
        // line's own width.
        float at = leftwards ? to.lines_.back().left : to.lines_.back().right;
        for (std::uint32_t i = first; i < end; ++i) {
            if (!text.begins[i]) continue;
            Character& character = to.characters_[places[i]];
            character.left = at;
            at += leftwards ? -AdvanceOf(i) : AdvanceOf(i);
            character.right = at;
        }
    }
};

void TextLayout::Set(std::string_view source, const TextStyle& style, Vec2 box) {
    // Overwritten by the next Set of any layout, so whatever Build or LinkAt need later is copied
    // into members.
    static ShapedText text;
    static std::vector<TextLine> lines;
    const Font& font = FontOf(style);
    ReadMarkup(source, style.literal, text.text);
    ShapeText(style, font, text);

    const FontFace& form = font.Form(style.bold, style.italic);
    LineBreaker breaker(text, (form.Ascent() + form.Descent()) * style.lineSpacing, lines);
    const float limit = style.wrap ? box.x : 0;
    fontSize_ = style.autoSize ? FitSize(breaker, style, box, limit) : style.size;
    // The search may have ended on a probe of another size than it returned, so the lines are
    // broken again.
    breaker.Break(fontSize_, limit);
    // A source that was too long gets dots whatever the overflow mode; a box that is too small
    // gets them only with TextOverflow::Ellipsis.
    cut_ = text.text.cut;
    if (style.overflow == TextOverflow::Ellipsis && CutLines(breaker, box)) cut_ = true;

    // The Placer appends, and its places count from the start of characters_, so the vectors must
    // be empty by now.
    characters_.clear();
    lines_.clear();
    glyphs_.clear();
    pictures_.clear();
    links_ = text.text.links;
    color_ = Color32(style.color);
    // Fixed here, so a style that gains an outline or a shadow needs a new Set before Build.
    wideEdges_ = style.outlineWidth > 0 || style.shadowOffset != Vec2{};
    Placer{*this, text, style, box}.Place(breaker, cut_);
}

// The pointer leads into links_ and holds until the next Set. The point counts from the top left
// corner of the box, like the lines.
const std::string* TextLayout::LinkAt(Vec2 point) const {
    for (const Character& character : characters_) {
        if (character.link < 0) continue;
        const Line& line = lines_[static_cast<std::size_t>(character.line)];
        if (point.y <= line.top && point.y >= line.bottom && point.x >= std::min(character.left, character.right) &&
            point.x <= std::max(character.left, character.right))
            return &links_[static_cast<std::size_t>(character.link)];
    }
    return nullptr;
}

void TextLayout::Build(TextMesh& mesh, Vec2 topLeft, std::size_t characters) const {
    mesh.Clear();
    const auto tinted = [this](Color32 color, bool own) {
        // Adding 127 rounds to the nearest value, and 255 leaves the other factor as it is.
        const auto multiply = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
        const std::uint8_t alpha = multiply(color.a, color_.a);
        return own ? Color32(color.r, color.g, color.b, alpha) : Color32(color_.r, color_.g, color_.b, alpha);
    };
    for (const Picture& picture : pictures_) {
        if (picture.texture || picture.character >= characters) continue;
        const GlyphPicture solid = FontFace::Solid();
        const Rect rect{picture.rect.x + topLeft.x, picture.rect.y + topLeft.y, picture.rect.width,
                        picture.rect.height};
        // Rules count as letters, so AddText gives them shadow and outline too.
        mesh.For(solid.texture, true).AddQuad(rect, solid.uv, tinted(picture.color, picture.ownColor));
    }
    for (const Glyph& glyph : glyphs_) {
        if (glyph.character >= characters) continue;
        FontFace& face = FontFace::Number(glyph.face);
        const GlyphPicture& picture = face.Picture(glyph.index);
        // Nothing to draw; the advance was already applied when the glyph was placed.
        if (!picture.texture) continue;
        Rect box = picture.box, uv = picture.uv;
        if (!face.IsColored() && !wideEdges_) {
            // Letters without outline don't need the outer part of the field.
            constexpr float spare = static_cast<float>(FieldReach) - 3;
            // Box and texture rectangle must shrink by the same number of texels, or the letter
            // would be stretched. With a reach of 8, for instance, 5 texels would go from each
            // side.
            const Vec2 cut{spare * uv.width / (box.width * FieldSize), spare * uv.height / (box.height * FieldSize)};
            constexpr float trim = spare / FieldSize;
            box = {box.x + trim, box.y + trim, box.width - 2 * trim, box.height - 2 * trim};
            uv = {uv.x + cut.x, uv.y + cut.y, uv.width - 2 * cut.x, uv.height - 2 * cut.y};
        }
        const Rect rect{topLeft.x + glyph.x + box.x * glyph.size, topLeft.y + glyph.y + box.y * glyph.size,
                        box.width * glyph.size, box.height * glyph.size};
        // Fetched anew for each glyph, because adding a part may move the others.
        Mesh& part = mesh.For(picture.texture, !face.IsColored());
        part.AddQuad(rect, uv, tinted(glyph.color, glyph.ownColor));
        if (glyph.slanted) {
            const float baseline = topLeft.y + glyph.y;
            // The quad just added is the last four vertices. A corner 10 above the baseline moves
            // 2 to the right, one 5 below it 1 to the left.
            for (std::size_t i = part.vertices.size() - 4; i < part.vertices.size(); ++i)
                part.vertices[i].position.x += 0.2f * (part.vertices[i].position.y - baseline);
        }
    }
    for (const Picture& picture : pictures_) {
        if (!picture.texture || picture.character >= characters) continue;
        const Rect rect{picture.rect.x + topLeft.x, picture.rect.y + topLeft.y, picture.rect.width,
                        picture.rect.height};
        mesh.For(picture.texture, false).AddQuad(rect, picture.uv, tinted(picture.color, true));
    }
}

Vec2 MeasureText(std::string_view text, const TextStyle& style, float width) {
    // Has a height without limit, so no line is dropped, and keeps its memory between calls.
    static TextLayout layout;
    layout.Set(text, style, {width, 0});
    return layout.Size();
}

// The font size must be the one the mesh was laid out with, because it turns the outline's width
// into a distance in the field, where 0.5 is the letter's edge. If FieldSize were 40 and
// FieldReach 8, an outline of 2 at size 40 would put the edge at 0.5 - 2 / 16 = 0.375. The lower
// bound of 0.05 stops very wide outlines short of the field's end.
void AddText(DrawList& list, const TextMesh& mesh, const TextStyle& style, float fontSize, const Transform& transform,
             const Material* material, Color tint) {
    // The field rises by one over twice its reach.
    const float edge = 0.5f - style.outlineWidth / fontSize * FieldSize / (2 * FieldReach);
    // Hollow, so that it does not shine through letters that are half transparent.
    const DrawList::FieldLook outline{std::max(edge, 0.05f), 0, true, style.outlineColor};
    if (style.shadowOffset != Vec2{}) {
        Transform below = transform;
        // The offset goes through the transform, so the shadow turns with the label.
        below.position += transform.Direction(Vec3(style.shadowOffset));
        // Shines through letters that are half transparent, so it goes first.
        const Color faded = tint.WithAlpha(tint.a * tint.a * tint.a);
        // Shares the outline's edge, so the shadow is as wide as the outlined letter. The cubed
        // alpha makes it fade faster than the letters: 0.5 becomes 0.125.
        const DrawList::FieldLook shadow{outline.edge, style.shadowSoftness, false, style.shadowColor};
        for (const TextMesh::Part& part : mesh.parts)
            if (part.letters) list.AddField(part.mesh, below, part.texture, shadow, material, faded);
    }
    if (style.outlineWidth > 0)
        for (const TextMesh::Part& part : mesh.parts)
            if (part.letters) list.AddField(part.mesh, transform, part.texture, outline, material, tint);
    for (const TextMesh::Part& part : mesh.parts) {
        if (part.letters)
            list.AddField(part.mesh, transform, part.texture, {}, material, tint);
        else
            list.Add(part.mesh, transform, part.texture, material, tint);
    }
}

}  // namespace engine
