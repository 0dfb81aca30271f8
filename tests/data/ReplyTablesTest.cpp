/*
 * Joins parts of a server's reply with the stored rows and checks that the registry keeps step
 * with the disk. Each test begins with the cards 1 and 2 at level 1, and every later step works on
 * what the one before it left.
 */
#include "data/ReplyTables.h"

#include "Tables.h"
#include "data/records/Cards.h"
#include "engine/base/Format.h"

namespace {
class ReplyTables : public Tables {
protected:
    void SetUp() override {
        Tables::SetUp();
        storeTable(json(R"({"L_CARD":{"1":{"ID":1,"CARD_ID":5,"LV":1},"2":{"ID":2,"CARD_ID":6,"LV":1}}})"), "L_CARD");
    }
    /// Ids with levels, as they are stored. The registry has to agree.
    std::string cards() {
        auto shown = [](auto& rows) {
            std::string text;
            for (auto& card : rows) text += toText(card->ID) + ":" + toText(card->LV) + " ";
            return text;
        };
        std::string text = shown(*ZT_LocalData::loadData<L_CARD>());
        EXPECT_EQ(shown(*data.listL_Card), text);
        // List and dictionary have to lead to the same card under its id as text. The equal sizes
        // then show that no removed card is left under an old key.
        for (auto& card : data.listL_Card) EXPECT_EQ(data.dicL_Card->get(toText(card->ID)), card);
        EXPECT_EQ(data.dicL_Card->size(), data.listL_Card->size());
        return text;
    }
};
}  // namespace

TEST_F(ReplyTables, JoinTheStoredRows) {
    // Card 2 is known and card 3 is not. addNew therefore only adds 3, and replaceKnown then finds
    // both and brings card 2 to level 9.
    const char* rows = R"({"L_CARD":{"1":{"ID":2,"LV":9},"2":{"ID":3,"LV":9}}})";
    for (auto [how, expected] : {std::pair{Join::addNew, "1:1 2:1 3:9 "}, {Join::replaceKnown, "1:1 2:9 3:9 "}}) {
        EXPECT_TRUE(joinTable(json(rows), "L_CARD", "ID", how));
        EXPECT_EQ(cards(), expected);
    }
    // No card has the id 7, which is passed over.
    removeRows("L_CARD", "ID", std::vector{3, 7});
    EXPECT_EQ(cards(), "1:1 2:9 ");
    // The last argument names the part to read where it is not called like the table. Card 1 is
    // replaced in its place, and card 4 goes to the end.
    joinTable(json(R"({"NEW":{"1":{"ID":4,"LV":1},"2":{"ID":1,"LV":8}}})"), "L_CARD", "ID", Join::replaceOrAdd, "NEW");
    EXPECT_EQ(cards(), "1:8 2:9 4:1 ");

    EXPECT_FALSE(joinTable(json("{}"), "L_CARD", "ID", Join::addNew));
    // The first row could be read, but the empty ID of the second fails the whole join, so card 9
    // must not appear.
    EXPECT_THROW(joinTable(json(R"({"L_CARD":{"1":{"ID":9},"2":{"ID":""}}})"), "L_CARD", "ID", Join::addNew), ConversionError);
    EXPECT_EQ(cards(), "1:8 2:9 4:1 ");
    EXPECT_FALSE(storeTable(json(R"({"L_NOTHING":{}})"), "L_NOTHING"));
}

TEST_F(ReplyTables, KeepTheDictionaryByItsOwnColumn) {
    // Rows are joined by ID, while the dictionary goes by ID_CARD_ID: the key is 2, not 7.
    joinTable(json(R"({"L_CARD_POWER":{"1":{"ID":7,"ID_CARD_ID":2}}})"), "L_CARD_POWER", "ID", Join::replaceOrAdd);
    EXPECT_TRUE(data.dicL_CardPower->has("2"));
    EXPECT_FALSE(data.dicL_CardPower->has("7"));
}

// Of the book's cards the player owns 5 but not 7. The mark has to reach both the list in memory
// and the stored table.
TEST_F(ReplyTables, MarkOwnedCardsInTheBook) {
    storeTable(json(R"({"L_BOOK":{"1":{"CARD_ID":5,"OWN_TYPE":0},"2":{"CARD_ID":7,"OWN_TYPE":0}}})"), "L_BOOK");
    markOwnedCards();
    for (auto& book : {data.listL_Book, ZT_LocalData::loadData<L_BOOK>()}) {
        EXPECT_EQ((*book)[0]->OWN_TYPE, 1);
        EXPECT_EQ((*book)[1]->OWN_TYPE, 0);
    }
}
