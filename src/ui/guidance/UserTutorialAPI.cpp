/*
 * Merges the steps of guidance that the server reports into those on the device and saves the
 * result, and sends a list of them the other way.
 */
#include "ui/guidance/UserTutorialAPI.h"

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"

void GetUserTutorialAPI::onReply(const JsonValue& reply) {
    const auto seen = ZT_Master::convartClassDic_fromDics<U_TUTORIAL>(reply["U_TUTORIAL"], "TUTORIAL_ID");
    if (seen) ZT_LocalData::saveData(ZT_GameData::getInstance().mergeParamDic(seen));
}

SetUserTutorialAPI::SetUserTutorialAPI(const char* name, const Ref<ListOf<U_TUTORIAL>>& listTutorial, OnSuccess onSuccess)
    : ZT_ApiBase("/tutorial", name, std::move(onSuccess)) {
    addParam("U_TUTORIAL", *listTutorial);
}
