/*
 * Doors, switches, talking tiles and warps, whose lasting state sits in rows of the quest's
 * tables. onSetup binds a tile to its row and builds its look. A step on a switch changes the
 * row's COUNT and is passed to the quest by pressSwitch; a door is driven by actGimmick, which
 * moves the door's own COUNT and decides anew whether it is open. IS_TALK is set in the callback
 * given to drawTalvek, not when the talk is asked for.
 */
#include "quest/board/tiles/LinkedTiles.h"

#include "data/ZT_GameData.h"
#include "engine/base/Format.h"
#include "engine/draw/ParticleSystem.h"
#include "quest/board/Quest.h"
#include "story/ZT_TalvekMng.h"

REGISTER(ZT_TileDoor)
REGISTER(ZT_TileSwitch)
REGISTER(ZT_TileNpc)
REGISTER(ZT_TileWarpIn)
REGISTER(ZT_TileWarpOut)

namespace {
enum DoorMode { openWhileEnough, openUntilNone, turnsEachTime };
enum SwitchMode { toggles, staysOn, togglesAll };

// INIT_FLAG 1 with COUNT 1 gives 0, off; with COUNT 2 it gives 3, whose lowest bit is 1, on.
bool isSwitchOn(const L_TEMP_SWITCH& row) { return (row.INIT_FLAG ^ row.COUNT) & 1; }  // their sum is odd
}  // namespace

void ZT_TileDoor::onSetup() {
    record_ = findRecord(cQuest->cLTempDoor);
    if (!record_) return;
    record_->X = vecPos.x;
    record_->Y = vecPos.y;
    loadGimmick(record_->ASSET_PATH, record_->ASSET_NAME);
    relayEvents(goGimmick);
    bPass = record_->INIT_FLAG != 0;
    // Counted afresh from the switch rows. hasTile reads the map's text, so a switch whose tile is
    // built after this door counts too, while a row without a tile on this map does not.
    record_->COUNT = int(std::ranges::count_if(*cQuest->cLTempSwitch, [this](auto& row) {
        return row->LINK_ID == record_->LINK_ID && isSwitchOn(*row) && cQuest->cMap->hasTile(ZT_Map::SWITCH, row->ID);
    }));
    showState(bPass);
}

void ZT_TileDoor::actGimmick(int nFlag) {
    if (!record_) return logMissingRecord();
    // An off message at COUNT 0 leaves it at 0, so it cannot eat up a later on message.
    record_->COUNT = std::max(record_->COUNT + nFlag, 0);
    if (wantsOpen() == bPass) return;
    bPass = !bPass;
    record_->INIT_FLAG = bPass;
    animate(bPass ? "On" : "Off");
}

// With LIMIT_COUNT 2, openWhileEnough is open at 2 and shut at 1; openUntilNone opens at 2, stays
// open at 1 and shuts at 0. turnsEachTime asks for the opposite at each call, whatever the count.
bool ZT_TileDoor::wantsOpen() const {
    const bool isEnough = record_->COUNT >= record_->LIMIT_COUNT;
    switch (record_->MODE) {
        case openWhileEnough: return isEnough;
        case openUntilNone: return bPass ? record_->COUNT != 0 : isEnough;
        case turnsEachTime: return !bPass;
        default: return bPass;
    }
}

void ZT_TileSwitch::onSetup() {
    record_ = findRecord(cQuest->cLTempSwitch);
    if (!record_) return;
    record_->X = vecPos.x;
    record_->Y = vecPos.y;
    loadGimmick(record_->ASSET_PATH, record_->ASSET_NAME);
    relayEvents(goGimmick);
    bFlag = record_->MODE == staysOn || isSwitchOn(*record_);
    showState(bFlag);

    // A press whose talk is missing is saved at once. A run that is resumed here must not press a second time; one that was saved by a
    // fight on the switch has yet to press it.
    const bool hasTalk = ZT_GameData::getInstance().dicM_Talk->has(toText(record_->TALK_ID));
    const bool wasRecorded = bool(cQuest->cLTempTalk->find(&L_TEMP_TALK::TALK_ID, record_->TALK_ID));
    const Cell stored(cQuest->cL_TempStatus->POINT_X, cQuest->cL_TempStatus->POINT_Y);
    bPressedBefore_ = !cQuest->bFirstPlay && stored == vecPos && record_->IS_TALK != 0 && wasRecorded && !hasTalk;
}

/// After its talk the scene lets the tile act once more: one that toggles freely is then off again.
void ZT_TileSwitch::playGimmick() {
    if (!record_) return logMissingRecord();
    // The mark is used up here: one call is swallowed, the next acts as usual.
    if (std::exchange(bPressedBefore_, false)) return;
    const bool isLimited = record_->LIMIT_COUNT >= 1;
    if (isLimited && record_->COUNT >= record_->LIMIT_COUNT) return;
    // With LIMIT_COUNT 2 two presses bring COUNT to 2 and a third has returned above; without a
    // limit it swings between 0 and 1. Either way its lowest bit changes, in step with the
    // toggling below.
    record_->COUNT = isLimited ? record_->COUNT + 1 : (record_->COUNT + 1) % 2;

    const int nMode = record_->MODE;
    if (nMode == toggles || nMode == togglesAll) turn(!bFlag);
    if (nMode == staysOn) turn(true);
    cQuest->bStopFeet = true;
    cQuest->pressSwitch(nDbIdx, bFlag);
    if (nMode == togglesAll) cQuest->syncSwitch(nDbIdx);
    if (record_->IS_TALK == 0) ZT_TalvekMng::drawTalvek(record_->TALK_ID, bind(this, &ZT_TileSwitch::_onSuccess), false);
}

void ZT_TileSwitch::actGimmick(int nCount) {
    if (!record_) return logMissingRecord();
    // The count is shared, INIT_FLAG is not: COUNT 1 puts a switch with INIT_FLAG 0 on and one
    // with INIT_FLAG 1 off.
    record_->COUNT = nCount;
    if (isSwitchOn(*record_) != bFlag) turn(!bFlag);
}

void ZT_TileSwitch::turn(bool bOn) {
    bFlag = bOn;
    animate(bOn ? "On" : "Off");
}

void ZT_TileSwitch::_onSuccess(bool) {
    // record_ needs no check, as playGimmick made it before binding this callback. IS_TALK is set
    // ahead of the save so that the save can hold it.
    record_->IS_TALK = 1;
    cQuest->saveLocalData();
    cQuest->recordTalk(record_->TALK_ID);
}

void ZT_TileNpc::onSetup() {
    record_ = findRecord(cQuest->cLTempNpc);
    if (record_) loadGimmick(record_->ASSET_PATH, record_->ASSET_NAME);
}

void ZT_TileNpc::playGimmick() {
    if (!record_) return logMissingRecord();
    if (record_->IS_TALK == 0) ZT_TalvekMng::drawTalvek(record_->TALK_ID, bind(this, &ZT_TileNpc::_onSuccess), false);
}

void ZT_TileNpc::_onSuccess(bool) {
    record_->IS_TALK = 1;
    cQuest->bStopFeet = true;
    cQuest->saveLocalData();
    cQuest->recordTalk(record_->TALK_ID);
}

void ZT_TileWarpIn::onSetup() {
    record_ = findRecord(cQuest->cLTempWarp);
    if (!record_ || !loadGimmick(record_->IN_ASSET_PATH, record_->IN_ASSET_NAME)) loadStandardLook("Tile_Warp");
    relayEvents(goGimmick);
}

void ZT_TileWarpIn::playGimmick() {
    // A row with an empty sound name means silence; the usual sound is for a missing row.
    const Text sSound = record_ ? record_->IN_SE_ASSET_NAME : Text(ZT_QuestDef::SE_WARP);
    if (!sSound.empty()) cQuest->playStageSE(sSound);
    cQuest->warpPlayer(nTileIdx);
}

void ZT_TileWarpOut::onSetup() {
    record_ = findRecord(cQuest->cLTempWarp);
    bStandardLook_ = !record_ || !loadGimmick(record_->OUT_ASSET_PATH, record_->OUT_ASSET_NAME);
    if (bStandardLook_) {
        loadStandardLook("Quest_Mark_WarpOut");
    } else {
        goEffect = hiddenPart("Effect");
        goAnim = hiddenPart("Anim");
    }
    relayEvents(goGimmick);
}

void ZT_TileWarpOut::playGimmick() {
    if (bStandardLook_ && goGimmick) ParticleSystem::playAll(*goGimmick);
    if (record_ && !record_->OUT_SE_ASSET_NAME.empty()) cQuest->playStageSE(record_->OUT_SE_ASSET_NAME);
    restart(goEffect);
    restart(goAnim);
}
