#pragma once
#include "core/Enumerations.h"
#include "home/ListPage.h"
#include "home/TryLink.h"

struct L_ITEM_LIST;

/// The page of what the player holds, items or event points, each with the way to where it is used.
class ItemList : public ListPage {
    COMPONENT(ItemList)
public:
    using E_ITEM_TYPES = ZT_Def::E_ITEM_TYPES;
    using ItemListTryMoveType = TryLink::Kind;
    static constexpr char ItemPrefabPath[] = "Graphics/Home/Prefab/ItemNode";

    void onPageStart() override;
    void onPageIn() override { InitializeScene(); }
    void InitializeScene();
    void changeTab();
    void createItems();  // out of the stored table

    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void OnOptionButtonClick(int nNextItemEventType);  // a tab
    OPERATION(OnOptionButtonClick);
    void reload();
    void OnClickTryButton(int itemId, const Text& sMoveValue);

private:
    Ref<ListOf<L_ITEM_LIST>> storedItems() const;
    void fillRow(Object& row, const L_ITEM_LIST& item);
    void _onGetEventPointListAPI(bool success);

    E_ITEM_TYPES itemType = E_ITEM_TYPES::EventPoint;
};
