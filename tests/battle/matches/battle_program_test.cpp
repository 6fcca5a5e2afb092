/*
 * Starts the built battle program as a separate process and judges it by its exit code and printed
 * text alone. RunBattle gathers both into an Outcome; the tests cover saving and replaying a
 * battle and the messages for unusable matches.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <string>

/// The program that runs a battle without a screen.
namespace {

using testing::HasSubstr;
using testing::StartsWith;

struct Outcome {
    int ExitCode;
    std::string Output;

    std::string LastLine() const {
        // Trailing newlines are cut first, or the last line would be empty. Output without any
        // text gives an empty string, since npos + 1 is 0.
        const std::string text = Output.substr(0, Output.find_last_not_of('\n') + 1);
        return text.substr(text.rfind('\n') + 1);
    }
};

Outcome RunBattle(const std::string& arguments) {
    Outcome outcome{-1, ""};
    // Error output is merged into the same pipe, so messages on either stream end up in Output.
    FILE* pipe = popen((HC_BIN_DIR "/battle " + arguments + " 2>&1").c_str(), "r");
    char buffer[4096];
    while (const std::size_t size = std::fread(buffer, 1, sizeof buffer, pipe)) outcome.Output.append(buffer, size);
    outcome.ExitCode = WEXITSTATUS(pclose(pipe));
    return outcome;
}

// Of this run alone.
std::string TemporaryFile(const std::string& name) {
    // The process id keeps test runs at the same time from overwriting each other's files.
    return testing::TempDir() + "/" + std::to_string(getpid()) + "-" + name;
}

const std::string Sample = HC_SOURCE_DIR "/content/matches/everything.json";

TEST(BattleProgram, SavesABattleThatRunsAgainToTheSameEvents) {
    const std::string saved = TemporaryFile("saved_battle.json");
    const Outcome first =
        RunBattle(Sample + " --events --input 100:0 --input 150:4 --save " + saved + " --check-replay");
    EXPECT_EQ(first.ExitCode, 0);
    EXPECT_THAT(first.Output,
                HasSubstr(R"({"tick":1,"entity":-1,"event":"OnSimulationStateChangedEvent","State":"Running"})"));
    EXPECT_THAT(first.LastLine(), StartsWith(R"({"OnMatchEndEvent":{"HomeVictory":)"));
    const Outcome second = RunBattle(saved + " --events");
    // The second run gets no inputs, so they must have come from the saved file. It also shows
    // that saving and checking the replay print nothing of their own.
    EXPECT_EQ(first.Output, second.Output);
    EXPECT_NE(first.Output, RunBattle(Sample + " --events").Output) << "the ultimates made no difference";
    std::filesystem::remove(saved);
}

TEST(BattleProgram, ExplainsInOneLineWhatIsWrongWithAMatch) {
    const std::string file = TemporaryFile("wrong_battle.json");
    const auto run = [&file](const std::string& text) {
        // The temporary stream closes at the end of this statement, so the text is on disk before
        // the program reads it.
        std::ofstream(file) << text;
        return RunBattle(file);
    };
    const std::pair<Outcome, std::string> cases[] = {
        {RunBattle("/nowhere/match.json"), "can't be read"},
        {run("{]"), "not a JSON text"},
        {run(R"({"Configs":{"EnergyPerAutoAttack":"1","EnergyPerKill":"1","EnergyHpNormalizer":"1"},"Waves":[{"Quantity":1,"EnemyId":"ghost"}]})"),
         "ghost"},
    };
    for (const auto& [outcome, message] : cases) {
        EXPECT_EQ(outcome.ExitCode, 2);
        EXPECT_THAT(outcome.Output, HasSubstr(message));
        EXPECT_EQ(std::count(outcome.Output.begin(), outcome.Output.end(), '\n'), 1) << outcome.Output;
    }
    std::filesystem::remove(file);
}

}  // namespace
