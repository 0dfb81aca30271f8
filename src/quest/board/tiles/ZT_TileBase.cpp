/*
 * Holds what the kinds of tiles have in common. setup() hands a tile its cell, number and quest,
 * then calls onSetup(), where a tile can build its look through the helpers below. Those helpers
 * share goGimmick, goAnim and cQuest, so setup() has to run before loading or playAction().
 */
#include "quest/board/tiles/ZT_TileBase.h"

#include "core/AssetBundleMng.h"
#include "core/Debug.h"
#include "engine/base/Format.h"
#include "engine/motion/Animator.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestAnimEvent.h"
#include "quest/board/pieces/ZT_Character.h"

REGISTER(ZT_TileBase)

void ZT_TileBase::setup(ZT_Map::E_TYPE eType, int nIdx, const Ref<Object>& goGimmick, Cell vecPos, bool bPass, const Ref<Quest>& cQuest) {
    eTile = eType;
    nTileIdx = nIdx;
    this->goGimmick = goGimmick;
    this->vecPos = vecPos;
    this->bPass = bPass;
    this->cQuest = cQuest;
    onSetup();
}

void ZT_TileBase::logMissingRecord() const { Debug::Log(format("情報がありません : {0} : {1}", ZT_Map::TILE_INFO[eTile].sKind, nTileIdx)); }

bool ZT_TileBase::loadGimmick(Text& sAssetPath, const Text& sAssetName) {
    // The path is filled in before the name is checked, so the caller gets the stage's path back
    // even when the result is false. A failed load leaves the old goGimmick in place.
    if (sAssetPath.empty()) sAssetPath = cQuest->cLTempStage->RESOURCES_PATH;
    if (sAssetName.empty()) return false;
    const Ref<Object> go = AssetBundleMng::instantiate(sAssetPath, sAssetName, &object());
    if (!go) return false;
    go->setPosition({0, 0, -ZT_QuestDef::PRIORITY_GIMMICK});
    goGimmick = go;
    return true;
}

void ZT_TileBase::loadStandardLook(const Text& sMarkName) {
    cQuest->cMap->addFloor(object());
    Text sBundle = ZT_QuestDef::ASSETBUNDLE_PATH_QUEST;
    loadGimmick(sBundle, sMarkName);
}

void ZT_TileBase::relayEvents(const Ref<Object>& go) {
    if (go) go->getOrAdd<ZT_QuestAnimEvent>();
}

Ref<Object> ZT_TileBase::hiddenPart(std::string_view sName) {
    Ref<Object> part = goGimmick ? goGimmick->child(sName) : nullptr;
    if (part) part->setActive(false);
    return part;
}

void ZT_TileBase::restart(const Ref<Object>& go) {
    if (!go) return;
    go->setActive(false);
    go->setActive(true);
}

// Once hidden, the object fails the first check, so true comes once per showing. Without an
// animator it stays visible.
bool ZT_TileBase::hideAnimAtEnd() {
    if (!goAnim || !goAnim->active()) return false;
    const Animator* animator = goAnim->peek<Animator>();
    if (!animator || animator->time() < 1) return false;
    goAnim->setActive(false);
    return true;
}

void ZT_TileBase::showState(bool bOn) {
    if (!goGimmick) return;
    // An enabled animator could set the children itself; animate() switches it on again.
    if (auto animator = goGimmick->get<Animator>()) animator->setEnabled(false);
    if (auto goOn = goGimmick->child("On")) goOn->setActive(bOn);
    if (auto goOff = goGimmick->child("Off")) goOff->setActive(!bOn);
}

void ZT_TileBase::animate(const Text& sTrigger) {
    const Ref<Animator> animator = goGimmick ? goGimmick->get<Animator>() : nullptr;
    // Any trigger but "Off" shows the child "On".
    if (!animator) return showState(sTrigger != "Off");
    animator->setEnabled(true);
    animator->setTrigger(sTrigger);
}

void ZT_TileBase::playAction() { cQuest->cChara->playAction_forTile(cQuest->nPlayerId, eTile); }
