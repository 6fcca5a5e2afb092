#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace server {

class DocumentStore;

// Scores of any number of players, kept in order by the database: the highest first, equal ones by their ids. Unlike a
// DocumentList it is written directly, and a request sees its own changes. They are saved or undone with all others.
class Scoreboard {
public:
    struct Entry {
        std::string Id;
        std::int64_t Score = 0;
    };

    // Boards and DocumentLists share their names, and are stored alike.
    Scoreboard(DocumentStore& store, std::string name) : store_(store), name_(std::move(name)) {}

    std::optional<std::int64_t> Find(const std::string& id) const;
    void Set(const Entry& entry);
    // How many come before this entry, whether it is on the board or not.
    std::int64_t CountBefore(const Entry& entry) const;
    // From 1; 0 for those who aren't on the board.
    std::int64_t GetPosition(const std::string& id) const;
    std::vector<Entry> GetEntries(std::int64_t skipped, std::int64_t most) const;

private:
    DocumentStore& store_;
    std::string name_;
};

}  // namespace server
