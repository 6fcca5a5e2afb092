#pragma once

#include <string>

namespace server {

class Database;

// Until 2026-12-26 servers kept each document in a file of its own, "accounts/….record". Copies all below the folder into the
// database and leaves them where they are; one that can't be understood is put aside.
void ImportRecordFiles(const std::string& folder, Database& database);

}  // namespace server
