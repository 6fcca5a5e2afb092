#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "foundation/util/number_signs.h"

namespace foundation {

class DateTime;

enum class DateStyle {
    MonthDay,   // November 14
    Date,       // November 14, 2023
    LongDate,   // Tuesday, November 14, 2023
    ShortTime,  // 10:13 PM
    General,    // 11/14/2023 10:13:20 PM
};

// How the people of a language write dates and numbers, and sort names.
class Culture {
public:
    // An id such as "en", "pt-BR" or "zh-Hans"; one that nobody knows counts as English.
    explicit Culture(std::string_view id);
    ~Culture();

    // The same, made once and kept.
    static const Culture& Of(const std::string& id);
    // The language that the game's texts are in, and the one that the device is set to.
    static const Culture& OfGame();
    static const Culture& OfDevice();

    // The date as it reads, whatever its kind.
    std::string ToText(const DateTime& date, DateStyle style) const;
    NumberSigns Signs() const;
    // Below 0 when the first name comes first, 0 for equal ones.
    int Compare(std::string_view a, std::string_view b) const;

private:
    struct Rules;
    std::unique_ptr<Rules> rules_;
};

// "United States" for "US"; a code that nobody knows stays as it is.
std::string RegionName(std::string_view code);

}  // namespace foundation
