/*
 * Writes dates, number signs and sorted names after the habits of a language, using ICU. A Culture
 * turns its id into a locale and builds its Rules once; Of keeps each finished culture for later
 * calls. When ICU fails, the rules stay incomplete and the methods that need a formatter or
 * collator fall back to plainer results.
 */
#include "foundation/localization/culture.h"

#include <unicode/coll.h>
#include <unicode/dcfmtsym.h>
#include <unicode/dtptngen.h>
#include <unicode/smpdtfmt.h>

#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <utility>

#include "engine/device/device.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/time/date_time.h"

namespace foundation {
namespace {

// What a text is made of; the language decides the order and what stands between.
constexpr std::array<const char*, 5> Contents{"MMMMd", "yMMMMd", "yMMMMEEEEd", "jm", "yMd"};

// Date and time in full, as the players of the game's languages are used to them. Elsewhere they follow from the
// contents.
constexpr std::pair<std::string_view, const char*> GeneralPatterns[] = {
    {"en", "M/d/yyyy h:mm:ss a"},     {"de", "dd.MM.yyyy HH:mm:ss"},   {"es", "d/M/yyyy H:mm:ss"},
    {"fr", "dd/MM/yyyy HH:mm:ss"},    {"it", "dd/MM/yyyy HH:mm:ss"},   {"pt", "dd/MM/yyyy HH:mm:ss"},
    {"ru", "dd.MM.yyyy HH:mm:ss"},    {"ro", "dd.MM.yyyy HH:mm:ss"},   {"tr", "d.MM.yyyy HH:mm:ss"},
    {"ar", "d/M/yyyy h:mm:ss a"},     {"ja", "yyyy/MM/dd H:mm:ss"},    {"zh-Hans", "yyyy/M/d HH:mm:ss"},
    {"zh-Hant", "yyyy/M/d ah:mm:ss"}, {"ko", "yyyy. M. d. a h:mm:ss"},
};

std::string ToUtf8(icu::UnicodeString text) {
    // Fonts lack the narrow spaces that some languages write before "PM".
    text.findAndReplace(icu::UnicodeString(char16_t{0x202F}), icu::UnicodeString(' '));
    std::string out;
    return text.toUTF8String(out);
}

icu::UnicodeString Read(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<std::int32_t>(text.size())));
}

// A sign beyond ASCII is as a rule one of the narrow spaces.
char SignOf(const icu::DecimalFormatSymbols& symbols, icu::DecimalFormatSymbols::ENumberFormatSymbol which) {
    // Only the first UTF-16 unit counts: "." stays as it is, while the no-break space U+00A0 lies
    // above 0x80 and becomes a plain space.
    const char16_t sign = symbols.getSymbol(which).charAt(0);
    return sign < 0x80 ? static_cast<char>(sign) : ' ';
}

}  // namespace

struct Culture::Rules {
    Rules(const icu::Locale& locale, std::string_view id) {
        // One error code runs through the whole constructor. ICU calls do nothing once it holds a
        // failure, so whatever comes after the first one stays unset.
        UErrorCode error = U_ZERO_ERROR;
        const std::unique_ptr<icu::DateTimePatternGenerator> patterns(
            icu::DateTimePatternGenerator::createInstance(locale, error));
        // The index is both the place in Contents and the DateStyle, so the two must keep the same
        // order. The check of the error also keeps a missing generator from being used.
        for (std::size_t i = 0; i < styles.size() && U_SUCCESS(error); ++i) {
            icu::UnicodeString pattern = patterns->getBestPattern(Contents[i], error);
            if (static_cast<DateStyle>(i) == DateStyle::General) {
                const auto* known =
                    std::ranges::find(GeneralPatterns, id, &std::pair<std::string_view, const char*>::first);
                // The id has to match exactly: "de" takes its pattern from the table, but "de-AT"
                // gets the generated date, a space and the generated time with seconds.
                if (known != std::end(GeneralPatterns))
                    pattern = known->second;
                else
                    pattern += u' ' + patterns->getBestPattern("jms", error);
            }
            styles[i] = std::make_unique<icu::SimpleDateFormat>(pattern, locale, error);
            // A fixed zone keeps the device's own from shifting the hours.
            styles[i]->setTimeZone(*icu::TimeZone::getGMT());
        }
        collator.reset(icu::Collator::createInstance(locale, error));
        const icu::DecimalFormatSymbols symbols(locale, error);
        // After a failure signs keeps the defaults of NumberSigns.
        if (U_FAILURE(error)) return;
        signs = {.Group = SignOf(symbols, icu::DecimalFormatSymbols::kGroupingSeparatorSymbol),
                 .Decimal = SignOf(symbols, icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)};
    }

    std::array<std::unique_ptr<icu::SimpleDateFormat>, Contents.size()> styles;
    std::unique_ptr<icu::Collator> collator;
    NumberSigns signs;
};

Culture::Culture(std::string_view id) {
    icu::Locale locale(std::string(id).c_str());
    // ICU gives no three-letter code for a language it doesn't know. Only the locale changes; the
    // id goes on to Rules as it came, so it doesn't find the table's "en" pattern.
    if (*locale.getISO3Language() == '\0') locale = icu::Locale::getEnglish();
    // All numbers of the game are written in these digits.
    UErrorCode error = U_ZERO_ERROR;
    // Must precede Rules, whose formatters and signs are made from this locale.
    locale.setKeywordValue("numbers", "latn", error);
    rules_ = std::make_unique<Rules>(locale, id);
}

// Defined here because unique_ptr can delete Rules only where the type is complete.
Culture::~Culture() = default;

const Culture& Culture::Of(const std::string& id) {
    static std::map<std::string, Culture, std::less<>> known;
    // Builds a culture only when the id is new. Map entries never move, so the references given
    // out stay valid as others are added.
    return known.try_emplace(id, id).first->second;
}

const Culture& Culture::OfGame() {
    return Of(LocalizationManager::SelectedLanguageId());
}

const Culture& Culture::OfDevice() {
    const engine::DeviceInfo& device = engine::Device::Current().Info();
    return Of(device.language + "-" + device.region);
}

std::string Culture::ToText(const DateTime& date, DateStyle style) const {
    const auto& format = rules_->styles[static_cast<std::size_t>(style)];
    // No formatter was made for this style because ICU failed earlier.
    if (!format) return date.ToInvariantText();
    icu::UnicodeString text;
    // ICU counts in milliseconds: 1700000000 seconds become 1700000000000, which reads November
    // 14, 2023, 22:13:20. The cast comes first so that the product is a floating-point one.
    return ToUtf8(format->format(static_cast<UDate>(ToEpoch(date)) * 1000, text));
}

NumberSigns Culture::Signs() const {
    return rules_->signs;
}

int Culture::Compare(std::string_view a, std::string_view b) const {
    // Without a collator the order is that of the bytes, which puts "Z" before "a".
    if (!rules_->collator) return a.compare(b);
    UErrorCode error = U_ZERO_ERROR;
    return rules_->collator->compare(Read(a), Read(b), error);
}

std::string RegionName(std::string_view code) {
    icu::UnicodeString name;
    // The name is in English whatever language the game is in.
    icu::Locale("", std::string(code).c_str()).getDisplayCountry(icu::Locale::getEnglish(), name);
    return name.isEmpty() ? std::string(code) : ToUtf8(name);
}

}  // namespace foundation
