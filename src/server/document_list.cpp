/*
 * Keeps sorted lists of documents in the entries table, one row for each list and id.
 * Document::Write calls UpdateAll or RemoveFromAll inside the commit's transaction, so entries
 * change together with their documents. A request's own changes to documents therefore don't show
 * in ForEach or Search before Commit.
 */
#include "server/document_list.h"

#include <algorithm>
#include <utility>

#include "server/document.h"
#include "server/scoreboard.h"
#include "server/storage/database.h"

namespace server {

DocumentList::DocumentList(std::string name, std::string folder, Describe describe)
    : name_(std::move(name)), folder_(std::move(folder)), describe_(std::move(describe)) {
    // Only the pointer is kept, so the list must stay where it is for as long as a store is used.
    All().push_back(this);
}

std::vector<const DocumentList*>& DocumentList::All() {
    // Made at the first call, so lists that are static objects in other files can register in
    // whatever order they are made.
    static std::vector<const DocumentList*> lists;
    return lists;
}

void DocumentList::UpdateAll(Database& database, const std::string& name, Document& document) {
    for (const DocumentList* list : All()) {
        if (list->folder_ == FolderOf(name)) list->Update(database, name, document);
    }
}

void DocumentList::RemoveFromAll(Database& database, const std::string& name) {
    for (const DocumentList* list : All()) {
        if (list->folder_ == FolderOf(name)) list->Remove(database, name);
    }
}

void DocumentList::Update(Database& database, const std::string& name, Document& document) const {
    const std::optional<Entry> entry = describe_(document);
    // A document that no longer belongs in the list loses the entry it had.
    if (!entry) return Remove(database, name);
    // Most changes of a document leave its entries as they are, and then nothing is written.
    database.Sql().Run(
        "INSERT INTO entries VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET score = ?3, text = ?4 "
        "WHERE score <> ?3 OR text <> ?4",
        {name_, name.substr(folder_.size() + 1), entry->Score, Sqlite::Bytes{entry->Text}});
}

void DocumentList::Remove(Database& database, const std::string& name) const {
    // The id is the name without folder and slash: for "guilds/7" the folder has 6 characters, and
    // substr(7) gives "7".
    database.Sql().Run("DELETE FROM entries WHERE list = ?1 AND id = ?2", {name_, name.substr(folder_.size() + 1)});
}

void DocumentList::RemoveLost(Database& database) const {
    // Puts the name together again from folder and id, the reverse of what Update cuts off.
    database.Sql().Run(
        "DELETE FROM entries WHERE list = ?1 AND NOT EXISTS (SELECT 1 FROM documents WHERE name = ?2 || '/' || id)",
        {name_, folder_});
}

void DocumentList::ForEach(DocumentStore& store, const std::function<bool(const Entry&)>& visit) const {
    auto rows = store.database_->Sql().Ask(
        "SELECT score, text, id FROM entries WHERE list = ?1 ORDER BY score DESC, id", {name_});
    // Goes from the highest score down, equal scores by id, until visit returns false.
    while (rows.Next() && visit({rows.Number(0), rows.Text(1), rows.Text(2)})) {
    }
}

std::int64_t DocumentList::GetPosition(DocumentStore& store, const std::string& id) const {
    return Scoreboard(store, name_).GetPosition(id);
}

bool DocumentList::Contains(DocumentStore& store, const std::string& id) const {
    return Scoreboard(store, name_).Find(id).has_value();
}

// Finds entries by their text first, then by the start of their id, and most bounds both together:
// with 10 wanted and 4 found by text, up to 6 come by id.
std::vector<std::string> DocumentList::Search(DocumentStore& store, std::string_view text, std::string_view idStart,
                                              std::size_t most) const {
    Sqlite& sql = store.database_->Sql();
    std::vector<std::string> ids;
    const auto take = [&](Sqlite::Rows rows) {
        while (ids.size() < most && rows.Next()) {
            // An entry can match both ways, but is listed once, at its place among the text
            // matches.
            if (std::ranges::find(ids, rows.Text(0)) == ids.end()) ids.push_back(rows.Text(0));
        }
    };
    // Earlier matches come first: for "an", "anna" has it at 1 and "diana" at 3. Upper and lower
    // case differ.
    take(sql.Ask("SELECT id FROM entries WHERE list = ?1 AND instr(text, ?2) ORDER BY instr(text, ?2), id LIMIT ?3",
                 {name_, Sqlite::Bytes{text}, static_cast<std::int64_t>(most)}));
    if (!idStart.empty()) {
        // Ids are plain characters, all of which come before this one.
        const std::string end = std::string(idStart) + "~";
        // For "12" this takes ids from "12" up to "12~", such as "12" and "129", but not "13".
        take(sql.Ask("SELECT id FROM entries WHERE list = ?1 AND id >= ?2 AND id < ?3", {name_, idStart, end}));
    }
    return ids;
}

}  // namespace server
