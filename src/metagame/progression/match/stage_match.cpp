/*
 * Assembles battles for a stage. BuildPlayerMatch clones the player's deck, enriches each hero,
 * lets MakeTeam add the team bonus and total power, and hands the team to BuildStageMatch, which
 * adds the stage's enemies and, where there is one, the opposing team. BuildStageMatch takes its
 * input from its arguments, so the same battle can be built without a MetagameProvider.
 */
#include "metagame/progression/match/stage_match.h"

#include "metagame/framework/config/metagame_config_cache.h"
#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "metagame/heroes/deck/metagame_deck_cache.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/portrait/metagame_portrait_cache.h"
#include "metagame/progression/stages/stage_fighters.h"

namespace metagame {

MatchTeam MakeTeam(const HeroEnricher& enricher, HeroList heroes, Club club,
                   base::OrderedMap<std::string, std::int32_t> portraitStatMap) {
    MatchTeam team{std::move(heroes), std::move(club), 0, std::move(portraitStatMap)};
    // Goes over team.Heroes because `heroes` has been moved from. Empty slots stay in the list and
    // add no power.
    for (const HeroPtr& hero : team.Heroes) {
        if (!hero) continue;
        // Comes before Power() so that the sum is taken from heroes that already have their bonus.
        enricher.EnrichHeroTeamBonus(*hero, team.Heroes);
        team.Power += hero->Power();
    }
    return team;
}

std::shared_ptr<battle::Match> BuildStageMatch(const BattleConfigs& configs, const MetagameGearConfig& gears,
                                               battle::MatchType matchType, std::int32_t matchIndex,
                                               const MetagameStagesConfig::StageConfig& stage, const MatchTeam& home,
                                               const std::string& homePlayerId, std::int32_t attempts) {
    const StageFighters fighters(configs.Heroes, gears);
    MetagameMatchBuilder builder(configs);
    builder.FromMetagame(matchType, matchIndex, stage, fighters.GetStageEnemies(stage, attempts), {}, home,
                         homePlayerId);
    // HasOpponent() guards the dereference of OpponentInfo. The opponent's heroes get the plain
    // HeroEnricher, which is given no player data, and their team has an empty portrait map.
    if (stage.HasOpponent()) {
        const MatchTeam visitors =
            MakeTeam(HeroEnricher(configs.Heroes, gears), fighters.GetOpponentHeroes(stage), *stage.OpponentInfo);
        builder.WithVisitorHeroes(visitors.Heroes, visitors.Club, visitors.Power);
    }
    return builder.Build();
}

std::shared_ptr<battle::Match> BuildPlayerMatch(const MetagameProvider& provider, battle::MatchType matchType,
                                                std::int32_t matchIndex,
                                                const MetagameStagesConfig::StageConfig& stage) {
    const MetagameConfigCache& configs = provider.ConfigCache();
    const MetagamePlayerCache& player = provider.PlayerCache();
    const PlayerHeroEnricher enricher(provider);
    HeroList heroes;
    for (const HeroPtr& hero : provider.DeckCache().GetDeckHeroes(matchType, matchIndex)) {
        // The slot is added before the null check to keep positions: a deck of A, none, B gives
        // three entries with null in the middle.
        HeroPtr& fighter = heroes.emplace_back();
        if (!hero) continue;
        // Enriching works on a clone, so what this battle adds isn't written into the hero that
        // the deck cache handed out.
        fighter = hero->CloneHero();
        enricher.Enrich(*fighter);
    }
    const MatchTeam team = MakeTeam(enricher, std::move(heroes), {player.Name(), player.ClubBadgeInfo().ToMask()},
                                    provider.PortraitCache().GetProgressionStatMap());
    auto match = BuildStageMatch(BattleConfigs::Of(configs), configs.GearConfig(), matchType, matchIndex, stage, team,
                                 player.PublicId(), player.GetNumberOfTriesPerMatchType(matchType));
    // Only the game has a version to add to the hash of the rules; the server has no device to ask for one.
    match->EngineHash = MetagameMatchBuilder::Hash();
    return match;
}

}  // namespace metagame
