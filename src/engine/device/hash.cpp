/*
 * Computes SHA-1 and MD5 digests through OpenSSL's one-call interface and writes bytes as
 * hexadecimal text.
 */
#include "engine/device/hash.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {
namespace {

// The digest type sets the size of the buffer OpenSSL writes to, so it has to match the kind; a
// differing size is reported by an exception.
template <class Digest>
Digest Compute(const EVP_MD* kind, std::string_view bytes) {
    Digest digest;
    unsigned int size = 0;
    if (EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, kind, nullptr) != 1 || size != digest.size()) {
        throw std::runtime_error("Cannot compute a hash");
    }
    return digest;
}

}  // namespace

Sha1Digest Sha1(std::string_view bytes) {
    return Compute<Sha1Digest>(EVP_sha1(), bytes);
}
Md5Digest Md5(std::string_view bytes) {
    return Compute<Md5Digest>(EVP_md5(), bytes);
}

std::string ToHex(std::span<const uint8_t> bytes) {
    constexpr char Digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const uint8_t byte : bytes) {
        // High half first: 0x3c gives "3c".
        text += Digits[byte >> 4];
        text += Digits[byte & 15];
    }
    return text;
}

}  // namespace engine
