/*
 * Turns quest ids into the requests of a client and reads typed rows out of the replies. A quest
 * goes through prepare, start and clear: the reply to prepare is the layout, fullReport marks its
 * rows as taken or beaten, and clear sends them back. Ordinary and event quests share these
 * helpers, and isEvent picks the API and the names of the ids.
 */
#pragma once
#include "../GameServer.h"
#include "data/Filler.h"
#include "data/records/Battle.h"
#include "server/quest/Progress.h"

/// Plays quests against the server as a client would.
class Quests : public GameServer {
protected:
    // An event's quest travels in the stage field and its part in the quest field, while sub is
    // not sent: {108, 2, 1, 0, true} becomes event 108, quest 2, sub quest 1. The text has no
    // braces, so that more fields can follow.
    static Text idsOf(const QuestId& id) {
        return id.isEvent ? format(R"("EVENT_ID":{0},"EVENT_QUEST_ID":{1},"EVENT_QUEST_SUB_ID":{2})", id.area, id.stage, id.quest)
                          : format(R"("AREA_ID":{0},"STAGE_ID":{1},"QUEST_ID":{2},"QUEST_SUB_ID":{3})", id.area, id.stage, id.quest, id.sub);
    }
    // A reply without the table gives an empty list, so check before using front() where a refusal
    // is possible.
    template <class T>
    static ListOf<T> rowsOf(const JsonValue& reply) {
        ListOf<T> rows;
        if (const JsonValue table = reply[recordClass<T>().name]; !table.isNone()) appendRows(rows, table);
        return rows;
    }

    JsonValue prepare(const Device& device, const QuestId& id, int friendId = 0) {
        return ask(device, id.isEvent ? "quest/PrepareEventQuestAPI" : "quest/PrepareQuestAPI",
                   idsOf(id) + format(R"(,"DECK_ID":1,"FRIEND_ID":{0})", friendId));
    }
    JsonValue start(const Device& device, const QuestId& id) {
        return ask(device, id.isEvent ? "quest/StartEventQuestAPI" : "quest/StartQuestAPI", idsOf(id));
    }
    JsonValue clear(const Device& device, const QuestId& id, const Text& report, const Text& transaction = "") {
        return ask(device, id.isEvent ? "quest/ClearUserEventQuestAPI" : "quest/ClearUserQuestAPI", idsOf(id) + "," + report, transaction);
    }

    /// Of somebody who has taken and beaten all that was laid out.
    static Text fullReport(const JsonValue& laid) {
        // The goal comes first without a comma, because taken() puts one before each table.
        return R"("L_TEMP_GOAL":1)" + taken(laid, &L_TEMP_GP::IS_GET) + taken(laid, &L_TEMP_TREASURE::IS_GET) + taken(laid, &L_TEMP_NOTE::IS_GET) +
               taken(laid, &L_TEMP_EVENT_POINT::IS_GET) + taken(laid, &L_TEMP_UNLOCK_KEY::IS_GET) + taken(laid, &L_TEMP_ENEMY_DETAIL::IS_DEFEAT);
    }
    template <class T>
    static Text taken(const JsonValue& laid, int32_t T::*flag) {
        JsonWriter list;
        list.list();
        // Sets the flag on freshly read rows, so the caller's layout stays as it was.
        for (auto& row : rowsOf<T>(laid)) (*row).*flag = 1, list.value(row->toJson());
        return format(",\"{0}\":", recordClass<T>().name) + list.end().text();
    }
    JsonValue play(const Device& device, const QuestId& id) {
        const Text report = fullReport(prepare(device, id));
        start(device, id);
        return clear(device, id, report);
    }

    static inline const DateTime sunday{2024, 6, 2};  // all events are running
};
