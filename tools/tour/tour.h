#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "tour/playtest/playtest.h"
#include "tour/rows.h"

namespace tour {

// Plays rows, looks for problems after each step, and prints what it finds.
class Tour {
public:
    // Without a folder for shots, only a row that fails gets its picture.
    Tour(PlaytestOptions options, std::filesystem::path shots);

    void Play(const std::vector<Row>& rows);
    // For a game that others play: the problems that its screen has now and that were not told yet.
    void Inspect(Playtest& test, const std::string& place);
    void Report(const std::string& place, const std::string& problem);

    std::size_t ProblemCount() const { return problems_.size(); }
    // Families that are played side by side, each in a process, gather in files what they have seen.
    void WriteViewsSeen(const std::filesystem::path& file) const;
    void ReadViewsSeen(const std::filesystem::path& file);
    void ReportViewsNotReached();
    // Prints the last line; true when there was no problem.
    bool Conclude() const;

private:
    // The pictures that it has saved.
    std::vector<std::filesystem::path> Play(const Row& row);
    void InspectOnTallScreen(Playtest& test, const std::string& place);
    void SaveFailure(const Row& row, std::size_t steps) const;

    const PlaytestOptions options_;
    const std::filesystem::path shots_;
    std::set<std::string> views_;
    std::set<std::string> problems_;
};

// The text is printed if the program crashes before the next call.
void NoteForCrash(std::string text);

}  // namespace tour
