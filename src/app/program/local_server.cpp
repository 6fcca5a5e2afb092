/*
 * Runs a server inside the game's process and fits the game to it. Options collects folders, key
 * and time source before the server is made, and Serve puts the running server's address, ports
 * and certificate into the game's options. LetOwnerIn compares the account kept on the device with
 * what the server knows, and stores a new token where they don't agree.
 */
#include "app/program/local_server.h"

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/storage/account_store.h"
#include "foundation/storage/local_persistence_device.h"
#include "server/accounts.h"
#include "server/server_key.h"

namespace app {

namespace {

std::string DataFolder() {
    return engine::Device::Current().Folders().persistent + "/server";
}

// Nobody else knows this server by its key, so a damaged one is simply made anew.
void RemoveDamagedKey() {
    const std::string key = DataFolder() + "/server.key";
    // A missing key is no damage and is left to the server. One that doesn't fit the certificate
    // has to be out of the way before the server starts.
    if (engine::FileExists(key) && !server::IsServerKey(key, DataFolder() + "/server.crt"))
        engine::KeepDamagedFileAside(key, "no key to the certificate beside it");
}

}  // namespace

// The try encloses the initializer list, because the server is made there and a catch in the body
// would come too late. The members are gone in the handler, so it uses only the free function
// DataFolder.
LocalServer::LocalServer(bool isScripted) try : server_(Options(isScripted)) {
} catch (const std::exception& error) {
    throw std::runtime_error("Your club in " + DataFolder() + " can't be opened. " + error.what());
}

// Runs while server_ is being initialized, yet writes scriptedMilliseconds_ and frames_. That
// works because both are declared before server_; the order in the class must stay so.
server::ServerOptions LocalServer::Options(bool isScripted) {
    server::ServerOptions options;
    // The content is found from the place of the executable, so the working directory doesn't
    // matter.
    options.ContentFolder = std::filesystem::read_symlink("/proc/self/exe").replace_filename(HC_WAY_TO_CONTENT);
    options.DataFolder = DataFolder();
    RemoveDamagedKey();
    options.PlayMoney = true;
    options.Chat = true;
    if (isScripted) {
        engine::FrameLoop& loop = engine::FrameLoop::Current();
        // The server gets a copy of the loop's time, renewed as each frame begins. It is atomic,
        // so other threads can read it meanwhile. 1,234,567 microseconds become 1,234
        // milliseconds.
        const auto readClock = [this, &loop] { scriptedMilliseconds_ = loop.Clock().UtcMicroseconds() / 1000; };
        // Without this first reading the server would see time 0 until a frame begins.
        readClock();
        frames_ = loop.On(engine::Phase::Begin).Subscribe(readClock);
        options.UtcMilliseconds = [this] { return scriptedMilliseconds_.load(); };
        options.Seed = 1;
    } else {
        // The game counts the time itself, whatever the device's clock is set to. Its server has to keep in step.
        options.UtcMilliseconds = [start = engine::SystemClock().BootMilliseconds()] {
            return start + static_cast<std::int64_t>(engine::SystemClock().Monotonic() * 1000);
        };
    }
    return options;
}

void LocalServer::LetOwnerIn() try {
    using foundation::LocalPersistenceDevice;
    const foundation::AccountStore accounts(LocalPersistenceDevice::GetAuthenticationFile(),
                                            LocalPersistenceDevice::GetKeyFile());
    std::optional<foundation::AccountRecord> account;
    // The cached id is the fallback: the account file overrules it, and so does a damaged file
    // that still yields an id.
    std::string id = LocalPersistenceDevice::CachedPlayerId();
    try {
        account = accounts.Read();
        if (account) id = account->Id;
    } catch (const foundation::DamagedAccount& damage) {
        engine::LogWarning("{}", damage.what());
        if (!damage.Id.empty()) id = damage.Id;
    }
    server_.As(id, [&](server::RouteContext& context) {
        // Nothing is done for a club the server doesn't know, or when the stored token still
        // holds. A missing or damaged file leaves account empty, so a known club gets a new token.
        if (!context.HasAccount(id) || (account && server::HasToken(context.Account(id), account->SecurityToken)))
            return;
        accounts.Write({id, server::IssueToken(context, id)});
        engine::LogWarning("The club {} has got a new key", id);
    });
} catch (const std::exception& error) {
    // The log-in will tell the player.
    engine::LogError("The club's key can't be looked after: {}", error.what());
}

GameOptions LocalServer::Serve(GameOptions options) const {
    options.Host = "127.0.0.1";
    options.Port = server_.Port();
    options.CertificateFile = server_.CertificateFile();
    options.WebAddress = "http://127.0.0.1:" + std::to_string(server_.WebPort());
    return options;
}

}  // namespace app
