/*
 * Finds the folders for data and assets, and sets up the device that game code reaches through
 * Device::Current. Devices form a stack: the constructor puts the new one into current and keeps
 * the one before in outer_, and the destructor puts that back. TemporaryDevice lays one with fixed
 * facts on top and removes its folder afterwards.
 */
#include "engine/device/device.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/device/files.h"
#include "engine/device/guid.h"

namespace engine {
namespace {

Device* current = nullptr;

// A variable that isn't set reads like an empty one, so both fall through to the next choice.
std::string Environment(const char* name) {
    const char* const value = std::getenv(name);
    return value ? value : "";
}

std::string PersistentFolder() {
    if (std::string folder = Environment("HERO_CLUB_DATA"); !folder.empty()) return folder;
    if (const std::string data = Environment("XDG_DATA_HOME"); !data.empty()) return data + "/hero-club";
    std::string home = Environment("HOME");
    // Not everything that starts programs tells them.
    if (const passwd* const user = home.empty() ? ::getpwuid(::getuid()) : nullptr) home = user->pw_dir;
    return (home.empty() ? "." : home) + "/.local/share/hero-club";
}

std::string PackageFolder() {
    if (std::string folder = Environment("HERO_CLUB_ASSETS"); !folder.empty()) return folder;
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    // Climbs from the program's folder and stops at the root, which has no relative path: for
    // /opt/game/bin/run it tries /opt/game/bin, /opt/game and /opt. If the link can't be read, the
    // path is empty and the loop doesn't run.
    for (std::filesystem::path folder = program.parent_path(); folder.has_relative_path();
         folder = folder.parent_path()) {
        // A build keeps what it has made from the assets in a folder of the same name, which has no texts.
        if (std::filesystem::is_directory(folder / "assets/strings", error)) return (folder / "assets").string();
    }
    return "assets";
}

}  // namespace

DeviceFolders DesktopFolders() {
    // A relative path would be taken for one among the game's own files by those who look there.
    const std::string persistent = std::filesystem::absolute(PersistentFolder());
    return {persistent, persistent + "/tmp", std::filesystem::absolute(PackageFolder())};
}

// The comma expression makes the folders before settings_ is built from a file in one of them;
// this relies on folders_ being declared first.
Device::Device(DeviceFolders folders, std::unique_ptr<engine::Platform> platform)
    : folders_((MakeFolder(folders.persistent), MakeFolder(folders.temporary), std::move(folders))),
      settings_(folders_.persistent + "/settings.json"),
      info_(DetectDeviceInfo()),
      platform_(platform ? std::move(platform) : std::make_unique<engine::Platform>()),
      outer_(std::exchange(current, this)) {
    constexpr const char* Key = "device_id";
    if (!settings_.Has(Key)) {
        // Saved at once, so that the next start finds the same id.
        settings_.SetText(Key, RandomGuid());
        settings_.Save();
    }
    info_.uniqueId = settings_.Text(Key);
    // The system may end a game in the background without a word.
    pause_ = platform_->Paused.Subscribe([this](bool paused) {
        if (paused) settings_.Save();
    });
}

Device::~Device() {
    settings_.Save();
    if (current == this) current = outer_;
}

Device& Device::Current() {
    // The constructor sets current, so the pointer is valid below.
    if (!current) static Device desktop(DesktopFolders());
    return *current;
}

TemporaryDevice::TemporaryDevice() {
    // mkdtemp replaces the six X in place, so folder_ then holds the real name.
    folder_ = (std::filesystem::temp_directory_path() / "hero-club-XXXXXX").string();
    if (!::mkdtemp(folder_.data())) throw FileError("Cannot create a folder in " + folder_);
    device_ = std::make_unique<Device>(DeviceFolders{folder_, folder_ + "/tmp", PackageFolder()});
    DeviceInfo& info = device_->Info();
    // Drops what was detected on this machine, and the random id with it.
    info = DeviceInfo{};
    info.operatingSystem = "Android OS 14 / API-34";
    info.systemVersion = "14";
    info.apiLevel = 34;
    info.model = "Test Phone";
    info.uniqueId = "00000000-0000-4000-8000-000000000001";
    info.graphicsDevice = "Test Graphics";
}

TemporaryDevice::~TemporaryDevice() {
    // The device saves its settings when it ends, so it has to go before the folder does.
    device_.reset();
    std::error_code error;
    std::filesystem::remove_all(folder_, error);
}

}  // namespace engine
