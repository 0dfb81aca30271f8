#include "core/ZT_CommonText.h"

#include "data/ZT_LocalData.h"
#include "data/records/System.h"
#include "engine/app/Settings.h"

namespace {
using Texts = Dict<Text, Text>;

Texts builtInTexts() {
    return {
        {"OK", "OK"},
        {"OkButtonText", "ＯＫ"},
        {"Cancel", "キャンセル"},
        {"Yes", "はい"},
        {"No", "いいえ"},
        {"Close", "閉じる"},
        {"Btn_Ok", "ＯＫ"},
        {"Btn_Yes", "はい"},
        {"Btn_No", "いいえ"},
        {"Btn_Title", "タイトル"},
        {"Btn_Reconnect", "再接続"},
        {"Btn_RemoveData", "データ削除"},
        {"Dialog_Title_Error", "Error!!"},
        {"Dialog_Title_Maintenance", "メンテナンス"},
        {"Dialog_Mess_CriticalError", "通信エラーです。\n\nユーザーサポートより\n下記エラーコードを添えて\nお問い合わせしてください。\n"},
        {"Dialog_Mess_NormalError", "通信エラーです。\n"},
        {"Dialog_Mess_DownloadError", "ダウンロードエラーです。\n"},
        {"Dialog_Mess_ClientError", "通信エラーです。\n\n端末の通信状況を確認して下さい。\n"},
        {"Dialog_Mess_Maintenance", "申し訳ありません。\n只今メンテナンス中です。"},
        {"Dialog_Mess_Goto_Title", "データの更新のため\nタイトルに戻ります"},
        {"Dialog_Title_Goto_Title", "データ更新"},
        {"Dialog_Mess_Date_Update", "日付が変更されたため\nタイトルに戻ります"},
        {"GameCenter_DialogTitleMultipleLoginError", "ログインエラー"},
        {"GameCenter_DialogDescriptionMultipleLoginError", "ほかの端末でログインされました。\nタイトルに戻ります。"},
        {"GameCenter_DialogTitleConfigureError", "連携エラー"},
        {"GameCenter_DialogDescriptionConfigureError", "このアカウントは、すでにほかの\nプレイヤーデータと連携しています。"},
        {"InquiryButtonText", "お問い合わせ"},
        {"TransferButtonText", "引き継ぎ"},
        {"Message_ConnectConditionAnnounce", "※通信状況の良いところでプレイしてください。※"},
        {"Message_ConnectConditionWarning", "※3G回線では、しばらく時間が掛かることがあります。通信状況の良いところでプレイしてください。データが破損する可能性がございます。※"},
        {"Message_DataUpdate", "データ更新中"},
        {"Message_DownloadUpdateData", "更新データのダウンロード中"},
        {"Message_WWWDownloadError", "WWWダウンロードにエラーがありました:{0}"},
        {"Message_CheckList", "リストチェック中...{0}"},
        {"Message_DownloadList", "リストをダウンロード中！"},
        {"Message_InsertDataToSQLite", "SQLiteにデータを挿入中！"},
        {"Message_Progress", "進捗 {0}％ (現状)"},
        {"Message_DownloadProgress", "DL中！ {0}/{1} {2}%"},
        {"Message_EndOfDownload", "終了"},
        {"AppVersionUpRequest_Dialog_Title", "アプリのバージョンを更新してください"},
        {"AppVersionUpRequest_Dialog_Message", "アプリのストアへ遷移します。"},
        {"Message_TransferConfirm", "引継ぎコード または パスワードが間違っているか、有効期限が切れています。"},
        {"Message_TransferExitConfirm", "引継ぎを開始しました。\nアプリを終了します。\nアプリを起動し直すと引継ぎ完了となります。"},
        {"Maintenance_End_DialogMessage", "メンテナンスが終了しました。\nご迷惑をおかけしました。"},
        {"NormalQuest", "ノーマル"},
        {"EventQuest", "イベント"},
        {"ResumePvp", "PvP中断中"},
        {"Message_ResumePvp", "結果を見ていないＰｖＰが\nあります。結果を確認しますか？\n\n\n※結果を確認しない場合には実際のバトル結果にかかわらず「負け」となります。"},
        {"Message_TransferPublish3", "データ引継ぎ画面にて、下記IDと\nパスワードを有効期限内に入力することで\nデータを引き継ぐことができます。"},
        {"Password", "パスワード"},
        {"TransferCode", "引継ぎID"},
        {"Message_TransferAlert_TransferID", "「,」は入れずに入力してください。"},
        {"TransferCodeLimit", "コード有効期限"},
    };
}

Texts builtInSettings() {
    return {
        {"IS_TIMEOUT", "1"},
        {"AppStoreRedirectURL", "{0}update/?platform={1}"},
        {"PolicyURL", "{0}policy/index.php"},
        {"HelpURL", "{0}help/index.php"},
        {"STM_HEAL_MINUTE", "1"},
        {"BATTLE_MAX_DAMAGE", "10000000"},
        {"QUEST_MAX_SCORE", "999999999"},
        {"TWITTER_URL", Settings::text("share-account")},
        {"PvpHowtoURL", "{0}notice/?pn=pvp_howto"},
    };
}

Texts& texts() {
    static Texts texts = builtInTexts();
    return texts;
}
Texts& settings() {
    static Texts settings = builtInSettings();
    return settings;
}
Texts& shareTexts() {
    static Texts texts;
    return texts;
}
}  // namespace

namespace ZT_CommonText {
void init() {
    texts() = builtInTexts();
    setTextDic(ZT_LocalData::loadData<M_TEXT>());
}

void setTextDic(const Ref<ListOf<M_TEXT>>& rows) {
    for (auto& row : rows) texts().set(row->TEXT_ID, row->MESSAGE);
}

Text replaceArgs(Text message, std::span<const Text> args) {
    for (size_t i = 0; i < args.size() && !message.empty(); ++i)
        message = replaceAll(message, "{" + toText(int(i)) + "}", args[i]);
    return message;
}

void getMasterTextData(std::string_view textID) { setTextDic(ZT_LocalData::loadData<M_TEXT>({{"TEXT_ID", Text(textID)}})); }

Text find(std::string_view textID) {
    if (!texts().has(textID)) getMasterTextData(textID);
    return texts().get(textID, none);
}
}  // namespace ZT_CommonText

namespace ZT_CommonSetting {
void init() {
    settings() = builtInSettings();
    getMasterSettingData();
}

void setSettingDic(const Ref<ListOf<M_SETTING>>& rows) {
    for (auto& row : rows) settings().set(row->SETTING_KEY, row->SETTING_VALUE);
}

void getMasterSettingData() { setSettingDic(ZT_LocalData::loadData<M_SETTING>()); }

Text find(std::string_view settingKey) {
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
    if (!shareTexts().has(ID)) getMasterShareTextData(ID);
    return shareTexts().get(ID, none);
}
}  // namespace ZT_CommonShareText
