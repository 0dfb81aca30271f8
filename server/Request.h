#pragma once
#include "server/Player.h"

class Game;

/// Result codes, as the client knows them.
enum class Code { success = 200, parameter = 400, authentication = 401, server = 500, maintenance = 900 };

/// What the client gets back: values and tables by name, or a refusal.
class Reply {
public:
    Reply() { values_.object(); }

    template <class V>
    Reply& set(std::string_view name, const V& value) { return values_.key(name).value(value), *this; }
    Reply& set(const DB_TableBase& record) { return set(record.type().name, record); }  // under the name of its class
    Reply& set(std::string_view name, const DB_TableBase& record) { return values_.key(name).raw(record.toJson()), *this; }
    template <class T>
    Reply& set(const ListOf<T>& rows) { return setRows(recordClass<T>().name, rows); }
    /// Tables are sent as objects of rows.
    template <class Rows>
    Reply& setRows(std::string_view name, const Rows& rows) {
        values_.key(name).object();
        int number = 0;
        for (auto& row : rows) values_.key(std::to_string(number++)).raw(row->toJson());
        values_.end();
        return *this;
    }

    void refuse(Code code, const Text& message = "") { code_ = int(code), message_ = message; }
    bool refused() const { return code_ != int(Code::success); }
    Text text(const Text& maintenanceWord = "") const;

private:
    JsonWriter values_;
    int code_ = int(Code::success);
    Text message_;
};

/// A request under way.
struct Request {
    Game& game;
    Player& player;  // who asks; a nameless one where none is needed
    const JsonValue& parameters;
    Reply& reply;

    Text text(std::string_view name) const { return parameters[name].text(""); }
    int whole(std::string_view name) const;  // also out of a text
};

/// The requests of a subject. Adding one takes its function and a line here:
///
///     const Routes routes{{"user/GetUserInfoAPI", getUserInfo}};
class Routes {
public:
    enum Kind {
        asks,          // changes nothing
        changes,       // is done only once: asked again, it gets the same reply
        asksAnyone,    // the same two for those who have no account yet, or not on this device
        changesAnyone,
    };
    struct Route {
        std::string_view script;
        void (*run)(Request& request);
        Kind kind = asks;
    };

    Routes(std::initializer_list<Route> routes);
    static const Route* find(std::string_view script);
};
