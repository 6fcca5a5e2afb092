#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/storage/folder_lock.h"
#include "server/storage/sqlite.h"

namespace server {

// "accounts" of "accounts/…".
inline std::string_view FolderOf(std::string_view name) {
    return name.substr(0, name.rfind('/'));
}

// The tables in which documents are kept: server.db in the data folder.
class Database {
public:
    // What is written while one exists is kept whole, by Commit(), or not at all.
    class Transaction {
    public:
        explicit Transaction(Database& database) : sql_(database.sql_) { sql_.Run("BEGIN"); }
        ~Transaction() { sql_.RollBack(); }
        Transaction(const Transaction&) = delete;
        Transaction& operator=(const Transaction&) = delete;
        // On return it is on the disk.
        void Commit() { sql_.Run("COMMIT"); }

    private:
        Sqlite& sql_;
    };

    // The first time, it takes in the records that earlier servers have left in the folder.
    explicit Database(const std::string& folder);

    bool Has(const std::string& name);
    // Of the documents directly in a folder, in alphabetical order.
    std::vector<std::string> Names(const std::string& folder);
    void Add(const std::string& name);
    void Remove(const std::string& name);
    // Empty when it was never written.
    std::string ReadPart(const std::string& name, const std::string& type);
    void WritePart(const std::string& name, const std::string& type, std::string_view content);

    // False when the list is known already.
    bool AddList(const std::string& name);
    Sqlite& Sql() { return sql_; }

private:
    FolderLock lock_;
    Sqlite sql_;
};

}  // namespace server
