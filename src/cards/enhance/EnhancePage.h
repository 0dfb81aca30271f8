#pragma once
#include "cards/CardScreens.h"
#include "cards/enhance/EnhanceRules.h"
#include "cards/list/ZT_CardList.h"
#include "engine/base/Format.h"
#include "home/PageBase.h"

/// What the three pages that make a card stronger share. The card menu makes one beside the card list, and from then on the two
/// take turns: the list for choosing the base card or its materials, the page for showing what would come of it. The list's type
/// tells which is in front.
class EnhancePage : public PageBase, public CardListUser {
    COMPONENT(EnhancePage)
public:
    bool bIsBack = false;  // it is being set up because the player has left the list by its back button

    /// Shows the base card with what is chosen for it.
    virtual void Init() {}
    void SetActive(bool isActive) override { CardScreens::slide(object(), isActive); }
    void onSelectCardTap(const Ref<Object>& go) override;
    void onCardTap(const Ref<Object>& go) override;
    void onBackFromCardList() override;
    virtual void onCardSelectFooterOkButtonClick();
    void onCardSelectFooterClearButtonClick() { mCardList->ClearSelectedCards(); }
    OPERATION(onCardSelectFooterClearButtonClick);
    void OnEndTap(const Text& menuname);

    /// To the choice of materials.
    void setEnableCardList();
    OPERATION(setEnableCardList);
    /// To the choice of a base card.
    void OnHeaderBackButtonClick();
    OPERATION(OnHeaderBackButtonClick);
    void OnBackButtonClick();
    OPERATION(OnBackButtonClick);
    void onCardListBackButtonClick();
    OPERATION(onCardListBackButtonClick);
    virtual void onCardDetailBackButtonClick();
    OPERATION(onCardDetailBackButtonClick);

    void SetCardMixExpenseValue(int gold) { setFooterText("Expense/Value", toText(gold)); }
    void SetCardMixGetExpValue(int exp) { setFooterText("GetExp/Value", toText(exp)); }
    static Text GetExpText(const Ref<UserCard>& card);
    static float CalcUiSliderValue(float nowValue, float startValue, float endValue);

    void onPageStart() override;

protected:
    using Scene = ZT_CardList::E_CARD_SCENE;
    /// What tells the three apart in the parts that they share.
    struct Kind {
        CardStrengthenResultMode mode;
        CardListType choosing, shown, selecting;  // the list's type for the base card, behind the page, for materials
        Scene chooseScene, selectScene;
        const char *sortName, *footer, *result;
    };
    virtual const Kind& kind() const;
    /// Belongs to the class, and so outlives the page.
    virtual Ref<UserCard>& baseCard() const;
    virtual Text title() const { return ""; }
    virtual Text purpose() const { return title(); }  // "… するカード" in the list's footer
    // Each sets the options in which its page differs, before the list is built.
    virtual void adjustBaseCardList(ZT_CardList&) {}
    virtual void adjustMaterialList(ZT_CardList&) {}
    virtual void forgetSelection();  // and what was kept of it
    /// `OnHeaderBackButtonClick` has come while the list was in front already.
    virtual void keepChoosing() { mCardList->IsGrayOutCardToSelectLimit = true; }

    void showFooter(bool isShown) { CardScreens::show(child(kind().footer), isShown); }
    void setFooterText(std::string_view path, const Text& text) { CardScreens::setText(child(kind().footer), path, text); }
    void setRowValue(const Text& row, const Text& text) { CardScreens::setText(&object(), "CardDataTexts/" + row + "/Value", text); }
    /// The picture, the captions of the rows, and the values but for attack, defence and HP.
    void showBaseCard();
    /// What power items have added to the base card's attack, defence and HP.
    std::array<int, 3> additions() const;
    void showExpBar(const UserCard& card);
    void onMixCardLongTap(const Ref<Object>& go);

    // Dialogs are named after their message, unless they have a name of their own.
    Routine tell(Text messageId, Text titleId = "");
    RoutineOf<bool> confirm(Text messageId, Text name = "Message_CommonConfirm");
    /// Says so if he can't.
    bool canAfford(int gold);
    /// The completion of the page's request.
    void onEnhanced(bool bConnect);

    Ref<ZT_CardList> mCardList;
    float value = 1;  // where the list stood when materials were last confirmed

private:
    void showPage();
    void stepAside();
    void slideList(bool isShown);

    bool isBackButton = false;
};
