/*
 * Builds the quest scene from its stored tables, step by step, until the start phase takes over.
 * The tables are read first because the later steps draw on them; then bundles are requested,
 * sprites and sounds kept, the map built, the pieces placed and the interfaces of board and battle
 * set up. The last step restores the score and unloads bundles that were needed for building. A
 * step that finds the data unusable opens a window that leads home, and no further step runs.
 */
#include "battle/BattleLook.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "core/AssetBundleMng.h"
#include "core/GX_Sprite.h"
#include "core/ZT_CommonText.h"
#include "core/ZT_Config.h"
#include "core/ZT_GameMaster.h"
#include "core/ZT_Loading.h"
#include "core/ZT_Master.h"
#include "core/ZT_Sound.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "net/ZT_ApiAssetMng.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/battle/ZT_BattleItem.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/Quest.h"
#include "quest/board/hud/ZT_QuestFryMess.h"
#include "quest/board/hud/ZT_QuestRanking.h"
#include "quest/board/hud/ZT_QuestUI.h"
#include "quest/board/pieces/ZT_Character.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "quest/board/pieces/ZT_QuestItem.h"
#include "quest/board/tiles/ZT_TileBase.h"
#include "ui/guidance/ZT_Navigation.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_MouseEvent_Avatar.h"
#include "ui/windows/ZT_DrawStyle.h"

namespace {
// What the bar shows once a step is done, except for PROGRESS_START, which the first step shows as
// it begins. The gap between 39 and 70 is filled by arriving bundles, which add 2 each.
constexpr int PROGRESS_START = 1, PROGRESS_LOAD_LOCAL = 10, PROGRESS_ASSET_DL = 39, PROGRESS_SETUP_RESOURCE = 70,
              PROGRESS_SETUP_STAGE = 75, PROGRESS_SETUP_OBJECT = 80, PROGRESS_SETUP_UI = 85, PROGRESS_SETUP_UI_BATTLE = 90,
              PROGRESS_COMPLETE = 100;
constexpr const char* questBundle = ZT_QuestDef::ASSETBUNDLE_PATH_QUEST;

// Some tables hold their ids as numbers and others as text; the two overloads let placeOnTiles
// compare either with a tile's index.
bool isNumber(int id, int number) { return id == number; }
bool isNumber(const Text& id, int number) { return readInt(id) == number; }

/// Calls `place` for each of the tiles that has a row which is not taken yet, with the first such row.
template <class T, class Id, class Place>
void placeOnTiles(const std::vector<Ref<ZT_TileBase>>& tiles, const Ref<ListOf<T>>& rows, Id T::*id, Place place) {
    for (auto& tile : tiles) {
        auto row = std::ranges::find_if(*rows, [&](auto& row) { return isNumber(row.get()->*id, tile->nTileIdx) && row->IS_GET <= 0; });
        // The last argument is the row's position in the whole table, taken rows included: if rows
        // 0 and 1 are taken and row 2 fits, `place` gets 2.
        if (row != rows->end()) place(*tile, **row, int(row - rows->begin()));
    }
}

// Gives the first active avatar, or null if there is none. _setupLocalData checks for null, so
// that _placeCharacters can rely on a result.
Ref<L_USER_AVATAR> activeAvatar(const Ref<ListOf<L_USER_AVATAR>>& avatars) {
    for (auto& avatar : avatars)
        if (avatar->IS_ACTIVE > 0) return avatar;
    return {};
}

// Used in two places that have to agree on the names: openBundlesAhead marks these bundles SYS as
// they arrive, and _setupLocalData marks them GAME once the quest's own scene is running.
std::vector<Text> largeBundles(const L_TEMP_STAGE& stage) {
    return {lower(stage.RESOURCES_PATH), questBundle, "quest_sound", ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_PREFABS,
            ZT_QuestDef::ASSETBUNDLE_PATH_BATTLE_EFFECT};
}
}  // namespace

/// Those that arrive while `page` is still there have to outlive its scene.
void Quest::openBundlesAhead(Tracked* page) {
    for (const Text& name : largeBundles(*gameData().cL_TempStage))
        ZT_ApiAssetMng::load(name, bind(page, [name](const Ref<Bundle>&) { AssetBundleMng::setLoadType(name, AssetBundleMng::SYS); }));
}

/// One step a frame, so that the bar moves.
void Quest::_updateSetup() {
    using enum E_SUB_PHASE_SETUP;
    // After a failure the window decides what comes next; a further step would work on tables or
    // bundles that aren't there.
    if (bSetupFailed_) return;
    // The first step waits for requests that are still running from before, such as those of
    // openBundlesAhead. The resource step waits for those of _requestBundles, because it and the
    // steps after it use what they bring.
    if ((eSubPhaseSetup == LOCAL_DATA || eSubPhaseSetup == RESOURCE) && ZT_ApiAssetMng::isConnect()) return;
    struct Step {
        void (Quest::*run)();
        int nProgress;
    };
    // Indexed by the number of the phase, so the rows must stay in the order of E_SUB_PHASE_SETUP,
    // and a new phase needs its row at the same place.
    static constexpr Step steps[] = {
        {&Quest::_setupLocalData, PROGRESS_LOAD_LOCAL},     {&Quest::_requestBundles, PROGRESS_ASSET_DL},
        {&Quest::_setupResource, PROGRESS_SETUP_RESOURCE},  {&Quest::_setupStageTile, PROGRESS_SETUP_STAGE},
        {&Quest::_setupStageObject, PROGRESS_SETUP_OBJECT}, {&Quest::_setupQuestUI, PROGRESS_SETUP_UI},
        {&Quest::_setupBattleUI, PROGRESS_SETUP_UI_BATTLE}, {&Quest::_completeSetup, PROGRESS_COMPLETE},
    };
    const Step& step = steps[int(eSubPhaseSetup)];
    (this->*step.run)();
    ZT_Loading::setBarCount(step.nProgress);
    // A step that failed moves the phase on too, but bSetupFailed_ stops the next update before it
    // runs anything.
    if (eSubPhaseSetup == COMPLETE)
        ePhase = E_PHASE::START;
    else
        eSubPhaseSetup = E_SUB_PHASE_SETUP(int(eSubPhaseSetup) + 1);
}

/// Tells the player, and leads home without the save, which would only fail again.
void Quest::_failSetup(const Text& sReason) {
    using namespace ZT_WindowMng;
    logWarning("the quest can't be played: " + sReason);
    bSetupFailed_ = true;
    ZT_Navigation::releaseForced();
    ZT_Loading::hideProgressBar();
    const Text message = ZT_CommonText::Get("Message_QuestDataError") + "\n\n" + ZT_Master::getErrorCode(ZT_Master::STAGE_DATA, 0);
    auto goHome = [this](const Ref<Object>&, E_BTN_TYPE) {
        closeWindow(0);
        eNextScene = ZT_GameMain::HOME;
        ePhase = E_PHASE::FADE_OUT;
    };
    addCommonPrefab(CHANGE, "Win_QuestDataError",
                    {{KEY_TITLE, ZT_CommonText::Get("QuestDataError")}, {KEY_MESSAGE, message}, {KEY_C_BTN, "ＯＫ"}, {KEY_ENABLE_ESCAPE, "0"}},
                    ONE, {.center = bind(this, goHome)});
}

void Quest::_setupLocalData() {
    ZT_Loading::setBarCount(PROGRESS_START);
    for (const Text& name : largeBundles(*gameData().cL_TempStage)) AssetBundleMng::setLoadType(name, AssetBundleMng::GAME);
    if (!loadTables()) return _failSetup("its stage, status or enemies can't be read");
    setupField({cLTempSkill, cLTempAvatarSkill, cLTempBonusSymbol, cLTempBonusVolume});
    // Checked here because _placeCharacters passes the active avatar on without asking again.
    if (cLTempDeck->empty() || !activeAvatar(cUserAvatar)) return _failSetup("there is no deck or no character");
    // A map without a start ends the setup, since _placeCharacters needs a cell to fall back on.
    // One without a goal is reported, and the setup goes on.
    const auto eMapError = ZT_Map::_checkMapData(ZT_Map::_splitMapData(cLTempStage->MAP_DATA));
    if (eMapError == ZT_Map::NON_START) return _failSetup("its map has no start");
    if (eMapError == ZT_Map::NON_GOAL) _reportBoardFault("no goal");

    ZT_GameMaster::getInstance().sUserEventQuestStageName = cLTempStage->NAME;
    ZT_Config::getInstance().nEventFlag = cLTempStage->EVENT_FLAG;
    // A stored position of 0, 0 counts as a quest not yet begun, and the player is then put on the
    // map's start.
    bFirstPlay = cL_TempStatus->POINT_X == 0 && cL_TempStatus->POINT_Y == 0;
}

void Quest::_requestBundles() {
    using namespace ZT_QuestDef;
    _requestBundle(cLTempStage->RESOURCES_PATH);
    for (const char* name : {questBundle, ASSETBUNDLE_PATH_BATTLE_PREFABS, ASSETBUNDLE_PATH_BATTLE_EFFECT, ASSETBUNDLE_PATH_UIPARTS_02})
        _requestBundle(name);

    // A group and its members can share an asset path. As keys the names occur once each, and
    // _completeSetup goes through the same keys to unload them.
    dicKey_Enemy.clear();
    for (auto& group : cLTempEnemy) dicKey_Enemy.set(lower(group->ASSET_PATH), 0);
    for (auto& enemy : cLTempEnemyDetail) dicKey_Enemy.set(lower(enemy->ASSET_PATH), 0);
    for (auto& [name, _] : dicKey_Enemy) _requestBundle(name);

    for (auto& card : cLTempDeck) {
        // A cut-in is fetched if the card has a skill that cLTempSkill knows. A card with a skill
        // id of 0 or less, or one that the master data lacks, is passed over.
        if (card->SKILL_ID <= 0 || !cLTempSkill->find(&L_TEMP_SKILL::SKILL_ID, float(card->SKILL_ID))) continue;
        if (auto master = ZT_GameData::getInstance().dicM_Card->get(toText(card->CARD_ID))) _requestBundle(master->ASSET_PATH + "_cutin");
    }
    for (auto& floor : cLTempSkillFloor) _requestBundle(floor->SKILL_ASSET_PATH);
    for (auto& drop : cLTempEnemyDrop) _requestBundle(drop->ICON_ASSET_PATH);
    _loadSounds();
    for (auto& point : cLTempEventPoint) {
        _requestBundle(point->SOUND_PATH);
        _requestBundle(point->ASSET_PATH);
    }
    for (auto& floor : cLTempSkillFloor) _requestBundle(floor->SKILL_ASSET_SE_PATH);
    _requestBundle("common");
}

/// Those who would use a bundle that the list doesn't know do without.
void Quest::_requestBundle(const Text& sPath) {
    // Names are compared in lower case. An empty path or a name that the loader already has is
    // skipped, so callers may name the same bundle repeatedly: "Common" and "common" lead to one
    // request.
    const Text name = lower(sPath);
    if (name.empty() || ZT_ApiAssetMng::isContainsKey(name)) return;
    if (!ZT_ApiAssetMng::load(name, bind(this, &Quest::_onGetAssetBundleAPI))) logWarning("the quest names the unknown bundle " + name);
}

void Quest::_onGetAssetBundleAPI(const Ref<Bundle>& bundle) {
    // The number of bundles varies with the stage, so each one moves the bar on from where it is:
    // 10 arrivals after it was set to 39 lead to 59. A null bundle doesn't move it.
    if (bundle) ZT_Loading::setBarCount(int(ZT_Loading::getBarCount()) + 2);
}

void Quest::_loadSounds() {
    using namespace ZT_QuestDef;
    ZT_BattleMaster::loadBattleSounds();
    for (const char* name : {SE_INCREASE, SE_S_JUMP, SE_L_JUMP, SE_S_DAMAGE, SE_L_DAMAGE, SE_RECOVERY, SE_WARP})
        ZT_Sound::loadAudioClip_notUnload(name, cLTempStage->RESOURCES_PATH);
    // Those of the gimmicks too: the stage's bundle may be gone by the time they are played.
    for (const char* name : {"Sound_Switch", "Sound_Break", "Sound_WarpOut", "Sound_Effect"})
        ZT_Sound::loadAudioClip_notUnload(name, cLTempStage->RESOURCES_PATH);
}

void Quest::_setupResource() {
    // The map and the interface are built from these two bundles without a further check, so the
    // setup ends here if one is missing. _requestBundle merely logs an unknown name.
    for (const Text& name : {lower(cLTempStage->RESOURCES_PATH), Text(questBundle)})
        if (!AssetBundleMng::isAssetBundle(name)) return _failSetup("the bundle " + name + " is missing");

    BattleLook::keepCommonSprites();
    for (auto& drop : cLTempEnemyDrop)
        if (!drop->ICON_SPRITE_NAME.empty()) BattleLook::keepSprites(drop->ICON_ASSET_PATH, drop->ICON_ASSET_NAME);
    // Kept now because _completeSetup unloads the quest's bundle. Three prefixes by nine ranks
    // make 27 names, from Chest_l_1 to Chest_m_9.
    for (int nRank = 1; nRank <= 9; ++nRank)
        for (const char* chest : {"Chest_l_", "Chest_s_", "Chest_m_"}) BattleLook::keepSprites(questBundle, chest + toText(nRank));

    // Bundle paths are lowered to match the names under which _requestBundle asked for them; the
    // names of the clips stay as they are.
    for (auto& point : cLTempEventPoint) ZT_Sound::loadAudioClip_notUnload(point->SOUND_NAME, lower(point->SOUND_PATH));
    for (auto& floor : cLTempSkillFloor) ZT_Sound::loadAudioClip_notUnload(floor->SKILL_ASSET_SE_NAME, lower(floor->SKILL_ASSET_SE_PATH));
    // Has to be set before the interface steps, which hide the pause buttons by it.
    bTutorialNavi = ZT_User::Status()->IS_TUTORIAL_DONE == 0;
}

void Quest::_setupStageTile() {
    const Ref<Bundle> stage = AssetBundleMng::getAssetBundle(lower(cLTempStage->RESOURCES_PATH));
    // A stage can bring variants of its templates, named with its BG_ID. With a BG_ID of "03",
    // "Tiles_03" is used if the bundle has such a template, otherwise plain "Tiles".
    const auto variantOf = [&](const Text& name) -> Text {
        return stage->has(name + "_" + cLTempStage->BG_ID, typeid(Template)) ? "_" + cLTempStage->BG_ID : "";
    };
    const Ref<Object> goWorld = child("3DWorld"), goBehind = goWorld->child("BG");
    const auto addBehind = [&](const Text& name, std::string_view standIn) {
        // The suffix depends on Backgrounds for both looks, so that they stay a pair: if
        // Backgrounds_03 exists, InCameraObject_03 is asked for too. Where the template is
        // missing, an empty object takes its place, so goBg and goCameraObject can be used without
        // a check.
        const Ref<Template> look = stage->load<Template>(name + variantOf("Backgrounds"));
        return look ? look->instantiate(goBehind) : GX_wxUtility::createGo(standIn, goBehind);
    };
    goBg = addBehind("Backgrounds", "Backgrounds");
    goBg->setPosition({0, 0, Z_POS_BACKGROUND});
    goCameraObject = addBehind("InCameraObject", "CameraObject");

    cMap->setup(this, cLTempStage->MAP_DATA, stage->load<Template>("Tiles" + variantOf("Tiles")), goWorld->child("Tile"));
    ZT_Master::setMaterial_Shader(goWorld, goWorld->layer());
}

void Quest::_setupStageObject() {
    _placeItems();
    _placeEnemies();
    _placeCharacters();
    _createUnlockCondition();
    const Ref<Object> goWorld = child("3DWorld");
    // _setupStageTile did this before the pieces existed, so it is done again now that they are
    // placed, this time with the layer of Chara.
    ZT_Master::setMaterial_Shader(goWorld, goWorld->child("Chara")->layer());
}

// Each kind of item pairs its tiles with its own table through placeOnTiles. Taken items get no
// piece, so a resumed quest shows what is left, and an index in listItemId says nothing about the
// row.
void Quest::_placeItems() {
    using Tile = const ZT_TileBase&;
    const Ref<Object> goParent = child("3DWorld/Item");
    const auto tiles = [&](ZT_Map::E_TYPE eType) { return cMap->getItemTilePos(eType); };
    placeOnTiles(tiles(ZT_Map::COIN), cLTempGp, &L_TEMP_GP::ID, [&](Tile tile, auto& coin, int nRow) {
        listItemId.push_back(cQuestItem->addItem_gp(tile.vecPos, goParent, tile.eTile, nRow, coin.TYPE));
    });
    placeOnTiles(tiles(ZT_Map::TREASURE), cLTempTreasure, &L_TEMP_TREASURE::ID, [&](Tile tile, auto& chest, int nRow) {
        listItemId.push_back(cQuestItem->addItem_treasure(tile.vecPos, goParent, tile.eTile, nRow, chest.ITEM_RANK));
    });
    placeOnTiles(tiles(ZT_Map::NOTE), cLTempNote, &L_TEMP_NOTE::ID, [&](Tile tile, auto&, int nRow) {
        listItemId.push_back(cQuestItem->addItem(tile.vecPos, goParent, tile.eTile, nRow));
    });
    placeOnTiles(tiles(ZT_Map::EVENT_POINT), cLTempEventPoint, &L_TEMP_EVENT_POINT::EVENT_POINT_ID, [&](Tile tile, auto& point, int nRow) {
        listItemId.push_back(cQuestItem->addItem_ep(lower(point.ASSET_PATH), point.ASSET_NAME, tile.vecPos, goParent, tile.eTile, nRow));
    });
    placeOnTiles(tiles(ZT_Map::UNLOCK_KEY), cLTempUnlockKey, &L_TEMP_UNLOCK_KEY::KEY_ID, [&](Tile tile, auto& key, int nRow) {
        listItemId.push_back(cQuestItem->addItem_unlockKey(tile.vecPos, goParent, tile.eTile, key.KEY_STATUS, nRow));
        // Leads from a key's row in cLTempUnlockKey to the id of its piece, which listItemId alone
        // couldn't tell.
        dicUnlockKeyId.set(nRow, listItemId.back());
    });
}

// Puts on each enemy tile the groups whose id equals the tile's index, in the order of the table.
// A defeated group gets no piece but still uses up an id, so the others keep theirs: if the first
// of three is beaten, the second and third have the same ids after a resume as before.
void Quest::_placeEnemies() {
    for (auto& tile : cMap->getStartTilePos(ZT_Map::ENEMY)) {
        for (int nRow = 0; nRow < int(cLTempEnemy->size()); ++nRow) {
            const Ref<L_TEMP_ENEMY>& group = (*cLTempEnemy)[nRow];
            if (group->ENEMY_GROUP_ID != tile->nTileIdx) continue;
            if (group->IS_DEFEAT > 0) {
                cEnemy->reserveId();  // saved statuses name their group by its id
                continue;
            }
            const int nId = cEnemy->addEnemy(tile->vecPos, child("3DWorld/Enemy"), group, nRow);
            _addBattleEnemies(nId, group->ENEMY_GROUP_ID);
            listEnemyId.push_back(nId);
        }
    }
    // Waits until the last group is placed; released earlier, an id could go to a group that is
    // still standing.
    cEnemy->freeReservedIds();
}

// Gives a group its members for the battle. The group's piece has to exist, since nId ties them to
// it, and addChildren comes once they have all been added.
void Quest::_addBattleEnemies(int nId, int nGroupId) {
    for (int nRow = 0; nRow < int(cLTempEnemyDetail->size()); ++nRow) {
        const Ref<L_TEMP_ENEMY_DETAIL>& detail = (*cLTempEnemyDetail)[nRow];
        if (detail->ENEMY_GROUP_ID == nGroupId) cEnemy->addEnemy_battle(nId, detail, cLTempEnemyDrop, nRow);
    }
    cEnemy->addChildren(nId);
}

void Quest::_placeCharacters() {
    const Ref<Object> goParent = child("3DWorld/Chara");
    const Cell stored(cL_TempStatus->POINT_X, cL_TempStatus->POINT_Y);
    // The start is used on a first play, and also when the stored cell has no tile on this map.
    const Cell start = bFirstPlay || !cMap->getTile(stored.x, stored.y) ? *cMap->getStartTilePos(0) : stored;
    nPlayerId = cChara->addChara(start, goParent, activeAvatar(cUserAvatar), 0, cLTempSkill, cLTempBattleSkill);

    for (auto& tile : cMap->getStartTilePos(ZT_Map::FRIEND)) {
        for (int nRow = 0; nRow < int(cLTempFriend->size()); ++nRow) {
            const Ref<L_TEMP_FRIEND>& row = (*cLTempFriend)[nRow];
            // A row with IS_EXEC above 0 gets no piece, so listFriendId can be shorter than
            // cLTempFriend and its indexes aren't rows.
            if (row->ID == tile->nTileIdx && row->IS_EXEC <= 0)
                listFriendId.push_back(cChara->addChara(tile->vecPos, goParent, row, nRow, cLTempSkill, cLTempBattleSkill));
        }
    }
    goPlayerArrow = AssetBundleMng::instantiate(questBundle, "Quest_Player_Arrow", goParent);
    if (goPlayerArrow) goPlayerArrow->setActive(false);
}

void Quest::_setupQuestUI() {
    // The setting holds the speed itself; a value other than SPEED_UP means normal speed.
    const bool isFast = ZT_PlayerPrefs::getData(ZT_PlayerPrefs::QUEST_SPEEDUP) == ZT_QuestDef::SPEED_UP;
    fSpeed = isFast ? ZT_QuestDef::SPEED_UP : ZT_QuestDef::SPEED_NORMAL;
    cQuestUI->setupQuestUI();
    // Counts again what was found before a resume. It needs the labels that setupQuestUI has just
    // created.
    for (auto& item : cLTempGetItem) cQuestUI->updateGetItem(*item);

    const Ref<Object> goField = GX_wxUtility::createImage("FieldTouch", goLayout->child("Quest_UI/TouchArea"),
                                                          GX_Sprite::getSprite(ZT_Def::TEX_NAME_SYS, "_Blank_Black"));
    goField->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    // With an alpha of 0 the board shows through, while the stretched image is there to take
    // touches over the whole area.
    goField->get<Image>()->setColor({0, 0, 0, 0});
    const Ref<ZT_MouseEvent_Avatar> touch = goField->add<ZT_MouseEvent_Avatar>();
    touch->onShortTap = bind(this, &Quest::onClick);
    touch->onSwipe = bind(this, &Quest::onSwipe);
    touch->onLongTap = bind(this, &Quest::onMapLongTap);
    touch->setup(ZT_QuestDef::TIME_MAP_LONG_TAP);
}

void Quest::_setupBattleUI() {
    cQuestUI->setupBattleUI();
    cBattle->init();
    cCircle->setup(cLTempBattleSymbol);
    cBattleEffect->setup(Object::find(ZT_QuestDef::HIERARCHY_BATTLE_EFFECT));
    cBattleItem->setup();
    cBattleCountDown->setup(cQuestUI->goBattleUI, fGraohucScaleGap, "ZT_QuestAnimEvent");
    // Finds the quest's interface by its path, so _setupQuestUI has to come before this step.
    cFryMess->setup();
    cQuestDeck->init();
    cQuestDeck->setup(cLTempDeck);
    const Ref<Object> goTelop = GX_wxUtility::createGo("Telop", goLayout);
    goTelop->setRect({.anchorMin{0, 0}, .anchorMax{1, 1}});
    cTelop->setup(goTelop);
    // Loaded up front, before play begins, rather than when playTelop first asks for one.
    for (int eTelop = 0; eTelop < ZT_Telop::MAX; ++eTelop) cTelop->load(ZT_Telop::E_TELOP(eTelop));
}

void Quest::_completeSetup() {
    for (auto& go : listDrawParts_Quest) go->get<ZT_DrawStyle>()->draw();
    if (isScoreRanking()) {
        // The score isn't stored itself but summed from the recorded hits. Adding stops once the
        // maximum is reached, and the 64-bit sum is then cut to it: with a maximum of 1000, hits
        // of 600, 500 and 300 run to 600 and 1100, the third is left out, and 1000 is shown.
        int64_t nScore = 0;
        for (auto& hit : cLTempBattleDamaged)
            if (nScore < nMaxScore) nScore += hit->DAMAGE;
        cRankPoint->setup(int(std::min<int64_t>(nScore, nMaxScore)), cLTempStage->HIGH_SCORE);
    }
    cQuestUI->update();
    updateHpBar();

    // An island's songs are in its stage's bundle: opened again for them, it would decode and keep all its pictures a second time.
    if (cLTempStage->EVENT_FLAG != 0) AssetBundleMng::unload(lower(cLTempStage->RESOURCES_PATH));
    // Has to follow cRankPoint->setup, which still creates its display from this bundle.
    AssetBundleMng::unload(questBundle);
    // The enemies' pieces were made in _placeEnemies, so the names gathered by _requestBundles are
    // used one last time and dropped.
    for (auto& [name, _] : dicKey_Enemy) AssetBundleMng::unload(name);
    dicKey_Enemy.clear();
    ZT_Navigation::releaseForced();
}
