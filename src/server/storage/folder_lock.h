#pragma once

#include <string>

namespace server {

// Keeps a folder for one server, in this program or any other. It ends with the program, however that ends, and a copy
// of the folder is free.
class FolderLock {
public:
    // Makes the folder when it is missing. Throws when somebody else has it.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int handle_;
};

}  // namespace server
