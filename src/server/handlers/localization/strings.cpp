/*
 * Serves newer texts in two steps: the description page tells the URL, version and metadata of a
 * language's file, and the download page sends the file itself. Both find it through FileOf and
 * answer 404 when that gives an empty path.
 */
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/device/files.h"
#include "foundation/storage/file_persistency.h"
#include "server/route_context.h"
#include "server/web_server.h"

// Texts that are newer than those in the game: content/server/strings/<language>.json, in the form of assets/strings.

namespace server {
namespace {

constexpr char FilesPath[] = "/strings/";

std::string FileOf(const RouteContext& context, const std::string& language) {
    // The language comes from the request and becomes part of a path, so names that aren't plain
    // are turned away just like missing files.
    if (!foundation::FilePersistency::IsPlainName(language)) return {};
    const std::string file = context.ContentFolder() + "/server/strings/" + language + ".json";
    return engine::FileExists(file) ? file : std::string();
}

const ServePage description("GET", "/api/url/localization", [](RouteContext& context, const WebRequest& request) {
    const std::string language = request.Parameter("language");
    const std::string file = FileOf(context, language);
    if (file.empty()) return WebAnswer{404};
    const auto strings = nlohmann::json::parse(engine::ReadFile(file).value());
    // Each change of the file is a new revision.
    const auto revision = std::filesystem::last_write_time(file).time_since_epoch().count();
    const nlohmann::json answer{{"url", "http://" + request.Place + FilesPath + language},
                                {"language", language},
                                {"version", revision},
                                {"metadata", {{"qel_i18n_version", strings.value("qel_i18n_version", "0.0")}}}};
    return WebAnswer{.Body = answer.dump()};
});

const ServePage download("GET", FilesPath, [](RouteContext& context, const WebRequest& request) {
    // sizeof counts the closing zero too, so 10 - 1 cuts off the 9 characters of the prefix:
    // /strings/en leaves en.
    const std::string file = FileOf(context, request.Path.substr(sizeof FilesPath - 1));
    if (file.empty()) return WebAnswer{404};
    return WebAnswer{.Body = engine::ReadFile(file).value()};
});

}  // namespace
}  // namespace server
