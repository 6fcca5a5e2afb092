/*
 * Seals secrets with a key from a file and opens them again. The constructor reads the key or
 * makes one. Seal first sees to it that the key is saved, then encrypts under a fresh nonce; Open
 * takes the same layout apart and returns the secret once the tag has proved right. The OpenSSL
 * calls are chained, so the first failure ends the sequence.
 */
#include "engine/device/cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "base/base64.h"
#include "engine/core/log.h"
#include "engine/device/files.h"

namespace engine {
namespace {

// AES-256 in GCM mode. Sealed bytes: the nonce, the encrypted secret, the tag.
constexpr int NonceSize = 12;
constexpr int TagSize = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

void Randomize(unsigned char* bytes, int size) {
    if (RAND_bytes(bytes, size) != 1) throw std::runtime_error("No random numbers");
}

}  // namespace

Cipher::Cipher(const std::string& keyFile) {
    const bool found = ReadFileInto(keyFile, [this](const std::string& content) {
        if (content.size() != key_.size()) throw std::runtime_error("a key has 32 bytes");
        std::copy(content.begin(), content.end(), key_.begin());
    });
    if (found) return;
    Randomize(key_.data(), static_cast<int>(key_.size()));
    // Noted before the attempt and cleared by SaveKey after a write that worked, so a failed one
    // leaves the path for Seal.
    unsaved_ = keyFile;
    try {
        SaveKey();
    } catch (const FileError& error) {
        LogError("{}", error.what());
    }
}

void Cipher::SaveKey() const {
    if (unsaved_.empty()) return;
    WriteFile(unsaved_, {reinterpret_cast<const char*>(key_.data()), key_.size()}, FileAccess::OwnerOnly);
    unsaved_.clear();
}

std::string Cipher::Seal(std::string_view secret, std::string_view purpose) const {
    // Throws while the key can't be stored: what is sealed with a key that is lost at exit could
    // never be opened.
    SaveKey();
    // A secret of 20 bytes makes 12 + 20 + 16 = 48 bytes, and 64 characters of Base64.
    std::string sealed(NonceSize + secret.size() + TagSize, '\0');
    unsigned char* const nonce = Bytes(sealed);
    // GCM must not see the same nonce twice under one key, so each call draws a new one.
    Randomize(nonce, NonceSize);
    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    int size = 0;
    // Without an output buffer the purpose is only authenticated: the tag depends on it, but it
    // isn't stored. The tag can be fetched after the final call.
    if (!context || EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key_.data(), nonce) != 1 ||
        EVP_EncryptUpdate(context.get(), nullptr, &size, Bytes(purpose), static_cast<int>(purpose.size())) != 1 ||
        EVP_EncryptUpdate(context.get(), nonce + NonceSize, &size, Bytes(secret), static_cast<int>(secret.size())) !=
            1 ||
        EVP_EncryptFinal_ex(context.get(), nonce + NonceSize + size, &size) != 1 ||
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, TagSize, nonce + NonceSize + secret.size()) != 1) {
        throw std::runtime_error("Cannot encrypt");
    }
    return base::ToBase64(sealed);
}

std::optional<std::string> Cipher::Open(std::string_view sealed, std::string_view purpose) const {
    std::optional<std::string> bytes = base::FromBase64(sealed);
    // 28 bytes are an empty secret; fewer can't hold nonce and tag.
    if (!bytes || bytes->size() < NonceSize + TagSize) return std::nullopt;
    const int secretSize = static_cast<int>(bytes->size()) - NonceSize - TagSize;
    std::string secret(static_cast<size_t>(secretSize), '\0');
    unsigned char* const nonce = Bytes(*bytes);
    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    int size = 0;
    // The final call checks the tag, which therefore has to be set before it; until then the
    // decrypted bytes prove nothing.
    const bool opened =
        context && EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key_.data(), nonce) == 1 &&
        EVP_DecryptUpdate(context.get(), nullptr, &size, Bytes(purpose), static_cast<int>(purpose.size())) == 1 &&
        EVP_DecryptUpdate(context.get(), Bytes(secret), &size, nonce + NonceSize, secretSize) == 1 &&
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, TagSize, nonce + NonceSize + secretSize) == 1 &&
        EVP_DecryptFinal_ex(context.get(), Bytes(secret) + size, &size) == 1;
    if (!opened) return std::nullopt;
    return secret;
}

}  // namespace engine
