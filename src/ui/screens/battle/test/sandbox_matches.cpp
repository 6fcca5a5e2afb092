/*
 * Builds complete battle setups around enemies that are described in code, while heroes and
 * configs come from the provider. An EnemyKind is the common source: CreateEnemy turns it into an
 * enemy with its stats, and CreateWave into an entry of the stage that refers to it by id. Build
 * then joins stage, team and enemies into a match. A kind that a wave names therefore has to be in
 * the list handed to Build as well.
 */
#include "ui/screens/battle/test/sandbox_matches.h"

#include <limits>

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/progression/match/stage_match.h"
#include "metagame/progression/stages/stage_fighters.h"

namespace ui::SandboxMatches {

using metagame::Enemy;
using metagame::HeroList;
using metagame::MetagameProvider;
using StageConfig = metagame::MetagameStagesConfig::StageConfig;

namespace {

// Serves as hit points: 2,147,483,647, the largest 32-bit value, although the Hp field is 64 bits
// wide.
constexpr std::int32_t Endless = std::numeric_limits<std::int32_t>::max();

// The defaults give a neutral enemy that is neither boss nor ranged. Callers name only the fields
// that differ, and must name them in the order of declaration here, as designated initialisers
// require.
struct EnemyKind {
    std::string Id = "sandbox_enemy", AssetKey = {}, Faction = "neutral";
    bool IsBoss = false, IsRanged = false;
    std::int64_t Speed = 45, Hp = Endless, Radius = 30, Scale = 100, Cooldown = 2000, Range = 100;
    base::OrderedMap<std::string, std::string> Abilities = {};
};

// Bosses share size, speed, cooldown and range. Abilities stay empty, for the caller to fill in.
EnemyKind BossKind(std::string id, std::string assetKey, std::int64_t hp) {
    return {.Id = std::move(id),
            .AssetKey = std::move(assetKey),
            .IsBoss = true,
            .Speed = 50,
            .Hp = hp,
            .Radius = 97,
            .Scale = 390,
            .Cooldown = 3000,
            .Range = 300};
}

Enemy CreateEnemy(const EnemyKind& kind) {
    Enemy enemy(kind.Id, 1, metagame::TierType::C);
    auto metadata = std::make_shared<metagame::EnemyMetadata>();
    *metadata = {kind.AssetKey, kind.Faction, "Down", kind.IsBoss, kind.IsRanged, false, kind.Abilities, {}, {}};
    enemy.SetMetadata(std::move(metadata));
    // The values go by position, so they must follow the order of the fields in Stats, which is
    // not the order in EnemyKind.
    enemy.Attributes().Stats = {kind.Radius, kind.Scale, kind.Hp, 100, kind.Cooldown, kind.Speed, kind.Range};
    return enemy;
}

// Each wave is a single enemy. Slots run from 0 to 4, so the default is the middle one, and the
// delays are in milliseconds.
metagame::WaveConfig CreateWave(const EnemyKind& kind, int slot = 2, int initialDelay = 500) {
    metagame::WaveConfig wave;
    wave.EnemyId = kind.Id;
    wave.Slot = slot;
    wave.InitialDelay = initialDelay;
    wave.SpawnDelay = 500;
    wave.HomeTier = wave.HomeLevel = wave.Quantity = 1;
    return wave;
}

StageConfig CreateStageConfig(std::vector<metagame::WaveConfig> waves) {
    StageConfig stage;
    stage.Id = 6;
    stage.Chapter = stage.WaveLevel = stage.WaveTier = 1;
    stage.EnemiesMult = stage.EnemiesAttemptMult = 100;
    stage.MatchDurationSeconds = 500;
    stage.StageName = "Sandbox";
    stage.SceneId = "forest";
    stage.Waves = std::move(waves);
    return stage;
}

// Borrows the way a stage's opponents are made: a throwaway stage gets one team with one hero, and
// that hero is taken from the front of the result.
metagame::HeroPtr CreateHero(const MetagameProvider& provider, const char* key) {
    StageConfig owner;
    owner.OpponentInfo.emplace();
    owner.OpponentHeroesPerMatch = {{{key, metagame::TierType::E, 80, false, {}}}};
    return metagame::StageFighters(provider.ConfigCache().HeroConfig(), provider.ConfigCache().GearConfig())
        .GetOpponentHeroes(owner)
        .front();
}

HeroList CampaignTeam(const MetagameProvider& provider) {
    HeroList team = provider.DeckCache().GetDeckHeroes(battle::MatchType::Campaign, 0);
    for (auto& hero : team) {
        // An empty slot stays null in the list, so the other heroes keep their places.
        if (!hero) continue;
        // Enriching changes the hero, so it is done on a clone and the deck's own hero stays as it
        // was.
        hero = hero->CloneHero();
        metagame::PlayerHeroEnricher(provider).Enrich(*hero);
    }
    return team;
}

GameplaySetup Build(const MetagameProvider& provider, StageConfig stage, HeroList heroes,
                    const std::vector<EnemyKind>& kinds) {
    const auto& player = provider.PlayerCache();
    metagame::MatchTeam team = MakeTeam(metagame::PlayerHeroEnricher(provider), std::move(heroes),
                                        {player.Name(), player.ClubBadgeInfo().ToMask()});
    team.Power = 100;
    std::vector<Enemy> enemies;
    for (const EnemyKind& kind : kinds) enemies.push_back(CreateEnemy(kind));
    auto match = metagame::MetagameMatchBuilder(provider.ConfigCache())
                     .FromMetagame(battle::MatchType::Sandbox, 0, stage, enemies, {}, team, player.PublicId())
                     .Build();
    // The stage is moved only now, because the builder above still reads it.
    return {std::move(match), std::move(stage), {}, {}};
}

GameplaySetup AgainstOne(const MetagameProvider& provider, const EnemyKind& kind) {
    return Build(provider, CreateStageConfig({CreateWave(kind)}), CampaignTeam(provider), {kind});
}

}  // namespace

// Hit points stay at the default, Endless. A ranged enemy reaches 300 instead of 100.
GameplaySetup Dummy(const MetagameProvider& provider, std::string assetKey, std::string faction, bool isRanged) {
    return AgainstOne(provider, {.AssetKey = std::move(assetKey),
                                 .Faction = std::move(faction),
                                 .IsRanged = isRanged,
                                 .Range = isRanged ? 300 : 100});
}

GameplaySetup Boss(const MetagameProvider& provider) {
    return AgainstOne(provider, BossKind("sandbox_enemy", "demon_boss", Endless));
}

GameplaySetup GuildBoss(const MetagameProvider& provider) {
    EnemyKind first = BossKind("guild_boss_lvl1", "demon_boss_green", 9000);
    first.Abilities["DeathSpawn"] = "cluster_guild_boss_lvl2";
    const EnemyKind second = BossKind("guild_boss_lvl2", "demon_boss", 9000);
    StageConfig stage = CreateStageConfig({CreateWave(first)});
    // The waves hold only the first boss. This entry ties the second to it by id, under the same
    // ability name that the first one carries.
    auto& change = stage.DynamicEnemies.emplace_back();
    change.OriginEnemyId = first.Id;
    change.DynamicEnemyId = second.Id;
    change.OriginLevel = change.OriginTier = change.DynamicLevel = change.DynamicTier = change.Quantity = 1;
    change.Ability = "DeathSpawn";
    // Both kinds are handed over, although no wave names the second, so that the match has its
    // stats too.
    return Build(provider, std::move(stage), CampaignTeam(provider), {first, second});
}

GameplaySetup Horde(const MetagameProvider& provider) {
    const EnemyKind rat{.AssetKey = "rat", .Hp = 800, .Scale = 30};
    std::vector<metagame::WaveConfig> waves;
    // 150 seconds with 5 slots each make 750 waves of one rat. The last row has a delay of 149,000
    // ms, well within the stage's 500 seconds.
    for (int second = 0; second < 150; ++second) {
        for (int slot = 0; slot < 5; ++slot) waves.push_back(CreateWave(rat, slot, second * 1000));
    }
    // The position in the list is the slot, so the nulls put the two heroes in slots 1 and 3.
    return Build(provider, CreateStageConfig(std::move(waves)),
                 {nullptr, CreateHero(provider, "hero_ele_chainer"), nullptr,
                  CreateHero(provider, "hero_fir_focuslaser"), nullptr},
                 {rat});
}

}  // namespace ui::SandboxMatches
