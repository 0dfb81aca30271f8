#include "server/store/Store.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Encoding.h"
#include "engine/base/Format.h"

namespace {
constexpr size_t checkLength = 32;  // of the sum before each text: SQLite notices broken pages, but not a changed letter
constexpr int lockPatience = 1500;  // milliseconds; the server of a game that was just killed may still be ending

sqlite3* openBase(const Text& file) {
    if (std::error_code fault; !file.empty() && !std::filesystem::exists(file.c_str(), fault))
        close(open(file.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, 0600));
    sqlite3* base = nullptr;
    sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &base);
    return base;
}
}  // namespace

Store::Store(const Text& file) : file_(file), base_(openBase(file), sqlite3_close) {
    sqlite3_busy_timeout(base_.get(), lockPatience);
    run("PRAGMA locking_mode = EXCLUSIVE");
    run("PRAGMA journal_mode = WAL");
    run("PRAGMA synchronous = FULL");
    if (run("PRAGMA quick_check(1)") != std::vector<std::string>{"ok"})
        throw StoreError("the players' store " + file_ + " is damaged; it is left as it is");
    change("CREATE TABLE IF NOT EXISTS texts (owner, name, text, PRIMARY KEY (owner, name))", {});
    change("CREATE TABLE IF NOT EXISTS answers (player, key, reply, PRIMARY KEY (player, key))", {});
    change("CREATE INDEX IF NOT EXISTS kept ON answers (player) WHERE reply IS NOT NULL", {});
    commit();
}

std::string Store::read(std::string_view owner, std::string_view name) {
    const auto found = run("SELECT text FROM texts WHERE owner = ? AND name = ?", {owner, name});
    return found.empty() ? "" : decipher(found[0], format("{0} of {1}", name, owner));
}

std::vector<Text> Store::owners(std::string_view start, std::string_view name) {
    const auto found = run("SELECT owner FROM texts WHERE owner >= ?1 AND owner < ?1 || '~' AND name = ?2 ORDER BY owner", {start, name});
    return {found.begin(), found.end()};
}

void Store::write(std::string_view owner, std::string_view name, std::string_view text) {
    if (text.empty()) return change("DELETE FROM texts WHERE owner = ? AND name = ?", {owner, name});
    change("INSERT INTO texts VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET text = excluded.text",
           {owner, name, cipher_.EncryptRJ256(md5(text).append(text))});
}

void Store::commit() {
    if (!sqlite3_get_autocommit(base_.get())) run("COMMIT");
}

void Store::rollBack() { sqlite3_exec(base_.get(), "ROLLBACK", nullptr, nullptr, nullptr); }

std::optional<std::string> Store::answer(int player, std::string_view transaction) {
    const auto found = run("SELECT reply FROM answers WHERE player = ? AND key = ?", {toText(player), sha1(transaction)});
    if (found.empty()) return {};
    return found[0].empty() ? "" : decipher(found[0], "an answer");
}

void Store::keepAnswer(int player, std::string_view transaction, std::string_view reply) {
    change("INSERT INTO answers VALUES (?, ?, ?)", {toText(player), sha1(transaction), cipher_.EncryptRJ256(md5(reply).append(reply))});
    change("UPDATE answers SET reply = NULL WHERE rowid IN "
           "(SELECT rowid FROM answers INDEXED BY kept WHERE player = ? AND reply IS NOT NULL ORDER BY rowid DESC LIMIT -1 OFFSET 32)",
           {toText(player)});
}

void Store::forgetAnswer(int player, std::string_view transaction) {
    change("DELETE FROM answers WHERE player = ? AND key = ?", {toText(player), sha1(transaction)});
}

std::vector<std::string> Store::run(const char* statement, Values values) {
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(base_.get(), statement, -1, &prepared, nullptr) != SQLITE_OK) fail();
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(prepared, sqlite3_finalize);
    int place = 0;
    for (std::string_view value : values) sqlite3_bind_text(prepared, ++place, value.data(), int(value.size()), SQLITE_STATIC);
    std::vector<std::string> found;
    for (int result; (result = sqlite3_step(prepared)) != SQLITE_DONE;) {
        if (result != SQLITE_ROW) fail();
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, 0));
        found.emplace_back(text ? text : "", sqlite3_column_bytes(prepared, 0));
    }
    return found;
}

void Store::change(const char* statement, Values values) {
    if (sqlite3_get_autocommit(base_.get())) run("BEGIN EXCLUSIVE");
    run(statement, values);
}

std::string Store::decipher(const std::string& stored, std::string_view what) const {
    std::string text = cipher_.DecryptRJ256(stored).value_or("");
    text.erase(text.find_last_not_of('\0') + 1);
    if (text.size() < checkLength || !text.starts_with(md5(std::string_view(text).substr(checkLength))))
        throw StoreError(format("in the players' store {0}, {1} is damaged or was written with another cipher key", file_, what));
    return text.erase(0, checkLength);
}

void Store::fail() {
    const int code = sqlite3_errcode(base_.get());
    if (code == SQLITE_BUSY) throw StoreError("the game is already running with this data folder: " + file_ + " is in use");
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB)
        throw StoreError("the players' store " + file_ + " is damaged; it is left as it is");
    throw StoreError("the players' store " + file_ + " can't be used: " + sqlite3_errmsg(base_.get()));
}
