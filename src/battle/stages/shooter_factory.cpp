/*
 * Turns a shooter layout into a playable match. Both public methods choose a layout, the runners
 * that the player starts with and the heroes to be won, and leave the rest to Build. That writes
 * the layout's props and targets into the cached stage of the same id, makes enemies from the
 * roster and hands all of it to the match builder. The forest and the campaign share these cached
 * stages: forest layout 3 and campaign stage 3 fill the same entry, so a build overwrites what the
 * one before it left there.
 */
#include "battle/stages/shooter_factory.h"

#include <algorithm>
#include <array>
#include <limits>
#include <vector>

#include "battle/stages/shooter_layout.h"
#include "engine/core/log.h"
#include "foundation/localization/localization_extensions.h"
#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/progression/match/metagame_match_builder.h"

namespace battle {
namespace {

using metagame::MetagameProvider;
using StageConfig = metagame::MetagameStagesConfig::StageConfig;

/// The layouts of the forest's stages from 1 on, easy ones first.
constexpr std::array<int32_t, 21> LayoutOfStage{2, 1, 3,  5,  4,  14, 15, 10, 13, 6, 8,
                                                7, 9, 11, 17, 18, 19, 12, 20, 16, 2};
// For stage numbers outside the table, such as 0 or 22.
constexpr int32_t LayoutOfOtherStages = 6;
constexpr int32_t CampaignStageCount = 4;
// The home team is padded to this many slots, so a lone archer is followed by four empty ones.
constexpr std::size_t DeckSize = 5;

// HeroKey serves both as the hero's id and as its item id. AssetKey is applied only after the
// match has been built.
struct Runner {
    const char* HeroKey;
    const char* AssetKey;
};
using Runners = std::vector<Runner>;
constexpr Runner Archer{"hero_neu_shooterarcher", "hero_archer_shooter"};
constexpr Runner Missile{"hero_nat_shootermissile", "hero_furion_shooter"};
constexpr Runner Pyromancer{"hero_fir_shooterflamesphere", "hero_pyromancer_shooter"};
constexpr Runner Cryomancer{"hero_ice_shooterfrostnova", "hero_cryomancer_shooter"};

metagame::Enemy CreateEnemy(const shooter::EnemyKind& kind) {
    constexpr int32_t Cooldown = 2000, Range = 100;
    const auto metadata = std::make_shared<metagame::EnemyMetadata>();
    metadata->AssetKey = kind.AssetKey;
    metadata->Faction = kind.Faction;
    metadata->Path = "Down";
    metadata->IsCollidable = !kind.IsUnstoppable;
    if (kind.IsUnstoppable) metadata->EffectResist = {{"Freeze", 100}, {"Stun", 100}};
    metagame::Enemy enemy(std::string(kind.Id), 1, metagame::TierType::C);
    enemy.SetMetadata(metadata);
    // The values go by position, so their order must follow that of the fields in Stats.
    enemy.Attributes().Stats = {kind.Radius, kind.Scale, kind.Hp, kind.Damage, Cooldown, kind.Speed, Range};
    return enemy;
}

// Keeps the order of the runners, on which Dress relies.
metagame::HeroList CreateHeroes(const metagame::MetagameConfigCache& configs, const Runners& runners) {
    const metagame::HeroEnricher enricher(configs.HeroConfig(), configs.GearConfig());
    metagame::HeroList heroes;
    for (const Runner& runner : runners) {
        metagame::Hero& hero = *heroes.emplace_back(std::make_shared<metagame::Hero>());
        hero.SetId(runner.HeroKey);
        hero.SetItemInfoId(runner.HeroKey);
        hero.SetTier(metagame::TierType::C);
        hero.SetUnixExpiresAt(std::numeric_limits<int32_t>::max());
        enricher.EnrichHero(hero, 0);
    }
    return heroes;
}

/// Runners look the same whatever the configuration says of their heroes.
void Dress(MatchDeck& deck, const Runners& runners) {
    // Pairs by index: slot i must hold the hero made from runner i. Slots beyond the runners, such
    // as the padding of the home team, are left alone.
    for (std::size_t i = 0; i < runners.size(); ++i) deck.at(i).value().AssetKey = runners[i].AssetKey;
}

/// Writes into the cached configuration. Null when there is none.
const StageConfig* CreateStageConfig(const MetagameProvider& provider, int32_t stageId, const shooter::Layout& layout,
                                     engine::Random& random) {
    // A reference and not a copy: the changes below stay in the cache for whoever reads this stage
    // next.
    auto& stages = provider.ConfigCache().StagesConfig().ShooterStages;
    const auto stage = std::ranges::find(stages, stageId, &StageConfig::Id);
    if (stage == stages.end()) return nullptr;
    stage->WaveLevel = stage->WaveTier = 1;
    // The layout says through its targets what appears, so configured waves and dynamic enemies
    // must not add to it.
    stage->Waves.clear();
    stage->DynamicEnemies.clear();
    stage->Props = layout.Props;
    // Drawn only once the stage has been found, so a missing stage takes nothing from random.
    stage->HeroTargetSpawns = layout.PlaceTargets(random);
    return &*stage;
}

// Returns nullopt so that a caller can log and give up in a single return statement.
std::nullopt_t NoStage(int32_t stageId) {
    engine::LogError("<ShooterFactory> There is no shooter stage with the id {}.", stageId);
    return std::nullopt;
}

std::optional<ShooterMatch> Build(const MetagameProvider& provider, int32_t stageId, const shooter::Layout& layout,
                                  const Runners& home, const Runners& prizes, engine::Random& random) {
    const StageConfig* const stage = CreateStageConfig(provider, stageId, layout, random);
    if (!stage) return NoStage(stageId);
    std::vector<metagame::Enemy> roster;
    for (const shooter::EnemyKind& kind : layout.Roster) roster.push_back(CreateEnemy(kind));

    const auto& configs = provider.ConfigCache();
    const auto& player = provider.PlayerCache();
    metagame::MatchTeam team{CreateHeroes(configs, home), {player.Name(), player.ClubBadgeMask()}, 0, {}};
    team.Heroes.resize(DeckSize);
    const auto match = metagame::MetagameMatchBuilder(configs)
                           .FromMetagame(MatchType::Shooter, 0, *stage, roster, layout.Props, team, player.PublicId())
                           .WithDynamicHeroes(CreateHeroes(configs, prizes))
                           .Build();
    // Has to wait for the builder, because the decks to be changed are part of the finished match.
    Dress(match->HomeHeroes.value(), home);
    Dress(match->DynamicHeroes.value(), prizes);
    // The stage is copied here, so a later build that rewrites the cached entry does not change
    // this result.
    return ShooterMatch{match, *stage};
}

}  // namespace

// Stage 4 reads index 3 and gets layout 5; stages 1 and 21 both get layout 2. The title shows the
// stage number, so these two still differ in name.
std::optional<ShooterMatch> ShooterFactory::GetForestRunMatch(const MetagameProvider& provider, int32_t stageNumber,
                                                              engine::Random& random) {
    const bool isListed = stageNumber >= 1 && stageNumber <= std::ssize(LayoutOfStage);
    const int32_t layout = isListed ? LayoutOfStage[static_cast<std::size_t>(stageNumber - 1)] : LayoutOfOtherStages;
    auto built = Build(provider, layout, shooter::ForestLayout(layout), {Archer}, {Pyromancer, Cryomancer}, random);
    if (built) built->Match->MatchTitle = foundation::Localize("stage_n", stageNumber);
    return built;
}

std::optional<ShooterMatch> ShooterFactory::CreateShooterMatch(const MetagameProvider& provider, int32_t stageId) {
    // Checked first, because CampaignLayout throws for numbers outside this range.
    if (stageId < 1 || stageId > CampaignStageCount) return NoStage(stageId);
    // Those who were freed in the stages before run along.
    Runners home{Archer, Missile, Pyromancer};
    // Stage 1 keeps the archer, stage 2 adds Missile, and stages 3 and 4 have all three. Without
    // std::min, stage 4 would grow the list by a runner whose keys are null.
    home.resize(std::min(home.size(), static_cast<std::size_t>(stageId)));
    return Build(provider, stageId, shooter::CampaignLayout(stageId), home, {Missile, Pyromancer, Cryomancer},
                 engine::Chance());
}

}  // namespace battle
