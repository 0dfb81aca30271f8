/*
 * Fills the guild's battle log with a row for each attack and closes the window that explains the
 * challenges. The log is built once, when the window gets its parameters, from the rows that the
 * game data holds at that moment. All ages are measured against one reading of the server's time,
 * so the rows agree with each other.
 */
#include "raid/windows/RaidMapWindows.h"

#include "cards/CardScreens.h"
#include "core/ZT_Clock.h"
#include "core/ZT_Def.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/records/Social.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "raid/map/RaidResults.h"

REGISTER(ZT_WinGuildRaidBattleLog)
REGISTER(ZT_WinGuildRaidChallengeCountInfo)

Text ZT_WinGuildRaidBattleLog::timeSince(std::string_view sDate, const DateTime& now) {
    const auto date = DateTime::parse(sDate);
    if (!date) return "";
    // A date ahead of the server's clock counts as now and reads 0分前 instead of a negative age.
    const TimeSpan span = std::max(now - *date, TimeSpan());
    // Only the largest unit is shown and the rest is dropped: 1 day and 23 hours read 1日前.
    if (span.days() > 0) return format("{0}日前", span.days());
    return span.hours() > 0 ? format("{0}時間前", span.hours()) : format("{0}分前", span.minutes());
}

void ZT_WinGuildRaidBattleLog::setParam(const WinParams& dicParam) {
    if (const Text* title = dicParam.find(ZT_WindowMng::KEY_TITLE)) setText("Title/Text", *title);
    sSeCenterClick = ZT_Def::SE_CLICK_OK;
    readCommonKeys(dicParam);
    const auto& log = gameData().listL_GuildRaidBattleLog;
    // A missing list counts as an empty one, and the notice then takes the place of the scroll
    // view.
    const bool isEmpty = !log || log->empty();
    child("Contents_Log")->setActive(!isEmpty);
    child("Contents_NotLog")->setActive(isEmpty);

    const DateTime now = ZT_Clock::getServerTime();
    for (auto& attack : log) {
        const Ref<Object> row = instantiate(Text(RaidResults::folder) + "UnitBattleLog", child("Contents_Log/Scroll View/Content"));
        const bool isLast = attack->IS_LAST_ATTACK != 0;
        CardScreens::setText(row, "Text_User", format("{0} さんが", literal(attack->USER_NAME)));
        CardScreens::setText(row, "Text_Enemy", format(isLast ? "{0} を" : "{0} に", attack->ENEMY_NAME));
        // The text for a last attack has no placeholder, so the damage handed over doesn't show in
        // it.
        CardScreens::setText(row, "Text_Action", format(isLast ? "<color=yellow>倒しました。</color>" : "<color=yellow>{0}</color> ダメージ", attack->ATTACK_HP));
        CardScreens::setText(row, "Text_HistoryDate", timeSince(attack->DATE, now));
    }
}

void ZT_WinGuildRaidChallengeCountInfo::CloseDialog() {
    ZT_Sound::playClick();
    ZT_WindowMng::closeWindow(0);
}
