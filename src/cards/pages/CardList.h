#pragma once
#include "home/PageBase.h"

class ZT_CardList;

/// The page that carries the card list. It is laid over the page that opened it, and its back button leads to wherever the list's
/// type says.
class CardList : public PageBase {
    COMPONENT(CardList)
public:
    /// The list of the one such page, for the caller to set its options within this frame. The page is made if there is none; one
    /// that is there forgets its options and starts anew.
    static Ref<ZT_CardList> open();

    void SetActive(bool isActive);  // slides in or out
    void onClickBackButton();
    OPERATION(onClickBackButton);
    void OnEndTap(const Text& menuName);

    void onPageStart() override;

private:
    void backToEditor(ZT_CardList& list);
    void backToBaseCard(ZT_CardList& list);
    void backToMenu(ZT_CardList& list);
};
