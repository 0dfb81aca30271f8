#pragma once
#include <array>

#include "avatar/model/ZT_Avatar.h"
#include "engine/object/Routine.h"

class ZT_AvatarItem;

/// The costume stage, on the object of a page beside a `ZT_AvatarItem`. It keeps the player's models below "3DWorld_Costume": by
/// itself the one who leads, or at the page's request each of the six in her slot of the scroll view. What is tried on waits here
/// until the page commits it.
class Avatar : public Component {
    COMPONENT(Avatar)
public:
    static constexpr int AVATAR_STATUS_NON = 0, AVATAR_STATUS_ACTIVE = 1;
    static constexpr int AVATAR_ITEM_TYPE_LEFT = 3, AVATAR_ITEM_TYPE_RIGHT = 4;
    static constexpr const char *MY_AVATAR_OBJECT = "UserAvatar", *NOW_CHANGING_OBJECT = "NowChanging";
    static constexpr vec3 ChangingPos{-1.5f, 3.15f, 0}, StartPos{320, -160, 0}, StartPos2{320, -274, 0};
    static constexpr int characters = 6;
    using Done = Callback<void()>;
    using Ids = std::vector<int>;

    // A page with six slots clears both before the start, best in its template.
    bool isView = true;  // the single model is shown as soon as it is loaded
    ATTRIBUTE("view", isView);
    bool isCreated = true;  // the stage loads it by itself
    ATTRIBUTE("created", isCreated);

    Avatar();
    void wake() override;
    void start() override;
    void onDestroy() override;  // takes along all that it has made

    // --- models ---
    void Initialize();
    /// Of one character, or with 0 of all. None if there is no row.
    Ref<ListOf<L_USER_AVATAR>> GetAvatarList(int characterId) const;
    void _loadChara(const L_USER_AVATAR& row);  // the single model
    /// A slot. A reload leaves a model of the right rig as it is.
    void _loadChara(const L_USER_AVATAR& row, int nCharacter, bool isReload);
    void _loadChara(int nCharacter, bool isReload);
    /// Shows a try on the character in view: the item, or none, at the part `nType`; the four ids are what else she has on.
    void changeCostume(int nType, int nAvatarId, const Ref<L_USER_AVATAR_ITEM>& lUserAvatarItem, int nHairId, int nClotheId, int nLeftId,
                       int nRightId);
    /// The model in a character's slot; the first is the single model too. None if there is none.
    Ref<Object> userAvatar(int nCharacter = 1) const;
    Ref<Object> userShadow(int nCharacter = 1) const;  // once her entry has taken it out of the model
    void delete_();  // the first model only

    // --- showing; models stay where they were loaded, whatever place is named ---
    void avatarView(bool isView);
    void avatarView(bool isView, vec3 pos, bool isRandom);
    void avatarView(bool isView, bool isRandom, bool /*isMyRoom*/ = false) { avatarView(isView, {0, 0.44f, 0}, isRandom); }
    /// Shows the first model once it is dressed, unless the curtain is closed.
    Routine checkChange(vec3 pos = {}, bool isRandom = false);
    Routine UserAvatarReload(bool isView, Done callback);
    void StandView(bool isView);

    // --- a friend's model, which is the caller's ---
    void friendAvatarView(Ref<Object> FObj, bool isView, vec3 pos = {0, 0.25f, 0}, bool isRandom = false);
    void friendAvatarView(bool isView, vec3 pos = {0, 0.25f, 0}) { friendAvatarView(friendAvatar, isView, pos); }
    Routine checkFriendChange(Ref<Object> FObj, vec3 pos, bool isRandom);
    Routine checkFriendChange(vec3 pos);
    Routine checkFriendChange(Ref<Object> FObj, Done callback);

    // --- what is tried on ---
    void ChangeAvatarItem(int itemId, int itemType);
    void SetOffAvatarItem(int itemType);
    Ids getChanginItemIds() const;
    void resetChangeAvatarIds() { changeingItemIds.clear(); }
    Routine checkChangeAvatar(Done callback);
    Routine checkChange(Done callback);
    /// Forgets what was tried on. With the curtain it is the single model that changes, without it her slot is filled.
    void ChangeAvatarChara(int avatarId, int characterId, bool isReload, bool isCurtain);
    void ChangeAvatarChara(int avatarId, int characterId, bool isReload, bool isRandom, bool isCurtain);

    // --- commits; one is ignored while another of its kind is under way ---
    /// Called once when a commit has been answered. After one of costumes the blackboard's `nIsOverCost` tells whether it was refused.
    Done OnResult;
    void CommitAvatarItem(int characterId);
    void CommitAvatarItem(int memberId, int characterId, const Ids& itemIds, const Ids& OffItemType);
    Ref<ListOf<U_AVATAR>> ChangeUserAvatarSet(int userId, int characterId, int headId, int clotheId, int leftId, int rightId, const Ids& OffItems) const;
    int GetAvatarCost(int headId, int clotheId, int leftId, int rightId) const;
    /// Makes the avatar with that row id the one who leads.
    void CommitAvatarChara(int user_id, int avatar_Id) { ChangeUserAvatarSet(user_id, avatar_Id); }
    void ChangeUserAvatarSet(int user_id, int newId);
    static Ref<ListOf<U_AVATAR>> ConvertUserAvatarData(const ListOf<L_USER_AVATAR>& lAvatar);
    void ChangeAvatarApi(const ListOf<U_AVATAR>& avatarList);

    // --- curtain and motions ---
    void InitializeAnimation(Object* /*parent*/ = nullptr);
    /// Closes or opens the curtain; nothing can be pressed in between.
    Routine NowChanging(bool isChange, Done callback);
    /// She drops onto her place.
    void onAvatarAnimation(int nCharacterId) { doAvatarAnimation(nCharacterId); }
    void changeCostumeAnimation() { playOn(1, ZT_Avatar::COSTUME_CHANGE); }
    void commitCharacterAnimation() { playOn(1, ZT_Avatar::COSTUME_CHANGE2); }
    void rankupAvatarAnimation(int nCharacter);
    Routine setAnimSpeed(int nCharacter);  // ends that

    /// Notes how long each step of loading has taken.
    void MeasureAvatarCreate(float rapTime, const Text& msg, bool isSetData, bool isFinish);

    int userId;
    Ref<ZT_AvatarItem> avatarItemModel;
    Ref<Object> Footer, TapGuardObj, nowChanging, CurtainObj, friendAvatar;
    Dict<int, int> changeingItemIds;  // part type to item
    Dict<int, int> SetOffItemTypes;   // part type to itself
    bool isAvatarView = false;
    bool changeAnimation = false;  // the curtain is closing or closed
    bool isChangingClothe = false, isChangingCharacter = false, friendFlg = false;
    float startTime = 0, preRapTime = 0;
    Text textData;

private:
    struct Slot {
        Ref<ZT_Avatar> model;
        Ref<Object> shadow;
        void clear();
    };

    Ref<ZT_Avatar> modelOf(int nCharacter) const;
    /// True if the slot is empty now.
    bool clearOtherRig(Slot& slot, ZT_Avatar::E_VERSION eVersion);
    void buildInSlot(const L_USER_AVATAR& row, int nCharacter, vec3 position);
    Routine showWhenDressed(Ref<Object> model);
    void doAvatarAnimation(int nCharacterId);
    void playOn(int nCharacter, ZT_Avatar::E_ANIM eAnim);
    void blockTaps(bool isBlocked);
    void _onChangeCostumeAPI(bool bConnect);
    void _onChangeCharacterAPI(bool bConnect);
    void _onGetUserAvatarAPI(bool bConnect);

    std::array<Slot, characters> slots_;
};
