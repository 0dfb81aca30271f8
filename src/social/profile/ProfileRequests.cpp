/*
 * Builds the requests of the profile pages and stores their replies in the local tables, the
 * player's status and ZT_GameMaster, where the pages pick them up in their callbacks.
 */
#include "social/profile/ProfileRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_User.h"
#include "engine/base/Format.h"

GetUserClassListAPI::GetUserClassListAPI(OnSuccess onSuccess) : ZT_ApiBase("/class", "GetUserClassListAPI", std::move(onSuccess)) {}

void GetUserClassListAPI::onReply(const JsonValue& reply) {
    // The reply numbers its tables by letter: A, B and C are the first, second and third part of a
    // title, and D holds the event titles.
    storeTable(reply, "CLASS_SUB", "CLASS_A");
    storeTable(reply, "CLASS_CON", "CLASS_B");
    storeTable(reply, "CLASS_MAIN", "CLASS_C");
    storeTable(reply, "CLASS_EVENT", "CLASS_D");

    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    auto take = [&reply](std::string_view key, Text& id) {
        // A key that the reply lacks leaves the stored id alone. The number written out as text
        // serves as the fallback, so 12 becomes "12".
        if (!reply[key].isNone()) id = reply[key].text(toText(intOf(reply[key], 0)));
    };
    take("SET_CLASS_ID_A", master.SetEventClassIdA);
    take("SET_CLASS_ID_B", master.SetEventClassIdB);
    take("SET_CLASS_ID_C", master.SetEventClassIdC);
    master.SetEventClassId = intOf(reply["SET_EVENT_CLASS_ID"], master.SetEventClassId);
}

SetUserClassAPI::SetUserClassAPI(int nClassType, const Text& sSetClassId, OnSuccess onSuccess)
    : ZT_ApiBase("/class", "SetUserClassAPI", std::move(onSuccess)) {
    addParam("CLASS_TYPE", nClassType);
    addParam("SET_CLASS_ID", sSetClassId);
    putTransactionLast();
}

void SetUserClassAPI::onReply(const JsonValue& reply) { ZT_User::SetU_Status(reply); }

EditProfileAPI::EditProfileAPI(const Text& sComment, OnSuccess onSuccess) : ZT_ApiBase("/profile", "EditProfileAPI", std::move(onSuccess)) {
    addParam("COMMENT", sComment);
}

void EditProfileAPI::onReply(const JsonValue& reply) {
    ZT_User::SetU_Status(reply);
    // ProfileEdit::resultEditProfile uses this number as the index of its message.
    ZT_GameMaster::getInstance().nProfileStatus = requiredInt(reply, "STATUS");
}
