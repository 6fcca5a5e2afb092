#pragma once

#include <string>

namespace server {

// Makes a key and a certificate for it, for a server that has none yet. Clients know the server by the certificate's
// file.
void MakeServerKey(const std::string& keyFile, const std::string& certificateFile);

}  // namespace server
