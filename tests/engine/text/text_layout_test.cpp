/*
 * Lays out short texts in the body font of the theme and checks the characters, lines, sizes,
 * links and meshes that result. Nearly every test goes through Lay, which takes a style from Body
 * and an optional box. Positions start at the top left of the box and y goes up, so everything
 * below the top edge is negative. Widths are measured with the same font or compared with loose
 * limits, so that the tests do not hold exact glyph sizes.
 */
#include "engine/text/text_layout.h"

#include <gtest/gtest.h>

#include <chrono>

#include "engine/assets/theme.h"
#include "engine/core/log.h"
#include "thread_time.h"

namespace engine {
namespace {

TextStyle Body(float size = 40) {
    TextStyle style;
    style.font = Theme::Current().FindFont("body");
    style.size = size;
    return style;
}

// A box side of zero sets no limit: the line breaking tests give only a width and get as many
// lines as the text needs.
TextLayout Lay(std::string_view text, const TextStyle& style = Body(), Vec2 box = {}) {
    TextLayout layout;
    layout.Set(text, style, box);
    return layout;
}

TEST(TextLayoutTest, TagsAreNotShownButWhatIsNoTagIs) {
    struct Case {
        const char* text;
        std::size_t characters;
    };
    // Counts what a reader sees. A line break tag is one character, and a closing tag without its
    // opening one is still swallowed. A known tag whose value makes no sense is shown whole, so
    // "<color=nonsense>" gives all its 16 characters.
    const Case cases[] = {{"plain", 5},
                          {"<b>bold</b>", 4},
                          {"<color=#FF0000>red</color>", 3},
                          {"<color=\"red\">red</color>", 3},
                          {"<size=150%>a</size><size=20>b</size>", 2},
                          {"<alpha=#80>a", 1},
                          {"<link=\"x\">a</link></u>", 1},
                          {"a<br>b", 3},
                          {"1 < 2 > 0", 9},
                          {"<3", 2},
                          {"<unknown>", 9},
                          {"<color=nonsense>", 16},
                          {"<size=-4>", 9},
                          {"<size=nan>", 10},
                          {"<", 1},
                          {"", 0}};
    for (const Case& each : cases) EXPECT_EQ(Lay(each.text).Characters().size(), each.characters) << each.text;

    TextStyle literal = Body();
    // Now the tags are plain text: 3 + 4 + 4 characters.
    literal.literal = true;
    EXPECT_EQ(Lay("<b>bold</b>", literal).Characters().size(), 11u);
}

TEST(TextLayoutTest, LinesBreakWhereReadersExpect) {
    // Writes the text again with a bar wherever a new line begins, adding bars until there are as
    // many as the line number of the character. Offsets count bytes, so the text has to be ASCII
    // here, and it must not contain a bar itself.
    const auto breaks = [](std::string text, float width) {
        const TextLayout layout = Lay(text, Body(), {width, 0});
        std::string lines;
        for (const auto& character : layout.Characters()) {
            while (static_cast<std::size_t>(character.line) > std::size_t(std::count(lines.begin(), lines.end(), '|')))
                lines += '|';
            lines += text[character.offset];
        }
        EXPECT_LE(layout.Size().x, width);
        return lines;
    };
    // The width of six letters, with one unit to spare for rounding.
    const float six = MeasureText("aaaaaa", Body()).x + 1;
    EXPECT_EQ(breaks("aaa bbb cc", six), "aaa |bbb cc");
    // A word wider than the line is broken between its letters, and what is left shares its line
    // with the next word.
    EXPECT_EQ(breaks("aaaaaaaa b", six), "aaaaaa|aa b");
    // A newline belongs to the line it ends. The empty line after the last one has no character
    // and so gets no bar.
    EXPECT_EQ(breaks("aa\nbb\n", six), "aa\n|bb\n");
    EXPECT_EQ(breaks("aaa-bbb", six), "aaa-|bbb");
    // Twice the lines, twice the height.
    EXPECT_FLOAT_EQ(Lay("a\na").Size().y, 2 * Lay("a").Size().y);
    // Ideographs break anywhere, but no line begins with a full stop.
    const float three = MeasureText("一二三", Body()).x + 1;
    EXPECT_EQ(Lay("一二三四。", Body(), {three, 0}).Lines().size(), 2u);
    EXPECT_EQ(Lay("一二三。", Body(), {three, 0}).Characters()[2].line, 1);
}

TEST(TextLayoutTest, FitsItsBox) {
    const std::string text = "A rather long sentence that needs a good deal of room";
    TextStyle style = Body(60);
    style.autoSize = true;
    style.minSize = 10;
    const TextLayout small = Lay(text, style, {400, 150});
    EXPECT_LT(small.FontSize(), 60);
    // Well above the smallest size of 10, so the text was fitted to the box and not just dropped
    // to the minimum.
    EXPECT_GT(small.FontSize(), 20);
    EXPECT_LE(small.Size().x, 400);
    EXPECT_LE(small.Size().y, 150);
    EXPECT_FLOAT_EQ(Lay("Short", style, {400, 150}).FontSize(), 60);

    style.autoSize = false;
    style.overflow = TextOverflow::Ellipsis;
    // At a fixed size of 60 the text has to be cut instead. The last line, with its ellipsis, must
    // still lie within the box.
    const TextLayout cut = Lay(text, style, {400, 150});
    EXPECT_TRUE(cut.IsCut());
    EXPECT_LE(cut.Lines().back().right, 400);
    EXPECT_GE(cut.Lines().back().bottom, -150);
    EXPECT_FALSE(Lay("Short", style, {400, 150}).IsCut());
}

TEST(TextLayoutTest, AlignsWithinTheBox) {
    TextStyle style = Body();
    style.align = TextAlign::Right;
    style.anchor = TextAnchor::Bottom;
    const auto line = Lay("a", style, {300, 200}).Lines()[0];
    EXPECT_FLOAT_EQ(line.right, 300);
    EXPECT_FLOAT_EQ(line.bottom, -200);
    style.align = TextAlign::Center;
    style.anchor = TextAnchor::Middle;
    const auto middle = Lay("a", style, {300, 200}).Lines()[0];
    // The sum of both edges is twice the middle: 2 * 150 across and 2 * -100 down.
    EXPECT_NEAR(middle.left + middle.right, 300, 1e-3f);
    EXPECT_NEAR(middle.top + middle.bottom, -200, 1e-3f);
}

TEST(TextLayoutTest, EveryScriptHasCharactersForCarets) {
    // What the reader takes for one character is one: a family, a flag, a letter with its accent.
    EXPECT_EQ(Lay("👨‍👩‍👧").Characters().size(), 1u);
    // Two code points, one for each letter of the country code.
    EXPECT_EQ(Lay("🇩🇪").Characters().size(), 1u);
    EXPECT_EQ(Lay("e\u0301").Characters().size(), 1u);
    // A font may draw these two as one ligature, but a caret must still fit between them.
    EXPECT_EQ(Lay("fi").Characters().size(), 2u);

    // Hebrew begins on the right, the number within it is read from left to right.
    const TextLayout hebrew = Lay("שלום 12");
    const auto characters = hebrew.Characters();
    ASSERT_EQ(characters.size(), 7u);
    // Characters are in reading order: four letters, a space, two digits. Left is the edge where
    // reading a character begins, so for a letter read from the right it is the greater one.
    EXPECT_GT(characters[0].left, characters[0].right);
    EXPECT_GT(characters[0].left, characters[3].left);
    EXPECT_LT(characters[5].left, characters[6].left);
    // The whole number stands to the left of the last Hebrew letter.
    EXPECT_LT(characters[6].left, characters[3].right);
    EXPECT_NEAR(characters[0].left, hebrew.Size().x, 0.01f);
}

TEST(TextLayoutTest, FindsTheLinkUnderATouch) {
    const TextLayout layout = Lay("see <link=rules>the rules</link>");
    ASSERT_EQ(layout.Links().size(), 1u);
    // Halfway down the only line.
    const float y = -layout.Size().y / 2;
    EXPECT_EQ(layout.LinkAt({2, y}), nullptr);
    const std::string* link = layout.LinkAt({layout.Size().x - 2, y});
    ASSERT_NE(link, nullptr);
    EXPECT_EQ(*link, "rules");
}

TEST(TextLayoutTest, MeshesAreQuadsThatGrowLetterByLetter) {
    const TextLayout layout = Lay("ab c😀");
    TextMesh mesh;
    layout.Build(mesh, {100, 50});
    // Letters and the emoji go into separate parts. The space has no quad, so three letters make
    // 12 vertices.
    ASSERT_EQ(mesh.parts.size(), 2u);
    EXPECT_TRUE(mesh.parts[0].letters);
    EXPECT_EQ(mesh.parts[0].mesh.vertices.size(), 12u);
    EXPECT_EQ(mesh.parts[1].mesh.vertices.size(), 4u);
    const Rect bounds = mesh.parts[0].mesh.Bounds();
    EXPECT_GT(bounds.x, 90);
    EXPECT_LT(bounds.y + bounds.height, 55);
    // Building again replaces the earlier quads. With only two characters shown, the part of the
    // emoji remains in the list but is empty.
    layout.Build(mesh, {100, 50}, 2);
    EXPECT_EQ(mesh.parts[0].mesh.vertices.size(), 8u);
    EXPECT_TRUE(mesh.parts[1].mesh.Empty());
}

TEST(TextLayoutTest, BadTextIsShownAsFarAsItGoes) {
    // Neither byte is valid UTF-8: one can never occur, the other lacks its second byte. Each
    // counts as a character.
    EXPECT_EQ(Lay("a\xFF\xC3").Characters().size(), 3u);
    // The length is given because a plain literal would end at the zero.
    EXPECT_EQ(Lay(std::string("a\0b", 3)).Characters().size(), 3u);

    const auto begin = testing::ThreadTime();
    // Each piece strains something else, such as tags that are never closed, empty lines, one
    // endless word, or a direction that keeps changing.
    for (const char* piece : {"word ", "<b>", "<color=red>x", "\n", "x", "\u05D0 1 (", "<size=200%>a"}) {
        std::string huge;
        while (huge.size() < 1'000'000) huge += piece;
        TextStyle style = Body();
        style.autoSize = true;
        const TextLayout layout = Lay(huge, style, {500, 500});
        // Far fewer than a million: the layout must stop early when the text is much too long for
        // its box.
        EXPECT_LT(layout.Characters().size(), 30'000u);
        TextMesh mesh;
        layout.Build(mesh, {});
    }
    EXPECT_LT(testing::ThreadTime() - begin, std::chrono::seconds(20));
}

TEST(FontTest, KnowsWhatItCanDraw) {
    const FontRef font = Theme::Current().FindFont("body");
    // Looping over a literal includes its closing zero, which is let through below.
    for (const char32_t character : U"aЖ中ก😀★")
        EXPECT_TRUE(character == 0 || font->CanDraw(character)) << std::uint32_t(character);
    // The last code point is reserved as no character, and the next one is for private use, so no
    // glyph is expected for either.
    EXPECT_FALSE(font->CanDraw(0x10FFFF));
    EXPECT_FALSE(font->CanDraw(0xE123));
}

TEST(FontTest, AMissingFontLeavesOthersToDraw) {
    SetLogThreshold(LogLevel::Exception);
    TextStyle style = Body();
    // First a file that does not exist, then one that exists but is no font. Either way the text
    // must get a width from other fonts.
    style.font = std::make_shared<Font>("broken", Font::Files{"no/such/file.ttf"});
    EXPECT_GT(Lay("still here", style).Size().x, 100);
    style.font = std::make_shared<Font>("no font", Font::Files{HC_SOURCE_DIR "/CMakeLists.txt"});
    EXPECT_GT(Lay("still here", style).Size().x, 100);
}

}  // namespace
}  // namespace engine
