/*
 * Tests the bonuses that a character's ranks add up to, and the dialog that asks before a rank is
 * raised. The bonus test hands its rows over directly. The dialog tests use open(), which stores
 * prices, items, progress and gold and sets the choice in ZT_GameMaster before it has the window
 * fill itself, and shown(), which folds all that is visible into one text.
 */
#include "Wardrobe.h"
#include "avatar/characters/AvatarCharacterRankup.h"
#include "avatar/characters/ZT_WinCharacterRankUpConfirm.h"
#include "engine/assets/Template.h"
#include "engine/ui/Label.h"

namespace {
using RaisedRow = L_USER_AVATAR_CHARACTER_RANK_UP;

TEST(CharacterBonuses, AreThoseOfAllLowerRanksAndOfWhatIsRaisedAtThePresentOne) {
    ListOf<M_AVATAR_CHARACTER_RANK_UP_EFFECT> effects;
    for (auto [rank, gain] : {std::pair{1, 1}, {2, 10}, {2, 20}, {3, 100}}) {
        auto& effect = effects.emplace_back(make<M_AVATAR_CHARACTER_RANK_UP_EFFECT>());
        effect->RANK = rank, effect->HP = effect->EXP = gain;
    }
    // HP is raised at the present rank, EXP is not. At rank 2, HP is the 1 of rank 1 plus 20, the
    // last of the two rows for rank 2 and not their sum; EXP has just the 1. Rank 4 has no row, so
    // both get all the lower ones: 1 + 10 + 20 + 100 = 131.
    for (auto [rank, raised, other] : {std::array{0, 0, 0}, {1, 1, 0}, {2, 21, 1}, {4, 131, 131}}) {
        RaisedRow row;
        row.RANK = rank, row.HP = 1;
        const auto totals = AvatarCharacterRankup::GetUserAvatarCharacterRank(effects, row);
        EXPECT_EQ(std::pair(totals->HP, totals->EXP), std::pair(raised, other)) << rank;
    }
}

/// The only rank of the first character. The player has 3 of each material.
class RankQuestion : public Wardrobe {
protected:
    struct Line {
        int kind, item, number;
    };
    void open(const std::vector<Line>& price, const std::vector<int>& kinds, int gold, const std::vector<int>& done = {}) {
        auto lines = make<ListOf<M_AVATAR_CHARACTER_RANK_UP>>();
        for (auto [kind, item, number] : price) {
            auto& line = lines->emplace_back(make<M_AVATAR_CHARACTER_RANK_UP>());
            line->CHARACTER_ID = line->RANK = 1, line->TYPE = kind, line->ITEM_ID = item, line->ITEM_NUM = number;
        }
        auto items = make<ListOf<L_ITEM_LIST>>();
        for (int id = 400; id < 420; ++id) items->emplace_back(make<L_ITEM_LIST>())->ITEM_ID = id, items->back()->NUM = 3;
        auto rows = make<ListOf<RaisedRow>>();
        RaisedRow& row = *rows->emplace_back(make<RaisedRow>());
        row.CHARACTER_ID = row.RANK = 1;
        // Each kind has a column of its own, where 1 marks it as raised already.
        for (int kind : done) row.*RankKinds::find(kind)->column = 1;
        ZT_LocalData::saveData(lines), ZT_LocalData::saveData(items), ZT_LocalData::saveData(rows);
        ZT_User::Status()->GOLD = gold;
        ZT_GameMaster& master = ZT_GameMaster::getInstance();
        master.avatarCharacterId = master.nRank = 1, master.listType = kinds;
        window = instantiate("Graphics/Common/Prefab/Win_CharacterRankUpConfirm", nullptr);
        window->get<ZT_WinCharacterRankUpConfirm>()->setParam({{"AfterGp", ""}});
    }
    /// The counts of the slots, the gold, and what can be answered.
    Text shown() const {
        Text all;
        // Slots with hidden text are left out, so the result tells how many are in use.
        for (Object* slot : window->child("Grid")->children())
            if (slot->child("Text")->active()) all += slot->child("Text")->get<Label>()->text() + " ";
        all += window->child("AfterGp")->get<Label>()->text();
        for (auto [path, word] : {std::pair{"NotEnough", " poor"}, {"Button/RightButton", " yes"}, {"Button/CenterButton", " ok"}})
            if (window->child(path)->active()) all += word;
        return all;
    }

    Ref<Object> window;
};

TEST_F(RankQuestion, ShowsThePriceAndOffersOnlyWhatMayBePaid) {
    // Item 101 is the gold and appears as the sum at the end; the others fill slots as
    // owned/needed. 499 lies outside the items 400 to 419 that open() hands out.
    const std::vector<Line> price{{1, 101, 1000}, {1, 401, 2}, {2, 101, 500}, {2, 401, 3}, {2, 402, 4}, {3, 499, 1}};
    struct Case {
        std::vector<int> kinds;
        int gold;
        std::vector<int> done;
        const char* shown;
    };
    // With one kind chosen, missing gold shows "poor" and leaves only "ok", while missing material
    // leaves "ok" without "poor". Kinds done already drop out of the price: in the sixth case 401
    // needs 2, not 2 + 3 = 5.
    const Case cases[] = {
        {{1}, 1000, {}, "3/2 1,000 yes"},
        {{1}, 999, {}, "3/2 1,000 poor ok"},
        {{2}, 500, {}, "3/3 3/4 500 ok"},
        {{3}, 0, {}, "0/1 0 ok"},                     // not among his items
        {{1, 2}, 1500, {}, "3/5 3/4 1,500 yes"},      // one material for both; the server judges
        {{1, 2}, 1000, {2}, "3/2 1,000 yes"},
        {{4}, 0, {}, "0 yes"},
        {{1, 2, 3, 4, 5}, 0, {1, 2, 3, 4, 5}, "0 ok"},  // nothing is left to raise
    };
    for (auto& each : cases) {
        open(price, each.kinds, each.gold, each.done);
        EXPECT_EQ(shown(), each.shown);
    }
}

TEST_F(RankQuestion, ShowsTheFirstTwelveMaterials) {
    for (int count : {12, 13}) {
        std::vector<Line> price;
        // The material at i needs i + 1, so the twelfth reads 3/12. Were the thirteenth shown, the
        // text would end in 3/13 instead.
        for (int i = 0; i < count; ++i) price.push_back({1, 401 + i, i + 1});
        open(price, {1}, 0);
        EXPECT_TRUE(shown().ends_with("3/11 3/12 0 ok")) << shown();
    }
}
}  // namespace
