#pragma once
#include "engine/base/Json.h"
#include "server/Player.h"

/// Result codes, as the client knows them.
enum class Code {
    success = 200, logic = 300, parameter = 400, authentication = 401, server = 500, otherSession = 700, outOfStep = 801,
    maintenance = 900,
};

/// Ends a request from anywhere in it. All that it has changed is undone.
struct Refusal {
    Code code;
};
inline void require(bool holds, Code otherwise = Code::parameter) {
    if (!holds) throw Refusal{otherwise};
}

/// What the client gets back: values and tables by name, or a refusal. A name that is set again has the later value.
class Reply {
public:
    template <class V>
    Reply& set(std::string_view name, const V& value) {
        if constexpr (std::is_base_of_v<DB_TableBase, V>)
            return setJson(name, value.toJson());
        else
            return setJson(name, JsonWriter().value(value).text());
    }
    Reply& set(const DB_TableBase& record) { return set(tableName(record.type()), record); }
    template <class T>
    Reply& set(const ListOf<T>& rows) { return setRows(tableName(recordClass<T>()), rows); }
    /// Tables are sent as objects of rows.
    template <class List>
    Reply& setRows(std::string_view name, const List& rows) { return setTable(name, Rows(rows.begin(), rows.end())); }
    /// A table whose rows hold nothing but "ID".
    Reply& setIds(std::string_view name, const std::vector<int>& ids);
    Reply& setNumbers(std::string_view name, const std::vector<int>& numbers);  // as a plain list
    /// A further value beside the result's "CODE".
    Reply& setResult(std::string_view name, int value) { return result_.set(name, value), *this; }

    /// All that the request has changed is undone.
    void refuse(Code code, const Text& message = "") { code_ = int(code), message_ = message; }
    bool refused() const { return code_ != int(Code::success); }
    Text text(const Text& maintenanceWord = "") const;

private:
    Reply& setJson(std::string_view name, std::string json) { return values_.set(name, std::move(json)), *this; }
    Reply& setTable(std::string_view name, const Rows& rows);

    Dict<Text, std::string> values_;
    Dict<Text, int> result_;
    int code_ = int(Code::success);
    Text message_;
};

/// A request under way.
struct Request {
    Game& game;
    Player& player;  // who asks; a nameless one where none is needed
    const JsonValue& parameters;
    Reply& reply;
    Text transaction;                   // what its answer is kept under
    std::unique_ptr<Player> unchanged;  // see `before`

    static constexpr size_t longestText = 4096;  // in bytes; no game sends a longer one
    Text text(std::string_view name) const;
    int whole(std::string_view name) const;  // also out of a text
    std::vector<int> wholes(std::string_view name) const;
    /// Records come as a list of texts, each holding a row's JSON.
    template <class T>
    ListOf<T> records(std::string_view name) const {
        ListOf<T> list;
        for (auto& row : records(recordClass<T>(), name)) list.add("", row);
        return list;
    }

    /// For a "no" that the client reads from a reply of success: undoes all, and answers with this value and the status.
    ///
    ///     if (!Goods::pay(player, price)) return request.decline("ERR_CODE", 104);
    void decline(std::string_view name, int code);

    void sendStatus() { reply.set(player.currentStatus()); }
    /// These tables of the player, whole.
    template <class... T>
    void send() { (reply.set(player.table<T>()), ...); }
    /// Of these tables only the rows that the request has added or changed.
    template <class... T>
    void sendChanged() { (reply.setRows(tableName(recordClass<T>()), changed<T>()), ...); }
    /// After `Goods::give` or `pay`: the status, and the changed rows of all tables that goods are kept in.
    void sendGains();

    template <class T>
    Rows changed() {
        const ListOf<T> now = player.table<T>(), then = before().table<T>();
        return without({now.begin(), now.end()}, {then.begin(), then.end()});
    }
    /// The player as he was when the request came.
    Player& before();

private:
    Rows records(const RecordClass& type, std::string_view name) const;
    static Rows without(const Rows& rows, const Rows& known);
};

/// The requests of a subject. Adding one takes its function and a line here:
///
///     const Routes userRoutes{{"user/GetUserInfoAPI", getUserInfo}};
class Routes {
public:
    enum Kind {
        asks,           // may be done any number of times
        changes,        // is done only once: asked again, it gets the same reply
        asksAnyone,     // the same two for those who have no account yet, or not on this device
        changesAnyone,
    };
    struct Route {
        std::string_view script;  // without any slash too many
        void (*run)(Request& request);
        Kind kind = asks;
    };

    Routes(std::initializer_list<Route> routes);
    static const Route* find(std::string_view script);
};
