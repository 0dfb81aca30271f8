/*
 * Checks the growth arithmetic: levels from experience, the experience that materials give, and
 * which cards can break a limit. The first test needs only the level table, the others also use
 * the settings and the box of the fixture.
 */
#include "CardBox.h"
#include "cards/CardLevels.h"

TEST(CardGrowth, LevelsFollowTheTable) {
    EXPECT_EQ(CardLevels::start(31), 6050);
    EXPECT_EQ(CardLevels::start(105), 70650);
    struct Case {
        int level, limit, exp;
        std::array<int, 4> expected;
    };
    // Expected are the level, two bounds and the experience. Below the limit they count within the
    // level: 140,649 is one short of level 140 and stands at 2,999 of the 3,000 of level 139. At
    // the limit they are totals, and further experience is cut off. A gain of -1 leads to the
    // limit too.
    for (const Case& c : std::initializer_list<Case>{
             {1, 20, 4, {1, 0, 5, 4}},
             {10, 20, 0, {10, 44, 50, 0}},
             {10, 20, 1000, {18, 165, 190, 183}},
             {50, 50, 20000, {50, 18900, 19649, 19649}},
             {1, 140, 140649, {139, 3000, 3000, 2999}},
             {1, 140, 140650, {140, 140650, 140650, 140650}},
             {10, 20, INT32_MAX, {20, 1391, 1632, 1632}},
             {1, 999, -1, {999, 140650, 140650, 140650}},
         }) {
        UserCard card;
        card.Level = c.level, card.MaxLevel = c.limit;
        EXPECT_EQ(CardGrowth::GetLevel(card, c.exp), c.expected) << c.level << " + " << c.exp;
    }
}

TEST_F(CardBox, MaterialsGiveTheirBonusAsOnPaper) {
    auto settings = make<ListOf<M_SETTING>>();
    M_SETTING& bonus = *settings->emplace_back(make<M_SETTING>());
    const auto card = [](CharacterType type, CardCategory category, int exp) {
        auto made = make<UserCard>();
        made->Type = type, made->Category = category, made->MixExp = exp;
        return made;
    };
    const auto base = card(CharacterType::Juv, CardCategory::Normal, 100);
    const UserCards cards{base, card(CharacterType::Juv, CardCategory::Mix, 100), card(CharacterType::Other, CardCategory::Mix, 101),
                          card(CharacterType::Vyx, CardCategory::Mix, 100), card(CharacterType::Juv, CardCategory::Mix, -1)};
    // With 1.15 the cards give 100 + 115 + 116 + 100 + 0 = 431: only mix cards of the base's type
    // or of type Other get the bonus, fractions are dropped and -1 counts as nothing. A factor
    // that is no number acts as 1.
    for (auto [factor, ofCards, ofItems] : {std::tuple{"1.15", 431, 1626}, {"1.5", 501, 2004}, {"many", 401, 1464}}) {
        bonus.SETTING_KEY = "BONUS_MIX_CHARACTER", bonus.SETTING_VALUE = factor;
        ZT_CommonSetting::setSettingDic(settings);
        EXPECT_EQ(CardGrowth::CalcMixExp(base, cards), ofCards) << factor;
        EXPECT_EQ(CardGrowth::CalcMixExp(base, MaterialCounts{{810, 3}, {820, 2}, {999, 5}}), ofItems) << factor;
    }
    EXPECT_EQ(CardGrowth::CalcMixExp(base, MaterialCounts{{813, INT32_MAX}}), INT32_MAX);
}

TEST_F(CardBox, OnlySpareCopiesAndFittingCardsBreakALimit) {
    own(6);
    owned(2).CARD_ID = owned(3).CARD_ID = owned(1).CARD_ID;
    owned(4).CARD_CATEGORY = owned(5).CARD_CATEGORY = int(CardCategory::LimitBreak);
    owned(5).RARE = int(CardRarity::SRare);
    putInDeck<U_PVP_DECK>(3, 2);
    std::vector<int> ids;
    for (auto& card : CardGrowth::GetUserLimitBreakTargetCardList(1, owned(1).CARD_ID, CardRarity::Rare)) ids.push_back(card->Id);
    // Card 2 is a spare copy and 4 a limit-break card of the right rarity. 1 is the base itself, 3
    // sits in a deck, 5 has another rarity and 6 is unrelated.
    EXPECT_EQ(ids, (std::vector{2, 4}));

    const Ref<UserCard> inDeck = GetUserCardList()[2];
    EXPECT_EQ(inDeck->GetPvPDeckOrder(2), 1);
    for (int deckId : {0, 1, 10}) EXPECT_EQ(inDeck->GetPvPDeckOrder(deckId), -1);
    // Card 3 is in PvP deck 2 only, which doesn't count as the ordinary deck 2.
    EXPECT_FALSE(inDeck->IsExistDeck(2));
}
