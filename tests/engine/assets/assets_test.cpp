/*
 * Checks how assets are found, loaded, shared and dropped, on small files written anew for each
 * test and at the end on the game's own. The fixture lays out two roots, a and b, in a temporary
 * folder and builds Assets on them; tests that change files call Refresh before they look again.
 * Loads end while the frame loop runs, so Finish runs frames until the handle is done. Log lines
 * are gathered in one string, where the tests look for the names of what failed.
 */
#include "engine/assets/assets.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

#include "engine/assets/theme.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

class AssetsTest : public testing::Test {
protected:
    // The process id keeps test runs at the same time out of each other's folder. The log is
    // subscribed to and the files are written before Assets is built, so that it meets them and
    // its messages are caught.
    AssetsTest() : root_(fs::temp_directory_path() / ("assets-test-" + std::to_string(getpid()))) {
        log_ = Logged().Subscribe([this](LogLevel, std::string_view line) { logged_ += line; });
        Write("a/data/rules.json", "first");
        Write("b/data/rules.json", "second");
        Write("b/data/deep/other.txt", "other");
        Write("b/images/rules.png", "no picture");
        WritePng(Image(4, 4), root_ / "b/images/square.png");
        assets_ = std::make_unique<Assets>(std::vector{root_ / "a", root_ / "b"});
    }
    ~AssetsTest() override { fs::remove_all(root_); }

    // The stream is a temporary that closes at the end of its statement, so the text is in the
    // file when Write returns. An existing file is overwritten.
    void Write(const fs::path& path, const std::string& text) {
        fs::create_directories((root_ / path).parent_path());
        std::ofstream(root_ / path) << text;
    }
    // Frames until the load ends; they take real time, since a worker has to finish.
    template <class T>
    void Finish(const AssetHandle<T>& handle) {
        // 60,000 rounds of at least a millisecond give a load a minute or more. The assertion
        // below leaves only Finish, so the calling test is marked as failed but runs on.
        for (int i = 0; i < 60'000 && !handle.IsDone(); ++i) {
            loop_.RunFrame();
            usleep(1000);
        }
        ASSERT_TRUE(handle.IsDone());
    }

    // Members are destroyed from the last to the first: Assets goes before the log's subscription,
    // and that before the string its callback writes to.
    fs::path root_;
    FrameLoop loop_;
    std::string logged_;
    Subscription log_;
    std::unique_ptr<Assets> assets_;
};

TEST_F(AssetsTest, FindsAssetsByKey) {
    // Three files have this name, but the data file in root a hides the one at the same place in
    // root b.
    EXPECT_EQ(assets_->Locations("rules").size(), 2u);  // the data and the image
    EXPECT_FALSE(assets_->Has("nothing"));
    EXPECT_EQ(assets_->Get<DataFile>("rules")->text, "first");
    EXPECT_EQ(assets_->Get<DataFile>("other")->text, "other");
    EXPECT_EQ(assets_->Get<DataFile>("other"), assets_->Get<DataFile>("other"));
    EXPECT_THROW(assets_->Get<DataFile>("square"), AssetError);

    Write("a/data/rules.json", "edited");
    assets_->Refresh();
    EXPECT_EQ(assets_->Get<DataFile>("rules")->text, "edited");
}

TEST_F(AssetsTest, LoadsEndLaterOnTheMainThread) {
    // Keeps "other" in memory, so one of the loads below is for an asset that is already there.
    // Even that one mustn't be done at once.
    const auto kept = assets_->Get<DataFile>("other");
    for (const char* key : {"rules", "other", "nothing"}) {
        int raised = 0;
        const auto handle = assets_->Load<DataFile>(key);
        const Subscription ended = handle.Completed().Subscribe([&] { ++raised; });
        EXPECT_FALSE(handle.IsDone());
        Finish(handle);
        EXPECT_EQ(raised, 1);
        // The std::string makes this a comparison of texts; two plain pointers would compare
        // addresses.
        EXPECT_EQ(handle.Succeeded(), key != std::string("nothing"));
    }
    EXPECT_NE(logged_.find("nothing"), std::string::npos);
}

TEST_F(AssetsTest, AReleasedLoadNeverEnds) {
    auto released = assets_->Load<DataFile>("rules");
    // A second load of the same asset has to survive the release of the first. Once it has ended,
    // the released one has had its chance to end too.
    const auto kept = assets_->Load<DataFile>("rules");
    const Subscription ended = released.Completed().Subscribe([] { FAIL(); });
    released.Release();
    released.Release();
    Finish(kept);
    EXPECT_FALSE(released.IsValid());
    EXPECT_EQ(released.Result(), nullptr);
}

TEST_F(AssetsTest, BrokenFilesAreNamed) {
    const auto handle = assets_->Load<Texture>("rules");
    Finish(handle);
    EXPECT_FALSE(handle.Succeeded());
    EXPECT_NE(logged_.find("rules.png"), std::string::npos) << logged_;

    // Each text breaks in its own way: nothing at all, a wrong first line, a sprite without its
    // numbers, and five bytes for a page of 64 by 64 pixels.
    for (const char* text : {"", "nonsense", "atlas 1\nsprite x 0\npixels\n", "atlas 1\npage 64 64 1\npixels\nshort"}) {
        Write("a/sprites/broken.atlas", text);
        EXPECT_THROW(ReadAtlas(root_ / "a/sprites/broken.atlas"), AssetError) << text;
    }
    // Cleared so that the name found next comes from Refresh, which has to report the broken atlas
    // and not throw.
    logged_.clear();
    assets_->Refresh();
    EXPECT_NE(logged_.find("broken.atlas"), std::string::npos);

    const SpriteRef missing = assets_->GetSprite("unheard of");
    EXPECT_EQ(missing->texture, Texture::Missing());
    EXPECT_NE(logged_.find("unheard of"), std::string::npos);
}

TEST_F(AssetsTest, ThemesTellWhereTheyAreWrong) {
    const struct {
        const char* line;
        const char* mistake;
    } cases[] = {{"<color name='a' value='#12'/>", "#12"},
                 {"<size name='a' value='wide'/>", "wide"},
                 {"<text name='a' font='none'/>", "none"},
                 {"<text name='a' colour='#fff'/>", "colour"},
                 {"<button/>", "button"},
                 {"<color", "pars"}};
    for (const auto& each : cases) {
        // The faulty line comes third, after the theme and its canvas, and the message has to
        // point there. Only the unclosed tag may be reported at another line.
        Write("theme.xml", "<theme>\n  <canvas width='1' height='1'/>\n  " + std::string(each.line) + "\n</theme>");
        try {
            const Theme theme((root_ / "theme.xml").string());
            ADD_FAILURE() << each.line;
        } catch (const AssetError& error) {
            const std::string text = error.what();
            EXPECT_NE(text.find("theme.xml:"), std::string::npos) << text;
            EXPECT_NE(text.find(each.mistake), std::string::npos) << text;
            EXPECT_TRUE(each.mistake == std::string("pars") || text.find("theme.xml:3:") != std::string::npos) << text;
        }
    }
}

TEST_F(AssetsTest, UnusedAtlasesGoButTheirSpritesStayKnown) {
    // 4 by 4 pixels of four bytes each make 64.
    const std::string pixels(64, '\xFF');
    for (const std::string name : {"kept", "unused"})
        Write("a/sprites/" + name + ".atlas",
              "atlas 1\npage 4 4 1\nsprite " + name + "Icon 0 0 0 4 4 4 4 0.5 0.5 0 0 0 0\npixels\n" + pixels);
    assets_->Refresh();
    const SpriteRef kept = assets_->GetSprite("keptIcon");
    // The reference itself ends with this statement and the weak pointer doesn't hold the sprite,
    // so ReleaseUnused can drop it. Asked for again below, it has to come back.
    const std::weak_ptr<const Sprite> unused = assets_->GetSprite("unusedIcon");
    assets_->ReleaseUnused();
    EXPECT_TRUE(unused.expired());
    EXPECT_EQ(assets_->GetSprite("keptIcon"), kept);
    EXPECT_EQ(assets_->GetSprite("unusedIcon")->size, Vec2({4, 4}));
}

// The game's own files.
TEST(GameAssetsTest, SpritesAndThemeAreWhole) {
    std::string logged;
    // Subscribed before Assets is built, so complaints from its construction count as well; the
    // log is checked last to cover everything in between.
    const Subscription log = Logged().Subscribe([&](LogLevel, std::string_view line) { logged += line; });
    const Assets assets;
    const auto atlases = assets.List("atlases");
    EXPECT_FALSE(atlases.empty());
    // emplace refuses a name that is already there, so the map keeps the first atlas and the
    // message can name both.
    std::map<std::string, std::string> owners;
    for (const AssetLocation* location : atlases) {
        const auto atlas = ReadAtlas(location->file);
        for (const auto& [name, sprite] : atlas->sprites)
            EXPECT_TRUE(owners.emplace(name, atlas->name).second)
                << name << " is in " << atlas->name << " and " << owners[name];
    }
    for (const char* font : {"title", "body"}) EXPECT_TRUE(Theme::Current().FindFont(font)->CanDraw(U'x'));
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace engine
