#pragma once
#include "engine/object/Component.h"

/// What the cells need of the page "AvatarChange".
class CostumeChanger {
public:
    virtual ~CostumeChanger() = default;
    /// Its tabs are 1 head, 2 clothes, 3 right hand, 4 left hand.
    virtual void ChangeCostume(int tab, int cellNumber, bool isTap) = 0;
};

/// On each cell of the page where costumes are tried on: dresses the cell's marks, and hands a tap over to the page.
class ChangeItem : public Component {
    COMPONENT(ChangeItem)
public:
    int ItemId = 0;

    void wake() override { InitLoad(); }
    /// Leaves all marks hidden; the list shows those that apply.
    void InitLoad();
    void ShortTap(Object* cell);
    OPERATION(ShortTap);

private:
    Ref<Object> avatarParentScene;
};
