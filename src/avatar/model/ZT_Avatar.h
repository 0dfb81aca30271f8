#pragma once
#include <vector>

#include "data/records/Avatar.h"
#include "engine/motion/Animator.h"

struct L_FRIEND;
struct L_TEMP_FRIEND;

/// A character in her costume, as every screen drives it, whichever rig she has. Its object has the children "Avatar", which
/// carries animator and parts, and "Shadow". See docs/figures.md.
///
///     Ref<ZT_Avatar> avatar = AvatarModel::create(AvatarModel::versionOf(row), row.CHARACTER_ID, parent);
///     avatar->setup(row);
///     co_await until([avatar] { return avatar->isLoadComplete(); });
class ZT_Avatar : public Component {
    COMPONENT(ZT_Avatar)
public:
    enum E_STATE { NONE, INIT, LOAD, DRAW };
    /// Places in the list of worn items. Right comes before left here, unlike in the part types of the tables.
    enum class E_ASSET_TYPE { HEAD, BODY, ITEM_R, ITEM_L, MAX };
    enum class E_VERSION { NONE, FIRST, SECOND };
    enum E_ANIM {
        RESET, STAND, JUMP, DAMAGE, CONFUSION, QUEST_START, MOVE_TILE, WAVEHAND, SKIP, SNOOZE, EXCITEMENT, GOODHUMOR, JUMP_SHORT, SKATE,
        QUEST_GOAL, REVERSE, FRIEND_ENCOUNTER, PANIC, ONEDARI, SING, COSTUME_CHANGE, GUTS, COSTUME_CHANGE2, APPLAUSE, THINKING,
        JUMP_LARGE, RECOVERY, SP, MAX,
    };
    /// Each names a state of the controller and the switch that leads there.
    static constexpr const char* ANIM_NAME[MAX] = {
        "Reset", "Stand", "Jump", "Damage", "Confusion", "QuestStart", "MoveTile", "WaveHand", "Skip", "Snooze", "Excitement", "GoodHumor",
        "JumpShort", "Skate", "QuestGoal", "Reverse", "FriendEncounter", "Panic", "Onedari", "Sing", "CostumeChange", "Guts",
        "CostumeChange2", "Applause", "Thinking", "JumpLarge", "Recovery", "Sp",
    };
    // The words in a bundle's name that tell which part it dresses.
    static constexpr const char *ASSET_KEY_HEAD = "head", *ASSET_KEY_BODY = "body", *ASSET_KEY_ITEM_L = "iteml", *ASSET_KEY_ITEM_R = "itemr";

    struct AvatarInfo {
        int nUserId = 0;
        int nHairId = 0, nClotheId = 0;
        int nHairSp = 0, nClotheSp = 0, nLeftSp = 0;
        int nLeftId = 0, nRightId = 0;  // from 1 on the hand holds something
        int nRightSp = 0;               // not 0: that of the right hand is a pet
        std::vector<Ref<Object>> listBody, listHead, listFace;
        Ref<Object> goItemR, goItemL, goPet;
    };

    // --- dressing, which the rigs do ---
    virtual void setAnimator(const Ref<AnimatorGraph>&) {}
    /// By the names of the four bundles.
    virtual void setup(int /*nUserId*/, const Text& /*sHairId*/, const Text& /*sClotheId*/, const Text& /*sLeftId*/, const Text& /*sRightId*/) {}
    /// One part of an avatar that is set up: 1 head, 2 clothes, 3 left hand, 4 right hand. No item empties a hand.
    virtual void setup(int /*nType*/, const Ref<L_USER_AVATAR_ITEM>&) {}
    virtual void setup(const L_USER_AVATAR&) {}
    virtual void setup(const L_TEMP_FRIEND&) {}
    virtual void setup(const L_FRIEND&) {}
    virtual void drawAvatar(bool /*bDraw*/) {}
    virtual void playSpAnim(const Text& /*sAnimName*/, const Ref<Clip>& /*baseClip*/, const Ref<Clip>& /*faceClip*/) {}

    /// All four parts have come or have failed, and she is shown.
    bool isLoadComplete() const { return eState == DRAW; }
    /// None where nothing is worn, and for friends.
    Ref<L_USER_AVATAR_ITEM> getAvatarItem(E_ASSET_TYPE eType) const;
    Ref<L_USER_AVATAR_ITEM> getUserActiveAvatarItem(E_ASSET_TYPE eType) const;

    // --- place ---
    void setPos(vec3 vecPos) { object().setPosition(vecPos); }
    void setScale(vec3 vecScale) { object().setScale(vecScale); }
    void setActive(bool bActive) { object().setActive(bActive); }
    void drawShadow();
    void hideShadow();

    // --- motions ---
    void play();
    void pause();
    void setAnimSpeed(float fSpeed) { fAnimSpeed = fSpeed; }  // from the next play on
    float MoveSpeed() const { return fMoveSpeed; }
    void MoveSpeed(float fSpeed);  // tells the controller too
    void setMoveSpeed(float fSpeed) { fMoveSpeed = fSpeed; }
    /// Sets the switch and leaves the rest to the controller.
    void playAnim(E_ANIM eAnim);
    void playAnim(std::string_view sAnim);
    /// Whatever is playing. The motion that was last played by its number is blended into.
    void playAnim_fixed(E_ANIM eAnim, bool bReset = true, float fFixedTime = 0);
    void playAnim_fixed(std::string_view sAnim, bool bReset = true, float fFixedTime = 0);
    void stopAnim(std::string_view sAnim);
    bool isStand() const { return isAnim(STAND); }
    bool isAnim(E_ANIM eAnim) const { return isAnim(ANIM_NAME[eAnim]); }
    bool isAnim(std::string_view sAnim) const { return animChara && animChara->isIn(sAnim); }
    /// Of the present motion, whatever its name.
    bool isAnimComplete(std::string_view = {}) const { return animChara && animChara->time() >= 1; }
    std::vector<Text> getAnimNameList(AnimatorGraph::Kind eKind) const;

    Ref<Object> goChara, goShadow;
    Ref<Animator> animChara;
    AvatarInfo cAvatarInfo;
    E_STATE eState = NONE;
    std::vector<Ref<L_USER_AVATAR_ITEM>> listAvatarItem;
    int nDLCount = 0;  // parts that have come or failed since the last whole setup
    float fAnimSpeed = 1, fMoveSpeed = 0;
    E_ANIM eAnimType = RESET;
    E_VERSION eVer = E_VERSION::NONE;
};
