#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace foundation {

// One value for a placeholder of a format text. It owns its text, so lists of arguments can be kept by labels.
class FormatArg {
public:
    FormatArg(bool value) : value_(value) {}
    template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>) FormatArg(T value) : value_(Widen(value)) {}
    template <std::floating_point T>
    FormatArg(T value) : value_(value) {}
    FormatArg(std::string value) : value_(std::move(value)) {}
    FormatArg(std::string_view value) : value_(std::string(value)) {}
    FormatArg(const char* value) : value_(std::string(value ? value : "")) {}

    // The value as text; `format` is what stands behind the colon of its placeholder. Nothing when the value does not
    // know that format.
    std::optional<std::string> ToText(std::string_view format) const;

private:
    template <class T>
    static constexpr auto Widen(T value) {
        if constexpr (std::is_signed_v<T>) {
            return static_cast<std::int64_t>(value);
        } else {
            return static_cast<std::uint64_t>(value);
        }
    }

    std::variant<bool, std::int64_t, std::uint64_t, float, double, std::string> value_;
};

using FormatArgs = std::span<const FormatArg>;

// Fills the placeholders of a text: {0} by position, {0:D2} with a number format (D, N, F, X with a digit count, or a
// pattern such as 0.0 or 0.#), {0,5} right-aligned, {0,-5} left-aligned; {{ and }} stand for single braces.
// Nothing when the text is malformed, names a missing argument or asks for a format that the argument lacks.
std::optional<std::string> TryFormat(std::string_view format, FormatArgs args);

// The same for a caller who keeps its string and so needs no new memory. After a failure `out` has a part of the text.
bool AppendFormat(std::string& out, std::string_view format, FormatArgs args);

// As TryFormat, but a text that cannot be filled comes back as it is: translations and log lines must never fail a
// caller.
std::string FormatOrRaw(std::string_view format, FormatArgs args);

// FormatText("{0:D2}:{1:D2}", minutes, seconds)
template <class... Args>
std::string FormatText(std::string_view format, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) {
        return FormatOrRaw(format, {});
    } else {
        const FormatArg list[] = {FormatArg(args)...};
        return FormatOrRaw(format, list);
    }
}

}  // namespace foundation
