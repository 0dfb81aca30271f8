/*
 * Builds the figures of the player and of friends and moves them over the board, with a small
 * state machine for each figure. The calls that start a walk, slide, warp or greeting only record
 * a state, a start time and, for moves, the two end points. update then works out from the elapsed
 * time where each figure is and puts it back to WAIT at the end. The tile of a figure changes only
 * on arrival, so until then it still counts as standing on the old one.
 */
#include "quest/board/pieces/ZT_Character.h"

#include <cmath>
#include <numbers>

#include "avatar/model/AvatarModel.h"
#include "core/AssetBundleMng.h"
#include "core/ZT_Master.h"
#include "core/ZT_Math.h"
#include "engine/base/Numbers.h"
#include "engine/object/Time.h"
#include "engine/ui/Label.h"
#include "quest/board/Quest.h"

namespace {
constexpr SkillPolicy CHARACTER_POLICY{.side = E_CHARA_TYPE::PLAYER,
                                       .search = E_TARGET_SEARCH_TYPE::RANDOM,
                                       .upperValue = false,
                                       .costume = SkillPolicy::Costume::magical,
                                       .healTime = 0.6f,
                                       .healDistance = 0.4f};
constexpr vec3 SCALE_CHARA_INIT_V1{0.59f, 0.59f, 0.05f}, SCALE_CHARA_INIT_V2{0.65f, 0.65f, 1};
// Added to the start time of the warp's flight and not divided by the speed in switchSpeed.
constexpr float warpPause = 0.2f;      // at any speed
constexpr float warpJumpMidpoint = 3;
constexpr float greetingPatience = 1;  // seconds for the motion to begin: a rig may lack it

// The priority is taken off z alone, so figures that share a tile differ in depth but not in
// place.
vec3 standingPlace(Cell cell, float fPriority) { return ZT_Map::getWorldPos_fromTilePos(cell) - vec3(0, 0, fPriority); }
}  // namespace

ZT_Character::ZT_Character(Quest& quest) : CharacterSkills(quest, CHARACTER_POLICY), cQuest(&quest) {}

int ZT_Character::addChara(Cell vecStart, Object* goParent, const Ref<L_USER_AVATAR>& cAvatar, int nDBIdx,
                           const Skills& cSkill, const BattleSkills& cLTempBattleSkill) {
    Player& player = _createPlayer(vecStart, goParent, E_TARGET_TYPE::CHARA_PLAYER, nDBIdx);
    player.cLUserAvatar = cAvatar;
    _createAvatar(player, *cAvatar, AvatarModel::versionOf(*cAvatar), cAvatar->CHARACTER_ID);
    // The items are read from the finished model, so a player whose model could not be created
    // gets no item skills here.
    for (auto eHand : {ZT_Avatar::E_ASSET_TYPE::ITEM_R, ZT_Avatar::E_ASSET_TYPE::ITEM_L})
        if (player.cAvatar) _setAvatarItemSkill(player.nId, player.cAvatar->getAvatarItem(eHand), cSkill, cLTempBattleSkill);
    return player.nId;
}

int ZT_Character::addChara(Cell vecStart, Object* goParent, const Ref<L_TEMP_FRIEND>& cAvatar, int nDBIdx,
                           const Skills& cSkill, const BattleSkills&) {
    Player& player = _createPlayer(vecStart, goParent, E_TARGET_TYPE::CHARA_FRIEND, nDBIdx);
    player.cLTempFriend = cAvatar;
    _createAvatar(player, *cAvatar, AvatarModel::versionOf(cAvatar->HAIR_ID, cAvatar->CLOTHE_ID), readInt(cAvatar->CHARACTER_ID).value_or(0));
    // Has to follow _createAvatar, which sets the unmirrored scale. vecScaleInit itself stays
    // positive, as the base for later turns.
    player.goAvatar->setScale(player.vecScaleInit * vec3(-1, 1, 1));  // facing the player
    // A friend already met still gets an entry, an id and the item skill, but starts hidden and
    // without a balloon.
    if (cAvatar->IS_MEET > 0)
        player.goChara->setActive(false);
    else
        _createNameBalloon(player);
    _setFriendItemSkill(player.nId, cAvatar, cSkill);
    return player.nId;
}

ZT_Character::Player& ZT_Character::_createPlayer(Cell vecStart, Object* goParent, E_TARGET_TYPE eChara, int nDBIdx) {
    // The list holds references to the entries, so this one stays valid when the list grows later.
    Player& player = *listPlayer.emplace_back(make<Player>());
    player.nId = _createId();
    player.eCharaType = eChara;
    player.nDbIdx = nDBIdx;
    player.goChara = Object::make("Player_" + toText(player.nId), goParent);
    // Comes last because setPos finds the entry by its id and reads its kind and its object.
    setPos(player.nId, vecStart);
    return player;
}

template <class Record>
void ZT_Character::_createAvatar(Player& player, const Record& record, ZT_Avatar::E_VERSION eVersion, int nCharaId) {
    player.cAvatar = AvatarModel::create(eVersion, nCharaId, player.goChara);
    // An empty object stands in for a missing model, so the code that moves and scales goAvatar
    // needs no check. Only cAvatar tells whether there is a model.
    player.goAvatar = player.cAvatar ? Ref<Object>(&player.cAvatar->object()) : Object::make("Avatar", player.goChara);
    player.vecScale = player.vecScaleInit = eVersion == ZT_Avatar::E_VERSION::FIRST ? SCALE_CHARA_INIT_V1 : SCALE_CHARA_INIT_V2;
    player.goAvatar->setScale(player.vecScaleInit);
    if (!player.cAvatar) return;
    player.cAvatar->setup(record);
    player.cAvatar->hideShadow();
}

void ZT_Character::_createNameBalloon(Player& player) {
    player.goFriendName = AssetBundleMng::instantiate(ZT_QuestDef::ASSETBUNDLE_PATH_QUEST, "NameBalloon", player.goChara);
    if (!player.goFriendName) return;
    player.goFriendName->setPosition({0, 3.2f, 0});
    const L_TEMP_FRIEND& row = *player.cLTempFriend;
    const bool showsRank = ZT_Master::isVersion_enableDebug({ZT_Master::E_VERSION::V_0_0_999});
    const Ref<Label> name = player.goFriendName->child("Balloon/Name")->get<Label>();
    // Markup characters in a friend's name are to be shown as they are, not interpreted.
    name->setMarkup(false);
    name->setText(showsRank ? Text(row.FRIEND_NAME + "(" + toText(row.LV)) : row.FRIEND_NAME);
}

// Turns the speed into durations: at speed 2 each takes half as long, so fSpeed must not be 0.
// Moves read the duration anew at each update, so a change also affects one that is under way. The
// animation speed reaches only figures already in the list.
void ZT_Character::switchSpeed(float fSpeed) {
    using namespace ZT_QuestDef;
    fSpd_CharaMove = TIME_MOVE_WALK / fSpeed;
    fSpd_CharaSkate = TIME_MOVE_SKATE / fSpeed;
    fSpd_WarpIn = TIME_WARP_IN / fSpeed;
    fSpd_WarpOut = TIME_WARP_OUT / fSpeed;
    fSpd_WarpMove = TIME_WARP_MOVE / fSpeed;
    fSpd_WarpOutWait = TIME_WARP_OUT_WAIT / fSpeed;
    fSpd_WarpJump = TIME_WARP_JUMP / fSpeed;
    for (auto& player : listPlayer)
        if (player->cAvatar) player->cAvatar->setAnimSpeed(fSpeed);
}

void ZT_Character::setPos(int nId) {
    Player& player = *getPlayer(nId);
    const bool isPlayer = player.eCharaType == E_TARGET_TYPE::CHARA_PLAYER;
    player.vecWorldPos = ZT_Map::getWorldPos_fromTilePos(player.vecTilePos);
    player.goChara->setPosition(standingPlace(player.vecTilePos, isPlayer ? ZT_QuestDef::PRIORITY_PLAYER : ZT_QuestDef::PRIORITY_FRIEND));
}

void ZT_Character::setPos(int nId, Cell vecTilePos) {
    getPlayer(nId)->vecTilePos = vecTilePos;
    setPos(nId);
}

void ZT_Character::setActive(int nId, bool bActive) {
    const Player& player = *getPlayer(nId);
    // A friend already met stays hidden whatever is asked. The check for the model also covers a
    // friend who has left, whose object is destroyed.
    if (!player.cAvatar || (player.cLTempFriend && player.cLTempFriend->IS_MEET == 1)) return;
    player.goChara->setActive(bActive);
}

// Start and end are worked out from tiles, not from where the object is now. A move begun before
// the last one has ended would therefore jump back to the old tile.
void ZT_Character::_startMove(Player& player, E_STATE eState, Cell vecEndPos) {
    player.eState = eState;
    player.fAnimStartTime = Time::now();
    player.vecTileNextPos = vecEndPos;
    player.vecMoveStartPos = standingPlace(player.vecTilePos, ZT_QuestDef::PRIORITY_PLAYER);
    player.vecMoveEndPos = standingPlace(vecEndPos, ZT_QuestDef::PRIORITY_PLAYER);
}

void ZT_Character::walkChara(int nId, E_MOVE_DIR eMove, Cell vecEndPos) {
    Player& player = *getPlayer(nId);
    _startMove(player, E_STATE::MOVE, vecEndPos);
    player.eMove = eMove;
    setAnim(nId, ZT_Avatar::JUMP);
    const bool isRight = eMove == E_MOVE_DIR::R_UP || eMove == E_MOVE_DIR::R_DOWN;
    // Unmirrored figures face right, so both left directions flip x. Scaling from vecScaleInit
    // keeps repeated turns from adding up.
    player.goAvatar->setScale(player.vecScaleInit * vec3(isRight ? 1 : -1, 1, 1));
}

// Leaves the scale alone, so the figure slides with the facing it had before.
void ZT_Character::skateChara(int nId, E_MOVE_DIR eMove, Cell vecEndPos) {
    Player& player = *getPlayer(nId);
    _startMove(player, E_STATE::SKATE, vecEndPos);
    player.eMove = eMove;
    setAnim(nId, ZT_Avatar::SKATE);
}

// Only the first of four states is set here; each warp step in update sets the next one.
void ZT_Character::warpChara(int nId, Cell vecEndPos) { _startMove(*getPlayer(nId), E_STATE::WARP_IN, vecEndPos); }

void ZT_Character::update() {
    for (auto& player : listPlayer) {
        switch (player->eState) {
            case E_STATE::MOVE: _updateHop(*player, fSpd_CharaMove, ZT_QuestDef::Y_OFFSET_WALK_MIDPOINT); break;
            case E_STATE::SKATE: _updateHop(*player, fSpd_CharaSkate, 0); break;
            case E_STATE::FRIEND_ENCOUNTER:
                // While a greeting lasts the loop ends here, so figures further down the list are
                // not advanced in this pass.
                if (!_updateGreeting(*player)) return;
                break;
            case E_STATE::WARP_IN: _updateWarpIn(*player); break;
            case E_STATE::WARP_MOVE: _updateWarpMove(*player); break;
            case E_STATE::WARP_OUT_WAIT: _updateWarpOutWait(*player); break;
            case E_STATE::WARP_OUT: _updateWarpOut(*player); break;
            default: break;
        }
    }
}

// Moves the two objects separately: goChara goes straight from tile to tile while goAvatar rises
// and falls above it. With a height of 0, as for sliding, the avatar stays down.
void ZT_Character::_updateHop(Player& player, float fTime, float fHeight) {
    const float t = ZT_Math::elapsed(player.fAnimStartTime, fTime);
    if (t < 1) {
        player.vecWorldPos = glm::mix(player.vecMoveStartPos, player.vecMoveEndPos, t);
        player.vecAvatarPos.y = ZT_Math::getBezPoint(0, fHeight, 0, t);
    } else {
        // The end is set outright, since the last frame rarely falls on t = 1. Clearing the
        // avatar's offset puts it back on the ground, and the tile changes in the same step as the
        // state.
        player.vecWorldPos = player.vecMoveEndPos;
        player.vecAvatarPos = vec3(0);
        player.vecTilePos = player.vecTileNextPos;
        player.eState = E_STATE::WAIT;
    }
    player.goAvatar->setPosition(player.vecAvatarPos);
    player.goChara->setPosition(player.vecWorldPos);
}

/// True once the friend has gone.
bool ZT_Character::_updateGreeting(Player& player) {
    // Waits in two stages: up to greetingPatience for the motion to begin, then for it to
    // complete. If it never begins, as without a model, the friend leaves after 1 second; if it
    // began and another motion has replaced it, the friend leaves at once.
    if (player.cAvatar && player.cAvatar->isAnim(ZT_Avatar::FRIEND_ENCOUNTER)) {
        player.bGreeted = true;
        if (!player.cAvatar->isAnimComplete()) return false;
    } else if (!player.bGreeted && ZT_Math::elapsed(player.fAnimStartTime, greetingPatience) < 1) {
        return false;
    }
    // The entry stays in the list, so its id can still be asked for. Clearing cAvatar makes the
    // animation calls and setActive skip it, and WAIT lets isWait report it as done.
    player.goChara->destroy();
    player.cAvatar.clear();
    player.eState = E_STATE::WAIT;
    return true;
}

void ZT_Character::_updateWarpIn(Player& player) {
    const float t = ZT_Math::elapsed(player.fAnimStartTime, fSpd_WarpIn);
    // From the end on the size is exactly 0, so the figure is invisible during the whole flight.
    const float fSize = t < 1 ? ZT_Math::getBezPoint(1, 1, 0, t) : 0;
    player.vecScale = player.vecScaleInit * vec3(fSize, fSize, 1);
    player.goAvatar->setScale(player.vecScale);
    if (t < 1) return;
    // The start lies in the future, so elapsed time is negative at first and _updateWarpMove
    // returns early. If now is 10, the flight begins at 10.2.
    player.fAnimStartTime = Time::now() + warpPause;
    player.eState = E_STATE::WARP_MOVE;
}

void ZT_Character::_updateWarpMove(Player& player) {
    const float t = ZT_Math::elapsed(player.fAnimStartTime, fSpd_WarpMove);
    if (t < 0) return;
    const vec3 start = player.vecMoveStartPos, end = player.vecMoveEndPos;
    if (t < 1) {
        // Eases in and out: t = 0.25 gives about 0.15, 0.5 gives 0.5 and 0.75 gives about 0.85.
        const float eased = (1 - std::cos(t * std::numbers::pi_v<float>)) / 2;
        player.vecWorldPos = {ZT_Math::getBezPoint(start.x, end.x, end.x, eased), ZT_Math::getBezPoint(start.y, end.y, end.y, eased),
                              blend(start.z, end.z, eased)};
    } else {
        // The figure still has size 0 here, so the motion is already running when it begins to
        // grow. The tile has to be set now because the next step uses it for the gimmick.
        setAnim(player.nId, ZT_Avatar::DAMAGE);
        player.vecWorldPos = end;
        player.vecTilePos = player.vecTileNextPos;
        player.fAnimStartTime = Time::now();
        player.eState = E_STATE::WARP_OUT_WAIT;
    }
    player.goChara->setPosition(player.vecWorldPos);
}

void ZT_Character::_updateWarpOutWait(Player& player) {
    if (ZT_Math::elapsed(player.fAnimStartTime, fSpd_WarpOutWait) < 1) return;
    player.eState = E_STATE::WARP_OUT;
    player.fAnimStartTime = Time::now();
    cQuest->cMap->playGimmickAction(player.vecTilePos.x, player.vecTilePos.y);
}

// Growth and jump start together but have their own durations, and the jump alone ends the state.
// The growth must not take longer, or the figure would stop at a partial size. Capping t at 1
// brings the last frame down to the ground.
void ZT_Character::_updateWarpOut(Player& player) {
    const float t = std::min(ZT_Math::elapsed(player.fAnimStartTime, fSpd_WarpJump), 1.f);
    const float fSize = blend(0, 1, ZT_Math::elapsed(player.fAnimStartTime, fSpd_WarpOut));
    player.vecScale = player.vecScaleInit * vec3(fSize, fSize, 1);
    player.vecAvatarPos.y = ZT_Math::getBezPoint(0, warpJumpMidpoint, 0, t);
    player.goAvatar->setScale(player.vecScale);
    player.goAvatar->setPosition(player.vecAvatarPos);
    if (t >= 1) player.eState = E_STATE::WAIT;
}

void ZT_Character::playAction_forTile(int nId, ZT_Map::E_TYPE eTileType) {
    switch (eTileType) {
        case ZT_Map::DAMAGE_EFFECT:
        case ZT_Map::DAMAGE_S:
        case ZT_Map::DAMAGE_L: return setAnim(nId, ZT_Avatar::DAMAGE);
        case ZT_Map::RECOVERY: return setAnim(nId, ZT_Avatar::RECOVERY);
        case ZT_Map::REVARSE:
            // The reversal applies to the quest even if the figure has no model to play the
            // motion.
            cQuest->bReversal = true;
            return setAnim(nId, ZT_Avatar::REVERSE);
        case ZT_Map::START: return setAnim(nId, ZT_Avatar::QUEST_START);
        case ZT_Map::GOAL: return setAnim(nId, ZT_Avatar::QUEST_GOAL);
        default: return;
    }
}

// Like the two setters below, drops the request when there is no model, so callers need not check.
void ZT_Character::setAnim(int nId, ZT_Avatar::E_ANIM eAnim) {
    if (auto avatar = getPlayer(nId)->cAvatar) avatar->playAnim(eAnim);
}

void ZT_Character::setAnim(int nId, const Text& sAnim) {
    if (auto avatar = getPlayer(nId)->cAvatar) avatar->playAnim(sAnim);
}

void ZT_Character::setAnim_fixed(int nId, ZT_Avatar::E_ANIM eAnim) {
    if (auto avatar = getPlayer(nId)->cAvatar) avatar->playAnim_fixed(eAnim, true, 0);
}

void ZT_Character::playAnim_FriendEncounter(int nId) {
    Player& player = *getPlayer(nId);
    player.eState = E_STATE::FRIEND_ENCOUNTER;
    // The patience in _updateGreeting is counted from here, not from the first frame of the
    // motion.
    player.fAnimStartTime = Time::now();
    setAnim(nId, ZT_Avatar::FRIEND_ENCOUNTER);
    // Shifts the friend along z in the same direction as the priorities do, beyond its normal
    // place.
    player.goChara->setWorldPosition(player.goChara->worldPosition() - vec3(0, 0, 2));
    if (player.goFriendName) player.goFriendName->setActive(false);
}

bool ZT_Character::isWait(int nId) const {
    const Player& player = *getPlayer(nId);
    // Has to come first: a friend who has left has no model, and its goChara is already destroyed.
    if (!player.cAvatar) return player.eState == E_STATE::WAIT;
    // A hidden figure counts as waiting whatever its state, so nobody waits for a motion that is
    // not seen.
    if (!player.goChara->activeInTree()) return true;
    return player.eState == E_STATE::WAIT && player.cAvatar->isStand();
}

// Asks for a finished motion where isWait asks for the standing pose, and makes no exception for
// hidden figures.
bool ZT_Character::isGoalAnimComplete(int nId) const {
    const Player& player = *getPlayer(nId);
    return player.eState == E_STATE::WAIT && (!player.cAvatar || player.cAvatar->isAnimComplete());
}

bool ZT_Character::isLoadComplete(int nId) const {
    const Ref<ZT_Avatar> avatar = getPlayer(nId)->cAvatar;
    // Without a model there is nothing to load, so a caller that waits for loading is not held up.
    return !avatar || avatar->isLoadComplete();
}
