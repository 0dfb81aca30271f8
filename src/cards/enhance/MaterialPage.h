#pragma once
#include "cards/enhance/EnhancePage.h"

/// The two pages that feed cards and items to a base card. The selection lives in the card list; each kind of item stands in it,
/// behind the real cards, as a card without an id.
class MaterialPage : public EnhancePage {
    COMPONENT(MaterialPage)
public:
    void Init() override;
    void SetActive(bool isActive) override;
    void onCardSelectFooterOkButtonClick() override;
    /// The detail of a cell's card over the page, without the favourite's button.
    void onMaterialCardLongTap(const Ref<Object>& go);

protected:
    /// What the selection costs and brings.
    struct Bill {
        int gold = 0, exp = 0;
    };
    virtual Bill bill() const { return {}; }
    virtual bool restoresCards() const { return true; }  // on a return by the list's back button
    virtual bool shakesCaption() const { return false; }
    void forgetSelection() override;

    bool isAnythingSelected() const;
    bool isAnySelected(bool (*test)(const UserCard&)) const;
    static bool isRare(const UserCard& card) { return card.Rarity > CardRarity::NormalPlus; }
    int expOfCards() const { return std::max(ZT_CardList::CalcMixExp(baseCard(), mCardList->SelectedUserCardList), 0); }
    /// With all items, and with the cards if they are charged.
    Bill billOf(bool chargesCards) const;
    std::vector<int> selectedIds() const;

private:
    std::vector<Ref<CardSprite>> materialCells() const;
    void rememberSelection();
    void restoreSelection();
    UserCards withItemCards() const;  // the selected cards, then one for each kind of item
    void addItemCards();
    void fillMaterialCells();
    void SetMaterialCard(CardSprite& cell, const Ref<UserCard>& card);
    void onMaterialCardTap();
    void setFooterLabel();
    void SetLevelShake(bool active);
};
