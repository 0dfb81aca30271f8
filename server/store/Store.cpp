/*
 * Keeps enciphered texts and given answers in an SQLite file. On the way in, a text gets its sum
 * in front and is enciphered; on the way out it is deciphered and the sum compared, so damage
 * shows for each text by itself. The first change opens a transaction that stays open until
 * `commit` or `rollBack`. Opening goes in a fixed order: the file and its log are looked at before
 * SQLite touches them, and the pages are checked before the log may be written back.
 */
#include "server/store/Store.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace {
constexpr size_t checkLength = 32;  // of the sum before each text: SQLite notices broken pages, but not a changed letter
constexpr int lockPatience = 4000;  // milliseconds; the server of a game that has just ended may still be closing it

/// SQLite takes a file of one byte for an empty one.
bool holdsNothing(const Text& file) {
    std::error_code fault;
    // For a missing file `file_size` gives its largest value and sets the error, so the second
    // half is what makes such a file count as holding nothing.
    return std::filesystem::file_size(file.c_str(), fault) <= 1 || fault;
}

sqlite3* openBase(const Text& file) {
    // SQLite takes an empty file for a new one, and deletes the log beside it. Nor may a new store begin there: should the file come
    // back, the new log would ruin it.
    if (!file.empty() && holdsNothing(file) && !holdsNothing(file + "-wal")) {
        if (std::filesystem::exists(file.c_str()))
            throw StoreError("the players' store " + file + " is damaged: it holds nothing, but its log does; both are left as they are");
        throw StoreError("the players' store " + file + " is missing, but its log is there.\nPut the file back, or take " + file +
                         "-wal away as well to begin anew");
    }
    // Makes a new file readable by its owner alone before SQLite would make it with wider rights;
    // an existing one is not cut. It must be closed before SQLite opens it, since closing any
    // descriptor of a file drops the locks that the process has on it.
    if (!file.empty()) close(open(file.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, 0600));
    sqlite3* base = nullptr;
    sqlite3_open(file.empty() ? ":memory:" : file.c_str(), &base);
    return base;
}

/// Short, since there is one for every transaction that ever was.
Text keyOf(std::string_view transaction) { return sha1(transaction).substr(0, 16); }
}  // namespace

Store::Store(const Text& file) : file_(file), base_(openBase(file), sqlite3_close) {
    sqlite3_busy_timeout(base_.get(), lockPatience);
    sqlite3_db_config(base_.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);  // nor does a damaged file get the log written into it
    // Set before the log is first used, so SQLite needs no shared memory file beside the store.
    // The lock is then held until closing, which is why a second server finds the store busy.
    run("PRAGMA locking_mode = EXCLUSIVE");
    run("PRAGMA journal_mode = WAL");
    // With a write-ahead log, only this level syncs the log at every commit; a lower one could
    // lose the last commits in a power cut.
    run("PRAGMA synchronous = FULL");
    run("PRAGMA secure_delete = OFF");  // all is enciphered
    // A sound file gives the single row "ok"; otherwise the check stops at the first fault it
    // finds.
    if (run("PRAGMA quick_check(1)") != std::vector<std::string>{"ok"})
        throw StoreError("the players' store " + file_ + " is damaged; it is left as it is");
    // The pages are in order, so closing may bring the log into the file again.
    sqlite3_db_config(base_.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
    change("CREATE TABLE IF NOT EXISTS texts (owner, name, text, PRIMARY KEY (owner, name))", {});
    change("CREATE TABLE IF NOT EXISTS done (player INTEGER, key, PRIMARY KEY (player, key)) WITHOUT ROWID", {});
    // Unlike `done`, this table keeps its rowid, by which `keepAnswer` tells old replies from new
    // ones.
    change("CREATE TABLE IF NOT EXISTS replies (player INTEGER, key, reply, PRIMARY KEY (player, key))", {});
    commit();
}

std::string Store::read(std::string_view owner, std::string_view name) {
    const auto found = run("SELECT text FROM texts WHERE owner = ? AND name = ?", {owner, name});
    return found.empty() ? "" : decipher(found[0], format("{0} of {1}", name, owner));
}

std::vector<Text> Store::owners(std::string_view start, std::string_view name) {
    // In SQL, || binds tighter than <, so the upper end is the start with '~' behind it. '~' sorts
    // after ASCII letters and digits: "raid/" finds "raid/12", but not "guild/3".
    const auto found = run("SELECT owner FROM texts WHERE owner >= ?1 AND owner < ?1 || '~' AND name = ?2 ORDER BY owner", {start, name});
    return {found.begin(), found.end()};
}

void Store::setDamagedAside(std::string_view start) {
    // `run` collects all rows before it returns, so the table may be changed inside these loops.
    for (const std::string& owner : run("SELECT DISTINCT owner FROM texts WHERE owner >= ?1 AND owner < ?1 || '~'", {start}))
        for (const std::string& name : run("SELECT name FROM texts WHERE owner = ?", {owner})) try {
                read(owner, name);
            } catch (const DamagedText& damage) {
                // A single readable text anywhere in the store proves that the key is right and
                // the damage is local. If there is none, the error goes on and nothing is moved.
                const auto texts = run("SELECT text FROM texts");
                if (std::ranges::none_of(texts, [this](auto& text) { return reveal(text).has_value(); })) throw;  // the key is another one
                logError(damage.what());
                // The row of "raid/12" goes to "damaged/raid/12" and takes the place of an earlier
                // one there. Like every change, it still needs a `commit`.
                change("UPDATE OR REPLACE texts SET owner = 'damaged/' || owner WHERE owner = ? AND name = ?", {owner, name});
            }
}

void Store::write(std::string_view owner, std::string_view name, std::string_view text) {
    // No row and an empty text are the same to `read`, so an empty text is not kept.
    if (text.empty()) return change("DELETE FROM texts WHERE owner = ? AND name = ?", {owner, name});
    change("INSERT INTO texts VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET text = excluded.text",
           {owner, name, cipher_.EncryptRJ256(md5(text).append(text))});
}

void Store::commit() {
    // Autocommit is on while no transaction is open; there is nothing to commit then, and SQLite
    // would report an error.
    if (!sqlite3_get_autocommit(base_.get())) run("COMMIT");
}

// Goes past `run`, which would throw when no transaction is open; here that is ignored.
void Store::rollBack() { sqlite3_exec(base_.get(), "ROLLBACK", nullptr, nullptr, nullptr); }

std::optional<std::string> Store::answer(int player, std::string_view transaction) {
    // The player's number is bound as text too; the INTEGER column makes SQLite compare it as a
    // number.
    const Text who = toText(player), key = keyOf(transaction);
    if (run("SELECT key FROM done WHERE player = ? AND key = ?", {who, key}).empty()) return {};
    const auto found = run("SELECT reply FROM replies WHERE player = ? AND key = ?", {who, key});
    return found.empty() ? "" : decipher(found[0], "an answer");
}

void Store::keepAnswer(int player, std::string_view transaction, std::string_view reply) {
    const Text who = toText(player), key = keyOf(transaction);
    // A plain insert: a transaction that is already there breaks the primary key and throws, so
    // its old answer has to be forgotten first.
    change("INSERT INTO done VALUES (?, ?)", {who, key});
    change("INSERT INTO replies VALUES (?, ?, ?)", {who, key, cipher_.EncryptRJ256(md5(reply).append(reply))});
    // Skips the player's 32 newest replies and deletes the rest; with 33, the oldest goes. Its row
    // in `done` stays, which is how `answer` comes to give an empty text.
    change("DELETE FROM replies WHERE rowid IN (SELECT rowid FROM replies WHERE player = ? ORDER BY rowid DESC LIMIT -1 OFFSET 32)", {who});
}

void Store::forgetAnswer(int player, std::string_view transaction) {
    for (const char* statement : {"DELETE FROM done WHERE player = ? AND key = ?", "DELETE FROM replies WHERE player = ? AND key = ?"})
        change(statement, {toText(player), keyOf(transaction)});
}

std::vector<std::string> Store::run(const char* statement, Values values) {
    sqlite3_stmt* prepared = nullptr;
    if (sqlite3_prepare_v2(base_.get(), statement, -1, &prepared, nullptr) != SQLITE_OK) fail();
    // Finalizes the statement also when `fail` throws further down.
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(prepared, sqlite3_finalize);
    int place = 0;
    // SQLite does not copy the values, so they have to live until the last step; the caller's
    // arguments do.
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

std::optional<std::string> Store::reveal(const std::string& stored) const {
    std::string text = cipher_.DecryptRJ256(stored).value_or("");
    // Zero bytes at the end are taken for padding. A text must therefore not end in one itself, or
    // its sum would no longer match.
    text.erase(text.find_last_not_of('\0') + 1);
    // The length comes first, because `substr` throws if it starts beyond the end. A text of 10
    // characters is 42 long here, and the sum is made over the last 10.
    if (text.size() < checkLength || !text.starts_with(md5(std::string_view(text).substr(checkLength)))) return {};
    return text.erase(0, checkLength);
}

std::string Store::decipher(const std::string& stored, std::string_view what) const {
    if (auto text = reveal(stored)) return *std::move(text);
    throw DamagedText(format("in the players' store {0}, {1} is damaged or was written with another cipher key", file_, what));
}

void Store::fail() {
    const int code = sqlite3_errcode(base_.get());
    // Comes up once another holder of the lock has outlasted `lockPatience`.
    if (code == SQLITE_BUSY) throw StoreError("the game is already running with this data folder: " + file_ + " is in use");
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB)
        throw StoreError("the players' store " + file_ + " is damaged; it is left as it is");
    throw StoreError("the players' store " + file_ + " can't be used: " + sqlite3_errmsg(base_.get()));
}
