/*
 * Decides which language an id means and describes it by name, culture and id. Lookups walk the
 * fixed table of KnownLanguages and take the first entry whose Matches accepts the id, ignoring
 * letter case. Chinese is told apart by script and region, other known languages by how the id
 * begins. An id that matches nothing still gives a usable entry, made from the id itself.
 */
#include "foundation/localization/localization_language.h"

#include <algorithm>

#include "engine/core/log.h"
#include "foundation/util/text_case.h"

namespace foundation {
namespace {

const LocalizationLanguage* FindKnown(std::string_view id) {
    const auto found = std::ranges::find_if(KnownLanguages(), [&](const auto& known) { return known.Matches(id); });
    // The pointer stays valid because the table is static.
    return found == KnownLanguages().end() ? nullptr : &*found;
}

// Chinese has two scripts. An id names one of them, or a region that uses one.
bool MatchesChinese(std::string_view id, bool traditional) {
    // The id must already be in lower case. "zh" alone, or "zh-cn", names no script and so matches
    // neither form.
    if (!id.starts_with("zh-")) return false;
    const std::string_view rest = id.substr(3);
    if (!traditional) {
        // Hans with one of these regions is left to the traditional form, which looks for the
        // region anywhere in the rest: "zh-hans-tw" is Traditional.
        return rest.starts_with("hans") && !rest.starts_with("hans-tw") && !rest.starts_with("hans-hk") &&
               !rest.starts_with("hans-mo");
    }
    const auto names = [&](std::string_view region) { return rest.find(region) != std::string_view::npos; };
    return rest.starts_with("hant") || names("tw") || names("hk") || names("mo");
}

}  // namespace

std::span<const LocalizationLanguage> KnownLanguages() {
    // The ids are empty here; FromId puts in the one it was asked for.
    static const LocalizationLanguage known[] = {
        {Language::German, "Deutsch", "de", ""},
        {Language::English, "English", "en", ""},
        {Language::Spanish, "Español", "es", ""},
        {Language::French, "Français", "fr", ""},
        {Language::Italian, "Italiano", "it", ""},
        {Language::Portuguese, "Português", "pt", ""},
        {Language::Russian, "Pусский", "ru", ""},
        {Language::Turkish, "Türkçe", "tr", ""},
        {Language::Arabic, "العربية", "ar", ""},
        {Language::Japanese, "日本語", "ja", ""},
        {Language::ChineseSimplified, "简体中文", "zh-Hans", ""},
        {Language::ChineseTraditional, "繁體中文", "zh-Hant", ""},
        {Language::Korean, "한국어", "ko", ""},
        {Language::Romanian, "Română", "ro", ""},
    };
    return known;
}

bool LocalizationLanguage::Matches(std::string_view id) const {
    const std::string lower = ToLower(id);
    if (Language == Language::ChineseSimplified) return MatchesChinese(lower, false);
    if (Language == Language::ChineseTraditional) return MatchesChinese(lower, true);
    // A known language goes by its culture, so "pt-BR" matches "pt". An unknown one goes by its
    // full id, as its culture is only the part before the dash and would accept other regions too.
    return lower.starts_with(ToLower(Language == Language::Unknown ? Id : CultureInfo));
}

LocalizationLanguage LocalizationLanguage::FromId(std::string_view id) {
    if (const auto* known = FindKnown(id)) {
        LocalizationLanguage language = *known;
        // The copy keeps the caller's spelling: "pt-BR" gives the name and culture of Portuguese
        // but the id "pt-BR".
        language.Id = id;
        return language;
    }
    // For "nl-BE" the name and id are "nl-BE" and the culture is "nl". Without a dash the culture
    // is the whole id.
    return {Language::Unknown, std::string(id), std::string(id.substr(0, id.find('-'))), std::string(id)};
}

std::string LocalizationLanguage::GetLanguageDisplayName(std::string_view langId) {
    if (const auto* known = FindKnown(langId)) return known->DisplayName;
    engine::LogWarning("Cant find language for '{}'", langId);
    return std::string(langId);
}

}  // namespace foundation
