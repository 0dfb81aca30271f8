#pragma once
#include "core/SortSettings.h"
#include "engine/object/Component.h"
#include "engine/ui/Image.h"

/// The window in which a costume list is filtered and ordered. It edits a record in place: closing it undoes nothing, but only OK
/// stores the record and has the list sorted.
class AvatarBoxSortMenu : public Component {
    COMPONENT(AvatarBoxSortMenu)
public:
    /// Below the opener, whose object is called `pageParent`. Its `SetSortMenuClose` has to destroy the window.
    static Ref<Object> open(Object& opener, const Text& pageParent, const Text& path = "Graphics/Avatar/Prefab/AvatarBoxSortMenu");

    Text pageParent;
    Ref<Object> ParentObj;
    Ref<AvatarBoxSort> costumeBoxSort;

    void start() override;
    void InitLoad();  // shows the record on the buttons
    void InitLoadView() { SetUiSprite(); }
    void SetUiSprite();

    // The last character and the last part stay.
    void SetNoza() { toggleCharacter(0); }
    OPERATION(SetNoza);
    void SetJuv() { toggleCharacter(1); }
    OPERATION(SetJuv);
    void SetVyx() { toggleCharacter(2); }
    OPERATION(SetVyx);
    void SetNirel() { toggleCharacter(3); }
    OPERATION(SetNirel);
    void SerBorun() { toggleCharacter(4); }
    OPERATION(SerBorun);
    void SetSadia() { toggleCharacter(5); }
    OPERATION(SetSadia);
    void SetHead() { togglePart(0); }
    OPERATION(SetHead);
    void SetBody() { togglePart(1); }
    OPERATION(SetBody);
    void SetArm() { togglePart(2); }
    OPERATION(SetArm);
    bool checkCharacterSort() const;  // one more may be switched off
    bool checkItemSort() const;

    void SetCost();
    OPERATION(SetCost);
    void SetRank();
    OPERATION(SetRank);
    void SetReceiveOrder();
    OPERATION(SetReceiveOrder);
    void SetLocked();
    OPERATION(SetLocked);
    void SetButtonAssend() { choose(costumeBoxSort->SortSetting, 0); }
    OPERATION(SetButtonAssend);
    void SetButtonDescend() { choose(costumeBoxSort->SortSetting, 1); }
    OPERATION(SetButtonDescend);

    void SetOKButton();
    OPERATION(SetOKButton);
    void SetCloseButton();
    OPERATION(SetCloseButton);

    static void setButtonColor(const Ref<Object>& target, int Setting);
    static void setButtonColor(const Ref<Object>& target, Color color);  // white stands for chosen; nothing is tinted
    static void setButtonCollider(const Ref<Object>& target, bool isSet);
    static void SetCostumeSort(AvatarBoxSort& data, const AvatarBoxSort& setData);
    void SetCostumeBoxSort(const AvatarBoxSort& SortData) { SetCostumeSort(*costumeBoxSort, SortData); }
    Ref<AvatarBoxSort> GetCostumeBoxSort() const { return costumeBoxSort; }

private:
    bool isBook() const { return pageParent == "AvatarBook"; }
    Ref<AvatarBoxSort> recordToEdit();
    void toggleCharacter(int place);
    void togglePart(int place);
    void toggle(int& flag, bool maySwitchOff);
    void choose(int& field, int value);
    void close(bool isSort);
};

/// Writes the captions of a costumes' sort window that has no `AvatarBoxSortMenu` to do so.
class ZT_AvatarSort : public Component {
    COMPONENT(ZT_AvatarSort)
public:
    void start() override { InitLoad(); }
    void InitLoad();
};
