#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace foundation {

enum class Language : std::int32_t {
    English,
    Portuguese,
    ChineseSimplified,
    ChineseTraditional,
    Japanese,
    Spanish,
    Korean,
    Italian,
    Turkish,
    French,
    German,
    Russian,
    Arabic,
    Romanian,
    Unknown,
};

// A language that the game can be shown in. Ids of the same language differ between builds and devices ("pt", "pt-BR").
struct LocalizationLanguage {
    foundation::Language Language = Language::Unknown;
    std::string DisplayName;  // its own name
    std::string CultureInfo;  // decides about letter case
    std::string Id;           // the id that this build ships it under

    // Whether an id, in any letter case, means this language.
    bool Matches(std::string_view id) const;

    // What this build lists as `id`: a known language, or an unknown one that shows its id.
    static LocalizationLanguage FromId(std::string_view id);
    // The name of a language that players chose for a guild or a chat room; the id itself for an unknown one.
    static std::string GetLanguageDisplayName(std::string_view langId);
};

// Every language the game knows by name, in the order in which they are tried.
std::span<const LocalizationLanguage> KnownLanguages();

}  // namespace foundation
