/*
 * Keeps one `P_TALK` row for each talk that a player has watched, and works out from these rows
 * which talk a scene plays next. Watching a talk can bring the cue of another, since a cue may
 * wait for the talk named in its `AFTER`. The functions behind the views build their rows anew
 * from the same state: two list what has been watched, two give the talk that is due in each area.
 */
#include "server/rules/Talks.h"

#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Prepared.h"

namespace {
struct P_TALK : Record<P_TALK> {
    INT(TALK_ID, 0);
};

bool hasCueCome(Player& player, const S_TALK_CUE& cue) { return cue.AFTER == 0 || Talks::hasWatched(player, cue.AFTER); }

bool isPlayedIn(const M_TALK& talk, int sceneType, int areaId) {
    if (sceneType == Talks::home) return talk.SCENE_TYPE == Talks::home || talk.SCENE_TYPE == Talks::gacha;
    return talk.SCENE_TYPE == sceneType && talk.AREA_ID == areaId;
}

/// In the order of the story.
template <class Row>
ListOf<Row> watchedTalksOf(Player& player) {
    ListOf<Row> rows;
    for (auto& talk : player.tables().all<M_TALK>()) {
        if (!Talks::hasWatched(player, talk->TALK_ID)) continue;
        Row& row = *rows.emplace_back(joined<Row>(*talk));
        row.ID = talk->TALK_ID;
        row.USER_ID = player.id();
        // Scenes from 12 up belong to events, and their area is the event: scene 13 with area 7
        // gives 7, scene 2 with area 7 gives 0.
        row.EVENT_ID = talk->SCENE_TYPE >= Talks::eventArea ? talk->AREA_ID : 0;
    }
    return rows;
}

/// A row for each area or event that has such a talk, with 0 while none is due.
template <class Row, int ofIsland, int ofEvent>
ListOf<Row> dueTalksOf(Player& player) {
    ListOf<Row> rows;
    for (auto& talk : player.tables().all<M_TALK>()) {
        // The first talk of an area makes its row, and its scene type is the one that is asked
        // for; later talks with the same `AREA_ID` are passed over.
        if ((talk->SCENE_TYPE != ofIsland && talk->SCENE_TYPE != ofEvent) || rows.find(&Row::AREA_ID, talk->AREA_ID)) continue;
        rows.emplace_back(joined<Row>(*talk))->TALK_ID = Talks::next(player, talk->SCENE_TYPE, talk->AREA_ID);
    }
    return rows;
}

// The order of the ids matters, because `watch` refuses a talk whose cue has not come: if 5 waits
// for 4, "4 5" marks both, but "5 4" only 4.
void prepareTalks(Player& player, const Text& ids) {
    for (const Text& id : split(ids, " ")) Talks::watch(player, readInt(id).value_or(0));
}

const View watchedTalkView(watchedTalksOf<U_TALK>);
const View readTalkView(watchedTalksOf<L_TALK>);
const View areaTalkView(dueTalksOf<L_AREA_TALK, Talks::area, Talks::eventArea>);
const View stageTalkView(dueTalksOf<L_STAGE_TALK, Talks::stage, Talks::eventStage>);
const Preparations talkPreparations{{"talks", prepareTalks}};
}  // namespace

namespace Talks {
bool hasWatched(Player& player, int talkId) { return bool(player.rows<P_TALK>().find(&P_TALK::TALK_ID, talkId)); }

bool watch(Player& player, int talkId) {
    const Ref<S_TALK_CUE> cue = player.tables().find(&S_TALK_CUE::TALK_ID, talkId);
    if (!player.tables().find(&M_TALK::TALK_ID, talkId) || (cue && !hasCueCome(player, *cue))) return false;
    // `row` finds or makes, so watching a talk again adds no second row.
    player.row(&P_TALK::TALK_ID, talkId);
    return true;
}

void forget(Player& player, int talkId) {
    std::erase_if(player.rows<P_TALK>(), [talkId](auto& talk) { return talk->TALK_ID == talkId; });
}

int next(Player& player, int sceneType, int areaId) {
    // The order of the cue table decides between several that are due. With cue 4 after nothing
    // and cue 5 after 4, both of this scene, the result is 4, then 5, then 0 as they are watched.
    for (auto& cue : player.tables().all<S_TALK_CUE>()) {
        const Ref<M_TALK> talk = player.tables().find(&M_TALK::TALK_ID, cue->TALK_ID);
        if (talk && isPlayedIn(*talk, sceneType, areaId) && hasCueCome(player, *cue) && !hasWatched(player, cue->TALK_ID)) return cue->TALK_ID;
    }
    return 0;
}
}  // namespace Talks
