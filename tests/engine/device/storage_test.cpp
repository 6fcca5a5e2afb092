/*
 * Checks what is left on disk: files and their access rights, settings that are saved and loaded
 * again, sealed texts, and the battery as the system describes it in small files. The fixture's
 * folder belongs to a temporary device, and Path() names files in it. Several tests open the same
 * file through a second object, to prove that the state comes from the disk and not from memory.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <limits>

#include "engine/device/cipher.h"
#include "engine/device/device.h"
#include "engine/device/files.h"

namespace engine {
namespace {

using testing::Eq;
using testing::HasSubstr;
using testing::Optional;
using testing::ThrowsMessage;

// The nine permission bits, or -1 if there is nothing at the path, which equals no mode that a
// test expects.
int ModeOf(const std::string& path) {
    struct stat status {};
    return ::stat(path.c_str(), &status) == 0 ? static_cast<int>(status.st_mode & 0777) : -1;
}

struct StorageTest : testing::Test {
    TemporaryDevice device;
    std::string Path(const std::string& name) { return device->Folders().persistent + "/" + name; }
};

TEST_F(StorageTest, FilesAreReplacedWholeAndGuarded) {
    EXPECT_EQ(ReadFile(Path("a")), std::nullopt);
    WriteFile(Path("a"), "a longer text");
    // The size is given because the text begins with a zero byte. The shorter text must leave
    // nothing of the longer one behind, and the stricter rights must apply although the file was
    // there already.
    WriteFile(Path("a"), std::string("\0short", 6), FileAccess::OwnerOnly);
    EXPECT_THAT(ReadFile(Path("a")), Optional(Eq(std::string("\0short", 6))));
    EXPECT_EQ(ModeOf(Path("a")), 0600);
    EXPECT_TRUE(DeleteFile(Path("a")));
    EXPECT_FALSE(DeleteFile(Path("a")));
    EXPECT_THROW(WriteFile(Path("no/such/folder"), "x"), FileError);
    MakeFolder(Path("x/y"));
    EXPECT_EQ(ModeOf(Path("x/y")), 0700);
    EXPECT_THROW(MakeFolder(Path("settings.json/z")), FileError);
    // A link to nowhere: the name is taken, yet there is no folder behind it, so the error has to
    // come through.
    std::filesystem::create_symlink("nowhere", Path("link"));
    EXPECT_THAT([&] { MakeFolder(Path("link")); }, ThrowsMessage<FileError>(HasSubstr("File exists")));
    // A missing file is an empty result, but a folder in its place is an error.
    EXPECT_THROW(ReadFile(Path("x")), FileError);
}

TEST_F(StorageTest, SettingsSurviveARestart) {
    {
        // The block ends this object before the file is read again.
        Settings settings(Path("s.json"));
        settings.SetInt("int", -7);
        settings.SetInt64("long", std::numeric_limits<int64_t>::min());
        settings.SetFloat("float", 0.1f);
        settings.SetFloat("odd", NAN);
        // The stray byte FF isn't UTF-8 and comes back as the replacement character; the rest of
        // the text is unharmed.
        settings.SetText("text", "zażółć\n\xff");
        settings.SetText("gone", "x");
        settings.Delete("gone");
        EXPECT_TRUE(settings.Save());
    }
    const Settings settings(Path("s.json"));
    EXPECT_EQ(settings.Int("int"), -7);
    EXPECT_EQ(settings.Int64("long"), std::numeric_limits<int64_t>::min());
    EXPECT_EQ(settings.Float("float"), 0.1f);
    EXPECT_EQ(settings.Text("text"), "zażółć\n\uFFFD");
    EXPECT_FALSE(settings.Has("gone"));
    // Another type, a number that doesn't fit, a missing key: the fallback.
    EXPECT_EQ(settings.Int("text", 3), 3);
    EXPECT_EQ(settings.Int("long", 3), 3);
    EXPECT_EQ(settings.Text("gone", "none"), "none");
}

TEST_F(StorageTest, DamagedFilesAreKeptAside) {
    // An empty file, JSON that is cut short, JSON that isn't an object, and bytes that aren't
    // text. The content is kept under another name before the settings start afresh, so the Save()
    // below can't destroy it.
    for (const std::string content : {"", "{\"a\": 1", "[1]", "\xff\xfe"}) {
        WriteFile(Path("s.json"), content);
        Settings settings(Path("s.json"));
        EXPECT_FALSE(settings.Has("a"));
        EXPECT_THAT(ReadFile(Path("s.json.damaged")), Optional(content));
        settings.SetInt("a", 1);
        EXPECT_TRUE(settings.Save());
        EXPECT_EQ(Settings(Path("s.json")).Int("a"), 1);
    }
}

TEST_F(StorageTest, SecretsOpenOnlyWithTheirKeyAndPurpose) {
    const Cipher cipher(Path("key"));
    // The key file is made by the constructor when there is none, readable by its owner alone.
    EXPECT_EQ(ModeOf(Path("key")), 0600);
    std::string sealed = cipher.Seal("open sesame", "chat");
    // Sealing the same text twice gives different results, so equal secrets can't be recognized by
    // comparing them.
    EXPECT_NE(sealed, cipher.Seal("open sesame", "chat"));
    // A second Cipher on the same path reads the key that the first one wrote.
    EXPECT_THAT(Cipher(Path("key")).Open(sealed, "chat"), Optional(Eq("open sesame")));
    EXPECT_THAT(cipher.Open(cipher.Seal("", ""), ""), Optional(Eq("")));
    EXPECT_EQ(cipher.Open(sealed, "token"), std::nullopt);
    EXPECT_EQ(Cipher(Path("other")).Open(sealed, "chat"), std::nullopt);
    EXPECT_EQ(cipher.Open("open sesame", "chat"), std::nullopt);
    // Puts in a letter that is sure to differ from the one that was there. A single changed
    // character must make the whole text refuse to open.
    sealed[20] = sealed[20] == 'A' ? 'B' : 'A';
    EXPECT_EQ(cipher.Open(sealed, "chat"), std::nullopt);
}

TEST_F(StorageTest, TheBatteryIsTheDevicesOwn) {
    // A level below zero means that no battery was found, here because the folder doesn't exist.
    EXPECT_LT(DetectBattery(Path("power").c_str()).level, 0);
    const auto source = [this](const std::string& name, const std::string& type, const std::string& scope) {
        MakeFolder(Path("power/" + name));
        WriteFile(Path("power/" + name + "/type"), type + "\n");
        WriteFile(Path("power/" + name + "/scope"), scope + "\n");
        WriteFile(Path("power/" + name + "/capacity"), "85\n");
        WriteFile(Path("power/" + name + "/status"), "Not charging\n");
    };
    // A mouse has a battery too, but its scope is Device, and a plug is no battery. Neither may be
    // taken for the battery of the machine.
    source("mouse", "Battery", "Device");
    source("plug", "Mains", "");
    EXPECT_LT(DetectBattery(Path("power").c_str()).level, 0);
    source("BAT1", "Battery", "System");
    const Battery battery = DetectBattery(Path("power").c_str());
    // The file says 85, in percent and with a line break after it; the level is a fraction.
    EXPECT_EQ(battery.level, 0.85f);
    EXPECT_EQ(battery.state, PowerState::NotCharging);
}

TEST(DesktopFolders, AreTheSameFromEverywhere) {
    const char* const before = std::getenv("HERO_CLUB_DATA");
    // Copied because setenv() may invalidate the pointer that getenv() returned. The old value is
    // put back before the check, so a failure doesn't leave the variable changed for other tests.
    const std::string kept = before ? before : "";
    ::setenv("HERO_CLUB_DATA", "data", 1);
    const DeviceFolders folders = DesktopFolders();
    kept.empty() ? ::unsetenv("HERO_CLUB_DATA") : ::setenv("HERO_CLUB_DATA", kept.c_str(), 1);
    // A relative folder is made absolute at once, so a later change of the working directory can't
    // move the data.
    EXPECT_EQ(folders.persistent, std::filesystem::current_path() / "data");
}

}  // namespace
}  // namespace engine
