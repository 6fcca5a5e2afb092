#include "metagame/framework/constants/dates.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <iterator>
#include <stdexcept>

#include "foundation/localization/localization_manager.h"
#include "foundation/time/date_time.h"

namespace metagame {

std::int32_t WeekDays::ClampWeekDay(std::int32_t day) {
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
        fits_ = fits_ && rest_.size() >= count && result.ec == std::errc() && result.ptr == end && rest_[0] != '-';
        if (fits_) rest_.remove_prefix(count);
        return number;
    }
    bool Take(char mark) {
        if (!rest_.starts_with(mark)) return false;
        rest_.remove_prefix(1);
        return true;
    }
    void Expect(char mark) { fits_ = Take(mark) && fits_; }
    std::size_t SkipDigits() {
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
        offset += sign * scanner.Digits(2);
    }
    if (!scanner.AtEnd()) return std::nullopt;
    try {
        return foundation::ToEpoch({year, month, day, hour, minute, second}) - offset * 60;
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}

namespace {

// "dd", "MM" and "HH" are the day, month and hour in two digits; "h12" and "half" belong to clocks of twelve hours.
struct DateTimePattern {
    foundation::Language Language;
    const char* Pattern;
    const char* Halves[2] = {"AM", "PM"};
};

constexpr DateTimePattern DateTimePatterns[] = {
    {foundation::Language::English, "{month}/{day}/{year} {h12}:{minute}:{second} {half}"},
    {foundation::Language::German, "{dd}.{MM}.{year} {HH}:{minute}:{second}"},
    {foundation::Language::Spanish, "{day}/{month}/{year} {hour}:{minute}:{second}"},
    {foundation::Language::French, "{dd}/{MM}/{year} {HH}:{minute}:{second}"},
    {foundation::Language::Italian, "{dd}/{MM}/{year} {HH}:{minute}:{second}"},
    {foundation::Language::Portuguese, "{dd}/{MM}/{year} {HH}:{minute}:{second}"},
    {foundation::Language::Russian, "{dd}.{MM}.{year} {HH}:{minute}:{second}"},
    {foundation::Language::Romanian, "{dd}.{MM}.{year} {HH}:{minute}:{second}"},
    {foundation::Language::Turkish, "{day}.{MM}.{year} {HH}:{minute}:{second}"},
    {foundation::Language::Arabic, "{day}/{month}/{year} {h12}:{minute}:{second} {half}", {"ص", "م"}},
    {foundation::Language::Japanese, "{year}/{MM}/{dd} {hour}:{minute}:{second}"},
    {foundation::Language::ChineseSimplified, "{year}/{month}/{day} {HH}:{minute}:{second}"},
    {foundation::Language::ChineseTraditional, "{year}/{month}/{day} {half}{h12}:{minute}:{second}", {"上午", "下午"}},
    {foundation::Language::Korean, "{year}. {month}. {day}. {half} {h12}:{minute}:{second}", {"오전", "오후"}},
};

}  // namespace

std::string ToLocalizedDateTime(std::int64_t time) {
    const auto* selected = foundation::LocalizationManager::SelectedLocalizationLanguage();
    return ToLocalizedDateTime(time, selected ? selected->Language : foundation::Language::Unknown);
}

std::string ToLocalizedDateTime(std::int64_t time, foundation::Language language) {
    const foundation::DateTime date = foundation::FromEpoch(time);
    const auto pattern = std::ranges::find(DateTimePatterns, language, &DateTimePattern::Language);
    if (pattern == std::end(DateTimePatterns)) return date.ToInvariantText();

    const auto twoDigits = [](int number) { return fmt::format("{:02}", number); };
    const int hour = date.Hour();
    return fmt::format(fmt::runtime(pattern->Pattern), fmt::arg("year", date.Year()), fmt::arg("month", date.Month()),
                       fmt::arg("day", date.Day()), fmt::arg("MM", twoDigits(date.Month())),
                       fmt::arg("dd", twoDigits(date.Day())), fmt::arg("hour", hour), fmt::arg("HH", twoDigits(hour)),
                       fmt::arg("h12", (hour + 11) % 12 + 1), fmt::arg("minute", twoDigits(date.Minute())),
                       fmt::arg("second", twoDigits(date.Second())), fmt::arg("half", pattern->Halves[hour / 12]));
}

}  // namespace metagame
