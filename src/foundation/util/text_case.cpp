#include "foundation/util/text_case.h"

#include <locale.h>
#include <unicode/normalizer2.h>
#include <unicode/unistr.h>
#include <wctype.h>

#include <stdexcept>
#include <utility>

#include "engine/core/utf8.h"
#include "foundation/util/character_class.h"

namespace foundation {
namespace {

// The letters' cases come from the C library's table for UTF-8, which is the same whatever language the device is set
// to. Without that table only the letters A to Z have cases.
locale_t Letters() {
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return letters;
}

char32_t UpperLetter(char32_t c) {
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 0x20 : c;
    return Letters() ? static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), Letters())) : c;
}

char32_t LowerLetter(char32_t c) {
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 0x20 : c;
    return Letters() ? static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), Letters())) : c;
}

struct Cases {
    bool turkish;

    explicit Cases(std::string_view culture) : turkish(culture.substr(0, 2) == "tr" || culture.substr(0, 2) == "az") {}

    char32_t Upper(char32_t c) const { return turkish && c == U'i' ? U'İ' : UpperLetter(c); }
    char32_t Lower(char32_t c) const {
        if (turkish && c == U'I') return U'ı';
        return c == U'İ' ? U'i' : LowerLetter(c);
    }
};

// Calls `change` for each letter with whether it begins a word.
template <class Change>
std::string Rewrite(std::string_view text, Change change) {
    std::string out;
    out.reserve(text.size());
    bool inWord = false;
    while (!text.empty()) {
        const char32_t letter = engine::NextCharacter(text);
        engine::AppendCharacter(out, change(letter, !inWord));
        const bool digit = letter >= U'0' && letter <= U'9';
        const bool isLetter = UpperLetter(letter) != letter || LowerLetter(letter) != letter ||
                              (letter >= 0x80 && Letters() && iswalpha_l(static_cast<wint_t>(letter), Letters()));
        // An apostrophe doesn't end a word.
        inWord = isLetter || digit || (inWord && (letter == U'\'' || letter == U'’'));
    }
    return out;
}

}  // namespace

std::string ToUpper(std::string_view text, std::string_view culture) {
    const Cases cases(culture);
    return Rewrite(text, [&](char32_t c, bool) { return cases.Upper(c); });
}

std::string ToLower(std::string_view text, std::string_view culture) {
    const Cases cases(culture);
    return Rewrite(text, [&](char32_t c, bool) { return cases.Lower(c); });
}

std::string ToTitle(std::string_view text, std::string_view culture) {
    const Cases cases(culture);
    return Rewrite(text, [&](char32_t c, bool first) { return first ? cases.Upper(c) : cases.Lower(c); });
}

std::string ToSentence(std::string_view text, std::string_view culture) {
    const Cases cases(culture);
    bool first = true;
    return Rewrite(text,
                   [&](char32_t c, bool) { return std::exchange(first, false) ? cases.Upper(c) : cases.Lower(c); });
}

std::string FoldCase(std::string_view text) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2* folding = icu::Normalizer2::getNFKCCasefoldInstance(status);
    std::string folded;
    if (U_SUCCESS(status)) folding->normalize(icu::UnicodeString::fromUTF8(text), status).toUTF8String(folded);
    if (U_FAILURE(status)) throw std::runtime_error(std::string("Cannot fold a text: ") + u_errorName(status));
    return folded;
}

std::string FoldAccents(std::string_view text) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2* taking = icu::Normalizer2::getNFDInstance(status);
    icu::UnicodeString apart;
    if (U_SUCCESS(status)) apart = taking->normalize(icu::UnicodeString::fromUTF8(FoldCase(text)), status);
    if (U_FAILURE(status)) throw std::runtime_error(std::string("Cannot fold a text: ") + u_errorName(status));
    icu::UnicodeString plain;
    for (int i = 0; i < apart.length(); ++i) {
        const char16_t unit = apart[i];
        const bool isAccent = unit >= 0x300 && unit < 0x370;
        if (!isAccent) plain += unit;
    }
    std::string folded;
    return plain.toUTF8String(folded);
}

bool IsUpper(char32_t letter) {
    return LowerLetter(letter) != letter && UpperLetter(letter) == letter;
}

bool IsBlank(std::string_view text) {
    while (!text.empty()) {
        if (CanBeSeenAlone(engine::NextCharacter(text))) return false;
    }
    return true;
}

}  // namespace foundation
