#include "engine/text/text_layout.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/theme.h"
#include "engine/render/draw_list.h"
#include "engine/text/font_face.h"
#include "engine/text/text_shaper.h"

namespace engine {

namespace {

constexpr char32_t Ellipsis = 0x2026;

float SizeOf(const TextRun& run, float base) {
    if (run.size > 0) return run.size;
    return run.size < 0 ? -run.size * base : base;
}

bool IsSpace(char32_t c) {
    return c == ' ' || c == '\n' || c == '\t' || c == 0x3000 || (c >= 0x2000 && c <= 0x200B && c != 0x2007);
}

const Font& FontOf(const TextStyle& style) {
    if (style.font) return *style.font;
    static const FontRef none = std::make_shared<Font>("none", Font::Files{});
    const FontRef body = Theme::Current().FindFont("body");
    return body ? *body : *none;
}

}  // namespace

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

// Fills lines one after the other.
struct TextLayout::Breaker {
    const ShapedText& text;
    const TextStyle& style;
    float lineHeight;  // in parts of the size
    std::vector<LineBreak> lines{};
    float width = 0, height = 0;
    bool brokenWord = false;

    void Break(float size, float limit) {
        lines.clear();
        width = height = 0;
        brokenWord = false;
        const auto& characters = text.text.characters;
        const auto count = static_cast<std::uint32_t>(characters.size());
        std::uint32_t first = 0, allowed = 0;
        float x = 0, seen = 0;  // with and without the spaces at the end
        for (std::uint32_t i = 0; i < count; ++i) {
            const float advance = text.advance[i] * SizeOf(text.text.runs[characters[i].run], size);
            const bool space = IsSpace(characters[i].code);
            if (!space && limit > 0 && x + advance > limit + 0.01f && i > first && text.begins[i]) {
                brokenWord |= allowed <= first;
                const std::uint32_t end = allowed > first ? allowed : i;
                Add(first, end, size);
                first = allowed = end;
                x = seen = 0;
                i = end - 1;
                continue;
            }
            x += advance;
            if (!space) seen = x;
            if (text.breakAfter[i] == ShapedText::Break::Allowed) allowed = i + 1;
            if (text.breakAfter[i] == ShapedText::Break::Always) {
                Add(first, i + 1, size);
                first = allowed = i + 1;
                x = seen = 0;
            }
        }
        Add(first, count, size);
    }

private:
    void Add(std::uint32_t first, std::uint32_t end, float size) {
        const auto& characters = text.text.characters;
        std::uint32_t seen = end;
        while (seen > first && IsSpace(characters[seen - 1].code)) --seen;
        LineBreak line{first, end, 0, 0};
        for (std::uint32_t i = first; i < seen; ++i) {
            const float own = SizeOf(text.text.runs[characters[i].run], size);
            line.width += text.advance[i] * own;
            line.size = std::max(line.size, own);
        }
        if (line.size == 0) line.size = size;
        width = std::max(width, line.width);
        height += line.size * lineHeight;
        lines.push_back(line);
    }
};

void TextLayout::Set(std::string_view source, const TextStyle& style, Vec2 box) {
    static ShapedText text;
    const Font& font = FontOf(style);
    ReadMarkup(source, style.literal, text.text);
    ShapeText(style, font, text);

    const FontFace& face = font.Form(style.bold, style.italic);
    Breaker breaker{text, style, (face.Ascent() + face.Descent()) * style.lineSpacing};
    const float limit = style.wrap ? box.x : 0;
    fontSize_ = style.size;
    breaker.Break(fontSize_, limit);
    if (style.autoSize) {
        const auto fits = [&] {
            return !breaker.brokenWord && (box.x <= 0 || breaker.width <= box.x + 0.01f) &&
                   (box.y <= 0 || breaker.height <= box.y + 0.01f);
        };
        if (!fits()) {
            // Half units are fine enough for the eye.
            int low = static_cast<int>(std::ceil(style.minSize * 2)),
                high = static_cast<int>(std::ceil(style.size * 2)) - 1;
            while (low < high) {
                const int middle = (low + high + 1) / 2;
                breaker.Break(static_cast<float>(middle) / 2, limit);
                if (fits())
                    low = middle;
                else
                    high = middle - 1;
            }
            fontSize_ = std::min(static_cast<float>(low) / 2, style.size);
            breaker.Break(fontSize_, limit);
        }
    }

    cut_ = text.text.cut;
    bool ellipsis = cut_;
    if (style.overflow == TextOverflow::Ellipsis) {
        float height = 0;
        std::size_t shown = 0;
        for (const LineBreak& line : breaker.lines) {
            height += line.size * breaker.lineHeight;
            if (shown > 0 && box.y > 0 && height > box.y + 0.01f) break;
            ++shown;
        }
        if (shown < breaker.lines.size() || (box.x > 0 && breaker.lines[shown - 1].width > box.x + 0.01f)) {
            breaker.lines.resize(shown);
            cut_ = ellipsis = true;
        }
    }
    links_ = text.text.links;
    wideEdges_ = style.outlineWidth > 0 || style.shadowOffset != Vec2{};
    Place(text, style, breaker.lines, box, ellipsis);
}

void TextLayout::Place(const ShapedText& text, const TextStyle& style, std::span<const LineBreak> lines, Vec2 box,
                       bool ellipsis) {
    characters_.clear();
    lines_.clear();
    glyphs_.clear();
    pictures_.clear();

    const auto& characters = text.text.characters;
    const auto runOf = [&](std::uint32_t i) -> const TextRun& { return text.text.runs[characters[i].run]; };
    const Font& font = FontOf(style);
    FontFace& form = font.Form(style.bold, style.italic);
    const float ascent = form.Ascent(), descent = form.Descent(), lineHeight = (ascent + descent) * style.lineSpacing;

    size_ = {};
    for (const LineBreak& line : lines) {
        size_.x = std::max(size_.x, line.width);
        size_.y += line.size * lineHeight;
    }
    const Vec2 room{box.x > 0 ? box.x : size_.x, box.y > 0 ? box.y : size_.y};
    float top = 0;
    if (style.anchor == TextAnchor::Middle) top = -(room.y - size_.y) / 2;
    if (style.anchor == TextAnchor::Bottom) top = -(room.y - size_.y);

    // Where in Characters() each character of the text is.
    static std::vector<std::uint32_t> places;
    places.assign(characters.size(), 0);

    struct Stretch {
        const ShapedText::Item* item;
        std::uint32_t first, end;
    };
    static std::vector<Stretch> stretches;
    std::size_t nextItem = 0;

    for (std::size_t number = 0; number < lines.size(); ++number) {
        const LineBreak& line = lines[number];
        const bool last = number + 1 == lines.size();
        std::uint32_t end = line.end;
        while (end > line.first && IsSpace(characters[end - 1].code)) --end;
        float width = line.width;

        // Makes room for the dots that stand for the rest.
        FontFace& dotsFace = Font::FaceFor(Ellipsis, form, false);
        const std::uint32_t dots = dotsFace.GlyphOf(Ellipsis);
        const float dotsWidth = dotsFace.Advance(dots) * fontSize_;
        const bool addDots = ellipsis && last;
        if (addDots) {
            while (end > line.first && (box.x > 0 && width + dotsWidth > box.x)) {
                --end;
                width -= text.advance[end] * SizeOf(runOf(end), fontSize_);
            }
            while (end > line.first && end < characters.size() && !text.begins[end]) --end;
            width += dotsWidth;
        }

        for (std::uint32_t i = line.first; i < (addDots ? end : line.end); ++i) {
            if (text.begins[i])
                characters_.push_back({characters[i].offset, static_cast<std::int32_t>(number), 0, 0, runOf(i).link});
            places[i] = characters_.empty() ? 0 : static_cast<std::uint32_t>(characters_.size()) - 1;
        }

        // The stretches of the line, put into the order in which they are seen.
        stretches.clear();
        while (nextItem > 0 && (nextItem >= text.items.size() || text.items[nextItem].first > line.first)) --nextItem;
        while (nextItem < text.items.size() && text.items[nextItem].end <= line.first) ++nextItem;
        int highest = 0;
        for (; nextItem < text.items.size() && text.items[nextItem].first < end; ++nextItem) {
            const ShapedText::Item& item = text.items[nextItem];
            stretches.push_back({&item, std::max(item.first, line.first), std::min(item.end, end)});
            highest = std::max<int>(highest, item.level);
        }
        for (int level = highest; level > 0; --level)
            for (auto from = stretches.begin(); from != stretches.end();) {
                const auto below = [level](const Stretch& s) { return s.item->level < level; };
                from = std::find_if_not(from, stretches.end(), below);
                const auto to = std::find_if(from, stretches.end(), below);
                std::reverse(from, to);
                from = to;
            }

        const float own = line.size * lineHeight;
        const float baseline = top - (own - line.size * (ascent + descent)) / 2 - line.size * ascent;
        float x = style.align == TextAlign::Left ? 0 : room.x - width;
        if (style.align == TextAlign::Center) x /= 2;
        lines_.push_back({top, top - own, baseline, x, x + width});
        top -= own;

        for (const Stretch& stretch : stretches) {
            const ShapedText::Item& item = *stretch.item;
            const bool leftwards = item.level % 2 != 0;
            for (std::uint32_t g = item.firstGlyph; g < item.endGlyph; ++g) {
                const ShapedText::Glyph& glyph = text.glyphs[g];
                if (glyph.character < stretch.first || glyph.character >= stretch.end) continue;
                const TextRun& run = runOf(glyph.character);
                const float size = SizeOf(run, fontSize_);
                const std::uint32_t place = places[glyph.character];
                Color32 color = run.ownColor ? run.color : Color32(255, 255, 255);
                color.a = static_cast<std::uint8_t>(color.a * run.alpha / 255);

                const float advance = glyph.advance * size;
                if (item.sprite) {
                    const Rect rect{x, baseline - SpriteDrop * size, advance, SpriteHeight * size};
                    pictures_.push_back(
                        {run.sprite->texture, rect, run.sprite->uv, Color32(255, 255, 255, color.a), true, place});
                } else {
                    const bool colored = FontFace::Number(item.face).IsColored();
                    glyphs_.push_back({item.face, glyph.index, x + glyph.x * size, baseline + glyph.y * size, size,
                                       colored ? Color32(255, 255, 255, color.a) : color, run.ownColor || colored,
                                       item.slanted, place});
                }
                if (run.underlined) {
                    const Rect rule{x, baseline - 0.16f * size, advance, 0.07f * size};
                    Picture* before = pictures_.empty() ? nullptr : &pictures_.back();
                    if (before && !before->texture && before->rect.y == rule.y && before->color == color &&
                        std::abs(before->rect.x + before->rect.width - x) < 0.01f)
                        before->rect.width += advance;
                    else
                        pictures_.push_back({nullptr, rule, {}, color, run.ownColor, place});
                }

                Character& character = characters_[place];
                const float from = leftwards ? x + advance : x, to = leftwards ? x : x + advance;
                const bool begun = character.left != character.right;
                // A character may be made of several glyphs.
                character.left =
                    begun ? (leftwards ? std::max(character.left, from) : std::min(character.left, from)) : from;
                character.right =
                    begun ? (leftwards ? std::min(character.right, to) : std::max(character.right, to)) : to;
                x += advance;
            }
        }
        if (addDots) {
            glyphs_.push_back({dotsFace.Number(), dots, x, baseline, fontSize_, Color32(), false, false,
                               characters_.empty() ? 0 : static_cast<std::uint32_t>(characters_.size()) - 1});
        } else {
            // Spaces at the end take no room, but a caret moves over them.
            const bool leftwards = !stretches.empty() && text.items[0].level % 2 != 0;
            float at = leftwards ? lines_.back().left : lines_.back().right;
            for (std::uint32_t i = end; i < line.end; ++i) {
                if (!text.begins[i]) continue;
                const float advance = text.advance[i] * SizeOf(runOf(i), fontSize_) * (leftwards ? -1.0f : 1.0f);
                characters_[places[i]].left = at;
                characters_[places[i]].right = at += advance;
            }
        }
    }
    SetColor(style.color);
}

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
        const auto multiply = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
        const std::uint8_t alpha = multiply(color.a, color_.a);
        return own ? Color32(color.r, color.g, color.b, alpha) : Color32(color_.r, color_.g, color_.b, alpha);
    };
    for (const Picture& picture : pictures_) {
        if (picture.texture || picture.character >= characters) continue;
        const GlyphPicture solid = FontFace::Solid();
        const Rect rect{picture.rect.x + topLeft.x, picture.rect.y + topLeft.y, picture.rect.width,
                        picture.rect.height};
        mesh.For(solid.texture, true).AddQuad(rect, solid.uv, tinted(picture.color, picture.ownColor));
    }
    for (const Glyph& glyph : glyphs_) {
        if (glyph.character >= characters) continue;
        FontFace& face = FontFace::Number(glyph.face);
        const GlyphPicture& picture = face.Picture(glyph.index);
        if (!picture.texture) continue;
        Rect box = picture.box, uv = picture.uv;
        if (!face.IsColored() && !wideEdges_) {
            // Letters without outline don't need the outer part of the field.
            constexpr float spare = static_cast<float>(FieldReach) - 3;
            const Vec2 cut{spare * uv.width / (box.width * FieldSize), spare * uv.height / (box.height * FieldSize)};
            constexpr float trim = spare / FieldSize;
            box = {box.x + trim, box.y + trim, box.width - 2 * trim, box.height - 2 * trim};
            uv = {uv.x + cut.x, uv.y + cut.y, uv.width - 2 * cut.x, uv.height - 2 * cut.y};
        }
        const Rect rect{topLeft.x + glyph.x + box.x * glyph.size, topLeft.y + glyph.y + box.y * glyph.size,
                        box.width * glyph.size, box.height * glyph.size};
        Mesh& part = mesh.For(picture.texture, !face.IsColored());
        part.AddQuad(rect, uv, tinted(glyph.color, glyph.ownColor));
        if (glyph.slanted) {
            const float baseline = topLeft.y + glyph.y;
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
    static TextLayout layout;
    layout.Set(text, style, {width, 0});
    return layout.Size();
}

void AddText(DrawList& list, const TextMesh& mesh, const TextStyle& style, float fontSize, const Transform& transform,
             const Material* material, Color tint) {
    // The field rises by one over twice its reach.
    const float edge = 0.5f - style.outlineWidth / fontSize * FieldSize / (2 * FieldReach);
    const DrawList::FieldLook outline{std::max(edge, 0.05f), 0, style.outlineColor};
    if (style.shadowOffset != Vec2{}) {
        Transform below = transform;
        below.position += transform.Direction(Vec3(style.shadowOffset));
        const DrawList::FieldLook shadow{outline.edge, style.shadowSoftness, style.shadowColor};
        for (const TextMesh::Part& part : mesh.parts)
            if (part.letters) list.AddField(part.mesh, below, part.texture, shadow, material, tint);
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
