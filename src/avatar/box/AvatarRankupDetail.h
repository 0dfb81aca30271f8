#pragma once
#include "data/records/Avatar.h"
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

/// Raises one of the player's costumes by a rank: asks the server what that takes, shows it beside what he has, and sends the
/// step. It stands in the place of the list that opened it, and loads itself again for the next rank.
class AvatarRankupDetail : public Component {
    COMPONENT(AvatarRankupDetail)
public:
    // The opener sets both, then calls `Init`.
    int ItemId = 0;
    Text Type;  // the name of the list's object

    void Init();
    void InitLoad();  // fills the view with what is known by now
    void Reload();
    void SetItemRecord(Object& row, const Text& path, const Text& sprite, const Text& name, int owned, int needed, int rank);
    void SetRankUpItemData(const Text& name, int current, int next, int gold, bool isAllowed);
    void SetExecButton(bool isEnabled);
    void StartToEnhanceDetail();

    void RequireRankUpMaterialList(int itemId, int avatarItemId, int rank);
    void GetAssetBundleMaterial();
    void OnRankUpButton();
    OPERATION(OnRankUpButton);
    void RankUpAvatarItemApi(int itemId, int rank);
    void OnResult();

    /// Tells why it can't be done. The dialog outlives the page.
    void DisplayDialog(const Text& title, const Text& message);
    void onWindowClick(const Ref<Object>& go, ZT_WindowMng::E_BTN_TYPE eBtnType);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnEndTap(const Text& menuName);
    void SetEnd(bool isFinalize);

    void wake() override;

private:
    using Requirement = M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM;

    void _onRequireRankUpMaterialListAPI(bool bConnect);
    void _onRankUpAvatarItemAPI(bool bConnect);
    bool wouldCostTooMuch(int nextCost) const;
    int countCopies(const Requirement& requirement);
    bool addRow(size_t index);  // whether that requirement is met
    void removeRows();
    void refuse(const Text& title, const char* messageId);
    void takeFooter();

    int userId = 0, avatarCost = 0, rank = 0;
    Ref<L_USER_AVATAR_ITEM> vAvatarItem;
    ListOf<Requirement> rankUpDatas;  // empty until the server has told
    int rankUpGolds = 0;
    Dict<int, Ref<L_USER_AVATAR_MATERIAL>> userMaterials;
    Dict<size_t, int> userItemCnt;  // the copies that can be used up, by the requirement's place
    bool isCostOver = false;
    bool isFavorite = false, isWear = false;  // copies are lacking, and one that could have served is locked, or worn
    bool isBackButton = false;

    std::vector<Ref<Object>> rankUpObj;
    Ref<Object> avatarEnhanceObj, RankUpExplainWindowObj, MaterialWindowObj, tableObj;
};
