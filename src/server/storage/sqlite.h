#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

// The database can't be read or written: the disk is full, say.
struct DatabaseError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A connection to an SQLite file, for one thread at a time. Statements are literals, prepared once; values are bound
// to their ?1, ?2, …
class Sqlite {
public:
    struct Bytes {
        std::string_view Content;
    };
    using Values = std::initializer_list<std::variant<std::int64_t, std::string_view, Bytes>>;

    // What a statement yields. While they exist, the same statement can't be asked again.
    class Rows {
    public:
        // Moves on to the first row, or the next.
        bool Next();
        std::int64_t Number(int column) const;
        std::string Text(int column) const;

    private:
        friend class Sqlite;
        explicit Rows(sqlite3_stmt* statement);
        std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement_;
    };

    explicit Sqlite(const std::string& file);

    Rows Ask(const char* statement, Values values = {});
    void Run(const char* statement, Values values = {}) { Ask(statement, values).Next(); }
    // Several statements without values.
    void RunScript(const char* statements);
    // Ends the transaction without its changes, if there is one.
    void RollBack() noexcept;

private:
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
    std::map<const char*, std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>> prepared_;
};

}  // namespace server
