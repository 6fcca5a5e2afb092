/*
 * Gathers the picture and text keys that the content files and hero lists lead to and checks that
 * they resolve, then tests the tier frames and the two handlers that show a picture or a figure.
 * The large test first fills two sets, then strikes out what can be found, so that whatever
 * remains is the failure message. The Tiles fixture supplies the lists, the host and Make, which
 * builds a component from a line of markup.
 */
#include "ui/components/assets/asset_keys.h"

#include <nlohmann/json.hpp>
#include <set>

#include "battle/simulation/match/match.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/constants/club_badge_parts.h"
#include "metagame/framework/constants/ui_assets.h"
#include "metagame/progression/stages/enemy.h"
#include "ui/components/assets/sprite_handlers.h"
#include "ui/components/heroes/asset_hero_ui_handler.h"
#include "ui/components/tiles_fixture.h"

namespace ui {
namespace {

using metagame::TierType;

// Reads from the source tree. Both value() and parse() throw, so a missing or malformed file fails
// the test instead of passing as an empty list.
nlohmann::json ContentJson(const std::string& name) {
    return nlohmann::json::parse(ReadFile(HC_SOURCE_DIR "/content/" + name + ".json").value());
}

TEST_F(Tiles, EveryKeyOfTheContentNamesAPictureOrAText) {
    // Sets, because many heroes share a class, faction or tier and each key needs one look-up. Two
    // picture keys are put in by hand.
    std::set<std::string> sprites{"tile_range", "mailbox_icon_default"}, texts;
    for (const auto& info : heroes_.Heroes) {
        const auto hero = NewHero(info.Id);
        sprites.insert({GetUIHeroAssetKey(*hero), GetUIBattleAssetKey(*hero), GetUIPortraitAssetKey(*hero)});
        // Checked on the spot, since figures are found by FindFigure and not among the sprites
        // looked up at the end.
        EXPECT_NE(FindFigure(ToHeroUIAssetName(*hero)), "") << info.Id;
        // The runners of the forest are on no screen but the battle's.
        if (info.Id.find("_shooter") != std::string::npos) continue;
        sprites.insert({GetFactionAssetKey(*hero), GetFactionBackgroundKey(*hero), GetFactionCardAssetKey(*hero),
                        GetFactionPortraitBackgroundAssetKey(*hero), GetClassAssetKey(*hero), GetTypeAssetKey(*hero),
                        GetRole1AssetKey(*hero), GetRole2AssetKey(*hero)});
        for (const std::string& skill : info.Metadata.Skills) sprites.insert(GetSkillAssetKey(skill));
        texts.insert({GetClassLocalizationKey(*hero), GetTypeLocalizationKey(*hero),
                      GetTypeDescriptionLocalizationKey(*hero), GetFactionLocalizationKey(*hero),
                      GetTargetLocalizationKey(*hero), GetTargetDescLocalizationKey(*hero), "tip_" + info.Id});
    }
    for (const auto& info : heroes_.Enemies) {
        metagame::Enemy enemy;
        // The enemy takes shared metadata, so it gets its own copy of the listed entry.
        enemy.SetMetadata(std::make_shared<metagame::EnemyMetadata>(info.Metadata));
        sprites.insert({GetUIAssetKey(enemy), GetFactionAssetKey(enemy.Faction())});
    }
    // Runs through the tiers from 0 up to and including A5. One hero is enough, as the tier is
    // what changes here.
    for (int number = 0; number <= static_cast<int>(TierType::A5); ++number) {
        const auto hero = NewHero("hero_fir_draco", static_cast<TierType>(number));
        sprites.insert({GetTierBgAssetKey(*hero), GetTierBorderAssetKey(*hero), GetBuffEffectBgAssetKey(hero->Tier())});
    }
    // These are const, so operator[] cannot add an absent member; each name used below has to
    // exist in its file.
    const auto chapters = ContentJson("chapters"), buffs = ContentJson("gameplay_buffs"), vip = ContentJson("vip"),
               currencies = ContentJson("currencies"), chests = ContentJson("chests");
    for (const auto& chapter : chapters["Chapters"]) {
        sprites.insert({GetChapterAssetKey(chapter["Number"]), GetChapterBackgroundAssetKey(chapter["Number"])});
    }
    for (const auto& effect : buffs["Effects"])
        sprites.insert(GetBuffEffectAssetKey(effect["Type"].get<std::string>()));
    // Levels count from 0, one for each entry of the cost list. std::ssize keeps the comparison
    // signed.
    for (int level = 0; level < std::ssize(vip["Cost"]); ++level) sprites.insert(VipHelper::GetVIPSpriteName(level));
    for (const auto& gear : gears_.Gears) sprites.insert(metagame::UIAssets::GetIcon(gear.Id));
    for (const auto& chest : chests["Chests"])
        sprites.insert(metagame::UIAssets::GetIcon(chest["Type"].get<std::string>()));
    for (const auto& currency : currencies["Currencies"]) {
        // A hero's shards get their picture at the log-in.
        const std::string type = currency["Type"];
        if (!type.starts_with("currency_shard_hero")) sprites.insert(metagame::UIAssets::GetIcon(type));
    }
    for (const auto* parts :
         {&metagame::ClubBadgeShapes(), &metagame::ClubBadgeSymbols(), &metagame::ClubBadgePatterns()}) {
        for (const auto& part : parts->All()) sprites.insert(part.AssetKey);
    }

    // An empty key is dropped as well, so a getter may answer that there is no picture.
    std::erase_if(sprites,
                  [](const std::string& key) { return key.empty() || Assets::Current().Find("sprites", key); });
    // Localize hands back the key itself when it has no text, so an unchanged string marks a
    // missing one.
    std::erase_if(texts, [](const std::string& key) { return foundation::Localize(key) != key; });
    // Joined into one string so that a single failure names all missing keys.
    std::string missing;
    for (const auto* keys : {&sprites, &texts}) {
        for (const std::string& key : *keys) missing += key + " ";
    }
    EXPECT_EQ(missing, "");
}

// The ground leaves out the extra mark that the border shows: tier 3 stands on R inside an Rx
// frame. From tier 10 both are plain A, and a number as high as 99 gets the same frame instead of
// a key without a picture.
TEST(AssetKeys, ShowThePlainTierBehindAndTheTierItselfAround) {
    const struct {
        int tier;
        const char *ground, *border;
        bool corner;
    } cases[] = {{1, "C", "C", false}, {2, "R", "R", false}, {3, "R", "Rx", true}, {8, "M", "M", false},
                 {10, "A", "A", true}, {14, "A", "A", true}, {99, "A", "A", true}};
    for (const auto& [tier, ground, border, corner] : cases) {
        battle::MatchHero hero;
        hero.TierNum = tier;
        EXPECT_EQ(GetTierBgAssetKey(hero), std::string("bgFrameHero") + ground);
        EXPECT_EQ(GetTierBorderAssetKey(hero), std::string("frame") + border);
        EXPECT_EQ(GetTierCornerVisible(hero), corner) << tier;
    }
}

TEST_F(Tiles, UnknownPicturesFallBackAndReleasedOnesComeAgain) {
    auto& icon = Make<AssetSpriteHandler>(R"(<AssetSpriteHandler fallback="iconChest"/>)");
    // Looks at Enabled first, so the sprite's name is not read while the image shows nothing.
    const auto shown = [&] { return icon.Image().Enabled() ? icon.Image().GetSprite()->name : "nothing"; };
    EXPECT_EQ(shown(), "nothing");
    // Covers an empty key, a known one and an unknown one; the first and the last must show the
    // fallback from the markup.
    for (const auto& [key, sprite] :
         {std::pair{"", "iconChest"}, {"iconSoft", "iconSoft"}, {"of_a_later_version", "iconChest"}}) {
        icon.SetSprite(key);
        EXPECT_EQ(shown(), sprite);
        icon.ReleaseAsset();
        EXPECT_EQ(shown(), "nothing");
        // The same key is set again after the release, so the handler may not skip it as
        // unchanged.
        icon.SetSprite(key);
        EXPECT_EQ(shown(), sprite);
    }
}

TEST_F(Tiles, OneFigureStandsInItsPlaceWhateverIsAskedFor) {
    auto& place = Make<AssetHeroDetailsUIHandler>(R"(<AssetHeroDetailsUIHandler size="500"/>)");
    const auto shows = [&](const char* figure) {
        // Compares addresses, which relies on LoadFigure returning the same model for the same
        // name.
        return place.HeroUI() && place.HeroUI()->figure->Player().Model() == LoadFigure(figure).get();
    };
    place.Set3dAsset("");
    EXPECT_TRUE(shows("hero_fallback"));
    place.Set3dAsset("hero_yeti_visual_ui");
    // Released before a frame has run, so the figure must be gone at once and not turn up later.
    place.ReleaseAsset();
    EXPECT_EQ(place.HeroUI(), nullptr);
    place.Set3dAsset("hero_yeti_visual_ui");
    host_.RunFrame();
    EXPECT_TRUE(shows("hero_yeti"));
    // Two names were asked for and one of them twice, yet one child may remain, so old figures do
    // not pile up.
    EXPECT_EQ(place.Owner().ChildCount(), 1u);
}

}  // namespace
}  // namespace ui
