#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

// Readers of files that hold a JSON document as Base64 text. Whatever is missing or damaged gives nothing, with a line
// in the log. Include <nlohmann/json.hpp> where these are called.
namespace foundation::JsonFileUtils {

// The JSON text behind the Base64 text.
std::optional<std::string> DecodeText(std::string_view encodedJson);
std::optional<std::string> ReadText(const std::string& path);
void LogFailure(std::string_view reason);
// Where a file that ships with the game stands.
std::string PackagePath(std::string_view filename);

template <class T, class Json = nlohmann::json>
std::optional<T> TryDeserializeEncodedJson(std::string_view encodedJson) {
    const auto text = DecodeText(encodedJson);
    if (!text) return std::nullopt;
    try {
        return Json::parse(*text).template get<T>();
    } catch (const typename Json::exception& error) {
        LogFailure(error.what());
        return std::nullopt;
    }
}

template <class T>
std::optional<T> TryReadAllText(const std::string& path) {
    const auto text = ReadText(path);
    return text ? TryDeserializeEncodedJson<T>(*text) : std::nullopt;
}

template <class T>
std::optional<T> TryLoadFromPackage(std::string_view filename) {
    return TryReadAllText<T>(PackagePath(filename));
}

}  // namespace foundation::JsonFileUtils
