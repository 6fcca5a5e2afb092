/*
 * Tests texts in several languages: loading and fallback, formatting of numbers, times and dates,
 * names built from game ids, and downloads that replace shipped strings. The fixture writes a
 * small build into a temporary folder, and Start then loads it into LocalizationManager, whose
 * state is static and is therefore reset around each test. Files placed with Downloaded before
 * Start act like those of an earlier run. The download tests start the manager first and then
 * fetch from a local server, so they change texts that are already in use.
 */
#include <gmock/gmock.h>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/device/small_server.h"
#include "engine/run_frames.h"
#include "foundation/localization/culture.h"
#include "foundation/localization/game_localization_extensions.h"
#include "foundation/localization/localization_extensions.h"
#include "foundation/localization/localization_manager.h"
#include "foundation/time/date_time.h"

namespace foundation {
namespace {

using Status = RemoteAssetsClient::LocalizationStatus;

// A build with its own few strings.
struct LocalizationTest : testing::Test {
    // The members are initialised before this body runs, so root is known here. Manager and fills
    // are static, and leftovers of an earlier test would show up in this one.
    LocalizationTest() {
        LocalizationManager::Reset();
        SetLocalizationFills({});
        engine::MakeFolder(root + "/package/strings");
        engine::MakeFolder(root + "/data/RemoteLocalization");
        // The version given here is what downloads are compared with. German is left out on
        // purpose of the list, and xx-YY is an id without a known name.
        Ship(
            "localization_metadata",
            R"({"build_time_languages": ["en", "pt-BR", "tr", "zh-Hans", "zh-Hant", "xx-YY"], "qel_i18n_version": "1.2.3"})");
        Ship("en", R"({
            "hello": "Hello {0}", "only_en": "only English", "fill": "{coin} and {coin}, {unknown}",
            "tags": "one <b>two three</b> <color=\"#ff0000\">four</color>", "broken": "{0} {oops",
            "day_abbreviation": "{0}d", "hour_abbreviation": "{0}h", "minute_abbreviation": "{0}m",
            "second_abbreviation": "{0}s", "day_unabbreviated_singular": "{0} day",
            "day_unabbreviated_plural": "{0} days", "server_n": "Server {0}", "chat_room_default": "Global",
            "tier_m": "Mythic", "tier_c": "Common", "tier_rx": "Rare+", "tier_r": "Rare", "chapter_name_3": "Dark Forest"})");
        // Only one key, so every other text in this language has to come from English.
        Ship("pt-BR", R"({"hello": "Olá {0}"})");
        Ship("tr", R"({"hello": "bir iki"})");
    }
    ~LocalizationTest() override { LocalizationManager::Reset(); }

    void Ship(const std::string& name, const std::string& json) {
        engine::WriteFile(root + "/package/strings/" + name + ".json", json);
    }
    // Writes to the folder where the manager looks for strings that it fetched earlier.
    void Downloaded(const std::string& name, const std::string& json) {
        engine::WriteFile(root + "/data/RemoteLocalization/" + name + ".json", json);
    }
    template <class T>
    T Wait(const engine::Task<T>& task) {
        // Drives the frame loop until the task is done and hands back its result.
        return testing::WaitFor(loop, task);
    }
    void Start() { Wait(LocalizationManager::Initialize()); }

    engine::FrameLoop loop;
    engine::TemporaryDevice temporary;
    std::string root = temporary->Folders().persistent;
    // Splits the temporary folder into data, temporary files and package. It is declared after the
    // temporary device and so goes away before it.
    engine::Device device{engine::DeviceFolders{root + "/data", root + "/tmp", root + "/package"}};
};

TEST_F(LocalizationTest, NumbersForPeopleFollowTheLanguageEvenOneThatIsNotShipped) {
    Start();
    // No strings are shipped for this language, but its number format is used all the same.
    Wait(LocalizationManager::SetPreferredLanguage("de"));
    EXPECT_EQ(ToShortNumber(1500), "1.500");
    // Only the N format follows the language. F and the custom pattern keep the point for decimals
    // and the comma for thousands.
    EXPECT_EQ(FormatText("{0:N2} {0:F1} {0:#,0}", 1234.5), "1.234,50 1234.5 1,235");
    Wait(LocalizationManager::SetPreferredLanguage("en"));
    EXPECT_EQ(ToShortNumber(1500), "1,500");
}

TEST_F(LocalizationTest, FallsBackFromTheChosenLanguageToEnglishToTheKey) {
    // Before Start no strings are loaded, so the key itself comes back.
    EXPECT_EQ(Localize("hello", 1), "hello");
    Start();
    EXPECT_EQ(Localize("hello", "you"), "Hello you");
    Wait(LocalizationManager::SetPreferredLanguage("pt-BR"));
    EXPECT_EQ(Localize("hello", "you"), "Olá you");
    EXPECT_EQ(Localize("only_en"), "only English");
    // A key that is missing in English too is returned as it is.
    EXPECT_EQ(Localize("no_key"), "no_key");
    EXPECT_EQ(LocalizationManager::SelectedLocalizationLanguage()->DisplayName, "Português");
    Wait(LocalizationManager::SetPreferredLanguage("en"));
    EXPECT_EQ(Localize("hello", "you"), "Hello you");
}

TEST_F(LocalizationTest, PicksALanguageForTheDevice) {
    Start();
    const struct {
        // A language with no exact match takes a shipped relative, as pt with PT gives pt-BR. The
        // region decides between the two Chinese scripts, letter case does not matter, and French,
        // which is not shipped, ends at English.
        const char *locale, *region, *id;
    } cases[] = {{"pt", "PT", "pt-BR"}, {"zh", "CN", "zh-Hans"}, {"zh", "TW", "zh-Hant"},
                 {"fr", "FR", "en"},    {"xx", "YY", "xx-YY"},   {"EN", "GB", "en"}};
    for (const auto& [locale, region, id] : cases) {
        EXPECT_EQ(LocalizationManager::GetSystemLanguage(locale, region)->Id, id) << locale << region;
    }
    // An id without a known name serves as its own display name.
    EXPECT_EQ(LocalizationManager::BuildTimeLanguages().back().DisplayName, "xx-YY");
    EXPECT_EQ(LocalizationLanguage::GetLanguageDisplayName("ko"), "한국어");
    EXPECT_EQ(LocalizationLanguage::GetLanguageDisplayName("qq"), "qq");
}

TEST_F(LocalizationTest, OnlyNewerDownloadsCoverWhatTheBuildShips) {
    // An equal version is not newer, so the shipped text stays.
    Downloaded("en", R"({"qel_i18n_version": "1.2.3", "hello": "same version"})");
    Downloaded("pt-BR", R"({"qel_i18n_version": "1.2.4", "hello": "Oi {0}"})");
    // Without a version the file cannot count as newer and is ignored.
    Downloaded("tr", R"({"hello": "no version"})");
    Start();
    EXPECT_EQ(Localize("hello", 1), "Hello 1");
    Wait(LocalizationManager::SetPreferredLanguage("pt-BR"));
    EXPECT_EQ(Localize("hello", 1), "Oi 1");
    Wait(LocalizationManager::SetPreferredLanguage("tr"));
    EXPECT_EQ(Localize("hello"), "bir iki");
}

TEST_F(LocalizationTest, FormatsTexts) {
    Start();
    SetLocalizationFills({{{"coin", "Oxi"}}});
    // The fill applies at each occurrence, and a name without a fill stays visible in its braces.
    EXPECT_EQ(Localize("fill"), "Oxi and Oxi, {unknown}");
    EXPECT_EQ(Localize("broken", 1), "{0} {oops");
    // The quotes around the colour value are dropped from the tag.
    EXPECT_EQ(Localize("tags"), "one <b>two three</b> <color=#ff0000>four</color>");
    // Changes of case pass over the tags; only the text between them is altered.
    EXPECT_EQ(Localize("tags", LocalizationPreprocess::AllUpperCase),
              "ONE <b>TWO THREE</b> <color=#ff0000>FOUR</color>");
    // Each stretch of text between tags gets its own capital, which is why Two and Four are raised
    // as well as One.
    EXPECT_EQ(Localize("tags", LocalizationPreprocess::FirstUpperCase),
              "One <b>Two three</b> <color=#ff0000>Four</color>");
    Wait(LocalizationManager::SetPreferredLanguage("tr"));
    // The rules of the current language apply, so the i of iki becomes a dotted capital.
    EXPECT_EQ(Localize("hello", LocalizationPreprocess::CamelCase), "Bir İki");
}

TEST_F(LocalizationTest, ShortensNumbersAndTimes) {
    Start();
    // Each style starts to shorten at its own size: 19,999 is 19K in the short style only, and
    // 100,000 is 100K in the middle one too. Digits are cut off and not rounded, so 10,999,999
    // gives 10M.
    const struct {
        std::int64_t number;
        const char *shortText, *middle, *longText, *comma;
    } numbers[] = {{9'999, "9,999", "9999", "9999", "9999"},
                   {19'999, "19K", "19,999", "19999", "19,999"},
                   {100'000, "100K", "100K", "100000", "100,000"},
                   {1'500'000, "1500K", "1500K", "1500K", "1500K"},
                   {10'999'999, "10M", "10M", "10M", "10M"}};
    for (const auto& [number, shortText, middle, longText, comma] : numbers) {
        // The value 7 is cast to the type here, and the short style is what it gives.
        EXPECT_EQ(ToNumber(number, static_cast<NumberType>(7)), shortText);
        EXPECT_EQ(ToNumber(number, NumberType::Middle), middle);
        EXPECT_EQ(ToNumber(number, NumberType::Long), longText);
        EXPECT_EQ(ToNumber(number, NumberType::LongWithComma), comma);
    }
    // The rows sit at the edges between units. 3,661 is one hour, one minute and one second;
    // 86,399 is the last second before a full day. Smaller units are cut off, so 59 seconds show
    // as 0m unless the precise style is used.
    const struct {
        std::int64_t seconds;
        const char *timer, *letters, *shortText, *precise, *days;
    } times[] = {{-5, "00:00:-05", "0h 0m", "0m", "-5s", "0h"},    {59, "00:00:59", "0h 0m", "0m", "59s", "0h"},
                 {3'661, "01:01:01", "1h 1m", "1h", "1h", "1h"},   {86'399, "23:59:59", "23h 59m", "23h", "23h", "23h"},
                 {86'400, "1d 0h", "1d 0h", "1d", "1d", "24h"},    {90'000, "1d 1h", "1d 1h", "1d", "1d", "1 day"},
                 {172'800, "2d 0h", "2d 0h", "2d", "2d", "2 days"}};
    for (const auto& [seconds, timer, letters, shortText, precise, days] : times) {
        EXPECT_EQ(ToTimer(seconds), timer);
        EXPECT_EQ(ToTimerWithLetters(seconds), letters);
        EXPECT_EQ(ToTimerShort(seconds), shortText);
        EXPECT_EQ(ToTimerShortPrecise(seconds), precise);
        // Exactly 24 hours still count as hours; 90,000 seconds are 25 hours and give 1 day, in
        // the singular. From 172,800 on the plural is used.
        EXPECT_EQ(ToTimerDaysOrH(seconds), days);
    }
}

TEST(CultureTest, WritesDatesAndSortsNamesAsPeopleDo) {
    // This is 14 November 2023, 22:13:20 in UTC.
    const DateTime date = FromEpoch(1'700'000'000);
    const Culture english("en"), german("de"), unknown("xx-strange");
    EXPECT_EQ(english.ToText(date, DateStyle::MonthDay), "November 14");
    EXPECT_EQ(english.ToText(date, DateStyle::LongDate), "Tuesday, November 14, 2023");
    EXPECT_EQ(english.ToText(date, DateStyle::ShortTime), "10:13 PM");
    EXPECT_EQ(english.ToText(date, DateStyle::General), "11/14/2023 10:13:20 PM");
    EXPECT_EQ(german.ToText(date, DateStyle::General), "14.11.2023 22:13:20");
    EXPECT_EQ(german.ToText(date, DateStyle::MonthDay), "14. November");
    EXPECT_EQ(english.ToText(date, DateStyle::Date), "November 14, 2023");
    EXPECT_EQ(german.ToText(date, DateStyle::Date), "14. November 2023");
    // A culture that is not known writes dates the English way.
    EXPECT_EQ(unknown.ToText(date, DateStyle::MonthDay), "November 14");
    // Accents and letter case do not decide the order. Compared by bytes, é would come after F and
    // a after B.
    EXPECT_LT(english.Compare("émile", "Frank"), 0);
    EXPECT_LT(english.Compare("anna", "Bert"), 0);
    EXPECT_EQ(english.Compare("Zoë", "Zoë"), 0);
    EXPECT_EQ(RegionName("KR"), "South Korea");
    // An unknown region code is returned unchanged.
    EXPECT_EQ(RegionName("QQ"), "QQ");
}

TEST_F(LocalizationTest, NamesTheGamesIds) {
    Start();
    EXPECT_EQ(ToLocalizedTierName(3), "Rare+");
    // There is no text for this tier, so the key that was built shows up. Several checks below use
    // the same effect to reveal keys.
    EXPECT_EQ(ToLocalizedTierName(16), "tier_16");
    // Levels 5 and 0 both lead to a key that ends in 1.
    EXPECT_EQ(ToLocalizedSkillName("kick", 5), "skill_name_kick_1");
    EXPECT_EQ(ToLocalizedSkillDesc("kick", 0), "skill_desc_kick_1");
    // The chapter number is put in front of the text found under chapter_name_3.
    EXPECT_EQ(ToLocalizedChapterName(3), "3. Dark Forest");
    EXPECT_EQ(ToLocalizedChapterName(0, true), "Tower");
    EXPECT_EQ(ToServerNumberText(12), "Server S12");
    // The part after the underscore is dropped before the tier is looked up, and an empty id
    // counts as common.
    EXPECT_EQ(ToLocalizedQuestRarity("rare_solo"), "Rare");
    EXPECT_EQ(ToLocalizedQuestRarity("mythical_solo"), "Mythic") << "as the bounty board spells it";
    EXPECT_EQ(ToLocalizedQuestRarity(""), "Common");
    // The first part of the path selects the kind of name. A guild room takes the name passed in,
    // a language room the language's own name, even for one that is not shipped. Paths that fit no
    // kind give a key made from their last part, and a server without a number leaves the
    // placeholder's place empty.
    const struct {
        const char *room, *name;
    } rooms[] = {
        {"server/global-1", "Global"},          {"server/eu-3", "Server 3"},          {"guild/77", "The Owls"},
        {"language/pt-BR-1", "Português"},      {"language/de-1", "Deutsch"},         {"language/sv-2", "chat_room_sv"},
        {"game/server/eu-3", "chat_room_eu-3"}, {"shapeless", "chat_room_shapeless"}, {"server/eu", "Server "}};
    for (const auto& [room, name] : rooms) EXPECT_EQ(ToLocalizedRoomName(room, "The Owls"), name) << room;
}

struct LocalizationDownloadTest : LocalizationTest {
    // The base constructor has already written the build, so it can be loaded here. Strings that a
    // test adds later are not read by this start.
    LocalizationDownloadTest() { Start(); }

    Status Download() {
        // The client is a temporary, which lives until the end of the whole expression and so
        // until Wait has returned.
        return Wait(LocalizationManager::DownloadStrings(RemoteAssetsClient(server.Url(""), "game", 7))).Status;
    }
    // Sets the server's answer to the question which strings are newest. The revision and the
    // version are separate things: the first goes into version, the second into the metadata,
    // where it is compared with the strings in use.
    void Offer(const std::string& language, int revision, const std::string& version) {
        server.Serve("/api/url/localization?language=en&platform=android&buildNumber=7&projectName=game ",
                     R"({"url": ")" + server.Url("/file") + R"(", "language": ")" + language + R"(", "version": )" +
                         std::to_string(revision) + R"(, "metadata": {"qel_i18n_version": ")" + version + "\"}}");
    }

    engine::SmallServer server;
    std::string strings = root + "/data/RemoteLocalization/en.json";
};

TEST_F(LocalizationDownloadTest, LaysNewerTextsOverTheLiveOnes) {
    server.Serve("/file", R"({"qel_i18n_version": "1.3", "hello": "Hey {0}"})");
    Offer("en", 1, "1.2.3");
    // The offered version equals the shipped one, so there is nothing to fetch.
    EXPECT_EQ(Download(), Status::UserCancel);
    Offer("en", 1, "1.3");
    EXPECT_EQ(Download(), Status::SameLanguageDownloaded);
    EXPECT_EQ(Localize("hello", 1), "Hey 1");
    // The download holds only one text. Keys that it lacks keep their shipped values.
    EXPECT_EQ(Localize("only_en"), "only English");
    // The same offer a second time finds its strings already in place.
    EXPECT_EQ(Download(), Status::Latest);

    // The texts that came with the download are still there after a look at another language.
    Wait(LocalizationManager::SetPreferredLanguage("pt-BR"));
    Wait(LocalizationManager::SetPreferredLanguage("en"));
    EXPECT_EQ(Localize("hello", 1), "Hey 1");
}

TEST_F(LocalizationDownloadTest, FailuresLeaveTheGoodFileAlone) {
    // Not meant to be read as strings: it is a mark that shows whether a failed download touched
    // the file.
    Downloaded("en", "good");
    Offer("en", 1, "2.0");
    server.Serve("/file", "");
    const std::string answer = "/api/url/localization?language=en&platform=android&buildNumber=7&projectName=game ";
    const struct {
        std::string info;
        Status status;
    } cases[] = {
        {"no json", Status::ServerError},
        {R"({"url": "http://127.0.0.1:1/", "language": "en", "version": 9, "metadata": {"qel_i18n_version": "2.0"}})",
         Status::DownloadS3Error},
        {R"({"url": ")" + server.Url("/file") +
             R"(", "language": "../../settings", "version": 9, "metadata": {"qel_i18n_version": "2.0"}})",
         Status::ServerError},
        {R"({"url": "", "language": "en", "version": 9})", Status::UserCancel},
    };
    for (const auto& [info, status] : cases) {
        // Replaces the previous answer under the same path.
        server.Serve(answer, info);
        EXPECT_EQ(Download(), status) << info;
        // Checked after every case, so the entry that damaged the file would be named by the
        // failure before it.
        EXPECT_EQ(engine::ReadFile(strings), "good");
    }
    // The first client reaches no server at all; the second reaches one that has no answer for its
    // project name. The two must be told apart.
    const RemoteAssetsClient nowhere("http://127.0.0.1:1", "game", 7), missing(server.Url(""), "missing", 7);
    EXPECT_EQ(Wait(LocalizationManager::DownloadStrings(nowhere)).Status, Status::NetworkError);
    EXPECT_EQ(Wait(LocalizationManager::DownloadStrings(missing)).Status, Status::NotFound);

    Offer("en", 9, "2.0");
    const RemoteAssetsClient client(server.Url(""), "game", 7);
    EXPECT_EQ(Wait(client.DownloadLocalizationFile("en", strings)).Status, Status::DownloadS3Error);  // no folder
}

}  // namespace
}  // namespace foundation
