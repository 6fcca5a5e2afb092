/*
 * Keeps documents, their parts and the names of lists in one SQLite file. The constructor opens
 * it, applies the settings and, for a new file, creates the tables and imports older records; the
 * other methods are single lookups or writes. They open no transaction themselves, so writes that
 * belong together need a Transaction around them.
 */
#include "server/storage/database.h"

#include <cstdint>

#include "engine/device/files.h"
#include "server/storage/record_files.h"

namespace server {
namespace {

// Each commit is one synced write to the log. Nobody else opens the file, so the log needs no shared memory.
constexpr char DatabaseSettings[] = R"(
    PRAGMA locking_mode = EXCLUSIVE;
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    PRAGMA journal_size_limit = 8388608;
    PRAGMA cache_size = -8192;
    PRAGMA temp_store = MEMORY;
)";

// Must equal the user_version that the script below sets, as the constructor compares the two to
// tell whether the tables exist.
constexpr std::int64_t TablesVersion = 1;
constexpr char Tables[] = R"(
    CREATE TABLE documents (name TEXT PRIMARY KEY) WITHOUT ROWID;
    CREATE TABLE parts (document TEXT NOT NULL, type TEXT NOT NULL, content BLOB NOT NULL, UNIQUE (document, type));
    CREATE TABLE lists (name TEXT PRIMARY KEY) WITHOUT ROWID;
    CREATE TABLE entries (list TEXT, id TEXT, score INTEGER NOT NULL, text BLOB NOT NULL, PRIMARY KEY (list, id))
        WITHOUT ROWID;
    CREATE INDEX entries_by_score ON entries (list, score DESC, id);
    PRAGMA user_version = 1;
)";

// Made here, so that only its owner can read it; SQLite gives the log the same rights.
std::string MakeDatabaseFile(const std::string& folder) {
    const std::string file = folder + "/server.db";
    // SQLite takes an empty file for a new database.
    if (!engine::FileExists(file)) engine::WriteFile(file, "", engine::FileAccess::OwnerOnly);
    return file;
}

// 0 for a new database, which is how the constructor knows that it has no tables yet.
std::int64_t ReadVersion(Sqlite& sql) {
    auto rows = sql.Ask("PRAGMA user_version");
    return rows.Next() ? rows.Number(0) : 0;
}

}  // namespace

// lock_ is declared before sql_, so the folder lock is constructed before the database file is
// made or opened.
Database::Database(const std::string& folder) : lock_(folder), sql_(MakeDatabaseFile(folder)) {
    // Outside the transaction below, because SQLite can't switch to the WAL journal within one.
    sql_.RunScript(DatabaseSettings);
    const std::int64_t version = ReadVersion(sql_);
    if (version > TablesVersion) throw DatabaseError("The data folder " + folder + " belongs to a newer server");
    if (version == TablesVersion) return;
    // Tables, version number and imported records are committed together. If the import throws,
    // the version stays 0 and the next start does it all again.
    Transaction transaction(*this);
    sql_.RunScript(Tables);
    ImportRecordFiles(folder, *this);
    transaction.Commit();
}

bool Database::Has(const std::string& name) {
    return sql_.Ask("SELECT 1 FROM documents WHERE name = ?1", {name}).Next();
}

std::vector<std::string> Database::Names(const std::string& folder) {
    std::vector<std::string> names;
    // '0' is the character after '/'.
    auto rows =
        sql_.Ask("SELECT name FROM documents WHERE name > ?1 || '/' AND name < ?1 || '0' ORDER BY name", {folder});
    while (rows.Next()) {
        // The range also holds deeper names. For "guilds" it runs from "guilds/" to "guilds0" and
        // includes "guilds/a/b", whose folder is "guilds/a", so that one is dropped here.
        if (std::string name = rows.Text(0); FolderOf(name) == folder) names.push_back(std::move(name));
    }
    return names;
}

void Database::Add(const std::string& name) {
    sql_.Run("INSERT INTO documents VALUES (?1)", {name});
}

void Database::Remove(const std::string& name) {
    sql_.Run("DELETE FROM documents WHERE name = ?1", {name});
    // No foreign key ties parts to documents. Parts left behind would turn up again in a later
    // document of the same name.
    sql_.Run("DELETE FROM parts WHERE document = ?1", {name});
}

std::string Database::ReadPart(const std::string& name, const std::string& type) {
    auto rows = sql_.Ask("SELECT content FROM parts WHERE document = ?1 AND type = ?2", {name, type});
    return rows.Next() ? rows.Text(0) : "";
}

void Database::WritePart(const std::string& name, const std::string& type, std::string_view content) {
    // The conflict is on the unique pair of document and type, so a second write replaces the
    // content instead of adding a row.
    sql_.Run("INSERT INTO parts VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET content = ?3",
             {name, type, Sqlite::Bytes{content}});
}

bool Database::AddList(const std::string& name) {
    if (sql_.Ask("SELECT 1 FROM lists WHERE name = ?1", {name}).Next()) return false;
    sql_.Run("INSERT INTO lists VALUES (?1)", {name});
    return true;
}

}  // namespace server
