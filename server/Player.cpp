#include "server/Player.h"

#include "data/Filler.h"

void Player::write(JsonWriter& json) {
    json.object().key("status").raw(status.toJson()).key("quest").raw(quest.toJson());
    json.key("gameCenterId").value(gameCenterId);
    json.key("backgroundId").value(backgroundId).key("lastId").value(lastId);
    eachTable([&json]<class T>(ListOf<T>& rows) {
        json.key(recordClass<T>().name).list();
        for (auto& row : rows) json.raw(row->toJson());
        json.end();
    });
    json.end();
}

void Player::read(const JsonValue& json) {
    fillRecord(status, json["status"]);
    fillRecord(quest, json["quest"]);
    gameCenterId = json["gameCenterId"].text();
    backgroundId = int(json["backgroundId"].whole());
    lastId = int(json["lastId"].whole());
    eachTable([&json]<class T>(ListOf<T>& rows) {
        if (JsonValue stored = json[recordClass<T>().name]; stored.isList()) appendRows(rows, stored);
    });
}
