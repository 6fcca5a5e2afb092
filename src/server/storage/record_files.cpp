/*
 * Walks a folder tree for files that end in .record, decodes each one and writes its parts into
 * the database, under a name made from the file's path.
 */
#include "server/storage/record_files.h"

#include <filesystem>
#include <stdexcept>
#include <vector>

#include "engine/device/files.h"
#include "protocol/cluster/hooks/protos/intermediate.pb.h"
#include "protocol/codec.h"
#include "server/storage/database.h"

namespace server {

void ImportRecordFiles(const std::string& folder, Database& database) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == ".record") files.push_back(entry.path());
    }
    // The paths are gathered first, since a walk has no sure result when the folder changes under
    // it.
    for (const std::filesystem::path& file : files) {
        protos::v1::Intermediate record;
        const bool isRead = engine::ReadFileInto(file.string(), [&](const std::string& bytes) {
            const std::string problem = protocol::DecodeInto(record, bytes);
            if (!problem.empty()) throw std::runtime_error(problem);
        });
        if (!isRead) continue;
        // Below the folder "data", the file "data/accounts/7.record" gets the name "accounts/7".
        const std::string name = file.lexically_relative(folder).replace_extension().string();
        database.Add(name);
        for (const auto& part : record.values()) {
            // "x/a.B" gives "a.B". Without a slash rfind gives npos, npos + 1 is 0, and the whole
            // text stays.
            database.WritePart(name, part.type_url().substr(part.type_url().rfind('/') + 1), part.value());
        }
    }
}

}  // namespace server
