#pragma once

#include <asio/ssl/context.hpp>
#include <string>

namespace session {

// TLS of the client's end: version 1.2 or newer, trusting the certificates of the file (PEM).
asio::ssl::context ClientTls(const std::string& certificateFile);

// Before the handshake: has the certificate checked in the usual way, up to a trusted one and against the host's name.
void CheckCertificateOf(SSL* connection, const std::string& host);

// After the handshake: whether the server proved to hold the very key of one of the file's certificates. Nobody else
// can pose as the server then, whichever authorities the device trusts and whatever its clock says.
bool ServerKeyIsPinned(SSL* connection, const std::string& certificateFile);

// Names the key of the file's first certificate; empty where there is none.
std::string FingerprintOf(const std::string& certificateFile);

}  // namespace session
