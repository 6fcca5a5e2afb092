/*
 * Turns a player's saved decks into the stages on which others fight them, and measures the
 * strength of such teams. Decks become Teams of pointers into the account's state, FillEmptyTeams
 * mans those with nobody left, and ShowTeams writes each as a bare stage with the club's name,
 * badge and heroes. GetDefence adds the rules of the battle and the waves to these stages, while
 * the two power methods hand them to GetPower as they are. The Teams own nothing, so the state
 * must outlive them and its heroes must not change meanwhile.
 */
#include "server/handlers/pvp/defence.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string_view>
#include <tuple>
#include <utility>

#include "metagame/heroes/deck/deck.h"
#include "metagame/heroes/gear/metagame_gear_config.h"
#include "metagame/progression/stages/duel_waves.h"
#include "metagame/progression/stages/stage_fighters.h"
#include "metagame/social/pvp/pvp_modes.h"
#include "server/handlers/match/played_match.h"
#include "server/handlers/pvp/pvp_rules.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

namespace {

// In slot order; null where nobody stands.
using Team = std::vector<const protos::DataInventoryHero*>;

// True for a team without slots as well as for one with nothing but nulls: 0 of 0 slots are null,
// or 5 of 5.
bool IsEmpty(const Team& team) {
    return std::ranges::count(team, nullptr) == std::ssize(team);
}

// Guests fight for the club, but don't defend it.
Team FindTeam(const protos::AuthenticatePayload& state, const protos::DataDeck& deck) {
    Team team;
    for (const std::string& heroId : deck.heroids()) {
        const auto hero = std::ranges::find(state.heroes(), heroId, &protos::DataInventoryHero::id);
        // A missing hero or a guest leaves a null instead of being skipped, so that the others
        // keep their slots.
        team.push_back(hero == state.heroes().end() || hero->expiresat() > 0 ? nullptr : &*hero);
    }
    return team;
}

// Resonated heroes all fight at the one level of the resonation, whatever their own base level.
std::int32_t GetLevel(const protos::AuthenticatePayload& state, const protos::DataInventoryHero& hero) {
    return hero.isresonated() ? state.dataresonation().level() : hero.baselevel();
}

// Where a team has lost all its heroes, or was sent away, the best of the others defend: no club leaves the ladder so.
void FillEmptyTeams(const protos::AuthenticatePayload& state, std::vector<Team>& teams) {
    constexpr std::size_t teamSize = 5;
    std::vector<Team*> empty;
    std::set<const protos::DataInventoryHero*> busy;
    for (Team& team : teams) {
        // The nulls of vacant slots get into busy too, which does no harm, as it is only asked
        // about real heroes.
        busy.insert(team.begin(), team.end());
        // Clearing drops the nulls, so that the heroes pushed below start at the first slot. The
        // pointers kept in empty stay valid because teams itself is never resized here.
        if (IsEmpty(team)) empty.emplace_back(&team)->clear();
    }
    if (empty.empty()) return;
    Team others;
    for (const protos::DataInventoryHero& hero : state.heroes()) {
        if (hero.expiresat() == 0 && !busy.contains(&hero)) others.push_back(&hero);
    }
    // Best first: by tier, then by level. The id settles ties, so that the same state gives the
    // same teams each time.
    std::ranges::sort(others, std::greater(), [&](const protos::DataInventoryHero* hero) {
        return std::tuple(hero->tier(), GetLevel(state, *hero), std::string_view(hero->id()));
    });
    std::set<std::string_view> kinds;
    for (const protos::DataInventoryHero* hero : others) {
        // The size of kinds doubles as the number of heroes placed so far. Two empty teams stop at
        // 10.
        if (kinds.size() == teamSize * empty.size()) break;
        // Deals the heroes out in turn, so that the teams come out about equally strong: with two
        // empty teams the best goes to the first, the next to the second, the third to the first
        // again. The team is picked before the insert, which changes the size. A second hero of a
        // kind is passed over and uses up no turn.
        Team& next = *empty[kinds.size() % empty.size()];
        if (kinds.insert(hero->iteminfoid()).second) next.push_back(hero);
    }
}

void AddHero(const protos::AuthenticatePayload& state, const protos::DataInventoryHero* hero,
             protos::DataStageHeroConfigList& team) {
    protos::DataStageHeroConfig& slot = *team.add_heroes();
    // The slot has been added by now, so a vacant one stays on the stage as a blank entry and the
    // heroes after it keep their places.
    if (!hero) return;
    slot.set_id(hero->iteminfoid());
    slot.set_tier(hero->tier());
    slot.set_isresonated(hero->isresonated());
    slot.set_level(GetLevel(state, *hero));
    for (const protos::DataGear& gear : state.datagears()) {
        // Gear refers to the hero's own id, not to the kind that slot.set_id has just been given.
        if (gear.heroid() != hero->id()) continue;
        protos::DataStageHeroGearConfig& worn = *slot.add_datagearconfigs();
        worn.set_gearkey(gear.iteminfoid());
        worn.set_exp(gear.exp());
        worn.set_faction(gear.faction());
    }
}

// The stage must have its opponents by now, since the waves are made from the heroes that
// StageConfig reads from it.
void AddWaves(RouteContext& context, protos::DataStageConfig& stage) {
    const metagame::MetagameStagesConfig::StageConfig defence(stage);
    // The last index of LevelMult is taken as the highest level: 101 entries give 100.
    const auto highestLevel =
        static_cast<std::int32_t>(Config<metagame::MetagameHeroConfig>(context).LevelMult.size()) - 1;
    for (const metagame::WaveConfig& wave :
         metagame::MakeDuelWaves(PvPRules::Get(context).Battle.Waves, defence.OpponentHeroes(), highestLevel)) {
        protos::DataWaves& data = *stage.add_waves();
        data.set_slot(wave.Slot);
        data.set_wave(wave.Wave);
        data.set_initialdelay(wave.InitialDelay);
        data.set_spawndelay(wave.SpawnDelay);
        data.set_hometier(wave.HomeTier);
        data.set_homelevel(wave.HomeLevel);
        data.set_visitortier(wave.VisitorTier);
        data.set_visitorlevel(wave.VisitorLevel);
        data.set_quantity(wave.Quantity);
        data.set_enemyid(wave.EnemyId);
    }
}

// These teams have no slots at all, so IsEmpty holds for each and FillEmptyTeams mans them all.
std::vector<Team> MakeEmptyTeams(battle::MatchType matchType) {
    return std::vector<Team>(static_cast<std::size_t>(metagame::GetPvPTeamCount(matchType)));
}

// Stages with nothing on them but the club and its heroes.
std::vector<protos::DataStageConfig> ShowTeams(const protos::AuthenticatePayload& state, std::vector<Team> teams) {
    FillEmptyTeams(state, teams);
    // All or nothing: with heroes of two kinds for three empty teams, one team still has nobody,
    // and the result is empty rather than a defence with a gap.
    if (std::ranges::any_of(teams, IsEmpty)) return {};

    std::vector<protos::DataStageConfig> stages;
    for (const Team& team : teams) {
        protos::DataStageConfig& stage = stages.emplace_back();
        stage.mutable_opponentinfo()->set_name(state.dataplayer().username());
        stage.mutable_opponentinfo()->set_badgeid(state.dataplayer().clubbadgemask());
        protos::DataStageHeroConfigList& heroes = *stage.add_opponentheroespermatch();
        for (const protos::DataInventoryHero* hero : team) AddHero(state, hero, heroes);
    }
    return stages;
}

std::vector<protos::DataStageConfig> GetSavedTeams(const protos::AuthenticatePayload& state,
                                                   battle::MatchType matchType) {
    std::vector<Team> teams = MakeEmptyTeams(matchType);
    bool hasSavedAny = false;
    for (const protos::DataDeck& deck : state.datadecks()) {
        // A negative deckid would become a huge index in this cast, so the one comparison with the
        // size below rejects ids on both sides of the range.
        const auto index = static_cast<std::size_t>(deck.deckid());
        if (deck.deckkey() != metagame::GetDeckKey(matchType) || index >= teams.size()) continue;
        teams[index] = FindTeam(state, deck);
        hasSavedAny = true;
    }
    // Tells a player who never saved a team for this mode from one whose saved team has lost its
    // heroes. The first gets no defence, the second gets one from FillEmptyTeams.
    if (!hasSavedAny) return {};
    return ShowTeams(state, std::move(teams));
}

// Adds up all heroes on all the stages; no stages give 0, and vacant slots add nothing.
std::int32_t GetPower(RouteContext& context, const std::vector<protos::DataStageConfig>& teams) {
    const metagame::StageFighters fighters(Config<metagame::MetagameHeroConfig>(context),
                                           Config<metagame::MetagameGearConfig>(context));
    std::int32_t power = 0;
    for (const protos::DataStageConfig& stage : teams) {
        for (const auto& hero : fighters.GetOpponentHeroes(metagame::MetagameStagesConfig::StageConfig(stage))) {
            if (hero) power += hero->Power();
        }
    }
    return power;
}

}  // namespace

std::vector<protos::DataStageConfig> GetDefence(RouteContext& context, const std::string& playerId,
                                                battle::MatchType matchType) {
    // State and portrait stats come from the defender's context, while the rules and the config
    // are read through the caller's.
    RouteContext owner = context.For(playerId);
    const PvPRules& rules = PvPRules::Get(context);
    std::vector<protos::DataStageConfig> defence = GetSavedTeams(owner.State(), matchType);
    const auto teams = static_cast<std::int32_t>(defence.size());
    for (std::int32_t team = 0; team < teams; ++team) {
        protos::DataStageConfig& stage = defence[static_cast<std::size_t>(team)];
        stage.set_enemyplayerid(playerId);
        for (const auto& [key, value] : GetPortraitStats(owner)) (*stage.mutable_visitorportraitstatmap())[key] = value;
        // Teams count from 1 on the stages: three teams get the ids 1, 2 and 3, each with a
        // numberofmatches of 3.
        stage.set_id(team + 1);
        stage.set_stage(team + 1);
        stage.set_numberofmatches(teams);
        stage.set_sceneid(rules.Battle.SceneId);
        stage.set_matchdurationseconds(rules.Battle.MatchDurationSeconds);
        stage.set_initialenergy(rules.Battle.InitialEnergy);
        stage.set_enemiesmult(rules.Battle.EnemiesMult);
        stage.set_enemiesattemptmult(rules.Battle.EnemiesAttemptMult);
        AddWaves(context, stage);
    }
    return defence;
}

// Works from the bare stages of GetSavedTeams, without the waves, portrait stats and battle rules
// that GetDefence adds.
std::int32_t GetDefencePower(RouteContext& context, const std::string& playerId, battle::MatchType matchType) {
    return GetPower(context, GetSavedTeams(context.Account(playerId).Read<protos::AuthenticatePayload>(), matchType));
}

// Starts from empty teams, so no hero is busy and the whole inventory except guests is there to
// choose from.
std::int32_t GetBestPower(RouteContext& context, const std::string& playerId, battle::MatchType matchType) {
    return GetPower(
        context, ShowTeams(context.Account(playerId).Read<protos::AuthenticatePayload>(), MakeEmptyTeams(matchType)));
}

}  // namespace server
