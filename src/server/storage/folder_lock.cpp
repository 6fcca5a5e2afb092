#include "server/storage/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

#include "engine/device/files.h"

namespace server {

FolderLock::FolderLock(const std::string& folder) {
    engine::MakeFolder(folder);
    handle_ = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle_ >= 0 && flock(handle_, LOCK_EX | LOCK_NB) == 0) return;
    const std::string reason = errno == EWOULDBLOCK ? "another server uses it" : std::strerror(errno);
    if (handle_ >= 0) close(handle_);
    throw engine::FileError("The data folder " + folder + " can't be used: " + reason);
}

FolderLock::~FolderLock() {
    // Closing isn't enough while a child process that was just forked holds a copy of the handle.
    flock(handle_, LOCK_UN);
    close(handle_);
}

}  // namespace server
