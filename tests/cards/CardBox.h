/*
 * Builds the home scene and gives tests short helpers to fill the player's data, open a card list
 * and read back what it shows. A test first stores cards, items and decks, then calls open, which
 * configures a new list and lets it set itself up, and then taps cells and compares them through
 * cells. Card ids count from 1 but cells from 0, so in an untouched order cell 0 shows card 1.
 */
#pragma once
#include "../ui/Client.h"
#include "cards/CardSprite.h"
#include "cards/ZT_Card.h"
#include "cards/list/ZT_CardList.h"
#include "cards/pages/CardList.h"
#include "core/AssetBundleMng.h"
#include "core/AudioMng.h"
#include "core/ZT_Loading.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/System.h"
#include "engine/base/Preferences.h"
#include "engine/ui/Label.h"
#include "net/ZT_ApiMng.h"

/// The home scene without a server, and a box that the test fills.
class CardBox : public Client {
protected:
    void SetUp() override {
        Client::SetUp();
        ASSERT_EQ(Settings::read(App::folder() + "ringdeck.conf", {}), "");
        AudioMng::init();
        ZT_Loading::init();
        for (const char* name : {"Back_Camera", "UI_Camera"}) Object::make(name);
        Resources::load<Template>("Scenes/Home")->instantiate();
        // A fixed canvas size keeps the layout, and with it the cells in view, the same on each
        // run.
        Object::find("UI_Canvas")->setSizeDelta({640, 1136});
    }
    void TearDown() override {
        ZT_ApiMng::cancelConnect_all();
        Client::TearDown();
    }

    /// Stores a further row.
    template <class T>
    void store(const std::function<void(T&)>& fill) {
        // Loads what is stored, appends one row and saves the whole list again, so repeated calls
        // add up. The first call for a type may find nothing and starts a list.
        auto rows = ZT_LocalData::loadData<T>();
        if (!rows) rows = make<ListOf<T>>();
        fill(*rows->emplace_back(make<T>()));
        ZT_LocalData::saveData(rows);
    }
    /// So many plain cards, which the list shows in the order of their ids, from 1.
    void own(int count) {
        for (int id = 1; id <= count; ++id) {
            L_CARD& card = *data.listL_Card->emplace_back(make<L_CARD>());
            // The id is also the cost, which lets a test choose a cost by choosing a card. BOOK_ID
            // falls while the id rises, so the two orders can't be confused.
            card.ID = id, card.CARD_ID = 100 + id, card.BOOK_ID = 1000 - id;
            card.TYPE = 1, card.CARD_CATEGORY = 0, card.RARE = 3;
            card.LV = 1, card.LV_MAX = 20, card.EXP = 0, card.LIMIT_BREAK_COUNT = 0, card.LIMIT_BREAK_MAX_CNT = 4;
            card.COST = id, card.SELL_PRICE = 100, card.SELL_CARD_MEDAL = 1, card.MIX_GET_EXP = 10, card.MIX_GET_GOLD = 100;
        }
    }
    // Finds the card by its position, so it holds only while the list is as own made it.
    L_CARD& owned(int id) { return *(*data.listL_Card)[id - 1]; }
    // Besides the stored count, the item gets a master card, under the id that CardGrowth derives
    // from the item's.
    void hold(int itemId, int count) {
        store<L_ITEM_LIST>([&](auto& item) { item.ITEM_ID = itemId, item.NUM = count; });
        auto card = make<M_CARD>();
        card->CARD_ID = CardGrowth::GetMaterialIdtoCardId(itemId), card->TYPE = 7, card->SELL_PRICE = 50, card->SELL_CARD_MEDAL = 0;
        data.dicM_Card->set(toText(card->CARD_ID), card);
    }
    template <class Slot>
    void putInDeck(int id, int deckId = 1) {
        store<Slot>([&](auto& slot) { slot.DECK_ID = deckId, slot.DECK_ORDER = 1, slot.ID_CARD_ID = id; });
    }

    // The configuration must run before the wait, during which the list sets itself up from these
    // fields.
    void open(CardListType type, const std::function<void(ZT_CardList&)>& configure = {}) {
        if (list) list->object().destroy();
        list = CardList::open();
        list->eCardListType = type;
        if (configure) configure(*list);
        wait(0.1);
    }
    CardSprite& cell(int number) { return *Object::find("CardSprite" + toText(number))->get<CardSprite>(); }
    void select(int number) { list->SelectCardTapEvent(&cell(number)); }
    /// A sign for each shown cell: "x" grey, its number in the selection, or "-".
    std::string cells() {
        // Stops at the first number without a cell. A selected cell gives its number even if it is
        // also grey.
        std::string signs;
        for (int number = 0; Object::find("CardSprite" + toText(number)); ++number) {
            const Ref<Object> checked = cell(number).child("Checked/Text");
            signs += checked ? checked->get<Label>()->text() : cell(number).get<ZT_Card>()->isGrayout() ? "x" : "-";
        }
        return signs;
    }
    int shownNumber(std::string_view path) { return numberInName(Object::find(path)->get<Label>()->text()); }

    Ref<ZT_CardList> list;
};
