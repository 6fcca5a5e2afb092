/*
 * Reads and writes one board's rows in the entries table, picked out by the list column. Every
 * call goes straight to SQL, with nothing cached here.
 */
#include "server/scoreboard.h"

#include "server/document.h"
#include "server/storage/database.h"

namespace server {

std::optional<std::int64_t> Scoreboard::Find(const std::string& id) const {
    auto rows = store_.database_->Sql().Ask("SELECT score FROM entries WHERE list = ?1 AND id = ?2", {name_, id});
    return rows.Next() ? std::optional(rows.Number(0)) : std::nullopt;
}

void Scoreboard::Set(const Entry& entry) {
    store_.BeginWriting();
    // The empty text only fills the column of a new row; for an id already on the board just the
    // score changes.
    store_.database_->Sql().Run("INSERT INTO entries VALUES (?1, ?2, ?3, x'') ON CONFLICT DO UPDATE SET score = ?3",
                                {name_, entry.Id, entry.Score});
}

// Higher scores count first, then equal scores with a smaller id. With a=50, b=40 and c=40, c gets
// 1 + 1 = 2, so GetPosition gives 3.
std::int64_t Scoreboard::CountBefore(const Entry& entry) const {
    auto rows = store_.database_->Sql().Ask(
        "SELECT (SELECT count(*) FROM entries WHERE list = ?1 AND score > ?3) + "
        "       (SELECT count(*) FROM entries INDEXED BY entries_by_score WHERE list = ?1 AND score = ?3 AND id < ?2)",
        {name_, entry.Id, entry.Score});
    return rows.Next() ? rows.Number(0) : 0;
}

std::int64_t Scoreboard::GetPosition(const std::string& id) const {
    const std::optional<std::int64_t> score = Find(id);
    return score ? CountBefore({id, *score}) + 1 : 0;
}

std::vector<Scoreboard::Entry> Scoreboard::GetEntries(std::int64_t skipped, std::int64_t most) const {
    // Has to sort as CountBefore counts: the first row after skipping 10 is then the entry at
    // position 11.
    auto rows = store_.database_->Sql().Ask(
        "SELECT id, score FROM entries WHERE list = ?1 ORDER BY score DESC, id LIMIT ?2 OFFSET ?3",
        {name_, most, skipped});
    std::vector<Entry> entries;
    while (rows.Next()) entries.push_back({rows.Text(0), rows.Number(1)});
    return entries;
}

}  // namespace server
