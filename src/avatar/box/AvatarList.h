#pragma once
#include "avatar/list/ZT_AvatarList.h"

/// Makes a costume list a screen of its own, laid over the costume menu. The footer is the business of the list beside it.
class AvatarList : public Component {
    COMPONENT(AvatarList)
public:
    /// A new screen, whose list is there for the caller to set its options within this frame.
    static Ref<ZT_AvatarList> open(ZT_AvatarList::AvatarListType type);

    void onClickBackButton();
    OPERATION(onClickBackButton);
    void OnEndTap(const Text&) {}
    void SetActive(bool isActive) { CardScreens::slide(object(), isActive); }
};
