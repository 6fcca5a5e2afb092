#pragma once

#include <string>

namespace app {

// Keeps other copies of the game out of a data folder while it lives: two would overwrite each other's settings and
// throw each other off the server. The system lets go however the process ends.
class OnlyCopy {
public:
    // Throws when another copy has the folder.
    explicit OnlyCopy(const std::string& folder);
    ~OnlyCopy();
    OnlyCopy(const OnlyCopy&) = delete;
    OnlyCopy& operator=(const OnlyCopy&) = delete;

private:
    int file_;
};

}  // namespace app
