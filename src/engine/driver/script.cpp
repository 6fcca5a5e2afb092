/*
 * Plays the driver's script language: a line is split into commands, each is looked up by name,
 * its words are counted against its argument description, and its function is called. A constant
 * table holds the built-in commands, which the Script constructor binds to a host, a driver and an
 * output stream; others can be added or put in their place. Failures travel as exceptions up to
 * RunScript, which prints the first one with its file and line and stops there.
 */
#include "engine/driver/script.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <iostream>

#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "engine/views/value.h"

namespace engine {

namespace {

using Words = Script::Words;

// What the built-in commands work on. Each bound command keeps a copy of these references, so the
// host, the driver and the stream must outlive the Script.
struct Playing {
    Host& host;
    Driver& driver;
    std::ostream& out;
};

// The functions are plain pointers, which lambdas without captures convert to, so the table can be
// constexpr. The arguments text is shown as help and is also the rule that TakesSoMany checks.
struct DriverCommand {
    const char* name;
    const char* arguments;
    void (*run)(Playing, const Words&);
};

// A word that was left out gives the fallback, so commands can ask for optional words without
// counting them first.
double Seconds(const Words& words, std::size_t index, double fallback = 0) {
    return index < words.size() ? ParseDuration(words[index]) : fallback;
}

// Reads two words without checking that they exist. Callers rely on the count that Run has
// checked, or check it themselves as "tap" does, whose pair is optional.
Vec2 PairAt(const Words& words, std::size_t index) {
    return {ParseValue<float>(words[index]), ParseValue<float>(words[index + 1])};
}

// Gathers the problems before throwing, so that one failure lists them all, each on a line of its
// own.
void ExpectNoProblems(Playing play, const Words&) {
    std::string text;
    for (const Problem& problem : play.driver.Problems()) text += "\n  " + problem.Text();
    if (!text.empty()) throw DriverError("the screen has problems:" + text);
}

// The words before a bracket are required, and only those may be read by index without a check. A
// command that reads another word has to name it in its arguments. Help lists the commands in this
// order.
constexpr DriverCommand DriverCommands[] = {
    {"press", "ELEMENT …",
     [](Playing play, const Words& words) {
         for (const std::string& element : words) play.driver.Press(element);
     }},
    {"press-twice", "ELEMENT [AFTER]",
     [](Playing play, const Words& words) { play.driver.PressTwice(words[0], Seconds(words, 1)); }},
    {"hold", "ELEMENT SECONDS",
     [](Playing play, const Words& words) { play.driver.Hold(words[0], Seconds(words, 1)); }},
    {"tap", "[RIGHT UP]",
     [](Playing play, const Words& words) { play.driver.Tap(words.size() == 2 ? PairAt(words, 0) : Vec2{}); }},
    {"drag", "ELEMENT RIGHT UP [SECONDS]",
     [](Playing play, const Words& words) { play.driver.Drag(words[0], PairAt(words, 1), Seconds(words, 3, 0.25)); }},
    {"swipe", "FROM-RIGHT FROM-UP RIGHT UP",
     [](Playing play, const Words& words) { play.driver.Swipe(PairAt(words, 0), PairAt(words, 2)); }},
    {"scroll-to", "ELEMENT", [](Playing play, const Words& words) { play.driver.ScrollTo(words[0]); }},
    {"type", "TEXT", [](Playing play, const Words& words) { play.driver.Type(words[0]); }},
    {"key", "back|enter|tab|backspace|left|right",
     [](Playing play, const Words& words) { play.driver.Key(ParseValue<Key>(words[0])); }},
    {"back", "", [](Playing play, const Words&) { play.driver.Back(); }},
    {"advance", "SECONDS", [](Playing play, const Words& words) { play.driver.Advance(Seconds(words, 0)); }},
    {"skip", "90|5m|2h|3d",
     [](Playing play, const Words& words) {
         play.host.Skip(Seconds(words, 0));
         play.driver.Advance(1.5);
     }},
    {"wait-for", "ELEMENT [SECONDS]",
     [](Playing play, const Words& words) { play.driver.WaitFor(words[0], Seconds(words, 1, 30)); }},
    {"wait-until-gone", "ELEMENT [SECONDS]",
     [](Playing play, const Words& words) { play.driver.WaitUntilGone(words[0], Seconds(words, 1, 30)); }},
    {"wait-for-input", "[SECONDS]",
     [](Playing play, const Words& words) {
         const double limit = Seconds(words, 0, 30);
         if (!play.driver.Until([&] { return !play.driver.Pressable().empty(); }, limit)) {
             play.driver.Fail(fmt::format("the screen has taken no input for {} s", limit));
         }
     }},
    {"expect", "ELEMENT [TEXT]",
     [](Playing play, const Words& words) {
         // Run has let through one or two words only, so the other branch can rely on a second.
         if (words.size() == 1)
             play.driver.Expect(words[0]);
         else
             play.driver.ExpectText(words[0], words[1]);
     }},
    {"expect-no", "ELEMENT", [](Playing play, const Words& words) { play.driver.ExpectNo(words[0]); }},
    {"expect-no-problems", "", ExpectNoProblems},
    {"allow-errors", "[TEXT]",
     [](Playing play, const Words& words) { play.driver.AllowErrors(words.empty() ? "" : words[0]); }},
    {"pace", "PATIENCE PAUSE",
     [](Playing play, const Words& words) {
         play.driver.SetPace({Seconds(words, 0), Seconds(words, 1)});
     }},
    {"dump", "",
     [](Playing play, const Words&) {
         // Flushed so that the listing is out before the next command runs, even if that one
         // fails.
         play.out << fmt::format("{}Can be pressed: {}\n", play.driver.Dump(), fmt::join(play.driver.Pressable(), ", "))
                  << std::flush;
     }},
    {"shot", "FILE.png", [](Playing play, const Words& words) { play.driver.Shot(words[0]); }},
    {"size", "WIDTH HEIGHT",
     [](Playing play, const Words& words) {
         play.host.SetScreenSize(PairAt(words, 0));
         play.driver.Advance(0.05);
     }},
    {"notch", "",
     [](Playing play, const Words&) {
         play.host.ShowNotch();
         play.driver.Advance(0.05);
     }},
};

// "ELEMENT RIGHT UP [SECONDS]" has three words before the bracket and four in all, so three or
// four are accepted. Without a bracket the two counts are equal. The "…" is not counted itself but
// lifts the upper limit: "ELEMENT …" takes one or more.
bool TakesSoMany(std::string_view arguments, std::size_t count) {
    const auto countWords = [](std::string_view text) {
        return static_cast<std::size_t>(std::ranges::count_if(
            SplitValues(text, ' '), [](std::string_view word) { return !word.empty() && word != "…"; }));
    };
    return count >= countWords(arguments.substr(0, arguments.find('['))) &&
           (count <= countWords(arguments) || arguments.find("…") != std::string_view::npos);
}

void PrintCommand(std::ostream& out, std::string_view name, std::string_view arguments) {
    out << fmt::format("  {:<19} {}\n", name, arguments);
}

// Visits the lines in order, numbered from 1, until the visitor returns false. The result is true
// only if no visit did so; a file that cannot be opened throws instead.
template <class F>
bool ForEachLine(const std::filesystem::path& file, F visit) {
    std::ifstream script(file);
    if (!script) throw DriverError(file.string() + " cannot be read");
    std::string line;
    for (int number = 1; std::getline(script, line); ++number) {
        if (!visit(line, number)) return false;
    }
    return true;
}

}  // namespace

// "5m" ends with a unit, so 5 is multiplied by 60 and gives 300. "90" ends with none and is taken
// as seconds.
double ParseDuration(std::string_view text) {
    constexpr std::pair<char, double> Units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    for (const auto& [letter, seconds] : Units) {
        if (text.ends_with(letter)) return ParseValue<double>(text.substr(0, text.size() - 1)) * seconds;
    }
    return ParseValue<double>(text);
}

// The built-in commands go through Add like later ones, so a caller can replace any of them by
// name.
Script::Script(Host& host, Driver& driver, std::ostream& out) {
    for (const DriverCommand& command : DriverCommands) {
        Add({command.name, command.arguments, std::bind_front(command.run, Playing{host, driver, out})});
    }
}

// Keeps names unique, so the search in Run has one match at most. A replaced command moves to the
// end of the list, and so to the end of what PrintCommands shows.
void Script::Add(Command command) {
    std::erase_if(commands_, [&](const Command& known) { return known.name == command.name; });
    commands_.push_back(std::move(command));
}

// `press "Big one"; back # leave` gives {press, Big one} and {back}. Marks count only where a word
// could begin: a # or a quotation mark inside a bare word belongs to that word, while a semicolon
// ends it.
std::vector<Words> Script::Split(std::string_view line) {
    std::vector<Words> commands(1);
    for (std::size_t i = 0; i < line.size() && line[i] != '#';) {
        if (line[i] == ' ' || line[i] == '\t') {
            ++i;
        } else if (line[i] == ';') {
            commands.emplace_back();
            ++i;
        } else if (line[i] == '"' || line[i] == '\'') {
            // The text runs to the next mark of the same kind, so single quotes can hold double
            // ones. There are no escapes. Two marks with nothing between them give an empty word,
            // which still counts as an argument.
            const std::size_t end = line.find(line[i], i + 1);
            if (end == std::string_view::npos) throw DriverError("a quotation mark is missing");
            commands.back().emplace_back(line.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            // The last word of a line has no separator after it; the minimum turns "not found"
            // into the end of the line.
            const std::size_t end = std::min(line.find_first_of(" \t;", i), line.size());
            commands.back().emplace_back(line.substr(i, end - i));
            i = end;
        }
    }
    // Blank lines, comments and stray semicolons leave commands without words. They have to go,
    // because Run takes the first word unchecked.
    std::erase(commands, Words());
    return commands;
}

// The command must have at least its name. The name and the number of words are checked before
// anything runs, and the function gets the words without the name, so its words[0] is the first
// argument.
void Script::Run(const Words& command) const {
    const std::string& name = command.front();
    const auto found = std::ranges::find(commands_, name, &Command::name);
    if (found == commands_.end()) throw DriverError(fmt::format("there is no command '{}'", name));
    if (!TakesSoMany(found->arguments, command.size() - 1)) {
        throw DriverError(fmt::format("{} takes {}", name, found->arguments.empty() ? "nothing" : found->arguments));
    }
    found->run(Words(command.begin() + 1, command.end()));
}

// The whole line is split first, so a missing quotation mark keeps the earlier commands on that
// line from running too. When a command throws, those after it are skipped.
void Script::Play(std::string_view line) const {
    for (const Words& command : Split(line)) Run(command);
}

void Script::PrintCommands(std::ostream& out) const {
    for (const Command& command : commands_) PrintCommand(out, command.name, command.arguments);
}

// Only what goes wrong in a line is printed and turned into false. A file that cannot be opened
// throws to the caller, as does a failure in extend or in the first advance.
bool RunScript(Host& host, const std::filesystem::path& file, std::ostream& out,
               const std::function<void(Script&, Driver&)>& extend) {
    Driver driver(host, {.patience = Leisurely.patience});
    Script script(host, driver, out);
    // Comes after the built-in commands are in, so extend can replace them as well as add its own.
    if (extend) extend(script, driver);
    // Something has to be on the screen before it can be played with.
    driver.Advance(0.1);
    return ForEachLine(file, [&](const std::string& line, int number) {
        try {
            script.Play(line);
            return true;
        } catch (const std::exception& error) {
            out << file.string() << ":" << number << ": " << error.what() << "\n";
            return false;
        }
    });
}

// The visitor stops at the first line with "shot " in it, and a stopped walk means yes. The line
// is searched as plain text and not split, so the word in a comment counts too.
bool ScriptTakesPictures(const std::filesystem::path& file) {
    return !ForEachLine(file, [](const std::string& line, int) { return line.find("shot ") == std::string::npos; });
}

// Needs no host or driver, so help can list the commands without a running game; commands added to
// a Script are not among them.
void PrintScriptCommands(std::ostream& out) {
    for (const DriverCommand& command : DriverCommands) PrintCommand(out, command.name, command.arguments);
}

}  // namespace engine
