#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// A file or folder that exists but could not be read, written or removed.
class FileError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class FileAccess {
    Normal,
    OwnerOnly,  // for keys, tokens and the like
};

// The whole file, or nothing when there is none.
std::optional<std::string> ReadFile(const std::string& path);

// Replaces the file in one step: after a crash or a full disk the old content is still there, whole.
// The folder has to exist.
void WriteFile(const std::string& path, std::string_view content, FileAccess access = FileAccess::Normal);

// Whether there was a file to delete.
bool DeleteFile(const std::string& path);

bool FileExists(const std::string& path);

// Makes the folder and those above it, readable by the player's own account only.
void MakeFolder(const std::string& path);

// Moves a file that can't be understood out of the way, as "<path>.damaged", and logs why, so that the next
// start works with a fresh one and the old one can still be looked at.
void KeepDamagedFileAside(const std::string& path, std::string_view reason);

// Reads a file and hands its content to `parse`. When that throws, the file is kept aside and counts as absent.
// Returns whether there was a file that could be parsed.
bool ReadFileInto(const std::string& path, const std::function<void(const std::string& content)>& parse);

}  // namespace engine
