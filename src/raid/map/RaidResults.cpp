/*
 * Shows waiting raid results one per call, from the list of the player's own or of other members'
 * battles. Both ways run through showFirstResult, and a missing or empty list gives false.
 */
#include "raid/map/RaidResults.h"

#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"

namespace {
template <class Result>
bool showFirstResult(const Ref<ListOf<Result>>& queue, const char* sWindow, const ZT_WindowMng::OnButtonClick& onClick) {
    if (!queue || queue->empty()) return false;
    // The window looks its row up in this same list by the id, so it opens before the row is
    // erased.
    RaidResults::open(sWindow, toText(queue->front()->RAID_ENEMY_ID), onClick);
    queue->erase(queue->begin());
    // Saved at once, so that a shown result does not come back from the stored data.
    ZT_LocalData::saveData(queue);
    return true;
}
}  // namespace

void RaidResults::open(const char* sWindow, const Text& sRaidEnemyId, const ZT_WindowMng::OnButtonClick& onClick) {
    ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, sWindow, folder, {{"RAID_ENEMY_ID", sRaidEnemyId}}, {onClick, onClick, onClick, onClick});
}

bool RaidResults::showOwn(const ZT_WindowMng::OnButtonClick& onClick) {
    return showFirstResult(gameData().listL_GuildRaidResult, ownWindow, onClick);
}

bool RaidResults::showMember(const ZT_WindowMng::OnButtonClick& onClick) {
    return showFirstResult(gameData().listL_GuildRaidResultMember, memberWindow, onClick);
}
