#include "engine/driver/script.h"

#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <iostream>
#include <string>
#include <vector>

#include "engine/driver/driver.h"
#include "engine/driver/host.h"
#include "engine/views/value.h"

namespace engine {

namespace {

using Words = std::vector<std::string>;

struct Play {
    Host& host;
    Driver driver;
    std::ostream& out;
};

struct Command {
    const char* name;
    const char* arguments;
    std::size_t least, most;
    void (*run)(Play&, const Words&);
};

double Number(const Words& words, std::size_t index, double fallback) {
    return index < words.size() ? ParseValue<double>(words[index]) : fallback;
}

Vec2 Pair(const Words& words, std::size_t index) {
    return {static_cast<float>(Number(words, index, 0)), static_cast<float>(Number(words, index + 1, 0))};
}

constexpr Command Commands[] = {
    {"press", "ELEMENT", 1, 1, [](Play& play, const Words& words) { play.driver.Press(words[0]); }},
    {"hold", "ELEMENT SECONDS", 2, 2,
     [](Play& play, const Words& words) { play.driver.Hold(words[0], Number(words, 1, 0)); }},
    {"drag", "ELEMENT RIGHT UP [SECONDS]", 3, 4,
     [](Play& play, const Words& words) { play.driver.Drag(words[0], Pair(words, 1), Number(words, 3, 0.25)); }},
    {"scroll-to", "ELEMENT", 1, 1, [](Play& play, const Words& words) { play.driver.ScrollTo(words[0]); }},
    {"type", "TEXT", 1, 1, [](Play& play, const Words& words) { play.driver.Type(words[0]); }},
    {"key", "back|enter|backspace|left|right|…", 1, 1,
     [](Play& play, const Words& words) { play.driver.Key(ParseValue<Key>(words[0])); }},
    {"advance", "SECONDS", 1, 1, [](Play& play, const Words& words) { play.driver.Advance(Number(words, 0, 0)); }},
    {"wait-for", "ELEMENT [SECONDS]", 1, 2,
     [](Play& play, const Words& words) { play.driver.WaitFor(words[0], Number(words, 1, 30)); }},
    {"wait-until-gone", "ELEMENT [SECONDS]", 1, 2,
     [](Play& play, const Words& words) { play.driver.WaitUntilGone(words[0], Number(words, 1, 30)); }},
    {"expect", "ELEMENT [TEXT]", 1, 2,
     [](Play& play, const Words& words) {
         if (words.size() == 1)
             play.driver.Expect(words[0]);
         else
             play.driver.ExpectText(words[0], words[1]);
     }},
    {"expect-no", "ELEMENT", 1, 1,
     [](Play& play, const Words& words) {
         if (play.driver.Sees(words[0])) throw DriverError(fmt::format("'{}' can be seen", words[0]));
     }},
    {"dump", "", 0, 0, [](Play& play, const Words&) { play.out << play.driver.Dump(); }},
    {"shot", "FILE.png", 1, 1, [](Play& play, const Words& words) { play.driver.Shot(words[0]); }},
    {"size", "WIDTH HEIGHT", 2, 2,
     [](Play& play, const Words& words) {
         play.host.SetScreenSize(Pair(words, 0));
         play.driver.Advance(0.05);
     }},
};

Words Split(const std::string& line) {
    Words words;
    for (std::size_t i = 0; i < line.size();) {
        if (line[i] == ' ' || line[i] == '\t') {
            ++i;
        } else if (line[i] == '#') {
            break;
        } else if (line[i] == '"') {
            const std::size_t end = line.find('"', i + 1);
            if (end == std::string::npos) throw DriverError("a quotation mark is missing");
            words.push_back(line.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            const std::size_t end = std::min(line.find_first_of(" \t", i), line.size());
            words.push_back(line.substr(i, end - i));
            i = end;
        }
    }
    return words;
}

void RunLine(Play& play, Words words) {
    const std::string name = words.front();
    words.erase(words.begin());
    for (const Command& command : Commands) {
        if (name != command.name) continue;
        if (words.size() < command.least || words.size() > command.most) {
            throw DriverError(fmt::format("{} takes {}", name, *command.arguments ? command.arguments : "nothing"));
        }
        return command.run(play, words);
    }
    throw DriverError(fmt::format("there is no command '{}'", name));
}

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

bool RunScript(Host& host, const std::filesystem::path& file, std::ostream& out) {
    Play play{host, Driver(host), out};
    // Something has to be on the screen before it can be played with.
    play.driver.Advance(0.1);
    return ForEachLine(file, [&](const std::string& line, int number) {
        try {
            if (Words words = Split(line); !words.empty()) RunLine(play, std::move(words));
            return true;
        } catch (const std::exception& error) {
            out << file.string() << ":" << number << ": " << error.what() << "\n";
            return false;
        }
    });
}

bool ScriptTakesPictures(const std::filesystem::path& file) {
    bool takes = false;
    ForEachLine(file, [&](const std::string& line, int) {
        takes |= line.find("shot ") != std::string::npos;
        return true;
    });
    return takes;
}

void PrintScriptCommands(std::ostream& out) {
    for (const Command& command : Commands) out << fmt::format("  {:<16} {}\n", command.name, command.arguments);
}

}  // namespace engine
