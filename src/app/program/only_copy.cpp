/*
 * Holds an exclusive flock on game.lock in the data folder from construction to destruction,
 * through one open descriptor.
 */
#include "app/program/only_copy.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>
#include <system_error>

#include "engine/device/files.h"

namespace app {

OnlyCopy::OnlyCopy(const std::string& folder) {
    engine::MakeFolder(folder);
    const std::string path = folder + "/game.lock";
    file_ = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file_ < 0) throw std::system_error(errno, std::generic_category(), path);
    // LOCK_NB makes a lock held elsewhere fail at once instead of waiting. The descriptor is
    // closed by hand because a constructor that throws gets no destructor call.
    if (flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        close(file_);
        throw std::runtime_error("Hero Club is running already with the data in " + folder +
                                 ". For a second club, set HERO_CLUB_DATA to another folder.");
    }
}

OnlyCopy::~OnlyCopy() {
    close(file_);
}

}  // namespace app
