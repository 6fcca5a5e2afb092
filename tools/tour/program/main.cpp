/*
 * Reads the command line and does one of five things: serve as the second game of another process,
 * list the commands, play by chance, compare files of seen views, or play the chosen rows. The
 * last three share one Tour, which gathers what is found and gives the verdict at the end. The
 * exit code is 0 when Conclude is content, 1 when it is not and 2 when an exception ended the run.
 */
#include <fmt/format.h>
#include <malloc.h>

#include <CLI/CLI.hpp>
#include <cstdio>
#include <iostream>

#include "tour/playtest/second_game.h"
#include "tour/playtest/tree.h"
#include "tour/tour.h"
#include "tour/wander.h"

int main(int count, char** words) {
    CLI::App app("Plays its way to the game's screens and checks each for problems; see tools/tour/README.md.", "tour");
    std::vector<std::string> names, seenBefore;
    std::string shots, seen;
    std::pair size{540u, 960u};
    bool wanders = false, listsCommands = false, isSecondGame = false;
    tour::PlaytestOptions playtest{.Account = ""};
    tour::WanderOptions wander;
    app.add_option("names", names, "Families, rows, or files of rows; all without any");
    app.add_option("--shots", shots, "A folder for each row's picture and each family's contact sheet");
    app.add_option("--size", size, "The screen in pixels; from 1:2 on it has a notch")
        ->delimiter('x')
        ->type_name("WxH");
    app.add_option("--language", playtest.Language, "The id of a language");
    app.add_option("--seen", seen, "A file for the keys of the views that were seen");
    app.add_option("--all-seen", seenBefore, "Play nothing: these files together must name every view")
        ->check(CLI::ExistingFile);
    app.add_flag("--commands", listsCommands, "List what rows can say");
    // The empty group keeps this option out of the help text.
    app.add_flag("--second-game", isSecondGame, "How a row that says `as` starts it")->group("");
    // The options below that need this one are refused by the parser without it.
    CLI::Option* const wandering = app.add_flag("--wander", wanders, "Play by chance instead");
    app.add_option("--seed", wander.Seed)->needs(wandering);
    app.add_option("--steps", wander.Steps)->needs(wandering);
    app.add_option("--account", playtest.Account, "Otherwise the seed chooses")->needs(wandering);
    app.add_flag("--faults", wander.Faults, "On a bad line")->needs(wandering);
    app.add_flag("--chat", wander.Chat, "With the chat's broker")->needs(wandering);
    app.add_flag("--tell", wander.Tells, "Print the steps, whatever is found")->needs(wandering);
    // This macro returns from main by itself after --help or a wrong argument.
    CLI11_PARSE(app, count, words);
    playtest.Screen = {static_cast<float>(size.first), static_cast<float>(size.second)};
    // Each row's game needs the memory that the last one gave back; fetching it anew would be a third of the time.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // Blocks below 32 MiB now come from the heap instead of a mapping of their own, and up to 1
    // GiB of free memory at its top is kept for the next game.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);

    try {
        // Has to come before all other modes: standard input is the socket to the first game here,
        // and orders are waiting on it.
        if (isSecondGame) {
            tour::PlaySecondGame();
            return 0;
        }
        if (listsCommands) {
            tour::Playtest({.Account = "none"}).Script().PrintCommands(std::cout);
            return 0;
        }
        tour::Tour tour(playtest, shots);
        if (wanders) {
            wander.Shots = shots;
            tour::Wander(tour, playtest, wander);
        } else if (!seenBefore.empty()) {
            for (const std::string& file : seenBefore) tour.ReadViewsSeen(file);
            tour.ReportViewsNotReached();
        } else {
            tour.Play(tour::ChooseRows(tour::TreeFolder("tools/tour") / "rows", names));
            // A run of selected rows leaves out views by choice, so what was not reached is
            // reported just for a full one.
            if (names.empty()) tour.ReportViewsNotReached();
        }
        if (!seen.empty()) tour.WriteViewsSeen(seen);
        return tour.Conclude() ? 0 : 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "tour: {}\n", error.what());
        return 2;
    }
}
