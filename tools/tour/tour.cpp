/*
 * Plays each row of commands in a game of its own and gathers the views seen and the problems
 * found. Before a step runs, its place is noted for the crash handler; after it, Inspect adds to
 * the two sets. A step that throws ends its row, and SaveFailure then plays the row again for a
 * picture. The sets last over all rows, so a problem is told once and Conclude judges the whole
 * run. Views seen by other processes must be read in before ReportViewsNotReached, or it reports
 * them as missing.
 */
#include "tour/tour.h"

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <map>

#include "engine/driver/host.h"
#include "tour/contact_sheet.h"

namespace tour {

namespace fs = std::filesystem;

namespace {

std::string crashNote;
std::map<int, struct sigaction> earlierHandlers;

// The earlier handler follows: the sanitizers have their own report to make.
void TellOfCrash(int signal) {
    [[maybe_unused]] const auto written = write(STDOUT_FILENO, crashNote.data(), crashNote.size());
    // Returning does not end the crash: the faulting instruction runs again, or abort raises its
    // signal again, and then the earlier handler gets it.
    sigaction(signal, &earlierHandlers[signal], nullptr);
}

std::string PlaceOf(const Row& row, const Row::Step& step) {
    return fmt::format("{}:{}: {}, at `{}`", row.File.filename().string(), step.Line, row.Name,
                       fmt::join(step.Command, " "));
}

PlaytestOptions OptionsOf(const Row& row, PlaytestOptions options, bool pictures) {
    options.Account = row.Account;
    options.Pictures = pictures;
    return options;
}

}  // namespace

void NoteForCrash(std::string text) {
    // A crash would lose what stdout still buffers.
    std::fflush(stdout);
    // Built ahead, so that the handler only has to write it.
    crashNote = "CRASH " + text + "\n";
    // Installing twice would save TellOfCrash as its own earlier handler, and a fault would come
    // back to it without end.
    if (!earlierHandlers.empty()) return;
    struct sigaction action = {};
    action.sa_handler = TellOfCrash;
    for (const int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGILL, SIGBUS})
        sigaction(signal, &action, &earlierHandlers[signal]);
}

Tour::Tour(PlaytestOptions options, fs::path shots) : options_(std::move(options)), shots_(std::move(shots)) {}

void Tour::Play(const std::vector<Row>& rows) {
    std::map<std::string, std::vector<fs::path>> families;
    for (const Row& row : rows) {
        for (fs::path& picture : Play(row)) families[row.Family].push_back(std::move(picture));
    }
    for (const auto& [family, pictures] : families) {
        const auto shown = pictures.size() > 1 ? WriteContactSheets(pictures, shots_, family) : pictures;
        for (const fs::path& file : shown) fmt::print("{}\n", file.string());
    }
}

std::vector<fs::path> Tour::Play(const Row& row) {
    std::vector<fs::path> pictures;
    std::size_t done = 0;
    std::string place = row.Family + "/" + row.Name;
    NoteForCrash(place);
    try {
        Playtest test(OptionsOf(row, options_, !shots_.empty()));
        const auto shoot = [&](const std::string& name) {
            if (shots_.empty()) return;
            pictures.push_back(shots_ / row.Family / (name + ".png"));
            test.Shot(pictures.back());
        };
        test.Script().Add({"shot", "NAME", [&](const auto& words) { shoot(row.Name + "-" + words[0]); }});
        for (const Row::Step& step : row.Steps) {
            NoteForCrash(place = PlaceOf(row, step));
            // Counted before it runs, so that SaveFailure repeats the step that throws as well. If
            // the game cannot be set up, the count stays 0 and no picture is made.
            ++done;
            test.Run(step.Command);
            Inspect(test, place);
        }
        // Rows come in and numbers count for a moment. A row that is after one moment ends with a shot of its own.
        if (row.Steps.back().Command[0] != "shot") {
            test.Play("advance 0.5");
            shoot(row.Name);
        }
        // Comes after the shots, since it changes the screen for good. If it throws, the place
        // told is still that of the last step.
        InspectOnTallScreen(test, row.Family + "/" + row.Name);
        // The game ends when test leaves this scope, just below.
        NoteForCrash(row.Family + "/" + row.Name + ", when the game ends");
    } catch (const std::exception& error) {
        problems_.insert(place);
        fmt::print("FAILED {}: {}\n", place, error.what());
        SaveFailure(row, done);
    }
    return pictures;
}

// Every run is the same, so the row is played once more, with graphics.
void Tour::SaveFailure(const Row& row, std::size_t steps) const {
    if (steps == 0) return;
    // Without a folder for shots, /b/bin/tour gives /b/bin/../tour, which becomes /b/tour once
    // normalized.
    const fs::path folder = shots_.empty() ? fs::read_symlink("/proc/self/exe").parent_path() / "../tour" : shots_;
    const fs::path file = (folder / row.Family / (row.Name + "-failed.png")).lexically_normal();
    Playtest test(OptionsOf(row, options_, true));
    test.Script().Add({"shot", "NAME", [](const auto&) {}});
    test.Script().Add({"dump", "", [](const auto&) {}});
    try {
        for (std::size_t i = 0; i < steps; ++i) test.Run(row.Steps[i].Command);
    } catch (const std::exception&) {
        // As it was told above.
    }
    test.Shot(file);
    fmt::print("Its picture: {}\n", file.string());
}

void Tour::Inspect(Playtest& test, const std::string& place) {
    for (std::string& view : test.SeenViews()) views_.insert(std::move(view));
    for (const std::string& problem : test.Problems()) Report(place, problem);
}

void Tour::InspectOnTallScreen(Playtest& test, const std::string& place) {
    engine::Ui& ui = test.Host().Ui();
    // A width of 540 gives 540 * 20 / 9 = 1200.
    const engine::Vec2 size{options_.Screen.x, options_.Screen.x * 20 / 9};
    // The window stays as it is: nothing is drawn any more.
    ui.SetScreen({.size = size, .safeArea = {0, 0, size.x, size.y}});
    test.Host().ShowNotch();
    test.Player().Advance(0.1);
    Inspect(test, place + ", at its end on a tall screen with a notch (--size 540x1200)");
}

void Tour::Report(const std::string& place, const std::string& problem) {
    // The text alone is the key: the same problem at a second place is not printed or counted
    // again.
    if (problems_.insert(problem).second) fmt::print("PROBLEM {}\n    {}\n", problem, place);
}

void Tour::WriteViewsSeen(const fs::path& file) const {
    // A bare file name has no parent path; made absolute, it has the current folder.
    fs::create_directories(fs::absolute(file).parent_path());
    std::ofstream(file) << fmt::format("{}\n", fmt::join(views_, "\n"));
}

void Tour::ReadViewsSeen(const fs::path& file) {
    std::ifstream keys(file);
    // Reads up to the next white space, so a key must not contain any. The lone newline of an
    // empty set gives no key.
    for (std::string key; keys >> key;) views_.insert(key);
}

void Tour::ReportViewsNotReached() {
    for (const std::string& view : Playtest::AllViews()) {
        if (!views_.contains(view)) Report("in all families", "no row reaches " + view);
    }
}

bool Tour::Conclude() const {
    fmt::print("{} views, {} problems\n", views_.size(), problems_.size());
    return problems_.empty();
}

}  // namespace tour
