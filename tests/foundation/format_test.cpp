/*
 * Covers the text helpers: placeholder formatting, the logger built on it, letter case and
 * character classes, rich text tags, colours, gradients, URLs and the random number generator.
 * Most tests are tables or single calls that pin exact output, including what happens to malformed
 * input. The logger test is the exception, as it changes a level that all loggers share and
 * depends on the order of its calls.
 */
#include <gmock/gmock.h>

#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/log.h"
#include "foundation/logging/logger.h"
#include "foundation/util/character_class.h"
#include "foundation/util/composite_format.h"
#include "foundation/util/gradient.h"
#include "foundation/util/rng.h"
#include "foundation/util/text_case.h"
#include "foundation/util/text_utils.h"
#include "foundation/util/url.h"

namespace foundation {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(CompositeFormatTest, FillsPlaceholders) {
    // Halves round away from zero: 0.125 gives 0.13 and 2.5 gives 3. A result that rounds to zero
    // loses its minus sign, so -0.4 gives 0. Widths count characters and not bytes: né takes three
    // bytes in UTF-8 but is padded with two blanks to reach four.
    const struct {
        const char* format;
        FormatArg arg;
        const char* text;
    } cases[] = {
        {"a {0} b {0}", 7, "a 7 b 7"},
        {"{{{0}}}", "x", "{x}"},
        {"{0:D2}", -5, "-05"},
        {"{0:N0}", 1234567, "1,234,567"},
        {"{0:N0}", -999, "-999"},
        {"{0:N1}", 1234.25, "1,234.3"},
        {"{0:F0}", 2.5f, "3"},
        {"{0:F2}", 0.125, "0.13"},
        {"{0:F1}", 99.96, "100.0"},
        {"{0:F0}", -0.4, "0"},
        {"{0:X2}", 10, "0A"},
        {"{0:0}K", 19, "19K"},
        {"{0:00.00}", 3.14159, "03.14"},
        {"{0:0.#}", 2.0, "2"},
        {"{0:0.#}", 2.25, "2.3"},
        {"{0:0.##}", 0.1f, "0.1"},
        {"{0:#,##0}", 12345, "12,345"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", 100000.0f, "100000"},
        {"{0}", 2147483648.0f, "2.147484E+09"},
        {"{0}", 0.00001f, "1E-05"},
        {"{0}", 0.1 + 0.2, "0.3"},
        {"{0}", 1e14, "100000000000000"},
        {"{0}", true, "True"},
        {"{0}", std::uint64_t{18'446'744'073'709'551'615u}, "18446744073709551615"},
        {"{0}", INT64_MIN, "-9223372036854775808"},
        {"[{0,4}] [{0,-4}]", "né", "[  né] [né  ]"},
        // What can't be filled is shown as it is.
        {"{1}", 7, "{1}"},
        {"{0", 7, "{0"},
        {"100} {0}", 7, "100} {0}"},
        {"{name}", 7, "{name}"},
        {"{0:D2}", 1.5, "{0:D2}"},
        {"{0,99999999}", 7, "{0,99999999}"},
        {"{99999999999}", 7, "{99999999999}"},
    };
    for (const auto& [format, arg, text] : cases) EXPECT_EQ(FormatText(format, arg), text) << format;
}

TEST(LoggerTest, NumbersItsPlaceholdersAndKeepsItsLevel) {
    std::vector<std::string> lines;
    // The subscription lasts as long as this object, so it has to be kept in a variable.
    const auto listening = engine::Logged().Subscribe(
        [&](engine::LogLevel, std::string_view text) { lines.push_back(std::string(text)); });
    // This line does not arrive in the list; output reaches the listener only after GetLogger
    // below.
    Logger::Default()->LogError("nobody listens yet");
    const auto logger = LogUtils::GetLogger();
    EXPECT_EQ(logger, Logger::Default());
    logger->LogDebug("too quiet");
    // Names are replaced by numbers in order of appearance. With no argument to fill it, {x} is
    // left as {0}, while {b} and {a} in the next call become 0 and 1 and take the arguments in
    // that order.
    logger->LogWarning("{x}");
    logger->LogError("{b} and {a}", 1, "2");
    // The unclosed brace spoils the whole text, so the valid {0:D2} in front of it is not filled
    // either.
    logger->LogError("{0:D2} {broken", 7);
    Logger::SetLogLevel(LogLevel::Debug);
    logger->LogDebug("{0:D2}", 7);
    // The level is static and would otherwise stay at Debug for the tests that follow.
    Logger::SetLogLevel(LogLevel::Information);
    EXPECT_THAT(lines,
                ElementsAre("{0}\n Fields: ", "1 and 2\n Fields: ", "{0:D2} {broken\n Fields: ", "07\n Fields: "));
}

TEST(TextTest, ChangesLetterCaseByLanguage) {
    EXPECT_EQ(ToUpper("istanbul straße é", "tr"), "İSTANBUL STRAßE É");
    EXPECT_EQ(ToUpper("istanbul", "en"), "ISTANBUL");
    EXPECT_EQ(ToLower("IĞDIR", "tr"), "ığdır");
    EXPECT_EQ(ToTitle("the player's 2nd ÉTOILE"), "The Player's 2nd Étoile");
    // Blank means that nothing is visible: besides spaces these are filler letters, the empty
    // braille cell, zero-width characters and combining marks with no base.
    for (const char* unseen :
         {" \t\u3000", "\u3164\u3164", "\u2800", "\u115f\u1160", "\uffa0", "\u200b\u2060", "\u0301\ufe0f"}) {
        EXPECT_TRUE(IsBlank(unseen)) << unseen;
    }
    for (const char* seen : {"\u115f\u1161", "e\u0301", "\u2764\ufe0f", " .", "\u2801"})
        EXPECT_FALSE(IsBlank(seen)) << seen;
    // The loop also visits the zero that ends the literal, which is why the expected value is c !=
    // 0.
    for (const char32_t c : U"aÉж名ไ7٣") EXPECT_EQ(IsLetterOrDigit(c), c != 0) << static_cast<int>(c);
    for (const char32_t c : U"_-.🏆 \n") EXPECT_FALSE(IsLetterOrDigit(c)) << static_cast<int>(c);
    EXPECT_TRUE(IsSpaceSeparator(U' ') && IsSpaceSeparator(U'\u3000') && !IsSpaceSeparator(U'\t'));
    // Each capital starts a word of its own, so HP becomes h_p.
    EXPECT_EQ(TextUtils::FromCamelToSnakeCase("HPBar"), "h_p_bar");
    EXPECT_EQ(TextUtils::FirstChar(" x"), " ");
    // Text of blanks alone has no first character, although a leading blank before other text
    // counts as one.
    EXPECT_EQ(TextUtils::FirstChar("  "), "");
    EXPECT_EQ(TextUtils::FirstChar("élan"), "é");
}

TEST(TextTest, DisarmsTagsOfPlayers) {
    // Only the named tag is disarmed, by swapping its bracket for the full-width one; <b> keeps
    // working.
    EXPECT_EQ(TextUtils::DisableRichTextSize("<size=99>big</size><b>"), "＜size=99>big＜/size><b>");
    EXPECT_EQ(TextUtils::DisableRichTextLink("a<link=\"x\">y</link>"), "a＜link=\"x\">y＜/link>");
    // Here every bracket and brace gets an invisible word joiner behind it, so neither tags nor
    // placeholders are recognised.
    EXPECT_EQ(TextUtils::PlayerText("<b>{coin}"), "<\u2060b>{\u2060coin}");
}

TEST(ColorTest, WritesAndShadesColors) {
    // Channels are cut and not rounded: 0.5 times 255 is 127.5 and gives 7F. Values outside 0 to 1
    // are clamped, and alpha is left out.
    EXPECT_EQ(ColorUtils::ToRGBHex({1, 0.5f, 0, 0.2f}), "#FF7F00");
    EXPECT_EQ(ColorUtils::ToRGBHex({-1, 2, 0.999f, 1}), "#00FFFE");
    EXPECT_EQ(TextUtils::ApplyColor("x", {0, 0, 1, 1}), "<color=#0000FF>x</color>");
    // Red, green and blue each lead once, and the grey has no hue, so each branch of a usual HSV
    // conversion is passed.
    const engine::Color colors[] = {{0.2f, 0.4f, 0.8f}, {0.9f, 0.1f, 0.3f}, {0.5f, 0.7f, 0}, {0.4f, 0.4f, 0.4f}};
    for (const engine::Color& color : colors) {
        const engine::Color same = ColorUtils::WithHSVMultipliers(color, 1, 1, 1);
        EXPECT_NEAR(same.r, color.r, 1e-5);
        EXPECT_NEAR(same.g, color.g, 1e-5);
        EXPECT_NEAR(same.b, color.b, 1e-5);
    }
    // Nothing is clamped. The saturation of 0.5 becomes 1.25 and the value 1 becomes 2, so the
    // lowest channel is 2 * (1 - 1.25) = -0.5. Alpha is set to 1 whatever it was.
    const engine::Color strong = ColorUtils::WithHSVMultipliers({1, 0.5f, 0.5f, 0}, 1, 2.5f, 2);
    EXPECT_NEAR(strong.r, 2, 1e-5);
    EXPECT_NEAR(strong.g, -0.5, 1e-5);
    EXPECT_EQ(strong.a, 1);
}

TEST(GradientTest, BlendsAtEveryKey) {
    const Gradient a{{{{1, 0, 0}, 0}, {{0, 0, 0}, 1}}, {{{1, 1, 1, 0}, 0}, {{1, 1, 1, 1}, 1}}};
    const Gradient b{{{{0, 0, 1}, 0.5f}}, {{{1, 1, 1, 1}, 0}}};
    const Gradient half = GradientUtils::Lerp(a, b, 0.5f);
    // The keys of both gradients are merged: 0 and 1 from the first, 0.5 from the second.
    ASSERT_EQ(half.ColorKeys.size(), 3u);
    // At 0.5 the first gives half red at alpha 0.5 and the second full blue at alpha 1; the mean
    // is 0.25, 0, 0.5, 0.75.
    EXPECT_EQ(half.Evaluate(0.5f), (engine::Color{0.25f, 0, 0.5f, 0.75f}));
    // The factor 2 is clamped to 1, which gives the second gradient unchanged.
    EXPECT_EQ(GradientUtils::Lerp(a, b, 2).Evaluate(1), (engine::Color{0, 0, 1, 1}));
}

TEST(UrlTest, SplitsBaseAndParameters) {
    const Url url("a/b?replay=a=b&x&=v&k=1&k=2");
    EXPECT_EQ(url.UrlBase(), "a/b");
    // A pair is split at its first equals sign, the last k wins, and a pair without a name is kept
    // whole as a key.
    EXPECT_THAT(url.UrlParams(), ElementsAre(Pair("=v", ""), Pair("k", "2"), Pair("replay", "a=b"), Pair("x", "")));
    // With a second question mark the whole text counts as the base.
    EXPECT_EQ(Url("a?b?c=1").UrlBase(), "a?b?c=1");
    EXPECT_TRUE(Url("a?b").UrlParams().empty());
    EXPECT_EQ(Url(" ").UrlBase(), "");
}

TEST(RngTest, RepeatsItsSequence) {
    // The seed keeps its low 31 bits, so 2^31 + 1 is the same as 1.
    Utils::Rng rng((std::uint64_t{1} << 31) + 1);
    EXPECT_EQ(rng.Seed(), 1u);
    EXPECT_EQ(rng.GenInt(0), 1103527590);
    EXPECT_EQ(rng.GenInt(0), 377401575);
    // The first number of seed 1 is 1103527590, and its remainder by 10 is 0.
    EXPECT_EQ(Utils::Rng(1).GenInt(10), 0);
}

}  // namespace
}  // namespace foundation
