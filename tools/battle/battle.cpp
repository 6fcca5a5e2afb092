/*
 * Steps a battle from a match file to its end, fires the ultimates asked for on the way, and
 * prints the result as JSON. The command line becomes Options, from which Run builds a Battle and
 * updates it until it stops. The inputs are then recorded into a copy of the match, which can be
 * saved, or run again and compared tick by tick through state hashes. Exit code 0 means done, 1
 * that the replay differs, and 2 a bad command line or a failure.
 */
#include <CLI/CLI.hpp>
#include <cstdio>
#include <exception>
#include <fstream>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "base/parse_number.h"
#include "battle/components/heroes/hero_component.h"
#include "battle/simulation/core/game_simulation.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/events/event_json.h"
#include "battle/simulation/events/match_events.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/match/match_json.h"
#include "battle/simulation/match/match_record.h"
#include "battle/simulation/match/simulation_data_factory.h"
#include "engine/device/files.h"

/// Runs one battle from the JSON form of its match, without a screen.
namespace {

using namespace battle;

struct Options {
    std::string MatchFile;
    bool PrintEvents = false;
    bool CheckReplay = false;
    std::string SaveFile;
    /// Hero indexes by tick.
    std::multimap<int, int> Ultimates;
};

// Runs while the command line is parsed. "12:3" becomes hero 3 at tick 12; several heroes can
// share a tick, and the multimap keeps them in the order given.
void AddUltimates(const std::vector<std::string>& inputs, Options& options) {
    for (const std::string_view input : inputs) {
        const std::size_t colon = input.find(':');
        const auto tick = base::ParseNumber<int>(input.substr(0, colon));
        // Without a colon the text before it is the whole input, so it's the missing hero that
        // gets the input refused.
        const auto hero = colon == std::string::npos ? std::nullopt : base::ParseNumber<int>(input.substr(colon + 1));
        if (!tick || !hero || *tick < 1 || *hero < 0) {
            // A kind of CLI::ParseError, so it ends up in the first catch of main, with the
            // parser's own errors.
            throw CLI::ValidationError("--input " + std::string(input), "not TICK:HERO");
        }
        options.Ultimates.emplace(*tick, *hero);
    }
}

Match ReadMatch(const std::string& file) {
    const std::optional<std::string> text = engine::ReadFile(file);
    // The message lacks the file name, because main puts it in front.
    if (!text) throw std::runtime_error("can't be read");
    return ParseMatch(*text);
}

/// A battle with the ultimates that the command line asks for.
class Battle {
public:
    // Keeps a reference to the ultimates and no copy, so the map has to outlive the battle.
    Battle(const Match& match, const std::multimap<int, int>& ultimates)
        : simulation_(
              SimulationDataFactory::CreateSimulationData(match, SimulationDataFactory::UnknownEnemies::Refuse)),
          ultimates_(ultimates) {}

    bool IsRunning() const { return simulation_.IsRunning(); }
    GameSimulation& Simulation() { return simulation_; }

    void Update() {
        // Looks up the tick that is about to run: at tick 9, the inputs for tick 10 go in just
        // before the update.
        const auto [first, last] = ultimates_.equal_range(simulation_.Tick() + 1);
        for (auto input = first; input != last; ++input) {
            const auto& heroes = simulation_.Heroes();
            const auto index = static_cast<std::size_t>(input->second);
            // Only here is the number of heroes known. An index past the last one is ignored
            // without a message.
            if (index < heroes.size()) simulation_.InputUltimate(heroes[index]->EntityId());
        }
        simulation_.Update();
    }

    uint64_t StateHash() const {
        // The method hides the type of the same name, hence the namespace.
        battle::StateHash hash;
        simulation_.VisitStateHashes([&hash](int16_t id, uint64_t part) { hash.Add(id, part); });
        return hash.Value();
    }

private:
    GameSimulation simulation_;
    const std::multimap<int, int>& ultimates_;
};

/// The first entity whose state differs, in the order in which the entities are updated.
std::string FindDifference(const Battle& a, const Battle& b) {
    const auto states = [](const Battle& battle) {
        std::vector<std::pair<int16_t, uint64_t>> hashes;
        // The cast only gets past Simulation(), which isn't const. The visit itself is one that
        // StateHash makes on a const battle.
        const_cast<Battle&>(battle).Simulation().VisitStateHashes(
            [&hashes](int16_t id, uint64_t hash) { hashes.emplace_back(id, hash); });
        return hashes;
    };
    const auto first = states(a);
    const auto second = states(b);
    for (std::size_t i = 0; i < first.size(); ++i) {
        // Compares by position, id and hash together, so an entity that one battle lacks also
        // shows up as a difference.
        if (i >= second.size() || first[i] != second[i]) return "entity " + std::to_string(first[i].first);
    }
    // The whole first list was matched, so the difference has to be an extra entity in the second
    // one. Two equal lists must not get here.
    return "entity " + std::to_string(second[first.size()].first);
}

/// Runs the match as it was recorded. Returns what differs from the run whose hashes are given, or nothing.
std::optional<std::string> CheckReplay(const Match& match, const Match& recorded, const Options& options,
                                       const std::vector<uint64_t>& hashes) {
    const std::multimap<int, int> noUltimates;
    // Goes through JSON and back, so the check covers the form that --save writes. The recorded
    // match brings its own inputs; giving the ultimates as well would fire them twice.
    Battle replay(ParseMatch(ToJson(recorded)), noUltimates);
    while (replay.IsRunning()) {
        replay.Update();
        const auto tick = static_cast<std::size_t>(replay.Simulation().Tick());
        // The hash of tick 1 is at index 0. A replay that runs on after the first run has ended
        // has no hash to match, and counts as different.
        if (tick <= hashes.size() && replay.StateHash() == hashes[tick - 1]) continue;
        // The first run left only one hash a tick, so it's repeated up to this tick to have
        // entities to compare.
        Battle original(match, options.Ultimates);
        while (original.Simulation().Tick() < replay.Simulation().Tick() && original.IsRunning()) original.Update();
        return "tick " + std::to_string(tick) + ", " + FindDifference(original, replay);
    }
    return std::nullopt;
}

int Run(const Options& options) {
    Match match = ReadMatch(options.MatchFile);
    Battle battle(match, options.Ultimates);
    std::optional<OnMatchEndEvent> result;
    // Subscribed before the first update, so no tick can end the match unnoticed. The last line of
    // Run relies on the result being set by then.
    battle.Simulation().Events().Subscribe<OnMatchEndEvent>([&result](const OnMatchEndEvent& end) { result = end; });

    std::vector<uint64_t> hashes;
    while (battle.IsRunning()) {
        battle.Update();
        // Exactly one hash for each update, which is what lets CheckReplay find a tick by its
        // index.
        if (options.CheckReplay) hashes.push_back(battle.StateHash());
        if (!options.PrintEvents) continue;
        for (const EventWrapper& event : battle.Simulation().Events().Events()) std::puts(ToJson(event).c_str());
    }

    // A copy, because CheckReplay may run the original match again with the ultimates from the
    // command line, and recorded inputs would then come on top.
    Match recorded = match;
    RecordInputs(battle.Simulation(), recorded);
    if (!options.SaveFile.empty()) {
        std::ofstream file(options.SaveFile, std::ios::binary);
        file << ToJson(recorded);
        // Closed before the test, since buffered text may fail to be written only at this point.
        file.close();
        if (!file) throw std::runtime_error(options.SaveFile + " can't be written");
    }
    if (options.CheckReplay) {
        if (const auto difference = CheckReplay(match, recorded, options, hashes)) {
            std::fprintf(stderr, "battle: the replay differs at %s\n", difference->c_str());
            return 1;
        }
    }
    std::puts(ToJson(*result).c_str());
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    Options options;
    CLI::App app("Runs one battle without a screen.");
    app.add_option("match", options.MatchFile, "the match, as JSON")->required();
    app.add_flag("--events", options.PrintEvents, "print every event of the battle, one a line");
    // Each --input takes a single value and can be repeated. Without that limit, a match file
    // named right after it would be taken as another input.
    app.add_option_function<std::vector<std::string>>(
           "--input", [&options](const auto& inputs) { AddUltimates(inputs, options); },
           "fire the ultimate of that hero (counted from 0) at that tick")
        ->type_name("TICK:HERO")
        ->allow_extra_args(false);
    app.add_option("--save", options.SaveFile, "write the match with its inputs, which runs again to the same events");
    app.add_flag("--check-replay", options.CheckReplay, "run the battle again from its inputs and compare every tick");
    try {
        app.parse(argc, argv);
    } catch (const CLI::ParseError& error) {
        // Asking for help gives 0. Every other parser code becomes 2, which leaves 1 to mean a
        // replay that differs.
        return app.exit(error) == 0 ? 0 : 2;
    }
    try {
        return Run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "battle: %s: %s\n", options.MatchFile.c_str(), error.what());
        return 2;
    }
}
