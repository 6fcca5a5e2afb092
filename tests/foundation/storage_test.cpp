/*
 * Checks how settings, account records and binary files get to disk and back. The fixture gives
 * each test a temporary device and works through the real stores, then often reads the written
 * file directly, so that both the stored form and the returned value are pinned. Everything the
 * engine logs is gathered in one string, which the account test searches for secrets. Settings are
 * written through static functions or through a player object with a key prefix, while accounts
 * and files have store objects of their own. Damaged input is fed in on purpose, to tell "nothing
 * stored" from "stored but unreadable".
 */
#include <gmock/gmock.h>
#include <sys/stat.h>

#include <stdexcept>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "foundation/storage/account_store.h"
#include "foundation/storage/environment.h"
#include "foundation/storage/file_persistency.h"
#include "foundation/storage/local_persistence_device.h"
#include "foundation/storage/local_persistence_player.h"
#include "foundation/storage/local_persistence_volatile.h"

namespace foundation {
namespace {

using testing::HasSubstr;
using testing::Not;

struct StorageTest : testing::Test {
    StorageTest() {
        listening = engine::Logged().Subscribe([this](engine::LogLevel, std::string_view text) { log += text; });
    }
    std::string Path(const std::string& name) { return device->Folders().persistent + "/" + name; }

    // Members are built in this order and destroyed in reverse, so the device is there before the
    // player and outlasts it.
    engine::TemporaryDevice device;
    LocalPersistencePlayer player;
    std::string log;
    // Declared after the log that its handler appends to, so it ends first and no late message
    // reaches a destroyed string.
    engine::Subscription listening;
};

TEST_F(StorageTest, SettingsAreOnDiskUnderTheirPrefixes) {
    EXPECT_TRUE(LocalPersistenceDevice::Music());
    EXPECT_EQ(LocalPersistenceDevice::Fps(), std::nullopt);
    // An id that was never cached reads as a dash, not as empty text.
    EXPECT_EQ(LocalPersistenceDevice::CachedShortPlayerId(), "-");
    LocalPersistenceDevice::SetMusic(false);
    LocalPersistenceDevice::SetFps(60);
    LocalPersistenceDevice::SetCachedPlayerId("0123456789");
    // Written while the prefix is still empty, hence the bare key "_hero_summoned" looked up
    // further down.
    player.SetHeroSummoned(true);
    player.SetPrefix("account");
    // With the new prefix the same flag is looked up under another key, so what was set a moment
    // ago is not seen.
    EXPECT_FALSE(player.HeroSummoned());
    player.SetGuildSortOption(3);

    // What a killed app would find at its next start.
    EXPECT_TRUE(engine::WaitForWorkers(10));
    // A second Settings object reads the file itself, so the wait for the workers has to come
    // first.
    const engine::Settings stored(Path("settings.json"));
    const std::string server = Addresses::Environment().MetagameUrl;
    // The fallback of 7 tells a stored 0 from a key that is missing.
    EXPECT_EQ(stored.Int(server + "_enable_music", 7), 0);
    EXPECT_EQ(stored.Int(server + "_framerate"), 60);
    EXPECT_EQ(stored.Int("_hero_summoned"), 1);
    EXPECT_EQ(stored.Int("account_guild_sort_option"), 3);
    // The short form is the first eight of the ten characters cached above.
    EXPECT_EQ(LocalPersistenceDevice::CachedShortPlayerId(), "01234567");
    // Setting nothing has to take the 60 away again, not leave it standing.
    LocalPersistenceDevice::SetFps(std::nullopt);
    EXPECT_EQ(LocalPersistenceDevice::Fps(), std::nullopt);
}

TEST_F(StorageTest, TimesOutlive2038AndUnreadableDatesAreNever) {
    // This is 2^32 + 5, which would come back as 5 if only the low 32 bits were stored.
    const std::int64_t late = (std::int64_t{1} << 32) + 5;
    player.SetUnixSeen("x", late);
    EXPECT_EQ(player.GetUnixSeen("x"), late);
    device->Settings().SetInt("_unix_seen_old", 1'700'000'000);  // as older versions wrote it
    EXPECT_EQ(player.GetUnixSeen("old"), 1'700'000'000);

    EXPECT_TRUE(player.GetEventSeen("e").IsZero());
    player.MarkEventSeen("e", DateTime(2040, 1, 2, 3, 4, 5));
    EXPECT_EQ(player.GetEventSeen("e"), DateTime(2040, 1, 2, 3, 4, 5));
    // The text is there but is no date. The reader gets the zero date, the same as for an event
    // that was never marked.
    device->Settings().SetText("_event_seen_e", "yesterday");
    EXPECT_TRUE(player.GetEventSeen("e").IsZero());
}

TEST_F(StorageTest, ASkillIsNewOnce) {
    // Marks the skill and reads it back at once. The result is whether the skill still counts as
    // new; once it has been marked as seen, a later mark with false must not make it new again.
    const auto after = [this](bool seen) {
        player.MarkSkillUnlocked("hero", "skill", seen);
        return player.GetSkillUnlocked("hero", "skill");
    };
    EXPECT_TRUE(after(false));
    EXPECT_TRUE(after(false));
    EXPECT_FALSE(after(true));
    EXPECT_FALSE(after(false));
}

TEST_F(StorageTest, WritesAreAnnounced) {
    int marks = 0, flags = 0;
    const auto first = player.PropertyChanged().Subscribe([&] { ++marks; });
    const auto second = LocalPersistenceVolatile::PropertyChanged().Subscribe([&] { ++flags; });
    player.IncrementShowEventCount("x");
    player.IncrementShowEventCount("x");
    EXPECT_EQ(player.GetShowEventCount("x"), 2);
    // Each increment announces twice, so two of them make four.
    EXPECT_EQ(marks, 4);
    LocalPersistenceVolatile::SetWaitingForVideo(true);
    EXPECT_TRUE(LocalPersistenceVolatile::PreventBackgroundDisconnect());
    EXPECT_EQ(flags, 1);
    // This state is static and would otherwise be carried into the tests that follow.
    LocalPersistenceVolatile::Clear();
}

TEST_F(StorageTest, AccountTokensAreReadableByNobodyElse) {
    const std::string file = LocalPersistenceDevice::GetAuthenticationFile();
    const AccountStore store(file, LocalPersistenceDevice::GetKeyFile());
    EXPECT_FALSE(store.Read());

    // A record of an older version, in clear text, is read and protected by the next write.
    engine::WriteFile(file, R"({"Id":"player-1","SecurityToken":"s3cret"})");
    const auto account = store.Read();
    ASSERT_TRUE(account);
    EXPECT_EQ(account->SecurityToken, "s3cret");
    store.Write(*account);
    const std::string stored = engine::ReadFile(file).value();
    // Only the token is protected; the id stays readable in the file.
    EXPECT_THAT(stored, HasSubstr("player-1"));
    EXPECT_THAT(stored, Not(HasSubstr("s3cret")));
    for (const std::string& path : {file, LocalPersistenceDevice::GetKeyFile()}) {
        struct stat status {};
        ASSERT_EQ(::stat(path.c_str(), &status), 0);
        // The mask leaves the permission bits, and 0600 lets only the owner read and write. The
        // key file is held to the same rule as the record.
        EXPECT_EQ(status.st_mode & 0777, 0600u) << path;
    }
    // A new store has nothing in memory, so the token can only come back by way of the two files.
    EXPECT_EQ(AccountStore(file, LocalPersistenceDevice::GetKeyFile()).Read()->SecurityToken, "s3cret");

    // A record cut short, or of another device, is never taken for none, stays, and tells the log nothing.
    engine::WriteFile(file, R"({"Id":"player-1","SecurityToken":"s3cret)");
    // The closing quote and brace are missing. An exception keeps the caller from taking this for
    // a device without an account, which is what an empty result means.
    EXPECT_THROW(store.Read(), DamagedAccount);
    engine::WriteFile(file, stored);
    EXPECT_THROW(AccountStore(file, Path("other.key")).Read(), DamagedAccount);
    // Neither failed read may have changed the file.
    EXPECT_EQ(engine::ReadFile(file), stored);

    // Accounts that were left are all kept.
    store.SetAside();
    EXPECT_FALSE(store.Read());
    store.Write(*account);
    store.SetAside();
    // The first record set aside keeps its bytes under ".old", and the second must take another
    // name, not replace it.
    EXPECT_EQ(engine::ReadFile(file + ".old"), stored);
    EXPECT_TRUE(engine::FileExists(file + ".old2"));
    EXPECT_THAT(log, Not(HasSubstr("s3cret")));
}

TEST_F(StorageTest, BinaryFilesTellWhenTheyAreDamaged) {
    const BinarySerializer binary;
    const std::string stored = binary.SerializeObject(std::string("\1\2\3"));
    // The length of 31 is given because the text holds zero bytes, at which a plain literal would
    // end. Three bytes of content and the 28 of an empty record add up to it.
    EXPECT_EQ(stored, std::string("\0\1\0\0\0\xff\xff\xff\xff\1\0\0\0\0\0\0\0\x0f\1\0\0\0\3\0\0\0\2\1\2\3\x0b", 31));
    EXPECT_EQ(binary.SerializeObject("").size(), 28u);
    EXPECT_EQ(binary.DeserializeObject(binary.SerializeObject("")), "");
    // Cuts the record at each length from 0 to 30, and none of these beginnings may pass for a
    // whole one.
    for (std::size_t length = 0; length < stored.size(); ++length) {
        EXPECT_EQ(binary.DeserializeObject(stored.substr(0, length)), std::nullopt) << length;
    }

    engine::MakeFolder(Path("files"));
    const FilePersistency files(Path("files"), FilePersistency::Form::Binary);
    files.Write("hero", "a longer content");
    // A shorter text must replace the longer one entirely, with no tail left over.
    files.Write("hero", "short");
    EXPECT_EQ(files.Read("hero"), "short");
    engine::WriteFile(Path("files/hero"), "rubbish");
    EXPECT_EQ(files.Read("hero"), std::nullopt);
    // The failed read has put the file aside under another name, so its content is still there to
    // look at.
    EXPECT_TRUE(engine::FileExists(Path("files/hero.damaged")));
    // Names become file names in the folder, so those that are empty, hidden, hold a separator or
    // a line break, or lead elsewhere are refused with an exception.
    for (const char* name : {"", ".", "..", "../settings.json", "a/b", "/etc/passwd", "a\\b", ".hidden", "a\nb"}) {
        EXPECT_THROW(files.Write(name, "x"), std::invalid_argument) << name;
    }
}

}  // namespace
}  // namespace foundation
