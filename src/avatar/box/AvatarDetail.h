#pragma once
#include "data/records/Avatar.h"
#include "home/PageBase.h"

/// One costume, laid over the list that opened it: its pictures, cost, rank, skills, who may wear it, and its lock.
class AvatarDetail : public PageBase {
    COMPONENT(AvatarDetail)
public:
    enum class characterList { Noza = 1, Juv, Vyx, Nirel, Borun, Sadia };

    // The opener sets both before the first frame.
    int ItemId = 0;  // in the book that of the game's item, else that of the player's
    Text Type;       // the name of the list's object

    void onPageStart() override;
    void Init();
    void InitLoad();
    void LockMarkChange();
    void OnLockButtonClick();
    OPERATION(OnLockButtonClick);
    void LockAvatarItems(int userId, int itemId);
    void ChangeAvatarItemsApi(const ListOf<U_AVATAR_ITEM>& data);
    void OnItemButtonClick();
    OPERATION(OnItemButtonClick);
    void ChangeItemView(const Text& path, const Text& name, const Text& maxPath, const Text& maxName);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void SetEnd(bool isFinalize);

private:
    struct Shown;
    Shown shown() const;
    bool isBook() const { return Type == "AvatarBook"; }
    void showWearers(int targetSetId);
    void showSkills(const Shown& values);
    void _onChangeAvatarItemsApi(bool bConnect);

    int userId = 0;
    Ref<L_USER_AVATAR_BOOK> uBook;
    Ref<L_USER_AVATAR_ITEM> vAvatarItem;
    bool isLock = false, isMaxRank = false;
    bool isMaxView = false;     // the next tap puts the look of the highest rank into "ItemMaxRank"
    bool isLockChange = false;  // the server has confirmed one
    bool isBackButton = false, isLockButton = false;
};
