/*
 * Holds the texts of English and of the chosen language and answers lookups from them, the chosen
 * language first. Initialize must come first: it reads the metadata, then selects and loads
 * English. SetPreferredLanguage and DownloadStrings later change the tables and raise TextsChanged
 * when the new texts are in place. Files are read and parsed through engine::Compute, which gets
 * copies of what it needs, and the results go into the shared state only after the wait.
 */
#include "foundation/localization/localization_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/localization/culture.h"
#include "foundation/localization/string_table.h"
#include "foundation/localization/strings_version.h"

namespace foundation {
namespace {

using Status = RemoteAssetsClient::LocalizationStatus;

// `selected` points into `languages`, so the list must not change without a new selection.
// Initialize fills the list before it selects, and Reset drops both together.
struct State {
    std::string englishId;
    std::string selectedId;
    StringTable english;
    StringTable other;  // of the chosen language; empty while that is English
    StringsVersion buildTimeVersion;
    std::vector<LocalizationLanguage> languages;
    const LocalizationLanguage* selected = nullptr;  // one of them
};

State& Current() {
    static State state;
    return state;
}

// Changes the id, the entry and the number signs together. The entry becomes null if the build
// doesn't list the language, so its users have to check it.
void Select(const std::string& langId) {
    Current().selectedId = langId;
    Current().selected = LocalizationManager::FindLocalizationLanguageById(Current().languages, langId);
    // English needs no look into the tables of cultures, which would slow the start down.
    NumberSigns::SetCurrent(langId == Current().englishId ? NumberSigns{} : Culture::Of(langId).Signs());
}

template <class... Args>
void Log(engine::LogLevel level, fmt::format_string<Args...> format, Args&&... args) {
    engine::WriteLog(level, "[Qel.LocalizationManager] " + fmt::format(format, std::forward<Args>(args)...));
}
constexpr auto Info = engine::LogLevel::Log;
constexpr auto Warning = engine::LogLevel::Warning;
constexpr auto Error = engine::LogLevel::Error;

std::string StringsPath() {
    return engine::Device::Current().Folders().package + "/strings";
}
std::string DownloadedStringsPath() {
    return engine::Device::Current().Folders().persistent + "/RemoteLocalization";
}

// Whatever goes wrong is logged and not passed on. The version then returns to its default, while
// languages added before the error stay in the list.
void ReadMetadata() {
    State& state = Current();
    state.languages.clear();
    try {
        const auto text = engine::ReadFile(StringsPath() + "/localization_metadata.json");
        if (!text) throw std::runtime_error("the file is missing");
        const auto json = nlohmann::json::parse(*text);
        if (!json.is_object() || !json.contains("build_time_languages")) {
            throw std::runtime_error("localization_metadata.json is incomplete (missing build_time_languages)");
        }
        // A missing version or one that isn't a string throws here and ends up in the handler
        // below.
        const auto version = StringsVersion::Parse(json.at(StringsVersionKey).get<std::string>());
        if (!version) throw std::runtime_error("the version is none");
        state.buildTimeVersion = *version;
        // A null list is accepted: the version counts, and no languages are listed. Reading with
        // [] relies on the check for the key above, as a constant json object must not be asked
        // this way for a key it lacks.
        if (json["build_time_languages"].is_null()) return;
        // An entry that is no string throws during the conversion.
        for (const std::string id : json["build_time_languages"]) {
            state.languages.push_back(LocalizationLanguage::FromId(id));
        }
    } catch (const std::exception& error) {
        Log(Error, "Failed to load localization_metadata.json: {}", error.what());
        state.buildTimeVersion = {};
    }
}

// What a worker thread needs to read a language, and may read without looking at the state.
struct Source {
    std::string builtIn;
    std::string downloaded;
    StringsVersion buildTimeVersion;

    // Reads the shared state, so it has to run before the work is handed over, not in the worker.
    explicit Source(const std::string& langId)
        : builtIn(StringsPath() + "/" + langId + ".json"),
          downloaded(DownloadedStringsPath() + "/" + langId + ".json"),
          buildTimeVersion(Current().buildTimeVersion) {}
};

void OverlayDownloaded(const Source& source, StringTable& strings) {
    engine::ReadFileInto(source.downloaded, [&](const std::string& json) {
        // Parsing goes into a table of its own, so a broken or outdated file leaves `strings` as
        // it was.
        StringTable newer = ParseStrings(json);
        const auto versionText = newer.find(StringsVersionKey);
        if (versionText == newer.end()) {
            Log(Error, "Downloaded strings do not contain qel_i18n_version, ignoring");
            return;
        }
        const auto version = StringsVersion::Parse(versionText->second);
        if (!version) throw std::runtime_error("its version is none");
        // An equal version also loses. After an update of the game, an older download left on the
        // device thus can't cover the newer texts of the build.
        if (source.buildTimeVersion >= *version) {
            Log(Info, "No need to load remote strings (remote = {}, local = {})", version->ToString(),
                source.buildTimeVersion.ToString());
            return;
        }
        // Downloaded texts win key by key; keys that the download lacks keep their built-in text.
        for (auto& [key, text] : newer) strings.insert_or_assign(key, std::move(text));
    });
}

StringTable ReadStrings(const Source& source) {
    StringTable strings;
    try {
        // A missing built-in file is no error here: the table stays empty, and a download can
        // still fill it.
        if (const auto json = engine::ReadFile(source.builtIn)) strings = ParseStrings(*json);
    } catch (const std::exception& error) {
        Log(Error, "Failed to load local localization at {}: {}", source.builtIn, error.what());
    }
    // This has a try of its own so that a bad download doesn't cost the built-in texts, and a bad
    // built-in file doesn't keep the download out.
    try {
        OverlayDownloaded(source, strings);
    } catch (const std::exception& error) {
        Log(Error, "Failed to load downloaded language: {}", error.what());
    }
    return strings;
}

engine::Task<StringTable> ReadLanguage(const std::string& langId) {
    // The capture builds the Source at once, on the calling side, so langId need not outlive this
    // call.
    return engine::Compute([source = Source(langId)] { return ReadStrings(source); });
}

// Only strings newer than those the game ships with are worth fetching.
bool IsNewerThanBuild(const LocalizationInfo& info) {
    // The measure is the version of the build, not that of strings downloaded earlier.
    const StringsVersion& local = Current().buildTimeVersion;
    const auto text = info.metadata.find(StringsVersionKey);
    if (text == info.metadata.end()) {
        Log(Error,
            "File metadata does not contain the qel_i18n_version key, it means it was updated without the i18n command "
            "line tool, ignoring download");
        return false;
    }
    const auto remote = StringsVersion::Parse(text->second);
    if (!remote) {
        Log(Error,
            "Failed to create version objects from strings {} and {}, ignoring remote download: the version is none",
            local.ToString(), text->second);
    } else if (*remote == local) {
        Log(Info, "Remote version is the same as local one, ignoring download (version: {})", text->second);
    } else if (*remote < local) {
        Log(Info, "Remote version is the SMALLER than local one, ignoring download (local: {}, remote: {})",
            local.ToString(), text->second);
    }
    // A version that can't be parsed also gives false; the first test keeps it from being
    // dereferenced.
    return remote && *remote > local;
}

}  // namespace

engine::Task<> LocalizationManager::Initialize(std::string englishId) {
    // Only the first call does the work. A later one returns at once, even while the first is
    // still reading.
    if (!Current().englishId.empty()) co_return;
    // This comes before Select, which searches the list of languages, and before ReadLanguage,
    // which copies the build's version.
    ReadMetadata();
    // Select compares with this id to skip the culture tables, so it has to be set first.
    Current().englishId = englishId;
    Select(englishId);
    engine::Task<StringTable> reading = ReadLanguage(englishId);
    StringTable strings = co_await reading;
    Current().english = std::move(strings);
}

// The id is taken by value because the coroutine still needs it after the wait.
engine::Task<> LocalizationManager::SetPreferredLanguage(std::string langId) {
    // Choosing the current language again reads nothing and raises no event.
    if (langId == SelectedLanguageId()) co_return;
    StringTable strings;
    // English is already in its own table. The empty `strings` then clears the other table, and
    // lookups fall through to English.
    if (langId != Current().englishId) {
        engine::Task<StringTable> reading = ReadLanguage(langId);
        strings = co_await reading;
    }
    // Selecting only after the read keeps the old id together with the old texts during the wait.
    // The event comes last, so listeners find both the new id and the new texts.
    Select(langId);
    Current().other = std::move(strings);
    TextsChanged().Raise();
}

engine::Task<RemoteAssetsClient::DownloadResult> LocalizationManager::DownloadStrings(RemoteAssetsClient client,
                                                                                      double timeout) {
    Log(Info, "Requesting download for {}", SelectedLanguageId());
    engine::Task<RemoteAssetsClient::DownloadResult> download =
        client.DownloadLocalizationFile(SelectedLanguageId(), DownloadedStringsPath(), IsNewerThanBuild, timeout);
    RemoteAssetsClient::DownloadResult result = co_await download;
    Log(Info, "Download finished: {}", ToString(result.Status));
    // With any other status the texts in use stay as they are, and the caller learns the reason
    // from the result.
    if (result.Status != Status::SameLanguageDownloaded) co_return result;

    const std::string language = result.Info->language;
    // The path is copied into the work, so the worker doesn't touch `result`.
    engine::Task<StringTable> reading = engine::Compute([path = result.Info->path] {
        StringTable strings;
        engine::ReadFileInto(path, [&](const std::string& json) { strings = ParseStrings(json); });
        return strings;
    });
    StringTable strings = co_await reading;
    // The player may have switched during either wait. Merging now would put texts of one language
    // into the table of another.
    if (SelectedLanguageId() != language) {
        // The files wait for the next time the language is chosen.
        Log(Warning, "The language was changed before it was finished being downloaded!");
        co_return result;
    }
    // English texts must go to the English table even while English is chosen, since the other one
    // is replaced at the next switch.
    StringTable& live = language == Current().englishId ? Current().english : Current().other;
    // Merges instead of replacing, so keys that the download lacks keep their text.
    for (auto& [key, text] : strings) live.insert_or_assign(key, std::move(text));
    TextsChanged().Raise();
    co_return result;
}

engine::Event<>& LocalizationManager::TextsChanged() {
    static engine::Event<> changed;
    return changed;
}

const std::string& LocalizationManager::SelectedLanguageId() {
    // Both ids are empty before Initialize, and so is the result.
    return Current().selectedId.empty() ? Current().englishId : Current().selectedId;
}

const LocalizationLanguage* LocalizationManager::SelectedLocalizationLanguage() {
    return Current().selected;
}

const std::vector<LocalizationLanguage>& LocalizationManager::BuildTimeLanguages() {
    return Current().languages;
}

std::string_view LocalizationManager::GetRawString(std::string_view key) {
    const std::string* text = FindString(key);
    // The view is good only until the tables change, or, for a key without a text, as long as the
    // key's own characters live.
    return text ? *text : key;
}

const std::string* LocalizationManager::FindString(std::string_view key) {
    // The order gives the fallback: a key that the chosen language lacks shows its English text.
    // An empty text counts as found and doesn't fall through.
    for (const StringTable* table : {&Current().other, &Current().english}) {
        if (const auto found = table->find(key); found != table->end()) return &found->second;
    }
    return nullptr;
}

const LocalizationLanguage* LocalizationManager::GetSystemLanguage(std::string_view locale, std::string_view region) {
    const auto& list = Current().languages;
    // Locale "pt" and region "BR" are looked up as "pt-BR", which any listed Portuguese matches.
    if (const auto* match = FindLocalizationLanguageById(list, fmt::format("{}-{}", locale, region))) return match;
    // "zh-CN" names no script and matches neither Chinese entry, so it gets Simplified here.
    // "zh-TW" gets this far only if Traditional isn't listed.
    if (locale == "zh") {
        if (const auto* match = FindLocalizationLanguageByLanguage(list, Language::ChineseSimplified)) return match;
    }
    // Null if the list has no English either, for instance when the metadata couldn't be read.
    return FindLocalizationLanguageByLanguage(list, Language::English);
}

const LocalizationLanguage* LocalizationManager::FindLocalizationLanguageById(
    const std::vector<LocalizationLanguage>& list, std::string_view id) {
    // The first match wins. Known languages match by culture, so with both "pt" and "pt-BR" in the
    // list the earlier one is found for either id. The result points into `list`, which has to
    // outlive it.
    const auto found = std::ranges::find_if(list, [&](const auto& language) { return language.Matches(id); });
    return found == list.end() ? nullptr : &*found;
}

const LocalizationLanguage* LocalizationManager::FindLocalizationLanguageByLanguage(
    const std::vector<LocalizationLanguage>& list, Language language) {
    const auto found = std::ranges::find(list, language, &LocalizationLanguage::Language);
    return found == list.end() ? nullptr : &*found;
}

void LocalizationManager::Reset() {
    // Emptying the English id lets Initialize run again. Pointers and views handed out earlier
    // become invalid, and listeners of TextsChanged stay, as the event is not part of the state.
    Current() = {};
    // The signs are kept outside the state, so they need a reset of their own.
    NumberSigns::SetCurrent({});
}

}  // namespace foundation
