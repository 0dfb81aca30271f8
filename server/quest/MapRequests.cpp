// What the pages of islands and events ask for before they are drawn.

#include <algorithm>

#include "core/ZT_Def.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/guild/Guilds.h"
#include "server/quest/Progress.h"

namespace {
/// Something that the guide says on the page of an island or event, once the player has come so far.
struct S_HINT : Record<S_HINT, L_STAGE_MAP_RUROVO_TEXT> {};

ListOf<L_STAGE_MAP_RUROVO_TEXT> hintsOf(Player& player) {
    ListOf<L_STAGE_MAP_RUROVO_TEXT> rows;
    for (auto& hint : player.tables().all<S_HINT>()) {
        const int firstBoard = hint->QUEST_ID == Progress::storyQuest ? 0 : 1;
        if (hint->QUEST_ID == 0 || Progress::isOpen(player, {hint->AREA_ID, 1, hint->QUEST_ID, firstBoard}))
            rows.push_back(joined<L_STAGE_MAP_RUROVO_TEXT>(*hint));
    }
    return rows;
}

/// The islands' pictures follow the hour.
ListOf<L_STAGE_PICTURE_STATUS> stagePicturesOf(Player& player) {
    enum { morning = 1, day = 2, night = 4 };
    const int hour = player.game.now().hour();
    ListOf<L_STAGE_PICTURE_STATUS> rows;
    for (auto& stage : player.tables().all<M_STAGE>())
        rows.emplace_back(joined<L_STAGE_PICTURE_STATUS>(*stage))->TIMEZONE = hour < 5 || hour >= 18 ? night : hour < 10 ? morning : day;
    return rows;
}

const View hintView(hintsOf);
const View stagePictureView(stagePicturesOf);

void getAreaStageQuest(Request& request) {
    request.send<L_AREA_STATUS, L_STAGE_STATUS, L_STAGE_MAP_STATUS, L_STAGE_PICTURE_STATUS, L_STAGE_MAP_RUROVO_TEXT, L_AREA_TALK,
                 L_STAGE_TALK, L_QUEST_START_DETAIL_DATE, L_EVENT_QUEST_START_DETAIL_DATE, L_AREA_BGM, L_DOUBLE>();
    request.reply.set("IS_UPDATE_CHAT", int(Guilds::hasNews(request.player)));
}

/// The events, with the tries that he has left today and what keeps him out.
ListOf<M_EVENT> scheduleOf(Player& player) {
    constexpr int notYetOpen = 2;
    ListOf<M_EVENT> rows;
    for (auto& event : player.tables().all<M_EVENT>()) {
        M_EVENT& row = *rows.emplace_back(joined<M_EVENT>(*event));
        if (row.ONE_DAY_CHALLENGE_COUNT > 0) row.REMAINING_COUNT = Progress::triesLeft(player, row);
        // That of a weekday is over at midnight.
        if (ZT_Def::E_EVENT_QUEST_TYPE(row.EVENT_TYPE) == ZT_Def::E_EVENT_QUEST_TYPE::Daily && row.DAY_TYPE == player.game.now().weekday())
            row.END_DATE = std::min(row.END_DATE, player.game.now().text("yyyy-MM-dd 23:59:59"));
        if (const Ref<M_AREA> area = Progress::areaBefore(player, row.EVENT_ID)) {
            row.EPISODE_EVENT_FLAG = notYetOpen;
            row.EPISODE_EVENT_COMMENT = format("「{0}」をクリアすると遊べます", area->NAME);
        }
    }
    return rows;
}

void sendSchedule(Request& request) {
    request.reply.set(scheduleOf(request.player)).setRows("M_EVENT_QUEST", request.game.tables().all<M_EVENT_QUEST>());
    request.send<U_EVENT_DETAIL>();
}

void getEventSchedule(Request& request) {
    sendSchedule(request);
    request.send<L_EVENT_QUEST_START_DETAIL_DATE, L_STAGE_MAP_RUROVO_TEXT, L_STAGE_TALK>();
    const ListOf<U_EVENT> positions = request.player.table<U_EVENT>();
    request.reply.set(positions.empty() ? U_EVENT() : *positions.front());
}

void refreshEventSchedule(Request& request) {
    sendSchedule(request);
    request.send<U_EVENT>();
    request.sendStatus();
}

const Routes mapRoutes{
    {"quest/GetAreaStageQuestAPI", getAreaStageQuest},
    {"quest/GetEventScheduleAPI", getEventSchedule},
    {"quest/RefreshEventScheduleAPI", refreshEventSchedule},
};
}  // namespace
