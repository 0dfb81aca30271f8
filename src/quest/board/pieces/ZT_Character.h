/*
 * Keeps the player and the friends in one list and lets callers address each by the id that
 * addChara returns. A caller starts a move by id, keeps calling update, and polls isWait or
 * isMoving to learn when it is over. Speeds are stored as durations, so switchSpeed has to run
 * before the first move.
 */
#pragma once
#include "avatar/model/ZT_Avatar.h"
#include "battle/EntryIds.h"
#include "battle/sides/CharacterSkills.h"
#include "data/records/Battle.h"
#include "quest/board/tiles/ZT_Map.h"

class Quest;

/// The player's character and the friends who wait on the board: how they hop, slide and warp, and their skills in battle.
class ZT_Character : public CharacterSkills, EntryIds {
public:
    // A walk or slide goes straight back to WAIT. A warp passes through WARP_IN, WARP_MOVE,
    // WARP_OUT_WAIT and WARP_OUT before it does.
    enum class E_STATE { WAIT, MOVE, SKATE, FRIEND_ENCOUNTER, WARP_IN, WARP_MOVE, WARP_OUT_WAIT, WARP_OUT, GOAL };

    struct Player : Asset {
        int nId = 0;
        E_STATE eState = E_STATE::WAIT;
        Ref<Object> goChara;   // stands on the board
        Ref<Object> goAvatar;  // hops above it
        Ref<Object> goFriendName;
        ZT_QuestDef::E_TARGET_TYPE eCharaType{};
        E_MOVE_DIR eMove{};
        Ref<ZT_Avatar> cAvatar;  // none once a friend has left
        // The tile last reached and the one a move leads to; the second is copied into the first
        // on arrival.
        Cell vecTilePos{0}, vecTileNextPos{0};
        vec3 vecWorldPos{0}, vecAvatarPos{0};
        // The current size during a warp, and the unmirrored base from which each scale is
        // computed.
        vec3 vecScale{1}, vecScaleInit{1};
        int nDbIdx = 0;
        vec3 vecMoveStartPos{0}, vecMoveEndPos{0};
        Ref<L_TEMP_FRIEND> cLTempFriend;  // one of the two
        Ref<L_USER_AVATAR> cLUserAvatar;
        // May lie in the future, which delays the start of a warp's flight.
        double fAnimStartTime = 0;
        bool bGreeted = false;  // the motion of a friend who leaves has begun
    };

    explicit ZT_Character(Quest& quest);

    int addChara(Cell vecStart, Object* goParent, const Ref<L_USER_AVATAR>& cAvatar, int nDBIdx, const Skills& cSkill,
                 const BattleSkills& cLTempBattleSkill);
    int addChara(Cell vecStart, Object* goParent, const Ref<L_TEMP_FRIEND>& cAvatar, int nDBIdx, const Skills& cSkill,
                 const BattleSkills& cLTempBattleSkill);
    void switchSpeed(float fSpeed);
    void update();

    void setPos(int nId);
    void setPos(int nId, Cell vecTilePos);
    // During a move this is still the tile of departure, while getWorldPos already follows the
    // figure.
    Cell getTilePos(int nId) const { return getPlayer(nId)->vecTilePos; }
    vec3 getWorldPos(int nId) const { return getPlayer(nId)->vecWorldPos; }
    int getDbIdx(int nId) const { return getPlayer(nId)->nDbIdx; }
    void setActive(int nId, bool bActive);

    void walkChara(int nId, E_MOVE_DIR eMove, Cell vecEndPos);
    void skateChara(int nId, E_MOVE_DIR eMove, Cell vecEndPos);
    void warpChara(int nId, Cell vecEndPos);

    void playAction_forTile(int nId, ZT_Map::E_TYPE eTileType);
    void setAnim(int nId, ZT_Avatar::E_ANIM eAnim);
    void setAnim(int nId, const Text& sAnim);
    void setAnim_fixed(int nId, ZT_Avatar::E_ANIM eAnim);
    void playAnim_FriendEncounter(int nId);

    bool isWait(int nId) const;
    // Looks at the state alone, so it is also true during a greeting and can turn false before the
    // motion has ended; isWait checks the pose too.
    bool isMoving(int nId) const { return getPlayer(nId)->eState != E_STATE::WAIT; }
    bool isGoalAnimComplete(int nId) const;
    bool isLoadComplete(int nId) const;

private:
    Ref<Player> getPlayer(int nId) const { return entry(listPlayer, nId); }
    Player& _createPlayer(Cell vecStart, Object* goParent, ZT_QuestDef::E_TARGET_TYPE eChara, int nDBIdx);
    template <class Record>
    void _createAvatar(Player& player, const Record& record, ZT_Avatar::E_VERSION eVersion, int nCharaId);
    void _createNameBalloon(Player& player);
    void _startMove(Player& player, E_STATE eState, Cell vecEndPos);
    void _updateHop(Player& player, float fTime, float fHeight);
    bool _updateGreeting(Player& player);
    void _updateWarpIn(Player& player);
    void _updateWarpMove(Player& player);
    void _updateWarpOutWait(Player& player);
    void _updateWarpOut(Player& player);

    Ref<Quest> cQuest;
    std::vector<Ref<Player>> listPlayer;
    // All are 0 until switchSpeed has been called.
    float fSpd_CharaMove = 0, fSpd_CharaSkate = 0;  // seconds, as all of these
    float fSpd_WarpIn = 0, fSpd_WarpOut = 0, fSpd_WarpMove = 0, fSpd_WarpOutWait = 0, fSpd_WarpJump = 0;
};
