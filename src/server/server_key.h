#pragma once

#include <string>
#include <vector>

namespace server {

// Makes a key and a certificate for it, for a server that has none yet. Clients know the server by the certificate's
// file. It holds for this machine as it calls itself, and for the addresses given.
void MakeServerKey(const std::string& keyFile, const std::string& certificateFile,
                   const std::vector<std::string>& addresses = {});

// For a key whose certificate was lost. Who has a copy of that still knows the server by it.
void MakeCertificateAnew(const std::string& keyFile, const std::string& certificateFile);

// Whether the two files hold a key and the certificate that belongs to it.
bool IsServerKey(const std::string& keyFile, const std::string& certificateFile);

}  // namespace server
