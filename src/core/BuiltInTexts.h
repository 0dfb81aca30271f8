/*
 * Built-in Japanese texts and a few settings, as character constants that any source file can
 * include without a second definition. Numbered braces are places for `format` to fill, so a
 * changed text must keep its numbers.
 */
#pragma once
#include "engine/base/Text.h"

// What texts and settings are until the server has told otherwise. Screens ask by `Get`, which knows the newer ones.

namespace ZT_CommonText {
inline constexpr char OkText[] = "OK";
// Full-width letters, unlike `OkText`; the two don't compare equal.
inline constexpr char OkButtonText[] = "ＯＫ";
inline constexpr char CancelText[] = "キャンセル";
inline constexpr char YesText[] = "はい";
inline constexpr char NoText[] = "いいえ";
inline constexpr char CloseText[] = "閉じる";
inline constexpr char Btn_Ok[] = "ＯＫ";
inline constexpr char Btn_Yes[] = "はい";
inline constexpr char Btn_No[] = "いいえ";
inline constexpr char Btn_Title[] = "タイトル";
inline constexpr char Btn_Reconnect[] = "再接続";
inline constexpr char Btn_RemoveData[] = "データ削除";
inline constexpr char Dialog_Title_Error[] = "Error!!";
inline constexpr char Dialog_Title_Maintenance[] = "メンテナンス";
// Asks the user to quote the error code below, so the code has to follow the final line break.
inline constexpr char Dialog_Mess_CriticalError[] = "通信エラーです。\n\nユーザーサポートより\n下記エラーコードを添えて\nお問い合わせしてください。\n";
inline constexpr char Dialog_Mess_NormalError[] = "通信エラーです。\n";
inline constexpr char Dialog_Mess_DownloadError[] = "ダウンロードエラーです。\n";
inline constexpr char Dialog_Mess_ClientError[] = "通信エラーです。\n\n端末の通信状況を確認して下さい。\n";
inline constexpr char Dialog_Mess_Maintenance[] = "申し訳ありません。\n只今メンテナンス中です。";
inline constexpr char Dialog_Mess_Goto_Title[] = "データの更新のため\nタイトルに戻ります";
inline constexpr char Dialog_Title_Goto_Title[] = "データ更新";
inline constexpr char Dialog_Mess_Date_Update[] = "日付が変更されたため\nタイトルに戻ります";
// Warns that cards, items and progress are lost for good, so it belongs before the deletion.
inline constexpr char Dialog_Mess_RemoveData[] = "このデータのカードやアイテム、\n進行状況はすべて失われ、\n元に戻すことはできません。\n\nデータを削除して、\n最初から始めますか？";
inline constexpr char ConnectConditionAnnounceMessage[] = "※通信状況の良いところでプレイしてください。※";
inline constexpr char ConnectConditionWarningMessage[] = "※3G回線では、しばらく時間が掛かることがあります。通信状況の良いところでプレイしてください。データが破損する可能性がございます。※";
inline constexpr char DataUpdateMessage[] = "データ更新中";
inline constexpr char DownloadUpdateDataMessage[] = "更新データのダウンロード中";
inline constexpr char WWWDownloadErrorMessage[] = "WWWダウンロードにエラーがありました:{0}";
inline constexpr char CheckListMessage[] = "リストチェック中...{0}";
inline constexpr char DownloadListMessage[] = "リストをダウンロード中！";
inline constexpr char InsertDataToSQLiteMessage[] = "SQLiteにデータを挿入中！";
inline constexpr char ProgressMessage[] = "進捗 {0}％ (現状)";
// With 3, 12 and 25 it reads "DL中！ 3/12 25%".
inline constexpr char DownloadProgressMessage[] = "DL中！ {0}/{1} {2}%";
inline constexpr char EndOfDownloadMessage[] = "終了";
inline constexpr char AppVersionUpRequest_Dialog_Title[] = "アプリのバージョンを更新してください";
inline constexpr char AppVersionUpRequest_Dialog_Message[] = "アプリのストアへ遷移します。";
// Says that the code or password is wrong or has expired.
inline constexpr char Message_TransferConfirm[] = "引継ぎコード または パスワードが間違っているか、有効期限が切れています。";
// Announces that the app will close and that the transfer is complete only after a restart.
inline constexpr char Message_TransferExitConfirm[] = "引継ぎを開始しました。\nアプリを終了します。\nアプリを起動し直すと引継ぎ完了となります。";
inline constexpr char Maintenance_End_DialogMessage[] = "メンテナンスが終了しました。\nご迷惑をおかけしました。";
inline constexpr char NormalQuest[] = "ノーマル";
inline constexpr char EventQuest[] = "イベント";
inline constexpr char ResumePvp[] = "PvP中断中";
// Tells the player that declining to see the result counts as a loss, whatever the battle's real
// outcome.
inline constexpr char Message_ResumePvp[] = "結果を見ていないＰｖＰが\nあります。結果を確認しますか？\n\n\n※結果を確認しない場合には実際のバトル結果にかかわらず「負け」となります。";
// Refers to an ID and password below it, so both must be shown under this text.
inline constexpr char Message_TransferPublish3[] = "データ引継ぎ画面にて、下記IDと\nパスワードを有効期限内に入力することで\nデータを引き継ぐことができます。";
inline constexpr char Password[] = "パスワード";
inline constexpr char TransferCode[] = "引継ぎID";
// Tells the user to leave out the commas when typing the ID.
inline constexpr char Message_TransferAlert_TransferID[] = "「,」は入れずに入力してください。";
inline constexpr char TransferCodeLimit[] = "コード有効期限";
}  // namespace ZT_CommonText

namespace ZT_CommonSetting {
// The path follows {0} directly, so the base address must end with a slash; {1} takes the
// platform.
inline constexpr char AppStoreRedirectURL[] = "{0}update/?platform={1}";
inline constexpr char PolicyURL[] = "{0}policy/index.php";
// Kept as text like the other settings, so it must be converted before any arithmetic.
inline constexpr char STM_HEAL_MINUTE[] = "1";
inline constexpr char PvpHowtoURL[] = "{0}notice/?pn=pvp_howto";
Text TWITTER_URL();  // a setting of the installation
}  // namespace ZT_CommonSetting
