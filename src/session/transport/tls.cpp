/*
 * Sets up and checks TLS for the client's end with OpenSSL. A context is made from a certificate
 * file, the rules for the server's certificate are set before the handshake, and the server's key
 * is compared with the file's after it. The file is read anew at each step.
 */
#include "session/transport/tls.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <array>
#include <cstdint>
#include <memory>

#include "engine/device/hash.h"

namespace session {
namespace {

using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;
using File = std::unique_ptr<BIO, decltype(&BIO_free)>;

File Open(const std::string& path) {
    return {BIO_new_file(path.c_str(), "r"), BIO_free};
}

// Null after the last.
Certificate ReadNext(BIO* file) {
    return {PEM_read_bio_X509(file, nullptr, nullptr, nullptr), X509_free};
}

}  // namespace

asio::ssl::context ClientTls(const std::string& certificateFile) {
    asio::ssl::context tls(asio::ssl::context::tls_client);
    SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_2_VERSION);
    tls.load_verify_file(certificateFile);
    return tls;
}

void CheckCertificateOf(SSL* connection, const std::string& host) {
    X509_VERIFY_PARAM* rules = SSL_get0_param(connection);
    // Succeeds only if the host is an IP address, which is then matched against the certificate's
    // addresses. Otherwise the host is a name, which is also sent to the server, as SNI doesn't
    // allow addresses.
    if (X509_VERIFY_PARAM_set1_ip_asc(rules, host.c_str()) != 1) {
        X509_VERIFY_PARAM_set1_host(rules, host.c_str(), host.size());
        SSL_set_tlsext_host_name(connection, host.c_str());
    }
    SSL_set_verify(connection, SSL_VERIFY_PEER, nullptr);
}

bool ServerKeyIsPinned(SSL* connection, const std::string& certificateFile) {
    const Certificate shown(SSL_get1_peer_certificate(connection), X509_free);
    const File file = Open(certificateFile);
    if (!shown || !file) return false;
    while (const Certificate pinned = ReadNext(file.get())) {
        // Only 1 means equal; keys of different types give a negative result.
        if (EVP_PKEY_eq(X509_get0_pubkey(shown.get()), X509_get0_pubkey(pinned.get())) == 1) return true;
    }
    return false;
}

std::string FingerprintOf(const std::string& certificateFile) {
    const File file = Open(certificateFile);
    const Certificate first = file ? ReadNext(file.get()) : Certificate(nullptr, X509_free);
    std::array<std::uint8_t, 32> digest{};
    // The digest covers the key alone, so a renewed certificate with the same key keeps its
    // fingerprint.
    if (!first || X509_pubkey_digest(first.get(), EVP_sha256(), digest.data(), nullptr) != 1) return {};
    return engine::ToHex(digest).substr(0, 32);
}

}  // namespace session
