/*
 * Implements the requests of a start: asking for the server addresses, registering the start, and
 * creating a player. The constructors fill in the parameters, and onReply() spreads the reply over
 * ZT_Config, ZT_GameMaster, the preferences and the game's tables. Replies with addresses or a new
 * player are checked for their required parts before anything is stored, and a gap throws a
 * ConversionError. The reply to a registered start may have gaps, and what it leaves out keeps its
 * old value.
 */
#include "title/StartRequests.h"

#include "core/ZT_Config.h"
#include "core/ZT_Def.h"
#include "core/ZT_GameMaster.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "engine/app/Settings.h"
#include "engine/assets/Scene.h"
#include "net/LocalServer.h"
#include "net/ZT_ApiMng.h"

namespace {
// Asks only for presence: a table that is there but empty passes.
JsonValue required(const JsonValue& reply, std::string_view name) {
    const JsonValue value = reply[name];
    if (value.isNone()) throw ConversionError("a reply without " + Text(name));
    return value;
}

Text requiredText(const JsonValue& reply, std::string_view name) {
    // Stricter than required(): an empty text counts as missing too.
    const Text text = reply[name].text();
    if (text.empty()) throw ConversionError("a reply without " + Text(name));
    return text;
}

/// What a reply leaves out stays.
void take(const JsonValue& reply, const char* name, int& field) { field = intOf(reply[name], field); }

/// What a new player begins with, beside his status and `U_QUEST`.
constexpr auto startTables = {
    "U_QUEST_DETAIL", "L_USER_AVATAR", "L_USER_AVATAR_BOOK", "L_USER_AVATAR_ITEM", "L_BOOK", "L_CARD", "U_DECK", "U_DECK_STATUS",
};
}  // namespace

GetDomainServerAPI::GetDomainServerAPI(const Text& appVersion, OnSuccess onSuccess)
    : ZT_ApiBase("", "GetDomainServerAPI", std::move(onSuccess)) {
    // The addresses are asked for before Title has loaded the status of a player.
    sendAnonymously();
    addParam("APP_VERSION", appVersion);
    const Text& server = Settings::text("domain-server");
    setUrl((server.empty() ? Text(LocalServer::address() + "/") : server) + "/" + keyName() + ".php");
}

void GetDomainServerAPI::onReply(const JsonValue& reply) {
    ZT_Config& config = ZT_Config::getInstance();
    // All three are read before the first is set, so an incomplete reply cannot leave a mixture of
    // old and new addresses.
    const Text api = requiredText(reply, "API_URL"), assets = requiredText(reply, "ASSET_BUNDLE_URL"), web = requiredText(reply, "WEB_URL");
    config.setApiUrl(api);
    config.setAssetBundleUrl(assets);
    config.setWebUrl(web);
}

StartAppAPI::StartAppAPI(OnSuccess onSuccess) : ZT_ApiBase("", "StartAppAPI", std::move(onSuccess)) {
    // Title::setupStart() must have set sVersion by now.
    addParam("APP_VERSION", ZT_Config::getInstance().sVersion);
    addParam("PLATFORM_TYPE", ZT_Def::PLATFORM);
}

bool StartAppAPI::isAccepted(int code) const {
    // Accepting the code makes the callback run with success, so the callers, Title and
    // Maintenance, have to look at CODE themselves. Outside the scene "Title" maintenance is not
    // accepted.
    return ZT_ApiMng::isMaintenance(code) && Scene::active() == "Title";
}

void StartAppAPI::onReply(const JsonValue& reply) {
    ZT_GameMaster& master = ZT_GameMaster::getInstance();
    take(reply, "EXIST_NEW_VERSION", master.nAppExistNewVersion);
    take(reply, "IS_INIT_DATA", master.nAppIsInitData);
    // An empty session does not overwrite the stored one.
    if (const Text session = reply["SESSION_ID"].text(); !session.empty()) ZT_PlayerPrefs::setData("SESSION_ID", session);
    take(reply, "GAMECENTER_ENABLE", master.nGameCenterEnabled);
    take(reply, "GAMECENTER_FLAG", master.nGameCenterFlag);
    // Opening::play() shows this talk after the movie.
    take(reply, "TALK_ID", master.nOpeningTalkId);
    // Unlike the session, a version that is present but empty is taken over.
    if (const JsonValue version = reply["PREV_APP_VERSION"]; !version.isNone()) master.sPrevAppVersion = version.text();
    storeTable(reply, "M_TITLE_BACKGROUND");
    take(reply, "IS_DEBUG", master.nIsDebug);
}

CreateUserAPI::CreateUserAPI(const Text& appVersion, OnSuccess onSuccess) : ZT_ApiBase("/user", "CreateUserAPI", std::move(onSuccess)) {
    // There is no player yet in whose name it could be sent.
    sendAnonymously();
    addParam("APP_VERSION", appVersion);
    addParam("PLATFORM_TYPE", ZT_Def::PLATFORM);
}

void CreateUserAPI::onReply(const JsonValue& reply) {
    const JsonValue quest = required(reply, "U_QUEST");
    for (const char* table : startTables) required(reply, table);  // all or nothing: half a player could not go on
    // Title::onCreateUserAPI() reads this account through ZT_User::Status() when the reply is
    // done.
    ZT_User::setAccount(ZT_Master::convartClass_fromDic<U_STATUS>(reply["U_STATUS"]));
    ZT_GameData::getInstance().setParam<U_QUEST>(quest);
    // The quest is saved from the game data, so setParam() has to come first. This is why U_QUEST
    // is checked by itself and is not among the startTables.
    ZT_LocalData::saveData(ZT_GameData::getInstance().cU_Quest);
    for (const char* table : startTables) storeTable(reply, table);
}
