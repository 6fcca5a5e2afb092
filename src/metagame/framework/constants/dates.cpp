/*
 * Turns the date texts of configurations into epoch seconds, moments into localized text, and day
 * numbers into localization keys. ParseIso8601() walks its text from front to back with a Scanner,
 * which remembers a mismatch, so that one test at the end covers the whole text. The two
 * ToLocalizedDateTime() overloads meet in the one that takes a language.
 */
#include "metagame/framework/constants/dates.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "foundation/localization/culture.h"
#include "foundation/localization/localization_language.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/time/date_time.h"

namespace metagame {

std::int32_t WeekDays::ClampWeekDay(std::int32_t day) {
    // Remainders are taken before anything is added, so even the limits of the type don't
    // overflow. For 0 this is (0 + 6) % 7 = 6, then 13 % 7 = 6, plus 1 gives 7; 8 gives 1 and -1
    // gives 6.
    return ((day % 7 + 6) % 7 + 7) % 7 + 1;
}

std::string WeekDays::GetShortDayName(std::int32_t day) {
    static constexpr const char* names[] = {"sun", "mon", "tue", "wed", "thu", "fri", "sat"};
    return std::string("week_day_short_") + names[ClampWeekDay(day) - 1];
}

namespace {

// Takes digits and marks off the front of a text.
class Scanner {
public:
    explicit Scanner(std::string_view text) : rest_(text) {}

    int Digits(std::size_t count) {
        int number = 0;
        const char* end = rest_.data() + std::min(count, rest_.size());
        const auto result = std::from_chars(rest_.data(), end, number);
        // from_chars() accepts a minus and stops at the first other character, so "-1" and "1:"
        // have to be refused here. After a mismatch nothing is taken off, and the returned number
        // means nothing.
        fits_ = fits_ && rest_.size() >= count && result.ec == std::errc() && result.ptr == end && rest_[0] != '-';
        if (fits_) rest_.remove_prefix(count);
        return number;
    }
    bool Take(char mark) {
        if (!rest_.starts_with(mark)) return false;
        rest_.remove_prefix(1);
        return true;
    }
    // A mark that fits doesn't undo an earlier mismatch.
    void Expect(char mark) { fits_ = Take(mark) && fits_; }
    std::size_t SkipDigits() {
        // With nothing but digits left the search gives npos, which min() turns into the length of
        // the rest.
        const std::size_t count = std::min(rest_.find_first_not_of("0123456789"), rest_.size());
        rest_.remove_prefix(count);
        return count;
    }
    bool Fits() const { return fits_; }
    bool AtEnd() const { return fits_ && rest_.empty(); }

private:
    std::string_view rest_;
    bool fits_ = true;
};

}  // namespace

std::optional<std::int64_t> ParseIso8601(std::string_view text) {
    Scanner scanner(text);
    const int year = scanner.Digits(4);
    scanner.Expect('-');
    const int month = scanner.Digits(2);
    scanner.Expect('-');
    const int day = scanner.Digits(2);
    scanner.Expect('T');
    const int hour = scanner.Digits(2);
    scanner.Expect(':');
    const int minute = scanner.Digits(2);
    scanner.Expect(':');
    const int second = scanner.Digits(2);

    int offset = 0;  // minutes east of UTC
    if (scanner.Take('.')) {
        if (const std::size_t digits = scanner.SkipDigits(); digits > 7) return std::nullopt;
        scanner.Expect('Z');
    } else if (!scanner.AtEnd() && !scanner.Take('Z')) {
        const int sign = scanner.Take('-') ? -1 : 1;
        if (sign > 0) scanner.Expect('+');
        offset = sign * scanner.Digits(2) * 60;
        scanner.Expect(':');
        // The sign applies to the minutes too: "-05:30" gives -300 - 30 = -330.
        offset += sign * scanner.Digits(2);
    }
    if (!scanner.AtEnd()) return std::nullopt;
    try {
        // Clocks east of UTC are ahead, so the offset is taken off: "+01:00" is 60 minutes and
        // subtracts 3600 seconds.
        return foundation::ToEpoch({year, month, day, hour, minute, second}) - offset * 60;
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

std::string ToLocalizedDateTime(std::int64_t time) {
    const std::string& selected = foundation::LocalizationManager::SelectedLanguageId();
    return ToLocalizedDateTime(time, foundation::LocalizationLanguage::FromId(selected).Language);
}

std::string ToLocalizedDateTime(std::int64_t time, foundation::Language language) {
    const foundation::DateTime date = foundation::FromEpoch(time);
    const auto languages = foundation::KnownLanguages();
    const auto known = std::ranges::find(languages, language, &foundation::LocalizationLanguage::Language);
    // Without an entry for the language there is no culture to format with.
    if (known == languages.end()) return date.ToInvariantText();
    return foundation::Culture::Of(known->CultureInfo).ToText(date, foundation::DateStyle::General);
}

}  // namespace metagame
