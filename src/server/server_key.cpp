/*
 * Makes a P-256 key and a certificate signed with that same key, writes both as PEM, and checks
 * whether two files match. MakeServerKey and MakeCertificateAnew differ in where the key comes
 * from, and both end in WriteCertificate. OpenSSL's objects sit in unique_ptrs with their own free
 * functions, so they are released when Require throws.
 */
#include "server/server_key.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

#include "engine/device/files.h"

namespace server {
namespace {

// Without leap days: 946,080,000 seconds, which still fits where long has 32 bits.
constexpr long ThirtyYears = 30L * 365 * 24 * 3600;

void Require(int result) {
    // OpenSSL reports failure as 0 or a negative number; a false condition arrives here as 0 too.
    if (result <= 0) throw std::runtime_error("Cannot make a key for the server");
}

template <class Write>
std::string AsText(Write write) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), BIO_free);
    Require(write(memory.get()));
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory.get(), &text);
    // The text belongs to the BIO, so it is copied before the BIO is freed on return.
    return std::string(text, static_cast<std::size_t>(size));
}

void AddExtension(X509* certificate, int kind, const char* value) {
    const std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> extension(
        X509V3_EXT_conf_nid(nullptr, nullptr, kind, value), X509_EXTENSION_free);
    // X509_add_ext stores a duplicate, so the extension is still freed here. The -1 appends it.
    Require(extension && X509_add_ext(certificate, extension.get(), -1));
}

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

void WriteCertificate(const Key& key, const std::string& file) {
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    Require(key && certificate);

    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Guests may have any clock.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -ThirtyYears);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), ThirtyYears);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* name = X509_get_subject_name(certificate.get());
    const auto* text = reinterpret_cast<const unsigned char*>("Hero Club game server");
    Require(X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_UTF8, text, -1, -1, 0));
    // Issuer and subject are the same, as the certificate is signed with its own key.
    X509_set_issuer_name(certificate.get(), name);
    AddExtension(certificate.get(), NID_subject_alt_name, "DNS:localhost, IP:127.0.0.1, IP:::1");
    // The signature covers all the fields above, so whatever is set on the certificate must be set
    // before this.
    Require(X509_sign(certificate.get(), key.get(), EVP_sha256()));
    engine::WriteFile(file, AsText([&](BIO* out) { return PEM_write_bio_X509(out, certificate.get()); }));
}

}  // namespace

void MakeServerKey(const std::string& keyFile, const std::string& certificateFile) {
    const Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    Require(key != nullptr);
    // Written before the certificate: if that fails, the key is already there for
    // MakeCertificateAnew. No cipher is given, so the PEM is unencrypted and the file's access
    // rights matter.
    engine::WriteFile(keyFile, AsText([&](BIO* out) {
                          return PEM_write_bio_PrivateKey(out, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
                      }),
                      engine::FileAccess::OwnerOnly);
    WriteCertificate(key, certificateFile);
}

void MakeCertificateAnew(const std::string& keyFile, const std::string& certificateFile) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> file(BIO_new_file(keyFile.c_str(), "r"), BIO_free);
    // A file that can't be opened and one without a readable key both give null, and so the same
    // error.
    const Key key(file ? PEM_read_bio_PrivateKey(file.get(), nullptr, nullptr, nullptr) : nullptr, EVP_PKEY_free);
    if (!key) throw std::runtime_error("The key " + keyFile + " can't be read");
    WriteCertificate(key, certificateFile);
}

bool IsServerKey(const std::string& keyFile, const std::string& certificateFile) {
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> tls(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    // The certificate has to go first: OpenSSL then refuses a key of the same type that doesn't
    // match it. The other way round it would drop the key and still report success.
    return tls && SSL_CTX_use_certificate_file(tls.get(), certificateFile.c_str(), SSL_FILETYPE_PEM) == 1 &&
           SSL_CTX_use_PrivateKey_file(tls.get(), keyFile.c_str(), SSL_FILETYPE_PEM) == 1;
}

}  // namespace server
