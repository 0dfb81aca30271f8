/*
 * Turns a request's parameters into numbers, texts and records, collects the reply and writes it
 * as JSON, and keeps the table by which a script finds its route. Constructing a `Routes` enters
 * its routes into that one table. A `Request` can also compare the player with his stored state,
 * so that only what differs need be sent.
 */
#include "server/Request.h"

#include <unordered_set>

#include "data/Filler.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"

namespace {
// Built at its first use, so `Routes` objects that are constructed before `main`, in whatever
// order, find it ready.
Dict<Text, Routes::Route>& allRoutes() {
    static Dict<Text, Routes::Route> routes;
    return routes;
}

// Text that is no number counts as 0. Numbers are held to 32 bits: 3000000000 becomes 2147483647
// instead of wrapping round to a negative one.
int wholeOf(const JsonValue& value) {
    if (value.kind() == JsonValue::Kind::text) return readInt(value.view()).value_or(0);
    return int(std::clamp<int64_t>(value.whole(), INT32_MIN, INT32_MAX));
}

/// The same for two rows of a class only if all their columns are, and much cheaper than their JSON.
std::string contentOf(const DB_TableBase& row) {
    std::string bytes;
    for (const Column& column : row.type().columns)
        column.visit(row, [&bytes]<class V>(const V& value) {
            // The closing zero of a text is kept as a separator; without it the columns "ab", "c"
            // and "a", "bc" would give the same bytes.
            if constexpr (std::is_same_v<V, Text>)
                bytes.append(value.c_str(), value.size() + 1);
            else
                bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
        });
    return bytes;
}
}  // namespace

// Clients get a table as an object keyed by position, not as a list: two rows become
// {"0":{...},"1":{...}}.
Reply& Reply::setTable(std::string_view name, const Rows& rows) {
    JsonWriter json;
    json.object();
    for (size_t i = 0; i < rows.size(); ++i) json.key(std::to_string(i)).raw(rows[i]->toJson());
    return setJson(name, json.end().text());
}

Reply& Reply::setIds(std::string_view name, const std::vector<int>& ids) {
    JsonWriter json;
    json.object();
    for (size_t i = 0; i < ids.size(); ++i) json.key(std::to_string(i)).object().key("ID").value(ids[i]).end();
    return setJson(name, json.end().text());
}

Reply& Reply::setNumbers(std::string_view name, const std::vector<int>& numbers) {
    JsonWriter json;
    json.list();
    for (int number : numbers) json.value(number);
    return setJson(name, json.end().text());
}

Text Reply::text(const Text& maintenanceWord) const {
    JsonWriter reply;
    reply.object().key("RESULT").object().key("CODE").value(code_).key("MESSAGE").value(message_);
    reply.key("APPVERSION").value("").key("MAINTENANCE_WORD").value(maintenanceWord);
    for (auto& [name, value] : result_) reply.key(name).value(value);
    reply.end();
    // A refused reply still has its whole RESULT, but none of the tables set before the refusal.
    if (!refused())
        for (auto& [name, json] : values_) reply.key(name).raw(json);
    return reply.end().text();
}

Text Request::text(std::string_view name) const {
    const Text text = parameters[name].text("");
    require(text.size() <= longestText);
    return text;
}

int Request::whole(std::string_view name) const { return wholeOf(parameters[name]); }

std::vector<int> Request::wholes(std::string_view name) const {
    std::vector<int> numbers;
    for (const JsonValue& value : parameters[name]) numbers.push_back(wholeOf(value));
    return numbers;
}

Rows Request::records(const RecordClass& type, std::string_view name) const {
    Rows rows;
    // Each element is itself a JSON text and has to be parsed once more before it fills a record.
    for (const JsonValue& text : parameters[name]) fillRecord(*rows.emplace_back(type.create()), Json::parse(text.view()).root());
    return rows;
}

void Request::decline(std::string_view name, int code) {
    // The undoing comes first, so that the status sent below is the one without this request's
    // changes. The new reply drops whatever was set so far.
    game.undo();
    reply = Reply();
    reply.set(name, code);
    sendStatus();
}

void Request::sendGains() {
    sendStatus();
    sendChanged<L_CARD, L_BOOK, L_USER_AVATAR_ITEM, L_USER_AVATAR_BOOK, L_USER_AVATAR_MATERIAL, L_ITEM_LIST>();
}

Player& Request::before() {
    // Read from the store at the first call and kept for the later ones.
    if (!unchanged) unchanged = game.readPlayer(player.id());
    return *unchanged;
}

// Compares by content, not by identity or id, so a changed row counts as new. The order of the
// remaining rows is kept.
Rows Request::without(const Rows& rows, const Rows& known) {
    std::unordered_set<std::string> contents;
    for (auto& row : known) contents.insert(contentOf(*row));
    Rows others;
    for (auto& row : rows)
        if (!contents.contains(contentOf(*row))) others.push_back(row);
    return others;
}

Routes::Routes(std::initializer_list<Route> list) {
    for (const Route& route : list) {
        if (find(route.script)) logError("there are two requests " + Text(route.script));
        allRoutes().set(route.script, route);
    }
}

const Routes::Route* Routes::find(std::string_view script) { return allRoutes().find(script); }
