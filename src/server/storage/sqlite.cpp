/*
 * Runs SQL through statements that are kept for reuse. Ask finds or prepares the statement, binds
 * the values and hands it out as Rows; nothing is executed until Next steps it. When the Rows go,
 * the statement is reset and can be asked again. A failed call ends in ExpectOk, which turns
 * SQLite's message into a DatabaseError; only RollBack keeps silent.
 */
#include "server/storage/sqlite.h"

#include <sqlite3.h>

namespace server {
namespace {

void ExpectOk(sqlite3* connection, int result) {
    if (result != SQLITE_OK) throw DatabaseError(std::string("The database: ") + sqlite3_errmsg(connection));
}

// A null pointer would be bound as NULL.
const char* StartOf(std::string_view text) {
    return text.empty() ? "" : text.data();
}

}  // namespace

// The deleter resets and doesn't finalize, because the statement still belongs to prepared_.
Sqlite::Rows::Rows(sqlite3_stmt* statement) : statement_(statement, sqlite3_reset) {}

bool Sqlite::Rows::Next() {
    const int result = sqlite3_step(statement_.get());
    if (result != SQLITE_ROW && result != SQLITE_DONE) ExpectOk(sqlite3_db_handle(statement_.get()), result);
    return result == SQLITE_ROW;
}

std::int64_t Sqlite::Rows::Number(int column) const {
    return sqlite3_column_int64(statement_.get(), column);
}

std::string Sqlite::Rows::Text(int column) const {
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_.get(), column));
    // SQLite gives a null pointer for NULL and for an empty blob, so both become an empty text.
    // The size is asked after the pointer, as a conversion could change it.
    return bytes ? std::string(bytes, static_cast<std::size_t>(sqlite3_column_bytes(statement_.get(), column))) : "";
}

Sqlite::Sqlite(const std::string& file) : connection_(nullptr, sqlite3_close) {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &connection, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    // Even a failed opening usually yields a handle, which holds the message and has to be closed.
    // So it is owned before the result is checked.
    connection_.reset(connection);
    ExpectOk(connection, result);
}

Sqlite::Rows Sqlite::Ask(const char* statement, Values values) {
    // The key is the pointer and not the text: a buffer that is filled with another statement
    // would find the old one.
    auto& prepared = prepared_.try_emplace(statement, nullptr, sqlite3_finalize).first->second;
    if (!prepared) {
        sqlite3_stmt* made = nullptr;
        ExpectOk(connection_.get(),
                 sqlite3_prepare_v3(connection_.get(), statement, -1, SQLITE_PREPARE_PERSISTENT, &made, nullptr));
        prepared.reset(made);
    }
    // Places count from 1. A reset keeps what was bound, so a value that is left out stays as the
    // last call set it.
    int place = 0;
    for (const auto& value : values) {
        int result = SQLITE_OK;
        if (const auto* number = std::get_if<std::int64_t>(&value)) {
            result = sqlite3_bind_int64(prepared.get(), ++place, *number);
        } else if (const auto* text = std::get_if<std::string_view>(&value)) {
            // SQLITE_TRANSIENT makes SQLite copy the bytes, so the caller's text may go before the
            // rows are read.
            result = sqlite3_bind_text64(prepared.get(), ++place, StartOf(*text), text->size(), SQLITE_TRANSIENT,
                                         SQLITE_UTF8);
        } else {
            const std::string_view bytes = std::get<Bytes>(value).Content;
            result = sqlite3_bind_blob64(prepared.get(), ++place, StartOf(bytes), bytes.size(), SQLITE_TRANSIENT);
        }
        ExpectOk(connection_.get(), result);
    }
    return Rows(prepared.get());
}

void Sqlite::RunScript(const char* statements) {
    ExpectOk(connection_.get(), sqlite3_exec(connection_.get(), statements, nullptr, nullptr, nullptr));
}

void Sqlite::RollBack() noexcept {
    // Some errors end the transaction by themselves, and then autocommit is on again and there is
    // nothing to roll back.
    if (!sqlite3_get_autocommit(connection_.get()))
        sqlite3_exec(connection_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace server
