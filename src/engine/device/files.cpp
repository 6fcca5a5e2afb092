/*
 * Reads, replaces and deletes whole files through POSIX calls. ReadFile and DeleteFile treat an
 * absent file as an ordinary result and report other failures as a FileError with the path and the
 * system's message. WriteFile fills a temporary file beside the target, flushes it and renames it
 * over the target. ReadFileInto builds on ReadFile and has KeepDamagedFileAside rename a file
 * whose content the parser rejects.
 */
#include "engine/device/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>

#include "engine/core/log.h"

namespace engine {
namespace {

[[noreturn]] void Fail(std::string_view what, const std::string& path, int error) {
    throw FileError(std::string(what) + " " + path + ": " + std::generic_category().message(error));
}

// Owns one descriptor and closes it at the end of the scope, also when Fail throws. Copying is
// deleted because two owners would close the same number twice.
class Descriptor {
public:
    explicit Descriptor(int value) : value_(value) {}
    ~Descriptor() {
        if (value_ >= 0) ::close(value_);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    int Value() const { return value_; }
    explicit operator bool() const { return value_ >= 0; }

private:
    int value_;
};

// Makes a rename in this folder survive a power cut.
void SyncFolderOf(const std::string& path) {
    const size_t slash = path.rfind('/');
    // The slash stays in the folder, so "/a" gives "/" rather than an empty name.
    const std::string folder = slash == std::string::npos ? "." : path.substr(0, slash + 1);
    const Descriptor descriptor(::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (descriptor) ::fsync(descriptor.Value());
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    const Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (!file) {
        if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
        Fail("Cannot open", path, errno);
    }
    std::string content;
    struct stat status {};
    // A byte more, for the read that finds the end.
    if (::fstat(file.Value(), &status) == 0 && status.st_size > 0)
        content.resize(static_cast<size_t>(status.st_size) + 1);
    size_t used = 0;
    while (true) {
        // Reached when fstat gave no size or the file has grown since. A read with no room would
        // return 0 and pass for the end of the file.
        if (used == content.size()) content.resize(used + 4096);
        const ssize_t count = ::read(file.Value(), content.data() + used, content.size() - used);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) Fail("Cannot read", path, errno);
        if (count == 0) break;
        used += static_cast<size_t>(count);
    }
    content.resize(used);
    return content;
}

void WriteFile(const std::string& path, std::string_view content, FileAccess access) {
    // In the target's own folder, because rename can't move a file to another file system.
    std::string temporary = path + ".XXXXXX";
    const int descriptor = ::mkostemp(temporary.data(), O_CLOEXEC);  // readable by the owner only
    if (descriptor < 0) Fail("Cannot create", path, errno);
    const Descriptor file(descriptor);
    // Takes errno first, since unlink may overwrite it. Fail throws, so nothing after a call to
    // this runs.
    const auto giveUp = [&](std::string_view what) {
        const int error = errno;
        ::unlink(temporary.c_str());
        Fail(what, path, error);
    };
    while (!content.empty()) {
        const ssize_t count = ::write(file.Value(), content.data(), content.size());
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) giveUp("Cannot write");
        content.remove_prefix(static_cast<size_t>(count));
    }
    if (access == FileAccess::Normal) ::fchmod(file.Value(), 0644);
    // Has to come before the rename: otherwise a power cut could leave the new name on content
    // that never reached the disk.
    if (::fsync(file.Value()) != 0) giveUp("Cannot write");
    if (::rename(temporary.c_str(), path.c_str()) != 0) giveUp("Cannot replace");
    SyncFolderOf(path);
}

bool DeleteFile(const std::string& path) {
    if (::unlink(path.c_str()) == 0) return true;
    if (errno == ENOENT || errno == ENOTDIR) return false;
    Fail("Cannot delete", path, errno);
}

bool FileExists(const std::string& path) {
    struct stat status {};
    return ::stat(path.c_str(), &status) == 0 && S_ISREG(status.st_mode);
}

void MakeFolder(const std::string& path) {
    // For "/a/b" this makes "/a", then "/a/b". Starting at 1 keeps a leading slash from giving an
    // empty part.
    for (size_t end = 1; end <= path.size(); ++end) {
        if (end < path.size() && path[end] != '/') continue;
        const std::string part = path.substr(0, end);
        if (::mkdir(part.c_str(), 0700) == 0) continue;
        const int error = errno;
        // mkdir also fails for a folder that is already there, which counts as success here.
        if (!std::filesystem::is_directory(part)) Fail("Cannot create folder", part, error);
    }
}

void KeepDamagedFileAside(const std::string& path, std::string_view reason) {
    const std::string aside = path + ".damaged";
    const bool moved = ::rename(path.c_str(), aside.c_str()) == 0;
    LogError("{} is damaged ({}){}", path, reason, moved ? ", kept as " + aside : std::string());
}

bool ReadFileInto(const std::string& path, const std::function<void(const std::string&)>& parse) {
    // Outside the try, so a FileError from reading reaches the caller and the file keeps its name.
    const std::optional<std::string> content = ReadFile(path);
    if (!content) return false;
    try {
        parse(*content);
        return true;
    } catch (const std::exception& error) {
        KeepDamagedFileAside(path, error.what());
        return false;
    }
}

}  // namespace engine
