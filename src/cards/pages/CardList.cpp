/*
 * Lays the card list page over the page that asked for it and leads back from it. A caller gets
 * the list from open() and then sets its options, while onPageStart() takes over the footer and
 * draws. The type held by the list decides the way back: deck editing returns to the editor and
 * destroys this page, the selection of a base card hides it and shows the page that uses the card,
 * and other types change to the card menu.
 */
#include "cards/pages/CardList.h"

#include "cards/list/ZT_CardList.h"
#include "core/ZT_GameMaster.h"
#include "engine/assets/Resources.h"
#include "home/HomePages.h"
#include "ui/footer/Footer.h"

REGISTER(CardList)

Ref<ZT_CardList> CardList::open() {
    // Asked before findOrMake(), after which the page exists in either case. The answer tells a
    // reused list, which has to be reset, from one made just now, which is returned as it is.
    const bool isThere = bool(Object::find(CardScreens::cardList));
    const Ref<ZT_CardList> list = CardScreens::findOrMake(CardScreens::cardList)->get<ZT_CardList>();
    if (!isThere) return list;
    list->Initialize();
    list->eSceneId = ZT_CardList::E_CARD_SCENE::None;
    list->ListType = "";
    list->SetActive(true);
    list->restart();
    return list;
}

void CardList::onPageStart() {
    CardScreens::takeFooter(bind(this, &CardList::OnEndTap));
    drawParts();
}

void CardList::SetActive(bool isActive) { CardScreens::slide(object(), isActive); }

void CardList::onClickBackButton() {
    using enum CardListType;
    home().playSe_Button(true);
    ZT_CardList& list = *get<ZT_CardList>();
    list.nTabId = 0;
    switch (list.eCardListType) {
        case EditDeck: case EditDeckMulti: case PvPEditDeck: case PvPEditDeckMulti: case RaidEditDeck: case RaidEditDeckMulti:
            return backToEditor(list);
        case CardStrengthenSelect: case CardLimitBreakSelect: case CardPowerSelect: return backToBaseCard(list);
        default: return backToMenu(list);
    }
}

void CardList::backToEditor(ZT_CardList& list) {
    const std::string_view name = CardScreens::userOf(list.eCardListType);
    if (name == CardScreens::pvpDeckEdit) home().setHeaderUI(false);
    if (CardListUser* editor = CardScreens::user(name)) {
        editor->SetActive(true);
        editor->onBackFromCardList();
    }
    if (name == CardScreens::raidDeckSelect) {
        if (CardListWindow* window = CardScreens::window(name)) {
            if (list.eCardListType == CardListType::RaidEditDeckMulti) window->OpenWindow();
            window->SetFilter(true);
        }
        CardScreens::enableFooter();
    }
    object().destroy();
}

void CardList::backToBaseCard(ZT_CardList& list) {
    using enum CardListType;
    // The old type is kept because the list's own field is overwritten next, while the lookup of
    // the waiting page below still goes by the selecting type. CardLimitBreakSelect, for example,
    // becomes CardLimitBreakConfirm in the list, but userOf() gets CardLimitBreakSelect.
    const CardListType type = list.eCardListType;
    list.eCardListType = type == CardStrengthenSelect ? CardStrengthenConfirm : type == CardLimitBreakSelect ? CardLimitBreakConfirm : CardPowerConfirm;
    if (type != CardPowerSelect) list.nTabId = ZT_CardList::cardTab;
    SetActive(false);
    if (CardListUser* page = CardScreens::user(CardScreens::userOf(type))) {
        page->SetActive(true);
        page->onBackFromCardList();
    }
}

void CardList::backToMenu(ZT_CardList& list) {
    home().changePage(Home::CARD_MENU);
    ePhase = ACT_OUT;
    const std::string_view name = CardScreens::userOf(list.eCardListType);
    // A type without a user has an empty name, and then nothing is looked up or destroyed but this
    // page.
    if (const Ref<Object> page = name.empty() ? nullptr : Object::find(name)) page->destroy();
    object().destroy();
}

void CardList::OnEndTap(const Text&) {
    if (object().destroyed()) return;
    // The sibling is fetched through the parent before this page is destroyed, and the reference
    // is used afterwards.
    const Ref<Object> raidAreas = object().parent()->child("RaidAreaSelect");
    object().destroy();
    if (raidAreas && ZT_GameMaster::getInstance().RaidTargetMode == FriendMode::RaidSelect) {
        raidAreas->setActive(true);
        raidAreas->call("SetNormalView", true);
        ZT_WindowMng::closeWindow(0);
    }
    AssetSource::freeUnused();
}
