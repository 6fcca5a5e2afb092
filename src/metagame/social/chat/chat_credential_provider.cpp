/*
 * Gives the chat the player's credentials, with a password that is read from the device's settings
 * or, failing that, made up and stored there sealed.
 */
#include "metagame/social/chat/chat_credential_provider.h"

#include <string_view>

#include "engine/device/cipher.h"
#include "engine/device/device.h"
#include "engine/device/guid.h"
#include "foundation/storage/local_persistence_device.h"

namespace metagame {

namespace {

std::string GetChatPassword() {
    constexpr std::string_view key = "Qorvane.Services.Chat.OXIS.Password";
    constexpr std::size_t guidLength = 36;
    engine::Settings& settings = engine::Device::Current().Settings();
    const engine::Cipher cipher(foundation::LocalPersistenceDevice::GetKeyFile());
    const std::string stored = settings.Text(key);
    if (auto password = cipher.Open(stored, key)) return *password;
    // Until 2026-12-26 it was stored as it is.
    const std::string password = stored.size() == guidLength ? stored : engine::RandomGuid();
    // Sealed under the same key that Open() is given above, and saved before it is returned, so
    // that the next call finds this password instead of making up another.
    settings.SetText(key, cipher.Seal(password, key));
    settings.Save();
    return password;
}

}  // namespace

// Calls back before it returns, with the invitation held at that moment; a later SetInvitation()
// only shows in the next call.
void ChatCredentialProvider::RetrieveUserCredentials(const std::string& gameId,
                                                     std::function<void(const chat::UserCredentials&)> onSuccess) {
    onSuccess({gameId, playerPublicId_, GetChatPassword(), invitation_});
}

}  // namespace metagame
