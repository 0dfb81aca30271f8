/*
 * Opens a costume list as a screen and sets its options by type: the book gets its own header, the
 * other types the stock count, and only recycling gets the sell footer, a selection limit and the
 * refusal of favorites. The back button changes to the costume menu and destroys the screen.
 */
#include "avatar/box/AvatarList.h"

#include "avatar/list/CostumeScreens.h"
#include "home/HomePages.h"

REGISTER(AvatarList)

Ref<ZT_AvatarList> AvatarList::open(ZT_AvatarList::AvatarListType type) {
    const Ref<ZT_AvatarList> list = CostumeScreens::lay("AvatarList", ZT_AvatarList::nameOf(type))->get<ZT_AvatarList>();
    list->setType(type);
    list->ListType = list->sSceneName;
    const bool isBook = type == ZT_AvatarList::AvatarListType::AvatarBook;
    list->IsShowAvatarBookHeader = isBook, list->IsShowStockAvatarNumHeader = !isBook;
    if (type == ZT_AvatarList::AvatarListType::AvatarRecycle) {
        list->SelectedAvatarMaxCount = ZT_AvatarList::RECYCLE_LIMIT_NUM;
        list->IsShowAvatarSellFooter = list->IsGrayOutAvatarToSelectLimit = list->DenySelectFavoriteAvatars = true;
    }
    return list;
}

void AvatarList::onClickBackButton() {
    Home& home = *object().getAbove<Home>();
    home.playSe_Button(true);
    home.changePage(Home::AVATAR_MENU);
    object().destroy();
}
