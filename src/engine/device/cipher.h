#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Keeps secrets of this device (tokens, the chat password) unreadable in settings and files, and notices when
// somebody changed them. The key lies in a file of its own that only the player's account can read.
class Cipher {
public:
    // Reads the key; makes a new one when there is none. With a new key, older secrets can't be read any more. One that
    // can't be saved is tried again by Seal, which fails then.
    explicit Cipher(const std::string& keyFile);

    // The result is text (Base64). Only the same purpose opens it again, so that one secret can't be put in the
    // place of another.
    std::string Seal(std::string_view secret, std::string_view purpose) const;

    // Nothing when it was sealed with another key or for another purpose, or was changed.
    std::optional<std::string> Open(std::string_view sealed, std::string_view purpose) const;

private:
    void SaveKey() const;

    std::array<uint8_t, 32> key_{};
    mutable std::string unsaved_;  // the file of a new key that there was no room for
};

}  // namespace engine
