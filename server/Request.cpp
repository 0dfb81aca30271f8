#include "server/Request.h"

#include "engine/base/Format.h"

namespace {
Dict<Text, Routes::Route>& routes() {
    static Dict<Text, Routes::Route> routes;
    return routes;
}
}  // namespace

Text Reply::text(const Text& maintenanceWord) const {
    JsonWriter reply;
    reply.object().key("RESULT").object().key("CODE").value(code_).key("MESSAGE").value(message_);
    reply.key("APPVERSION").value("").key("MAINTENANCE_WORD").value(maintenanceWord).end();
    const std::string values = JsonWriter(values_).end().text();
    const bool more = !refused() && values.size() > 2;
    return reply.text() + (more ? "," + values.substr(1) : "}");
}

int Request::whole(std::string_view name) const {
    const JsonValue value = parameters[name];
    return value.kind() == JsonValue::Kind::text ? readInt(value.view()).value_or(0) : int(value.whole());
}

Routes::Routes(std::initializer_list<Route> list) {
    for (const Route& route : list) routes().set(route.script, route);
}

const Routes::Route* Routes::find(std::string_view script) { return routes().find(script); }
