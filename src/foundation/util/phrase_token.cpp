#include "foundation/util/phrase_token.h"

#include <openssl/evp.h>

#include <array>
#include <cstdint>
#include <stdexcept>

#include "engine/device/hash.h"

namespace foundation {
namespace {

// Makes each guess at a phrase costly, also for whoever gets hold of the server's files.
constexpr int StretchRounds = 100'000;

}  // namespace

std::string TokenOfPhrase(const std::string& service, const std::string& name, const std::string& phrase) {
    const std::string salt = service + "\n" + name;
    std::array<std::uint8_t, 32> token{};
    if (!PKCS5_PBKDF2_HMAC(phrase.data(), static_cast<int>(phrase.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                           StretchRounds, EVP_sha256(), static_cast<int>(token.size()), token.data()))
        throw std::runtime_error("No token could be made of the phrase");
    return engine::ToHex(token);
}

}  // namespace foundation
