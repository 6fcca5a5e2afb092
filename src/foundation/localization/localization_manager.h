#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/task.h"
#include "foundation/localization/localization_language.h"
#include "foundation/localization/remote_assets_client.h"

namespace foundation {

// Owns the game's texts: English, and over it the language the player chose. Each is what ships with the game, overlaid
// with what was downloaded since, if that is newer.
class LocalizationManager {
public:
    // Reads which languages this build has, and English. Only the first call does anything.
    static engine::Task<> Initialize(std::string englishId = "en");
    // Switches the language when its texts have been read. What is on screen keeps its texts until it is drawn anew;
    // TextsChanged tells when it is time to.
    static engine::Task<> SetPreferredLanguage(std::string langId);
    // Fetches newer texts of the language in use and lays them over its table at once. Every failure ends in a result
    // and leaves the texts as they were.
    static engine::Task<RemoteAssetsClient::DownloadResult> DownloadStrings(RemoteAssetsClient client,
                                                                            double timeout = 0);

    static engine::Event<>& TextsChanged();

    static const std::string& SelectedLanguageId();
    // Null before the start and for a language that this build doesn't have.
    static const LocalizationLanguage* SelectedLocalizationLanguage();
    static const std::vector<LocalizationLanguage>& BuildTimeLanguages();

    // The text as the translators wrote it, in the language in use or else in English; the key itself if neither has
    // it. The result lives until texts are loaded again, or as long as the key.
    static std::string_view GetRawString(std::string_view key);
    // The same; null when neither has it.
    static const std::string* FindString(std::string_view key);

    // The language to begin with on a device with these settings ("pt", "BR"). Null when the build has no languages.
    static const LocalizationLanguage* GetSystemLanguage(std::string_view locale, std::string_view region);
    static const LocalizationLanguage* FindLocalizationLanguageById(const std::vector<LocalizationLanguage>& list,
                                                                    std::string_view id);
    static const LocalizationLanguage* FindLocalizationLanguageByLanguage(const std::vector<LocalizationLanguage>& list,
                                                                          Language language);

    // As if the app had been started anew, for tests.
    static void Reset();
};

}  // namespace foundation
