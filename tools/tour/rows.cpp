/*
 * Reads the text files that describe the tour's rows and picks those that the command line names.
 * ReadRows turns one file into rows and rejects it as a whole at the first mistake; ChooseRows
 * calls it for the files that a name may refer to and joins the results in the order of the names.
 */
#include "tour/rows.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <regex>
#include <set>
#include <stdexcept>

namespace tour {

namespace fs = std::filesystem;

std::vector<Row> ReadRows(const fs::path& file) {
    std::ifstream text(file);
    if (!text) throw std::runtime_error(file.string() + " cannot be read");
    // "mailbox-empty day: press mailbox" gives the name "mailbox-empty", the account "day" and the
    // rest as the first commands.
    static const std::regex head(R"(([\w-]+) +(\w+):(.*))");
    std::vector<Row> rows;
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        try {
            if (engine::Script::Split(line).empty()) continue;
            if (std::smatch parts; std::regex_match(line, parts, head)) {
                if (std::ranges::count(rows, parts.str(1), &Row::Name)) throw std::runtime_error("the name is taken");
                rows.push_back({file.stem().string(), file, parts[1], parts[2], {}});
                // The matches point into the line, so it can be overwritten only after name and
                // account have been copied. From here on a head's rest is treated like an indented
                // line.
                line = parts.str(3);
            } else if (rows.empty() || (line[0] != ' ' && line[0] != '\t')) {
                throw std::runtime_error("a row begins with 'NAME ACCOUNT:', and its further lines are indented");
            }
            for (auto& command : engine::Script::Split(line)) rows.back().Steps.push_back({number, std::move(command)});
        } catch (const std::exception& error) {
            // Adds file and line number to whatever went wrong, be it a bad head or a command that
            // Split refuses.
            throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), number, error.what()));
        }
    }
    for (const Row& row : rows) {
        const auto expects = [](const Row::Step& step) {
            return step.Command[0].starts_with("expect") || step.Command[0] == "wait-for";
        };
        if (std::ranges::none_of(row.Steps, expects)) {
            throw std::runtime_error(fmt::format("{}: the row {} expects nothing", file.string(), row.Name));
        }
    }
    return rows;
}

std::vector<Row> ChooseRows(const fs::path& folder, const std::vector<std::string>& names) {
    // A directory is listed in no particular order; the set sorts the files, so each run plays the
    // rows in the same order.
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder)) {
        if (entry.path().extension() == ".txt") files.insert(entry.path());
    }
    std::vector<Row> chosen;
    const auto take = [&](const fs::path& file, const auto& isWanted) {
        for (Row& row : ReadRows(file)) {
            if (isWanted(row)) chosen.push_back(std::move(row));
        }
    };
    const auto any = [](const Row&) { return true; };
    if (names.empty()) {
        for (const fs::path& file : files) take(file, any);
    }
    for (const std::string& name : names) {
        const fs::path own = name.ends_with(".txt") ? fs::path(name) : folder / (name + ".txt");
        // A file goes before a row of the same name. Otherwise all files are searched, and a plain
        // row name brings in its namesakes from several families, while "family/row" picks one.
        if (fs::exists(own)) {
            take(own, any);
            continue;
        }
        const std::size_t before = chosen.size();
        for (const fs::path& file : files) {
            take(file, [&](const Row& row) { return row.Name == name || row.Family + "/" + row.Name == name; });
        }
        if (chosen.size() == before) throw std::runtime_error(fmt::format("there is no family or row '{}'", name));
    }
    return chosen;
}

}  // namespace tour
