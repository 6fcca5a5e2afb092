/*
 * Rebuilds a battle on the server and plays it to its end to learn the true result. When a battle
 * begins, KeepTeam may store a copy of the team; BuildMatch later reads that copy, or else the
 * current state, and puts the match together with stage, configs, portrait stats and earlier
 * tries. Replay then sets the reported seed and inputs on the match and runs the simulation tick
 * by tick, while BuffOffers checks the chosen buffs. What comes out is a score and the list of
 * buffs, and nothing of the player's progress is changed here.
 */
#include "server/handlers/match/played_match.h"

#include <algorithm>
#include <optional>
#include <set>

#include "battle/simulation/core/game_input.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "metagame/framework/config/metagame_feature_flag_config.h"
#include "metagame/heroes/deck/deck.h"
#include "metagame/heroes/hero/factions.h"
#include "metagame/heroes/hero/hero_enricher.h"
#include "metagame/heroes/portrait/metagame_portrait_config.h"
#include "metagame/progression/match/attack_chain_config.h"
#include "metagame/progression/match/attack_pattern_config.h"
#include "metagame/progression/match/gameplay_buffs_config.h"
#include "metagame/progression/match/gameplay_config.h"
#include "metagame/progression/match/skill_config.h"
#include "metagame/progression/match/stage_match.h"
#include "protocol/report_match.pb.h"
#include "server/handlers/player/progress.h"
#include "server/records/progression.pb.h"
#include "server/route.h"
#include "server/typed_config.h"

namespace server {

using battle::MatchType;
using metagame::Hero;
using metagame::HeroList;

namespace {

bool IsBuff(const battle::InputData& input) {
    return input.Type == base::ToText(battle::GameInputType::BuffSelection);
}

// A faction's tower takes its own heroes alone, and nobody brings a borrowed one to a battle against other players.
bool CanFight(const Hero& hero, MatchType matchType) {
    // Returns before the trial check, so a borrowed hero may climb a tower if the faction fits.
    if (battle::IsFactionTower(matchType)) {
        return hero.Faction() == metagame::Factions::GetFactionNameForMatchType(matchType);
    }
    return !hero.IsTrial() || (matchType != MatchType::PvpArena && matchType != MatchType::PvpLegends);
}

const protos::DataDeck* FindDeck(const protos::AuthenticatePayload& state, MatchType matchType,
                                 std::int32_t matchIndex) {
    // The match index doubles as the deck id, so each battle of a row has a deck of its own. The
    // pointer leads into the given state and holds only while its deck list isn't changed.
    const auto deck = std::ranges::find_if(state.datadecks(), [&](const protos::DataDeck& data) {
        return data.deckkey() == metagame::GetDeckKey(matchType) && data.deckid() == matchIndex;
    });
    return deck == state.datadecks().end() ? nullptr : &*deck;
}

// In slot order, with all that they wear; null where nobody stands.
HeroList GetDeckHeroes(RouteContext& context, const metagame::HeroEnricher& enricher, MatchType matchType,
                       std::int32_t matchIndex) {
    // The stored team is the same kind of message as the full state, so one path reads both. An
    // empty string means that KeepTeam stored nothing and the current state counts.
    const std::string& keptTeam = context.Own<records::AnnouncedMatch>().team();
    protos::AuthenticatePayload kept;
    if (!keptTeam.empty()) kept.ParseFromString(keptTeam);
    const protos::AuthenticatePayload& state = keptTeam.empty() ? context.State() : kept;
    const protos::DataDeck* deck = FindDeck(state, matchType, matchIndex);
    HeroList heroes;
    if (!deck) return heroes;
    for (const std::string& id : deck->heroids()) {
        // The null entry is added before the hero is looked up, so an id that isn't found still
        // takes its slot: with a middle id unknown, three ids give hero, null, hero. Later slots
        // would shift otherwise.
        metagame::HeroPtr& hero = heroes.emplace_back();
        const auto data = std::ranges::find(state.heroes(), id, &protos::DataInventoryHero::id);
        if (data == state.heroes().end()) continue;
        hero = std::make_shared<Hero>(*data);
        enricher.EnrichHero(*hero, state.dataresonation().level());
        // KeepTeam copies a deck without this check, so it is made here, when the match is built.
        Require(CanFight(*hero, matchType), "A hero who can't fight there");
        metagame::GearList gears;
        for (const protos::DataGear& gear : state.datagears()) {
            if (gear.heroid() == id) gears.push_back(std::make_shared<metagame::Gear>(gear));
        }
        enricher.EnrichHeroWithGears(*hero, gears);
    }
    return heroes;
}

battle::InputData ReadInput(const std::string& text) {
    try {
        // The text comes from the client, so a failure to parse is answered as a bad request and
        // not as an error of the server.
        return battle::ParseInput(text);
    } catch (const battle::InvalidMatchError& error) {
        throw Refusal{"400", std::string("An input that can't be read: ") + error.what()};
    }
}

// Inputs and team come from the client, all else of the match is the server's own.
auto PrepareSimulation(const battle::Match& match) {
    try {
        return battle::SimulationDataFactory::CreateSimulationData(match);
    } catch (const battle::InvalidMatchError& error) {
        const std::string_view problem = error.what();
        // The start of the error text tells whose fault it is: problems with inputs or home heroes
        // refuse the request, others are thrown on as the server's own. Changing how those
        // messages begin would change which way they go.
        Require(!problem.starts_with("InputsData") && !problem.starts_with("HomeHeroes"), error.what());
        throw;
    }
}

// The inputs that count: those made during the battle. Players can only fire ultimates and choose buffs.
std::vector<battle::InputData> GetInputs(const protos::ReportMatchArgs& report) {
    std::vector<battle::InputData> inputs;
    for (const std::string& text : report.inputs()) {
        battle::InputData input = ReadInput(text);
        // Skipped before the type is looked at, so an early input of another type is dropped and
        // not refused. Replay adds the buffs from before the battle itself, out of the match.
        if (input.Tick <= 0) continue;
        Require(input.Type == base::ToText(battle::GameInputType::AttackUltimate) || IsBuff(input),
                "An input that no player has");
        inputs.push_back(std::move(input));
    }
    return inputs;
}

// Sees to it that the buffs that a player takes were offered.
class BuffOffers {
public:
    BuffOffers(battle::GameSimulation& simulation, const std::vector<battle::InputData>& inputs)
        : simulation_(simulation) {
        std::ranges::copy_if(inputs, std::back_inserter(choices_), IsBuff);
        simulation.Events().Subscribe<battle::OnWaitBuffSelectionEvent>(
            [this](const battle::OnWaitBuffSelectionEvent& event) {
                // A new offer replaces the one before, so a player can't go back to a buff passed
                // over earlier.
                offers_ = {event.Buff1, event.Buff2, event.Buff3};
            });
    }

    void CheckNextTick() {
        for (const battle::InputData& choice : choices_) {
            // Called before each update: at tick 41 it looks at the choices for tick 42, which
            // must be among the offers made by then.
            if (choice.Tick != simulation_.Tick() + 1) continue;
            const bool isOffered = std::ranges::any_of(offers_, [&](const battle::BuffData& offer) {
                // Offers with a negative index match nothing, not even a choice that names the
                // same number. The index is compared as text, so 7 fits "7" but not "07", and a
                // missing target counts as an empty one.
                return offer.Index >= 0 && std::to_string(offer.Index) == choice.Param1 &&
                       offer.TargetKey == choice.Param2.value_or("");
            });
            Require(isOffered, "A buff that wasn't offered");
            // One offer is good for one buff. A second choice is refused until a new offer comes,
            // even on the same tick.
            offers_.clear();
        }
    }

private:
    battle::GameSimulation& simulation_;
    std::vector<battle::InputData> choices_;
    std::vector<battle::BuffData> offers_;
};

}  // namespace

base::OrderedMap<std::string, std::int32_t> GetPortraitStats(RouteContext& context) {
    base::OrderedMap<std::string, std::int32_t> stats;
    if (!IsFeatureOpen(context, metagame::FeatureFlag::PortraitUnions)) return stats;
    const auto& heroes = Config<metagame::MetagameHeroConfig>(context);
    const auto& config = Config<metagame::MetagamePortraitConfig>(context);
    for (const protos::DataPortrait& portrait : context.State().dataportrait()) {
        const auto* hero = heroes.FindHero(portrait.iteminfoid());
        const auto* step = hero ? config.FindProgressionConfig(
                                      hero->Metadata.Rarity, static_cast<metagame::TierType>(portrait.collectedtier()))
                                : nullptr;
        // Portraits add up by stat: steps worth 3 and 5 on the same key make 8. One whose hero or
        // tier has no config adds nothing.
        if (step) stats[step->StatKey] += step->Value;
    }
    return stats;
}

void KeepTeam(RouteContext& context, MatchType matchType, std::int32_t matchIndex) {
    auto& announced = context.Own<records::AnnouncedMatch>();
    // Cleared before any return, or the team of an earlier battle would be used for this one.
    announced.clear_team();
    const protos::AuthenticatePayload& state = context.State();
    const protos::DataDeck* deck = FindDeck(state, matchType, matchIndex);
    if (!deck) return;
    const auto fights = [deck](const std::string& heroId) {
        return std::ranges::find(deck->heroids(), heroId) != deck->heroids().end();
    };
    protos::AuthenticatePayload team;
    bool mayLeave = false;
    for (const protos::DataInventoryHero& hero : state.heroes()) {
        if (!fights(hero.id())) continue;
        *team.add_heroes() = hero;
        // An expiry of 0 means that the hero stays; one with a time set may be gone when the
        // battle is reported.
        mayLeave |= hero.expiresat() > 0;
    }
    for (const protos::DataGear& gear : state.datagears()) {
        if (!fights(gear.heroid())) continue;
        *team.add_datagears() = gear;
        mayLeave |= gear.expiresat() > 0;
    }
    // A copy is only needed if something in the team can run out. Otherwise the team stays empty,
    // which sends GetDeckHeroes to the current state.
    if (!mayLeave) return;
    *team.add_datadecks() = *deck;
    *team.mutable_dataresonation() = state.dataresonation();
    // Holds all that GetDeckHeroes reads: heroes, gear, deck and resonation. A new input to the
    // enricher there has to be copied here too, or it would be missing from teams on trial.
    announced.set_team(team.SerializeAsString());
}

std::shared_ptr<battle::Match> BuildMatch(RouteContext& context, MatchType matchType, std::int32_t matchIndex,
                                          const metagame::MetagameStagesConfig::StageConfig& stage) {
    const auto& heroes = Config<metagame::MetagameHeroConfig>(context);
    const auto& gears = Config<metagame::MetagameGearConfig>(context);
    const metagame::BattleConfigs configs{Config<metagame::GameplayConfig>(context),
                                          Config<metagame::GameplayBuffsConfig>(context),
                                          heroes,
                                          Config<metagame::SkillConfig>(context),
                                          Config<metagame::AttackPatternConfig>(context),
                                          Config<metagame::AttackChainConfig>(context)};
    const metagame::HeroEnricher enricher(heroes, gears);
    const protos::DataPlayer& player = context.Player();
    // A mode without an entry has no tries yet. The count is the one before this battle, so the
    // match has to be built before the report's result is counted.
    const auto tries = player.numberoftriespermatchtype().find(base::ToText(matchType));
    return metagame::BuildStageMatch(
        configs, gears, matchType, matchIndex, stage,
        metagame::MakeTeam(enricher, GetDeckHeroes(context, enricher, matchType, matchIndex),
                           {player.username(), player.clubbadgemask()}, GetPortraitStats(context)),
        context.PlayerId(), tries == player.numberoftriespermatchtype().end() ? 0 : tries->second);
}

// Takes the match by value, so setting the seed and the inputs doesn't touch the caller's, whose
// home heroes are still needed for quests. BuffInputsData has to hold a list, if only an empty
// one.
PlayedMatch Replay(battle::Match match, const protos::ReportMatchArgs& report) {
    match.Seed = report.seed();

    // In a battle that was played, buffs from before stand among the inputs.
    const std::vector<battle::InputData> inputs = GetInputs(report);
    auto& recorded = match.InputsData.emplace();
    for (const auto& [index, targetKey] : *match.BuffInputsData) {
        recorded.emplace_back(ToJson(battle::BuffSelectionGameInput(0, index, targetKey.value_or("")).Serialize()));
    }
    // The buffs have just been moved to the inputs; left here as well, they would stand in the
    // match twice.
    match.BuffInputsData->clear();
    for (const battle::InputData& input : inputs) recorded.emplace_back(ToJson(input));

    battle::GameSimulation simulation(PrepareSimulation(match));
    // Made after the simulation that it refers to and before the loop, so that it hears the first
    // offer.
    BuffOffers offers(simulation, inputs);
    std::optional<battle::OnMatchEndEvent> end;
    simulation.Events().Subscribe<battle::OnMatchEndEvent>(
        [&end](const battle::OnMatchEndEvent& event) { end = event; });
    while (simulation.IsRunning()) {
        // Has to come before the update, which plays the choices being checked.
        offers.CheckNextTick();
        simulation.Update();
    }
    // Not a refusal: with inputs that were accepted, a missing result is the server's own failure.
    if (!end) throw std::logic_error("A battle has ended without a result");
    PlayedMatch played;
    played.Score = {end->HomeVictory,        end->WaveIndex,         end->TotalDamageHome,
                    end->TotalDamageVisitor, end->TotalDamageOnBoss, end->HeroesCount};
    // The keys are copied into strings, because the simulation ends with this function.
    for (const auto& [index, targetKey] : simulation.BuffsManager().GetBuffInputsList()) {
        played.Buffs.push_back({index, std::string(targetKey)});
    }
    return played;
}

}  // namespace server
