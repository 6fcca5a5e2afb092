#pragma once

#include <cstddef>
#include <filesystem>
#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Driver;
class Host;

// The driver's language: commands on lines of their own or with semicolons between them, texts with blanks in double
// quotes, # begins a comment. `game --help` lists the commands.
//
//     press "Buttons"; press "Count"
//     expect counter "1 click"
//     shot buttons.png
class Script {
public:
    using Words = std::vector<std::string>;
    struct Command {
        std::string name;
        // As help shows them: "ELEMENT [SECONDS]". What stands in brackets may be left out, "…" takes any number.
        std::string arguments;
        std::function<void(const Words&)> run;
    };

    Script(Host& host, Driver& driver, std::ostream& out);

    // It takes the place of an earlier one of its name.
    void Add(Command command);
    // The commands of a line, each with its name first.
    static std::vector<Words> Split(std::string_view line);
    // Both throw DriverError, or whatever a command throws.
    void Run(const Words& command) const;
    void Play(std::string_view line) const;
    void PrintCommands(std::ostream& out) const;

private:
    std::vector<Command> commands_;
};

// "90", "5m", "2h" or "3d", in seconds.
double ParseDuration(std::string_view text);

// Plays a file. Prints what goes wrong with the line's number, and returns false then. `extend` may add
// commands first.
bool RunScript(Host& host, const std::filesystem::path& file, std::ostream& out,
               const std::function<void(Script&, Driver&)>& extend = {});
// Whether the script needs real graphics.
bool ScriptTakesPictures(const std::filesystem::path& file);
void PrintScriptCommands(std::ostream& out);

}  // namespace engine
