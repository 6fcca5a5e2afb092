/*
 * Names a server by its certificate's fingerprint, or by host and port when there is no
 * fingerprint, and moves files and settings keys over to the fingerprint when only the address has
 * an account.
 */
#include "app/startup/server_name.h"

#include <filesystem>
#include <vector>

#include "engine/device/files.h"
#include "engine/device/settings.h"
#include "session/transport/tls.h"

namespace app {
namespace {

void Rename(const std::filesystem::path& folder, const std::string& from, const std::string& to) {
    engine::Settings settings((folder / "settings.json").string());
    settings.RenameKeys(from, to);
    settings.Save();
    std::vector<std::string> names;
    // The names are gathered first, because it is unspecified whether a running directory
    // iteration sees the entries that a rename changes.
    for (const auto& entry : std::filesystem::directory_iterator(folder)) names.push_back(entry.path().filename());
    for (const std::string& name : names) {
        if (name.starts_with(from)) std::filesystem::rename(folder / name, folder / (to + name.substr(from.size())));
    }
}

}  // namespace

std::string NameOfServer(const GameOptions& game, const std::string& dataFolder) {
    const std::string address = game.Host + "_" + std::to_string(game.Port);
    const std::string key = session::FingerprintOf(game.CertificateFile);
    if (key.empty()) return address;
    const std::string name = "server_" + key;
    const auto hasAccount = [&](const std::string& of) {
        return engine::FileExists(dataFolder + "/" + of + "_auth.json");
    };
    if (!hasAccount(address)) return name;
    // Who has played under several addresses has several clubs, and finds each where it was.
    if (hasAccount(name)) return address;
    // The closing underscore keeps "host_80_" from also matching the files of "host_8080_".
    Rename(dataFolder, address + "_", name + "_");
    return name;
}

}  // namespace app
