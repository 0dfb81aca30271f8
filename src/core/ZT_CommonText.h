#pragma once
#include <array>
#include <span>

#include "data/Record.h"
#include "engine/base/Format.h"

struct M_TEXT;
struct M_SETTING;
struct M_TWITTER;

// What the server says and sets, by key. Later rows win over earlier ones; a key that is missing is looked for in the stored
// table.

/// Every text shown to the player. Some are built in, so that the first screens and the error dialogs work without any table.
///
///     ZT_CommonText::Get("Message_DownloadProgress", done, all, percent)
namespace ZT_CommonText {
void init();
void setTextDic(const Ref<ListOf<M_TEXT>>& rows);
/// Puts the arguments in the places {0}, {1} … one after the other, also into what an earlier one has brought.
Text replaceArgs(Text message, std::span<const Text> args);
void getMasterTextData(std::string_view textID);  // takes it from the stored table anew
Text find(std::string_view textID);  // none for an unknown one

inline Text argument(std::string_view text) { return text; }
template <class Number>
    requires std::is_arithmetic_v<Number>
Text argument(Number number) { return toText(number); }

template <class... Args>
Text Get(std::string_view textID, const Args&... args) {
    return replaceArgs(find(textID), std::array<Text, sizeof...(args)>{argument(args)...});
}
}  // namespace ZT_CommonText

/// Tuning values, switches and patterns of web addresses; empty for an unknown key.
namespace ZT_CommonSetting {
void init();
void setSettingDic(const Ref<ListOf<M_SETTING>>& rows);
void getMasterSettingData();  // takes all of them from the stored table anew
Text find(std::string_view settingKey);

template <class... Args>
Text Get(std::string_view settingKey, const Args&... args) {
    return ZT_CommonText::replaceArgs(find(settingKey), std::array<Text, sizeof...(args)>{ZT_CommonText::argument(args)...});
}
}  // namespace ZT_CommonSetting

/// Texts for sharing; none for an unknown id.
namespace ZT_CommonShareText {
void init();
void setShareTextDic(const Ref<ListOf<M_TWITTER>>& rows);
void getMasterShareTextData(std::string_view ID);
Text find(std::string_view ID);

template <class... Args>
Text Get(std::string_view ID, const Args&... args) {
    return ZT_CommonText::replaceArgs(find(ID), std::array<Text, sizeof...(args)>{ZT_CommonText::argument(args)...});
}
}  // namespace ZT_CommonShareText
