/*
 * Turns the command line into one run of the bot: GameRun with its random steps, or PlayDays when
 * a number of days is given. Only the seed goes with both.
 */
#include <CLI/CLI.hpp>
#include <iostream>

#include "days/days_run.h"
#include "game_run.h"

int main(int count, char** words) {
    bot::RunOptions options;
    int days = 0;
    CLI::App line(
        "Plays the game without a screen against a server of its own, as chance has it, and sees after each step "
        "whether what the game shows is what the server knows.");
    line.add_option("--seed", options.Seed, "Which game: the same seed plays the same one. Every third has a new club");
    auto* sensibly = line.add_option("--days", days, "Plays so many days sensibly instead, and prints how far it gets");
    sensibly->check(CLI::PositiveNumber);
    line.add_option("--steps", options.Steps, "How many things the player does")->excludes(sensibly);
    line.add_flag("--faults", options.Faults, "Connections drop, answers come late or fail, the game is killed")
        ->excludes(sensibly);
    line.add_flag("--go-on", options.GoesOn, "Doesn't end at the first difference")->excludes(sensibly);
    line.add_option("--program", options.Program, "Plays against this game-server, with a new club and without faults")
        ->excludes(sensibly);
    CLI11_PARSE(line, count, words);
    try {
        // Zero can only mean that --days wasn't given, because the check refuses it as a value.
        // The exit status is 1 if there was at least one difference, and also when an exception
        // ends the run.
        if (days == 0) return bot::GameRun(options).Play() > 0 ? 1 : 0;
        bot::PlayDays(options.Seed, days);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "\n" << error.what() << "\n";
        return 1;
    }
}
