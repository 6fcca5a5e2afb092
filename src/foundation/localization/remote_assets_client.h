#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/task.h"

namespace foundation {

// The service's description of a strings file.
struct LocalizationInfo {
    std::string url;
    std::string language;
    std::int64_t version = 0;  // the file's revision on the service
    std::map<std::string, std::string> metadata;
};

// Fetches strings that are newer than those on the device.
class RemoteAssetsClient {
public:
    enum class LocalizationStatus {
        SameLanguageDownloaded,
        DifferentLanguageDownloaded,
        Latest,
        UserCancel,
        NotFound,
        ServerError,
        NetworkError,
        DownloadS3Error,
    };
    struct DownloadInfo {
        std::string path;
        std::string language;
    };
    struct DownloadResult {
        LocalizationStatus Status = LocalizationStatus::ServerError;
        std::optional<DownloadInfo> Info = {};  // only of the two downloaded outcomes
    };

    RemoteAssetsClient(std::string apiUrl, std::string projectName, std::int64_t buildNumber);

    std::string GetLocalizationUrl(const std::string& language) const;

    // Puts the language's strings file and its description into the folder, unless the one there is as new or `accept`
    // refuses the new one. Always ends with a result. `timeout` in seconds limits the question, not the download.
    engine::Task<DownloadResult> DownloadLocalizationFile(std::string language, std::string folder,
                                                          std::function<bool(const LocalizationInfo&)> accept = nullptr,
                                                          double timeout = 0) const;

private:
    engine::Task<DownloadResult> Fetch(std::string language, std::string folder,
                                       std::function<bool(const LocalizationInfo&)> accept, double timeout) const;

    std::string apiUrl_;
    std::string projectName_;
    std::int64_t buildNumber_;
};

std::string_view ToString(RemoteAssetsClient::LocalizationStatus status);

}  // namespace foundation
