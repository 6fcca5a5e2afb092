/*
 * Prepares chat messages for a list: separators between days, text on one line or cut short, links
 * to replays, and times and dates in the device's culture. The functions keep no state between
 * calls. ConvertLink writes tags of its own and therefore sends the text around them through
 * PlayerText.
 */
#include "ui/screens/social/chat/chat_entries.h"

#include <fmt/core.h>

#include <algorithm>
#include <cctype>

#include "engine/core/utf8.h"
#include "foundation/localization/culture.h"
#include "foundation/time/local_time.h"
#include "foundation/util/text_utils.h"

namespace ui {

namespace {

constexpr std::string_view GuidShape = "00000000-0000-0000-0000-000000000000";

// In the shape a dash stands for itself and a zero for any hex digit. The lengths are compared
// too, so a text that ends early fails.
bool BeginsWithGuid(std::string_view text) {
    return std::ranges::equal(text.substr(0, GuidShape.size()), GuidShape, [](unsigned char letter, char shape) {
        return shape == '-' ? letter == '-' : std::isxdigit(letter) != 0;
    });
}

}  // namespace

std::vector<ChatEntry> WithDateSeparators(const std::vector<ChatEntry>& messages) {
    // No day is shorter, so that most messages need no calendar.
    constexpr std::int64_t shortestDay = 22 * 3600;
    std::vector<ChatEntry> entries, separators;
    // Adds each time once, whether it comes from a separator in the input or from a message.
    const auto need = [&](std::int64_t time) {
        if (std::ranges::count(separators, time, &ChatEntry::timestamp) == 0)
            separators.push_back(ChatEntry::TimeStamp(time));
    };
    std::optional<std::int64_t> midnight;
    for (const ChatEntry& entry : messages) {
        // Separators in the input are taken out and placed anew, so a list that has them already
        // gets no doubles.
        if (entry.type() == ChatEntry::Type::TimeStamp) {
            need(entry.timestamp);
            continue;
        }
        entries.push_back(entry);
        // With midnight at 0:00, a message at 21:00 skips the calendar. One at 23:00 asks it, gets
        // the same midnight, and `need` adds nothing.
        if (!midnight || entry.timestamp >= *midnight + shortestDay)
            need(midnight.emplace(foundation::LocalMidnight(entry.timestamp)));
    }
    // Before a message of the very same second, too: that belongs to the new day.
    for (const ChatEntry& separator : separators) {
        // The binary search relies on the messages being in order of time.
        entries.insert(std::ranges::lower_bound(entries, separator.timestamp, {}, &ChatEntry::timestamp), separator);
    }
    return entries;
}

std::string ToOneLine(std::string_view text) {
    // Works on whole characters, because some of these line breaks take several bytes in UTF-8.
    std::u32string characters = engine::ToCharacters(text);
    std::ranges::replace_if(
        characters, [](char32_t each) { return each < U' ' || each == 0x85 || each == 0x2028 || each == 0x2029; },
        U' ');
    return engine::FromCharacters(characters);
}

std::string CutMessage(std::string_view text, std::size_t characters) {
    const std::string_view shown = engine::FirstCharacters(text, characters);
    // The dots come on top of the limit: "abcdef" cut to 3 gives "abc...", while "abc" stays as it
    // is.
    return std::string(shown) + (shown.size() < text.size() ? "..." : "");
}

std::optional<std::string> ConvertLink(std::string_view message, std::string_view webHost, std::string_view label) {
    const std::string prefix = std::string(webHost) + "/?replay=";
    std::string text;
    std::size_t done = 0;
    // `done` is the end of what `text` covers. It moves only past a complete link, so an address
    // without a GUID stays plain text.
    for (std::size_t at = message.find(prefix); at != message.npos; at = message.find(prefix, at + 1)) {
        if (!BeginsWithGuid(message.substr(at + prefix.size()))) continue;
        std::size_t end = at + prefix.size() + GuidShape.size();
        // A brace right behind the GUID becomes part of the link.
        if (message.substr(end).starts_with('}')) ++end;
        text += foundation::TextUtils::PlayerText(message.substr(done, at - done));
        text += fmt::format("<color=#4CAEFF><size=110%><u><link={}>{}</link></u></size></color>",
                            message.substr(at, end - at), label);
        done = end;
    }
    if (done == 0) return std::nullopt;
    return text + foundation::TextUtils::PlayerText(message.substr(done));
}

std::string ToChatTime(std::int64_t timestamp) {
    return foundation::Culture::OfDevice().ToText(foundation::ToLocalTime(timestamp), foundation::DateStyle::ShortTime);
}

std::string ToChatDate(std::int64_t timestamp) {
    return foundation::Culture::OfDevice().ToText(foundation::ToLocalTime(timestamp), foundation::DateStyle::LongDate);
}

}  // namespace ui
