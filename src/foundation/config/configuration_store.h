#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "foundation/storage/file_persistency.h"

namespace foundation {

// SHA-1 in 40 lower-case digits; empty for no data, which makes the server send the configuration.
std::string GenerateHash(std::string_view data);

// The game's configurations as the server sent them: gzipped JSON, one file under each name.
// Callable from any thread, as long as no two write the same name.
class ConfigurationStore {
public:
    // Makes the folder when it is missing.
    explicit ConfigurationStore(const std::string& folder);

    // The hash of the stored bytes.
    std::string Hash(std::string_view name) const;
    // Replaces the configuration. Returns false for a name that is none, which is logged.
    bool Save(std::string_view name, std::string_view compressed) const;
    // The configuration's JSON text. Nothing when there is none. One that can't be unpacked is deleted, so that the
    // next log-in fetches it anew.
    std::optional<std::string> ReadJson(std::string_view name) const;
    // For readers that find the JSON unusable.
    void Discard(std::string_view name, std::string_view reason) const;

private:
    FilePersistency files_;
};

}  // namespace foundation
