/*
 * Holds texts, settings and share texts in three dictionaries. The first two begin with built-in
 * entries, and the rows of the local tables are written over them, so a row wins over a built-in
 * entry of the same key. `init` builds a dictionary anew, and `find` goes back to the local data
 * when a key is absent. The two text lookups return `none` if that fails too.
 */
#include "core/ZT_CommonText.h"

#include "core/BuiltInTexts.h"
#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/app/Settings.h"

namespace {
using Texts = Dict<Text, Text>;

// What can be shown before any row of M_TEXT is there. An entry takes effect as long as no row has
// the same TEXT_ID.
Texts builtInTexts() {
    using namespace ZT_CommonText;
    return {
        {"OK", OkText},
        {"OkButtonText", OkButtonText},
        {"Cancel", CancelText},
        {"Yes", YesText},
        {"No", ZT_CommonText::NoText},
        {"Close", CloseText},
        {"Btn_Ok", Btn_Ok},
        {"Btn_Yes", Btn_Yes},
        {"Btn_No", Btn_No},
        {"Btn_Title", Btn_Title},
        {"Btn_Reconnect", Btn_Reconnect},
        {"Btn_RemoveData", Btn_RemoveData},
        {"Dialog_Title_Error", Dialog_Title_Error},
        {"Dialog_Title_Maintenance", Dialog_Title_Maintenance},
        {"Dialog_Mess_CriticalError", Dialog_Mess_CriticalError},
        {"Dialog_Mess_NormalError", Dialog_Mess_NormalError},
        {"Dialog_Mess_DownloadError", Dialog_Mess_DownloadError},
        {"Dialog_Mess_ClientError", Dialog_Mess_ClientError},
        {"Dialog_Mess_Maintenance", Dialog_Mess_Maintenance},
        {"Dialog_Mess_Goto_Title", Dialog_Mess_Goto_Title},
        {"Dialog_Title_Goto_Title", Dialog_Title_Goto_Title},
        {"Dialog_Mess_Date_Update", Dialog_Mess_Date_Update},
        {"Dialog_Mess_RemoveData", Dialog_Mess_RemoveData},
        {"GameCenter_DialogTitleMultipleLoginError", "ログインエラー"},
        {"GameCenter_DialogDescriptionMultipleLoginError", "ほかの端末でログインされました。\nタイトルに戻ります。"},
        {"GameCenter_DialogTitleConfigureError", "連携エラー"},
        {"GameCenter_DialogDescriptionConfigureError", "このアカウントは、すでにほかの\nプレイヤーデータと連携しています。"},
        {"InquiryButtonText", "お問い合わせ"},
        {"TransferButtonText", "引き継ぎ"},
        {"Message_ConnectConditionAnnounce", ConnectConditionAnnounceMessage},
        {"Message_ConnectConditionWarning", ConnectConditionWarningMessage},
        {"Message_DataUpdate", DataUpdateMessage},
        {"Message_DownloadUpdateData", DownloadUpdateDataMessage},
        {"Message_WWWDownloadError", WWWDownloadErrorMessage},
        {"Message_CheckList", CheckListMessage},
        {"Message_DownloadList", DownloadListMessage},
        {"Message_InsertDataToSQLite", InsertDataToSQLiteMessage},
        {"Message_Progress", ProgressMessage},
        {"Message_DownloadProgress", DownloadProgressMessage},
        {"Message_EndOfDownload", EndOfDownloadMessage},
        {"AppVersionUpRequest_Dialog_Title", AppVersionUpRequest_Dialog_Title},
        {"AppVersionUpRequest_Dialog_Message", AppVersionUpRequest_Dialog_Message},
        {"Message_TransferConfirm", Message_TransferConfirm},
        {"Message_TransferExitConfirm", Message_TransferExitConfirm},
        {"Maintenance_End_DialogMessage", Maintenance_End_DialogMessage},
        {"NormalQuest", NormalQuest},
        {"EventQuest", EventQuest},
        {"ResumePvp", ResumePvp},
        {"Message_ResumePvp", Message_ResumePvp},
        {"Message_TransferPublish3", Message_TransferPublish3},
        {"Password", Password},
        {"TransferCode", TransferCode},
        {"Message_TransferAlert_TransferID", Message_TransferAlert_TransferID},
        {"TransferCodeLimit", TransferCodeLimit},
    };
}

// Numbers are kept as text like the rest, and the {0} in HelpURL is stored as it stands.
// `TWITTER_URL` is called once per building of the table, so a later change of that setting shows
// only after `init`.
Texts builtInSettings() {
    using namespace ZT_CommonSetting;
    return {
        {"IS_TIMEOUT", "1"},
        {"AppStoreRedirectURL", AppStoreRedirectURL},
        {"PolicyURL", PolicyURL},
        {"HelpURL", "{0}help/index.php"},
        {"STM_HEAL_MINUTE", STM_HEAL_MINUTE},
        {"BATTLE_MAX_DAMAGE", "10000000"},
        {"QUEST_MAX_SCORE", "999999999"},
        {"TWITTER_URL", TWITTER_URL()},
        {"PvpHowtoURL", PvpHowtoURL},
    };
}

// Built at the first access, so a lookup before `init` finds the built-in entries.
Texts& texts() {
    static Texts texts = builtInTexts();
    return texts;
}
Texts& settings() {
    static Texts settings = builtInSettings();
    return settings;
}
// Begins empty, as share texts have no built-in entries.
Texts& shareTexts() {
    static Texts texts;
    return texts;
}
}  // namespace

namespace ZT_CommonText {
void init() {
    // Starting from the built-in entries also drops the rows of an earlier load. The new rows must
    // come after, or they would be lost.
    texts() = builtInTexts();
    setTextDic(ZT_LocalData::loadData<M_TEXT>());
}

void setTextDic(const Ref<ListOf<M_TEXT>>& rows) {
    // Of rows with the same id the last one stays.
    for (auto& row : rows) texts().set(row->TEXT_ID, row->MESSAGE);
}

// Fills {0}, {1} and so on in rising order: "{0}/{1}" with 3 and 10 gives "3/10". Placeholders
// beyond the arguments stay. Each round searches the whole message, so a "{1}" that came in with
// the first argument is replaced by the second.
Text replaceArgs(Text message, std::span<const Text> args) {
    for (size_t i = 0; i < args.size() && !message.empty(); ++i)
        message = replaceAll(message, "{" + toText(int(i)) + "}", args[i]);
    return message;
}

void getMasterTextData(std::string_view textID) { setTextDic(ZT_LocalData::loadData<M_TEXT>({{"TEXT_ID", Text(textID)}})); }

Text find(std::string_view textID) {
    // Only the one row is loaded, and a miss is not remembered: an unknown id is looked up in the
    // local data at each call.
    if (!texts().has(textID)) getMasterTextData(textID);
    return texts().get(textID, none);
}
}  // namespace ZT_CommonText

namespace ZT_CommonSetting {
Text TWITTER_URL() { return Settings::text("share-account"); }

void init() {
    settings() = builtInSettings();
    getMasterSettingData();
}

void setSettingDic(const Ref<ListOf<M_SETTING>>& rows) {
    for (auto& row : rows) settings().set(row->SETTING_KEY, row->SETTING_VALUE);
}

void getMasterSettingData() { setSettingDic(ZT_LocalData::loadData<M_SETTING>()); }

Text find(std::string_view settingKey) {
    // Unlike with texts, a miss loads the whole table again, which also renews the values of other
    // keys. The lookup after it names no substitute for a key that is still absent.
    if (!settings().has(settingKey)) getMasterSettingData();
    return settings().get(settingKey);
}
}  // namespace ZT_CommonSetting

namespace ZT_CommonShareText {
void init() {
    shareTexts().clear();
    setShareTextDic(ZT_LocalData::loadData<M_TWITTER>());
}

void setShareTextDic(const Ref<ListOf<M_TWITTER>>& rows) {
    for (auto& row : rows) shareTexts().set(row->ID, row->COMMENT);
}

void getMasterShareTextData(std::string_view ID) { setShareTextDic(ZT_LocalData::loadData<M_TWITTER>({{"ID", Text(ID)}})); }

Text find(std::string_view ID) {
    // As with texts, a miss fetches one row by its ID and adds it to those already held.
    if (!shareTexts().has(ID)) getMasterShareTextData(ID);
    return shareTexts().get(ID, none);
}
}  // namespace ZT_CommonShareText
