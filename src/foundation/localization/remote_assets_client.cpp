/*
 * Asks a web service which strings file belongs to a language and build, and downloads it when it
 * is newer than the one in a folder. DownloadLocalizationFile wraps Fetch, which goes step by
 * step: question, check of the answer, comparison of versions, consent of the caller, download.
 * The service's answer is itself stored beside the strings as their description, and a later call
 * reads the local version from it. What goes wrong on the way becomes a status, with the details
 * in the log.
 */
#include "foundation/localization/remote_assets_client.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/storage/file_persistency.h"

namespace foundation {
namespace {

using Status = RemoteAssetsClient::LocalizationStatus;

// The text is formatted here and handed to the engine as an argument, so braces in a value, such
// as a logged JSON body, are not read as placeholders.
template <class... Args>
void LogDownload(fmt::format_string<Args...> format, Args&&... args) {
    engine::LogInfo("[RemoteAssetsClient] {}", fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
    engine::LogError("[RemoteAssetsClient] {}", fmt::format(format, std::forward<Args>(args)...));
}

// Reads both the service's answer and the description stored from an earlier one. Throws
// nlohmann::json::exception when the text is no JSON or when url, language or version is missing
// or of the wrong type; metadata may be absent.
LocalizationInfo ParseInfo(const std::string& text) {
    const auto json = nlohmann::json::parse(text);
    LocalizationInfo info{json.at("url"), json.at("language"), json.at("version"), {}};
    // The check comes first because reading a missing key of a const json with [] is undefined.
    if (json.contains("metadata")) info.metadata = json["metadata"].get<std::map<std::string, std::string>>();
    return info;
}

// Whether the service's file is newer than the one on the device.
bool IsWanted(const std::string& stringsFile, const std::string& descriptionFile, std::int64_t remoteVersion) {
    const auto description = engine::ReadFile(descriptionFile);
    // Both files must be there: strings without a description have no known version, and a
    // description without strings is of no use.
    if (!description || !engine::FileExists(stringsFile)) return true;
    try {
        const std::int64_t local = ParseInfo(*description).version;
        // With 7 here and 8 on the service the file is wanted; with 8 or 9 here it is not.
        if (local < remoteVersion) return true;
        LogDownload("Local version is {} the remote, skipping download",
                    local > remoteVersion ? "larger than" : "the same as");
    } catch (const nlohmann::json::exception& error) {
        // This run keeps the strings it has and ends as Latest. With the description gone, the
        // check for missing files answers true next time.
        LogError("Failed to read metadata file in: {}: {}", descriptionFile, error.what());
        engine::DeleteFile(descriptionFile);  // the next start downloads
    }
    return false;
}

}  // namespace

RemoteAssetsClient::RemoteAssetsClient(std::string apiUrl, std::string projectName, std::int64_t buildNumber)
    : apiUrl_(std::move(apiUrl)), projectName_(std::move(projectName)), buildNumber_(buildNumber) {}

std::string RemoteAssetsClient::GetLocalizationUrl(const std::string& language) const {
    return fmt::format("{}/api/url/localization?language={}&platform=android&buildNumber={}&projectName={}", apiUrl_,
                       language, buildNumber_, projectName_);
}

engine::Task<RemoteAssetsClient::DownloadResult> RemoteAssetsClient::DownloadLocalizationFile(
    std::string language, std::string folder, std::function<bool(const LocalizationInfo&)> accept,
    double timeout) const {
    engine::Task<DownloadResult> fetching = Fetch(std::move(language), std::move(folder), std::move(accept), timeout);
    try {
        DownloadResult result = co_await fetching;
        co_return result;
    } catch (const engine::FileError& error) {  // a full disk, as a rule
        LogError("Failed to store the strings: {}", error.what());
    }
    // A disk error shares its status with a failed transfer; only the log tells them apart.
    co_return DownloadResult{Status::DownloadS3Error};
}

// Does the work for DownloadLocalizationFile and lets engine::FileError pass up to it. Until the
// download begins, neither the strings nor a readable description is changed.
engine::Task<RemoteAssetsClient::DownloadResult> RemoteAssetsClient::Fetch(
    std::string language, std::string folder, std::function<bool(const LocalizationInfo&)> accept,
    double timeout) const {
    engine::Task<engine::HttpResponse> question =
        engine::Device::Current().Http().Get(GetLocalizationUrl(language), timeout);
    const engine::HttpResponse answer = co_await question;
    if (answer.ConnectionFailed()) {
        LogError("Failed to get info from remote assets: {}", answer.error);
        co_return DownloadResult{Status::NetworkError};
    }
    // Tested before the general failure, so that a 404 is reported as NotFound and not logged as a
    // server error.
    if (answer.status == 404) co_return DownloadResult{Status::NotFound};
    if (!answer.Succeeded()) {
        LogError("Unknown error from server ({}): {}", answer.status, answer.error);
        co_return DownloadResult{Status::ServerError};
    }

    LocalizationInfo info;
    try {
        info = ParseInfo(answer.body);
    } catch (const nlohmann::json::exception& error) {
        LogError("Failed to deserialize localization metadata: {}", error.what());
        LogError("{}", answer.body);
        co_return DownloadResult{Status::ServerError};
    }
    // The language comes from the answer and becomes part of two paths, so it has to be checked
    // before they are built: "pt-BR" passes, "../pt" doesn't.
    if (!FilePersistency::IsPlainName(info.language)) {
        LogError("The answer's language is no language id, ignoring it");
        co_return DownloadResult{Status::ServerError};
    }

    engine::MakeFolder(folder);
    // The files are named after the language in the answer, not the one asked for: a question for
    // "pt-BR" answered with "pt" leads to pt.json and pt_meta.json.
    const std::string stringsFile = folder + "/" + info.language + ".json";
    const std::string descriptionFile = folder + "/" + info.language + "_meta.json";
    if (!IsWanted(stringsFile, descriptionFile, info.version)) co_return DownloadResult{Status::Latest};
    // The caller is asked only about a file that is really newer. Without a callback the answer
    // counts as yes.
    if (accept && !accept(info)) co_return DownloadResult{Status::UserCancel};

    // The file that is there stays as it is until the new one has arrived whole.
    engine::Task<engine::HttpResponse> download = engine::Device::Current().Http().Download(info.url, stringsFile);
    const engine::HttpResponse file = co_await download;
    if (!file.Succeeded()) {
        LogDownload("Failed to download from S3: {}", file.error);
        co_return DownloadResult{Status::DownloadS3Error};
    }
    // Written only after the strings have arrived. The other way round, a failed download would
    // leave the new version noted beside the old strings, and later calls would skip the update.
    engine::WriteFile(descriptionFile, answer.body);
    const bool same = info.language == language;
    co_return DownloadResult{same ? Status::SameLanguageDownloaded : Status::DifferentLanguageDownloaded,
                             DownloadInfo{stringsFile, info.language}};
}

// The names stand in the order of the enumerators, whose value is the index: a new status needs
// its name at the same place.
std::string_view ToString(Status status) {
    constexpr std::string_view names[] = {"SameLanguageDownloaded",
                                          "DifferentLanguageDownloaded",
                                          "Latest",
                                          "UserCancel",
                                          "NotFound",
                                          "ServerError",
                                          "NetworkError",
                                          "DownloadS3Error"};
    return names[static_cast<std::size_t>(status)];
}

}  // namespace foundation
