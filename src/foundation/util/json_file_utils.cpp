#include "foundation/util/json_file_utils.h"

#include "base/base64.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace foundation::JsonFileUtils {

std::optional<std::string> DecodeText(std::string_view encodedJson) {
    auto text = base::FromBase64(encodedJson);
    if (!text || text->empty()) {
        LogFailure("the text is empty or no Base64");
        return std::nullopt;
    }
    return text;
}

std::optional<std::string> ReadText(const std::string& path) {
    try {
        return engine::ReadFile(path);
    } catch (const engine::FileError& error) {
        LogFailure(error.what());
        return std::nullopt;
    }
}

void LogFailure(std::string_view reason) {
    engine::LogError("An encoded JSON file was not read: {}", reason);
}

std::string PackagePath(std::string_view filename) {
    return engine::Device::Current().Folders().package + "/" + std::string(filename);
}

}  // namespace foundation::JsonFileUtils
