/*
 * Cuts a marked text into items of one face, script and direction, and has HarfBuzz turn each into
 * glyphs measured for a font size of 1. Line breaks are found first, then FriBidi gives each
 * paragraph its levels, and only then are items formed, since a change of level ends an item.
 * Sprites and line ends become items of their own. The results go into ShapedText, some by
 * character and some as a list in text order. The working vectors are static, so only one text may
 * be shaped at a time.
 */
#include "engine/text/text_shaper.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <string_view>

#include "engine/text/font_face.h"

namespace engine {

namespace {

// The zero width joiner binds emoji into one picture; the variation selector asks for the emoji
// form of the character before it.
constexpr char32_t Joiner = 0x200D, EmojiSelector = 0xFE0F;

// Only decides whether FriBidi has to run, so the ranges may be generous: an en dash (0x2013)
// falls into one of them and merely costs that run. The marks and controls for direction are
// included.
bool IsRightToLeft(char32_t c) {
    return (c >= 0x0590 && c <= 0x08FF) || (c >= 0x200F && c <= 0x202E) || (c >= 0x2067 && c <= 0x2069) ||
           (c >= 0xFB1D && c <= 0xFDFF) || (c >= 0xFE70 && c <= 0xFEFC) || (c >= 0x10800 && c <= 0x10FFF) ||
           (c >= 0x1E800 && c <= 0x1EFFF);
}

// What is drawn onto, or together with, the character before.
bool Follows(char32_t c, char32_t previous) {
    // What comes after a joiner follows too, so a joined emoji is never split. The last range
    // holds the skin tones.
    if (previous == Joiner || c == Joiner || (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0x1F3FB && c <= 0x1F3FF))
        return true;
    const hb_unicode_general_category_t kind = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
    return kind == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || kind == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
           kind == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK;
}

// Scripts that are written without spaces between words.
bool IsIdeograph(char32_t c) {
    // Kana, Hangul, full-width forms and emoji are in these ranges as well, so lines may end
    // beside them.
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xAC00 && c <= 0xD7A3) || (c >= 0xF900 && c <= 0xFAFF) ||
           (c >= 0xFF01 && c <= 0xFFEF) || (c >= 0x1F000 && c <= 0x1FAFF) || (c >= 0x20000 && c <= 0x3FFFF);
}

// Whether a line may end between two characters.
bool CanBreak(char32_t a, char32_t b) {
    constexpr std::u32string_view notFirst =
        U".,:;!?)]}%\u2026\u3001\u3002\u3005\u3009\u300B\u300D\u300F\u3011\u3015\u3017"
        U"\u3041\u3043\u3045\u3047\u3049\u3063\u3083\u3085\u3087\u30A1\u30A3\u30A5\u30A7"
        U"\u30A9\u30C3\u30E3\u30E5\u30E7\u30FB\u30FC\uFF01\uFF09\uFF0C\uFF0E\uFF1A\uFF1B\uFF1F";
    constexpr std::u32string_view notLast = U"([{\u3008\u300A\u300C\u300E\u3010\u3014\u3016\uFF08";
    // Spaces stay on the line that they end: in "a  b" only the second space allows a break.
    if (b == ' ' || b == '\n' || Follows(b, a)) return false;
    if (a == ' ' || a == '\t' || a == 0x200B || a == 0x3000 || a == 0x00AD) return true;
    // "well-known" may break after the hyphen, while "10-20" and "1/2" stay whole.
    if (a == '-' || a == 0x2013 || a == 0x2014 || a == '/') return b > '9' || b < '0';
    if (notFirst.find(b) != std::u32string_view::npos || notLast.find(a) != std::u32string_view::npos) return false;
    // One ideograph on either side is enough; between two Latin letters there is no break, and a
    // no-break space forbids it.
    return a != 0x00A0 && b != 0x00A0 && (IsIdeograph(a) || IsIdeograph(b));
}

class Shaper {
public:
    Shaper(const TextStyle& style, const Font& font, ShapedText& out) : style_(style), font_(font), out_(out) {
        const auto& characters = out.text.characters;
        codes_.clear();
        for (const auto& character : characters) codes_.push_back(character.code);
        out.glyphs.clear();
        out.items.clear();
        // Shape adds to the advances and tests begins for the first glyph of a character, so both
        // must start at zero.
        out.advance.assign(codes_.size(), 0);
        out.begins.assign(codes_.size(), 0);
        out.breakAfter.assign(codes_.size(), ShapedText::Break::No);
    }

    void Run() {
        if (codes_.empty()) return;
        FindBreaks();
        FindLevels();
        // Each call returns the end of its item, at least one further on, so the loop always
        // advances.
        for (std::uint32_t first = 0; first < codes_.size();) first = ShapeItem(first);
    }

private:
    std::uint32_t Length() const { return static_cast<std::uint32_t>(codes_.size()); }
    const TextRun& RunOf(std::uint32_t character) const { return out_.text.runs[out_.text.characters[character].run]; }

    void FindBreaks() {
        for (std::size_t i = 0; i < codes_.size(); ++i) {
            if (codes_[i] == '\n')
                out_.breakAfter[i] = ShapedText::Break::Always;
            else if (i + 1 < codes_.size() && CanBreak(codes_[i], codes_[i + 1]))
                out_.breakAfter[i] = ShapedText::Break::Allowed;
        }
    }

    // Which characters run from right to left, paragraph by paragraph.
    void FindLevels() {
        // Level 0 means left to right, and a line end keeps it, since FriBidi sees only the
        // characters between line ends.
        levels_.assign(codes_.size(), 0);
        if (std::none_of(codes_.begin(), codes_.end(), IsRightToLeft)) return;
        for (std::size_t first = 0; first < codes_.size();) {
            const std::size_t end = static_cast<std::size_t>(
                std::find(codes_.begin() + static_cast<std::ptrdiff_t>(first), codes_.end(), U'\n') - codes_.begin());
            const auto length = static_cast<FriBidiStrIndex>(end - first);
            if (length > 0) {
                const auto* text = reinterpret_cast<const FriBidiChar*>(&codes_[first]);
                kinds_.resize(end - first);
                brackets_.resize(end - first);
                fribidi_get_bidi_types(text, length, kinds_.data());
                fribidi_get_bracket_types(text, length, kinds_.data(), brackets_.data());
                // Lets FriBidi take the direction from the paragraph's first strong letter.
                FriBidiParType direction = FRIBIDI_PAR_ON;
                // Only a lack of memory makes it fail; the text then runs from left to right.
                if (fribidi_get_par_embedding_levels_ex(kinds_.data(), brackets_.data(), length, &direction,
                                                        &levels_[first]) == 0)
                    std::fill_n(levels_.begin() + static_cast<std::ptrdiff_t>(first), length, FriBidiLevel{0});
            }
            first = end + 1;
        }
    }

    FontFace& FaceOf(std::uint32_t at, const FontFace* previous) const {
        const TextRun& run = RunOf(at);
        // Tags can add bold or italic to the style, but not take them away.
        FontFace& form = font_.Form(style_.bold || run.bold, style_.italic || run.italic);
        const char32_t code = codes_[at];
        // Spaces stay with the word before them, so that it is shaped as one.
        if (previous && at > 0 && (Follows(code, codes_[at - 1]) || (code == ' ' && !previous->IsColored())) &&
            RunOf(at - 1) == run)
            return FontFace::Number(previous->Number());
        // The selector stands after the character that it changes, hence the look ahead.
        return Font::FaceFor(code, form, at + 1 < Length() && codes_[at + 1] == EmojiSelector);
    }

    // Runs that differ only in colour, alpha, underline or link are shaped together, so kerning
    // and joined letters survive a colour tag. Each glyph finds its own run again through its
    // character.
    bool SameItem(std::uint32_t a, std::uint32_t b) const {
        if (out_.text.characters[a].run == out_.text.characters[b].run) return true;
        const TextRun &x = RunOf(a), &y = RunOf(b);
        return x.size == y.size && x.bold == y.bold && x.italic == y.italic && !x.sprite && !y.sprite;
    }

    std::uint32_t ShapeItem(std::uint32_t first) {
        const TextRun& run = RunOf(first);
        ShapedText::Item item{};
        item.first = first;
        item.end = first + 1;
        item.firstGlyph = static_cast<std::uint32_t>(out_.glyphs.size());
        item.level = static_cast<std::uint8_t>(levels_[first]);
        if (run.sprite) {
            item.sprite = true;
            // Keeps the sprite's proportions: one of 64 by 32 is twice SpriteHeight wide. A sprite
            // without height counts as square.
            out_.advance[first] =
                run.sprite->size.y > 0 ? SpriteHeight * run.sprite->size.x / run.sprite->size.y : SpriteHeight;
            out_.begins[first] = 1;
            out_.glyphs.push_back({0, first, out_.advance[first], 0, 0});
        } else if (codes_[first] == '\n') {
            // No glyph and no advance, but a caret can stand here.
            out_.begins[first] = 1;
        } else {
            FontFace& face = FaceOf(first, nullptr);
            item.face = face.Number();
            // Glyphs are slanted artificially when italic is wanted but the face is not the font's
            // own italic, either because there is none or because the character came from another
            // face. Coloured faces stay upright.
            item.slanted = (style_.italic || run.italic) && !face.IsColored() &&
                           !(font_.HasItalic() && &face == &font_.Form(style_.bold || run.bold, true));
            hb_script_t script = ScriptOf(first);
            const FontFace* last = &face;
            while (item.end < Length() && codes_[item.end] != '\n' && levels_[item.end] == levels_[first] &&
                   SameItem(first, item.end)) {
                const FontFace& next = FaceOf(item.end, last);
                if (&next != &face) break;
                const hb_script_t other = ScriptOf(item.end);
                // Spaces, digits and most punctuation have no script of their own and join any
                // item. In "(abc" the bracket is shaped as Latin once the "a" is reached, while a
                // Cyrillic letter after "abc" ends the item.
                if (other != HB_SCRIPT_COMMON && other != HB_SCRIPT_INHERITED) {
                    if (script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED) script = other;
                    if (script != other) break;
                }
                ++item.end;
            }
            Shape(item, face, script);
        }
        item.endGlyph = static_cast<std::uint32_t>(out_.glyphs.size());
        out_.items.push_back(item);
        return item.end;
    }

    hb_script_t ScriptOf(std::uint32_t at) const {
        return hb_unicode_script(hb_unicode_funcs_get_default(), codes_[at]);
    }

    void Shape(const ShapedText::Item& item, const FontFace& face, hb_script_t script) {
        if (!face.Shaper()) {
            // Without a shaper there are no glyphs, yet every character still counts for carets.
            for (std::uint32_t i = item.first; i < item.end; ++i) out_.begins[i] = 1;
            return;
        }
        static hb_buffer_t* const buffer = hb_buffer_create();
        hb_buffer_clear_contents(buffer);
        // Marks share the cluster of their base character, and clusters never go back and forth,
        // so each belongs to one stretch of the text.
        hb_buffer_set_cluster_level(buffer, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_GRAPHEMES);
        // HarfBuzz gets the whole text with the item's range: it sees the neighbours, which joined
        // scripts need at an item's edge, and its clusters are indices into the whole text, as the
        // loop below expects.
        hb_buffer_add_codepoints(buffer, reinterpret_cast<const hb_codepoint_t*>(codes_.data()),
                                 static_cast<int>(codes_.size()), item.first, static_cast<int>(item.end - item.first));
        hb_buffer_set_direction(buffer, item.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(buffer, script);
        hb_buffer_set_language(buffer, hb_language_get_default());
        // Joined letters such as "fi" would be one character for carets and for texts that appear letter by letter.
        const hb_feature_t separate{HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)};
        // Only Latin loses its ligatures; other scripts keep theirs.
        hb_shape(face.Shaper(), buffer, &separate, script == HB_SCRIPT_LATIN ? 1 : 0);

        unsigned count;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        for (unsigned i = 0; i < count; ++i) {
            const std::uint32_t character = glyphs[i].cluster;
            float advance = static_cast<float>(places[i].x_advance) / 1000;
            // Spacing is added once for each cluster, on its first glyph: an advance of 550 with a
            // spacing of 0.05 gives 0.6, and an accent of no width after it adds nothing.
            if (!out_.begins[character]) advance += style_.characterSpacing;
            out_.begins[character] = 1;
            out_.advance[character] += advance;
            out_.glyphs.push_back({glyphs[i].codepoint, character, advance,
                                   static_cast<float>(places[i].x_offset) / 1000,
                                   static_cast<float>(places[i].y_offset) / 1000});
        }
    }

    const TextStyle& style_;
    const Font& font_;
    ShapedText& out_;

    // Kept from text to text.
    static inline std::vector<char32_t> codes_;
    static inline std::vector<FriBidiLevel> levels_;
    static inline std::vector<FriBidiCharType> kinds_;
    static inline std::vector<FriBidiBracketType> brackets_;
};

}  // namespace

// Needs text.text filled by ReadMarkup; everything else in it is replaced.
void ShapeText(const TextStyle& style, const Font& font, ShapedText& text) {
    Shaper(style, font, text).Run();
}

}  // namespace engine
