/*
 * Keeps compressed configurations as files and hands them out unpacked. Hash covers the compressed
 * bytes as stored, so they must be written unchanged for a comparison with the sender's hash to
 * hold.
 */
#include "foundation/config/configuration_store.h"

#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/gzip.h"
#include "engine/device/hash.h"

namespace foundation {

std::string GenerateHash(std::string_view data) {
    return data.empty() ? "" : engine::ToHex(engine::Sha1(data));
}

ConfigurationStore::ConfigurationStore(const std::string& folder) : files_(folder, FilePersistency::Form::Binary) {
    engine::MakeFolder(folder);
}

std::string ConfigurationStore::Hash(std::string_view name) const {
    // A missing file counts as empty data and so gives an empty hash.
    return GenerateHash(files_.Read(name).value_or(std::string()));
}

bool ConfigurationStore::Save(std::string_view name, std::string_view compressed) const {
    // The name becomes a file name, so it is checked before anything is written.
    if (!FilePersistency::IsPlainName(name)) {
        engine::LogWarning("A configuration was refused: its name is no file name");
        return false;
    }
    files_.Write(name, compressed);
    return true;
}

std::optional<std::string> ConfigurationStore::ReadJson(std::string_view name) const {
    const auto compressed = files_.Read(name);
    // An empty file counts as missing and is not deleted.
    if (!compressed || compressed->empty()) return std::nullopt;
    auto json = engine::Gunzip(*compressed);
    if (!json) Discard(name, "it can't be unpacked");
    return json;
}

void ConfigurationStore::Discard(std::string_view name, std::string_view reason) const {
    engine::LogError("The stored configuration {} was deleted: {}", name, reason);
    files_.Delete(name);
}

}  // namespace foundation
