#pragma once

#include <string>

namespace server {

// Makes a key and a certificate for it, for a server that has none yet. Clients know the server by the certificate's
// file, under whichever name or address they reach it.
void MakeServerKey(const std::string& keyFile, const std::string& certificateFile);

// For a key whose certificate was lost. Who has a copy of that still knows the server by it.
void MakeCertificateAnew(const std::string& keyFile, const std::string& certificateFile);

// Whether the two files hold a key and the certificate that belongs to it.
bool IsServerKey(const std::string& keyFile, const std::string& certificateFile);

}  // namespace server
