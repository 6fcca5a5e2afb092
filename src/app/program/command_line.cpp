/*
 * Turns the words of the command line into a CommandLine, or into an exit code where there is
 * nothing to run. Each option is tied to a field of one local object, with its checks and its
 * relations to other options declared beside it, so that a single parse fills and checks them all.
 * The size and the kind of crash need a conversion and go through callbacks.
 */
#include "app/program/command_line.h"

#include <CLI/CLI.hpp>
#include <cstdio>
#include <filesystem>
#include <map>
#include <sstream>

#include "engine/driver/script.h"

namespace app {
namespace {

using CrashType = ForceCrashBehaviour::CrashType;

// The keys are used twice: IsMember lets only these words through, and the callback then finds the
// type with at, which therefore has its key. A new kind of crash needs just an entry here.
const std::map<std::string, CrashType> Crashes = {{"fatal", CrashType::EngineFatal},
                                                  {"exception", CrashType::ThrowException},
                                                  {"null", CrashType::NullRef},
                                                  {"index", CrashType::IndexOutOfBounds}};

engine::Vec2 ReadSize(const std::string& text) {
    engine::Vec2 size;
    // Both numbers must be there and be at least 1: "540x960" gives 540 and 960, "540" yields only
    // one number, and "540x0" fails the comparison. The comparison is negated as a whole so that
    // NaN, which sscanf can read, is refused too.
    if (std::sscanf(text.c_str(), "%fx%f", &size.x, &size.y) != 2 || !(size.x >= 1 && size.y >= 1)) {
        // This is a CLI::ParseError as well, so the catch in Read handles it like a wrong option.
        throw CLI::ValidationError("--size needs WIDTHxHEIGHT");
    }
    return size;
}

std::string ScriptCommands() {
    std::ostringstream text;
    text << "The commands of a script:\n";
    engine::PrintScriptCommands(text);
    text << "In the game itself also:\n  follow-hand         [TIMES]\n  finish-battle\n";
    return text.str();
}

}  // namespace

std::variant<CommandLine, int> CommandLine::Read(int count, char** words) {
    CommandLine line;
    CLI::App options("Hero Club. Without options the game begins, on a server of its own.", "game");
    options.footer(ScriptCommands());

    // Without this option the host stays empty, and that is how PlaysOnOwnServer knows. The
    // options that describe somebody else's server need it and are refused alone.
    auto* host = options.add_option("--host", line.Game.Host, "Play on somebody else's server");
    options.add_option("--port", line.Game.Port, "Its port")
        ->check(CLI::Range(1, 65535))
        ->capture_default_str()
        ->needs(host);
    options.add_option("--certificate", line.Game.CertificateFile, "What it is known by: its server.crt")
        ->check(CLI::ExistingFile)
        ->needs(host);
    options.add_option("--web", line.Game.WebAddress, "Its pages, as in http://127.0.0.1:3251")->needs(host);

    auto* gallery = options.add_flag("--gallery", line.Gallery, "Show everything the interface is made of");
    auto* battle = options.add_option("--battle", line.Battle, "Show the battle of a file in content/matches");
    auto* login = options.add_flag("--login-only", line.LoginOnly, "Log in, print what that brought, and end");
    // An exclusion works in both directions, so these two and the one below cover all three pairs:
    // at most one of the modes can be given.
    gallery->excludes(battle)->excludes(login);
    battle->excludes(login);

    options.add_option_function<std::string>(
        "--size", [&](const std::string& text) { line.Size = ReadSize(text); }, "The screen in pixels: 540x960");
    auto* headless = options.add_flag("--headless", line.Headless,
                                      "Without a display, as a new player; time passes as the script says");
    options.add_option("--script", line.Script, "Play a script, then end");
    options.add_option("--clock-file", line.ClockFile, "Tell the script's time to a game-server with the same option")
        ->needs(headless)
        ->needs(host);
    options.add_option("--analytics-log", line.Game.AnalyticsLog,
                       "Where the game's reports go instead of its own file");
    options
        .add_option_function<std::string>(
            "--force-crash", [&](const std::string& kind) { line.Crash = Crashes.at(kind); }, "Fail on purpose")
        ->check(CLI::IsMember(Crashes));

    try {
        options.parse(count, words);
    } catch (const CLI::ParseError& error) {
        // Help arrives here too, since CLI11 throws for it: exit prints it and returns 0, while
        // for a real error it prints the message and returns another code.
        return options.exit(error);
    }
    // The session would look for it among the game's own files.
    if (std::string& file = line.Game.CertificateFile; !file.empty()) file = std::filesystem::absolute(file);
    return line;
}

}  // namespace app
