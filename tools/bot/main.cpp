#include <iostream>
#include <string_view>

#include "game_run.h"

// bot: plays the game without a screen against a server of its own, as chance has it, and sees after each step whether
// what the game shows is what the server knows.

namespace {

constexpr char Usage[] =
    "Usage: bot [--seed N] [--steps M] [--faults] [--go-on] [--program FILE]\n"
    "  --seed N    which game: the same seed plays the same one. Every third begins with a new club\n"
    "  --steps M   how many things the player does\n"
    "  --faults    connections drop, answers come late or fail, and the game is killed and started again\n"
    "  --go-on     doesn't end at the first difference\n"
    "  --program FILE  plays against this game-server, with a new club and without faults\n";

}  // namespace

int main(int count, char** words) {
    bot::RunOptions options;
    try {
        for (int i = 1; i < count; ++i) {
            const std::string_view word = words[i];
            const bool hasValue = i + 1 < count;
            if (word == "--faults") {
                options.Faults = true;
            } else if (word == "--go-on") {
                options.GoesOn = true;
            } else if (word == "--program" && hasValue) {
                options.Program = words[++i];
            } else if (word == "--seed" && hasValue) {
                options.Seed = std::stoull(words[++i]);
            } else if (word == "--steps" && hasValue) {
                options.Steps = std::stoi(words[++i]);
            } else {
                throw std::invalid_argument("unknown option");
            }
        }
    } catch (const std::logic_error&) {
        std::cerr << Usage;
        return 2;
    }
    try {
        return bot::GameRun(options).Play() > 0 ? 1 : 0;
    } catch (const std::exception& error) {
        std::cerr << "\n" << error.what() << "\n";
        return 1;
    }
}
