#include <fmt/format.h>

#include <cstdlib>
#include <iostream>
#include <string>

#include "app/battle/battle_view.h"
#include "app/gallery/gallery.h"
#include "app/program/login_only.h"
#include "app/program/reports.h"
#include "engine/driver/host.h"
#include "engine/driver/script.h"

namespace {

constexpr const char* Help = R"(game [--gallery | --battle MATCH.json] [--size WIDTHxHEIGHT] [--headless --script FILE]
     [--analytics-log FILE]
game --headless --login-only [--host HOST [--port NUMBER] --certificate FILE]
  --gallery   show what the engine can do instead of the game
  --battle    show the battle of a match file, such as content/matches/campaign.json
  --size      the screen in pixels
  --headless  without a display; time passes as the script says
  --login-only     log in, print what that brought, and end
  --host           a game server; without one the game starts its own
  --certificate    what that server is known by
  --analytics-log  where the game's reports go instead of the device's own file
  --script    play a script, then end. Its commands:
)";

struct Arguments {
    bool headless = false;
    bool help = false;
    bool loginOnly = false;
    std::string script;
    std::string battle;
    app::LoginOptions login;
    engine::Vec2 size;
};

Arguments Read(int count, char** words) {
    Arguments arguments;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const auto value = [&]() -> std::string {
            if (i + 1 == count) throw std::runtime_error(word + " needs a value");
            return words[++i];
        };
        if (word == "--headless") {
            arguments.headless = true;
        } else if (word == "--script") {
            arguments.script = value();
        } else if (word == "--battle") {
            arguments.battle = value();
        } else if (word == "--size") {
            const std::string size = value();
            arguments.size = {std::strtof(size.c_str(), nullptr),
                              std::strtof(size.c_str() + size.find('x') + 1, nullptr)};
            if (!(arguments.size.x >= 1 && arguments.size.y >= 1))
                throw std::runtime_error("--size needs WIDTHxHEIGHT");
        } else if (word == "--login-only") {
            arguments.loginOnly = true;
        } else if (word == "--host") {
            arguments.login.Host = value();
        } else if (word == "--port") {
            arguments.login.Port = std::stoi(value());
        } else if (word == "--certificate") {
            arguments.login.CertificateFile = value();
        } else if (word == "--analytics-log") {
            arguments.login.AnalyticsLog = value();
        } else if (word == "--help") {
            arguments.help = true;
        } else if (word != "--gallery") {
            throw std::runtime_error("there is no option " + word + "; see --help");
        }
    }
    return arguments;
}

}  // namespace

int main(int count, char** words) {
    try {
        const Arguments arguments = Read(count, words);
        if (arguments.help) {
            std::cout << Help;
            engine::PrintScriptCommands(std::cout);
            return 0;
        }
        if (arguments.loginOnly) {
            app::LogInOnly(arguments.login);
            return 0;
        }
        engine::Host host({.screen = arguments.size,
                           .headless = arguments.headless,
                           .graphics = !arguments.headless ||
                                       (!arguments.script.empty() && engine::ScriptTakesPictures(arguments.script))});
        const auto reports = app::StartReports(arguments.login.AnalyticsLog);
        if (arguments.battle.empty())
            app::ShowGallery(host.Views(), host.Ui());
        else
            app::ShowBattle(host, arguments.battle);
        if (!arguments.script.empty()) return engine::RunScript(host, arguments.script, std::cout) ? 0 : 1;
        if (!arguments.headless) host.Run();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "game: " << error.what() << "\n";
        return 1;
    }
}
