/*
 * Plays whole raid battles without a display and compares the party, the enemy parts and the
 * reported damage with sums worked out by hand. A test adds cards, enemies and skills to the lists
 * of the base fixture; storeRaid saves them, enter starts the program from the stored tables, and
 * wait steps frames until cards can be chosen or the fight is over. Calling enter again without
 * storing is how resuming is tested. Two tests at the end use random fights and restarts to look
 * for hangs and for hits that count twice.
 */
#include <random>

#include "../../quest/battle/BattleScene.h"
#include "engine/ui/controls/Button.h"
#include "raid/battle/RaidBattle.h"
#include "raid/battle/ZT_RaidEnemy.h"
#include "raid/battle/ZT_RaidPlayer.h"
#include "raid/battle/ZT_RaidPlayerDeck.h"
#include "raid/requests/ClearUserGuildRaidAPI.h"

namespace {
/// Rows are made as for a quest's battles. The tests stop at the end of the fight, before it is reported.
class Raids : public BattleScene {
protected:
    using Aim = E_TARGET_TYPE;
    using Result = RaidBattle::E_BATTLE_RESULT;

    // This saves the three lists as they are at this moment, so rows must be added before it. The
    // party starts with its full HP, as both fields get the same number.
    void storeRaid(int turns, float comboRate = 1, int partyHp = 1000) {
        ZT_LocalData::saveData(cards), ZT_LocalData::saveData(enemies), ZT_LocalData::saveData(skills);
        store<L_TEMP_RAID_STATUS>(format(R"({"HP": {2}, "HP_TOTAL": {2}, "START_FLAG": 1, "TURN_MAX": {0}, "COMBO_RATE": {1}})", turns,
                                         comboRate, partyHp));
    }
    /// Starts the program anew, with nothing but what is stored.
    void enter(bool withBundles = true) {
        ZT_WindowMng::removeAll();
        Frame::clear();
        Scene::load("Start");
        step(3);
        ZT_GameMain::changeScene(ZT_GameMain::RAID_BATTLE);
        ASSERT_TRUE(until([] { return bool(RaidMain::find()); }));
        for (const char* name : {"quest", "common", "battle_prefabs", "battle_effect_001"})
            if (withBundles) AssetBundleMng::add(name, bundle(name));
        // A window ends the waiting too: if the battle can't be built, an error window comes up
        // and the drawing phase is never reached.
        ASSERT_TRUE(until([this] {
            raid = RaidBattle::find();
            return ZT_WindowMng::isDrawWindow() || (raid && raid->ePhase == RaidBattle::E_PHASE::DRAW);
        }));
    }
    // Storing first and entering second matters, since the program reads only the stored tables
    // when it starts.
    void begin(int turns = 9, float comboRate = 1) { storeRaid(turns, comboRate), enter(), wait(); }

    bool isOver() const { return raid->ePhaseDraw == Phase::END; }
    void wait() {
        // The end of the fight counts as well, because after it no further card phase comes. The
        // phase number in the message tells where a fight got stuck.
        ASSERT_TRUE(until([this] { return isOver() || raid->isCardSetPhase(); })) << "phase " << int(raid->ePhaseDraw);
    }
    void tapCard(int slot) { raid->cDeck->onShortTap(raid->cDeck->getBattleCardObj(slot)); }
    void play(std::initializer_list<int> slots) {
        for (int slot : slots) tapCard(slot);
        raid->skipCardSet(false);
        // The card phase may still be on right after the skip. Without this step, wait() could see
        // it and return before the turn has begun.
        until([this] { return raid->ePhaseDraw != Phase::WAIT; });
        wait();
    }
    L_TEMP_RAID_STATUS& status() const { return *raid->cRaid->cStatus; }
    L_TEMP_ENEMY_DETAIL& part(int idx) const { return *(*raid->cRaid->listEnemy)[idx]; }
    // This is the HP lost at this moment, so a heal lowers it, unlike the sum of damage that is
    // reported.
    int wounds(int idx) const { return part(idx).HP_MAX - part(idx).HP; }

    void holdMagicalSkill(int id, int uses) {
        // The avatar's left hand names item 7, the item names the skill, and the third table
        // counts its uses. The two 7s must agree or the avatar holds no skill.
        store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1, "LEFT_ID": 7})");
        store<L_USER_AVATAR_ITEM>(format(R"({"ID": 7, "PRIMARY_SKILL_ID": {0}, "PRIMARY_SKILL_LV": 1})", id));
        store<L_TEMP_BATTLE_SKILL>(format(R"({"SKILL_ID": "{0}", "COUNT": 0, "COUNT_TOTAL": {1}})", id, uses));
    }

    /// A deck and a boss of any skills, with counters, opening moves and parts that are dead already.
    void storeAnyRaid(std::mt19937& luck) {
        constexpr int skillCount = 12;
        // Values that are repeated here are drawn more often. The draws below use the lengths of
        // these two arrays, 30 and 14, so they must be changed together.
        constexpr int kinds[] = {1, 1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 12, 12, 12, 20, 21, 22, 23, 24, 66, 67, 68, 69, 70, 71, 72, 73};
        constexpr int sets[] = {1, 40, 41, 42, 43, 44, 45, 46, 50, 50, 50, 60, 60, 777};
        auto below = [&](int count) { return int(luck() % count); };
        // The trigger and the points are the same draw, so each skill starts fully charged. Ids
        // run from 0 to 11 while the rows have 1 to 12, so 0 never finds a row.
        auto anySkill = [&] { return format(R"("SKILL_ID": {0}, "SKILL_TRIGGER": {1}, "SKILL_POINT": {1})", below(skillCount), below(3)); };
        cards->clear(), enemies->clear(), skills->clear();
        // What the fight before has stored must go, or the new one would resume it.
        ZT_BattleMaster::removeQuestLocalData();
        // 24 rows fall on 12 ids, so some skills get several rows and others may get none.
        for (int row = 0; row < skillCount * 2; ++row) {
            L_TEMP_SKILL& skill = addSkill(1 + below(skillCount), E_SKILL(kinds[below(30)]), Aim(sets[below(14)]), float(below(130)));
            skill.BASE_PARAMATER = below(12), skill.TARGET_PARAMATER = 2 + below(2), skill.IS_PERCENTAGE = below(2);
            skill.SKILL_ORDER = below(4), skill.ORDER_WEIGHT = below(3), skill.FREQUENCY = toText(below(3));
            skill.TARGET_AMOUNT_TYPE = below(2) ? 99 : below(4), skill.IS_FIXED_VALUE = below(2);
        }
        for (int count = 1 + below(9); count > 0; --count) addCard(anySkill()).COOL_TIME = below(3);
        for (int count = 1 + below(4); count > 0; --count) {
            L_TEMP_ENEMY_DETAIL& row = addEnemy(anySkill());
            row.ENEMY_ID = count, row.PARENT_ID = below(5), row.APPEAR_POSITION = below(4), row.HP_MAX = 50 + below(900);
            // About one part in four starts dead. Parents are drawn from 0 to 4, so a part may
            // name one that isn't there, or itself.
            row.HP = below(4) ? row.HP_MAX : 0;
            row.COOL_TIME = below(2), row.FIRST_ATTACK = below(2), row.FIRST_SKILL_ID = below(2) * below(skillCount);
        }
        holdMagicalSkill(1 + below(skillCount), 2);
        storeRaid(2 + below(4), 1, 300 + below(5000));
    }
    // A plain run uses the same seed each time and can be repeated; with shuffling on, the seed of
    // the test run makes new fights.
    static uint32_t seed() { return GTEST_FLAG_GET(shuffle) ? testing::UnitTest::GetInstance()->random_seed() : 1; }

    Ref<RaidBattle> raid;
};

TEST_F(Raids, TheTurnLimitLosesTheFightButKeepsItsDamage) {
    addCard(R"("ATT": 101)"), addEnemy();
    begin(2, 1.5f);
    play({0}), play({0});
    EXPECT_TRUE(isOver());
    EXPECT_EQ(raid->eResult, Result::LOSE);
    // An attack of 101 at a rate of 1.5 gives 151.5, which is rounded to 152, once in each of the
    // two turns.
    EXPECT_EQ(raid->getTotalDamage(), 2 * 152);
    enter(), wait();
    EXPECT_TRUE(isOver()) << "resuming gives no further turn";
    EXPECT_EQ(raid->getTotalDamage(), 2 * 152);
}

TEST_F(Raids, TheLastBlowWinsInTheLastTurnAndTakesThePartsAlong) {
    // The parts form a chain: 3 belongs to 2, and 2 to 1. Killing enemy 1 must therefore reach
    // enemy 3, which is the first in the list.
    addCard(), addEnemy(R"("ENEMY_ID": 3, "PARENT_ID": 2, "APPEAR_POSITION": 1)");
    addEnemy(R"("ENEMY_ID": 2, "PARENT_ID": 1, "APPEAR_POSITION": 2)"), addEnemy(R"("ENEMY_ID": 1, "APPEAR_POSITION": 3, "HP": 60)");
    begin(1);
    play({0});
    EXPECT_EQ(raid->eResult, Result::WIN);
    EXPECT_EQ(part(0).IS_DEFEAT, 1);
    // The hit of 100 is reported in full although the target had only 60 HP.
    EXPECT_EQ(raid->getTotalDamage(), 100) << "the whole hit, and nothing for the parts";
    // Two rows of two thousand million exceed a 32-bit integer, so the sum must stop at its
    // largest value and not wrap round.
    for (int i = 0; i < 2; ++i) raid->cRaid->listBattleDamage->emplace_back(make<L_TEMP_BATTLE_DAMAGED>())->DAMAGE = 2'000'000'000;
    EXPECT_EQ(raid->getTotalDamage(), INT32_MAX);
}

TEST_F(Raids, OnlyTheLivingOpenAndOnlyOnce) {
    addCard(), addEnemy(R"("HP": 0, "FIRST_ATTACK": 1, "FIRST_SKILL_ID": 1)");
    addEnemy(R"("FIRST_ATTACK": 1, "COOL_TIME": 2, "TEMP_COOL_TIME": 0, "APPEAR_POSITION": -5)");
    addSkill(1, E_SKILL::ATK, Aim::PLAYER, 500);
    // Entering a second time resumes a fight whose opening move is done. The party has lost 50
    // once: neither a second opening nor the dead part's skill of 500 has come.
    begin(), enter(), wait();
    EXPECT_EQ(status().HP, 950);
    EXPECT_EQ(status().TURN, 0);
    play({0});
    EXPECT_EQ(wounds(1), 100) << "a dead part is never the target";
}

TEST_F(Raids, ACounterHitsTheAttackerAndReadsHisValues) {
    addCard(), addCard(R"("ATT": 70, "DEF": 5)"), addEnemy(R"("FIRST_SKILL_ID": 1)");
    addSkill(1, E_SKILL::COUNTER_ATTACK, Aim::ACTIVE, 0, R"("BASE_PARAMATER": 3, "UPPER_VALUE": 2)");
    begin();
    play({1});
    // The counter reckons with the values of the card that attacked: twice its attack of 70 less
    // twice its defence of 5 makes 130. The first card has other values and would give another
    // number.
    EXPECT_EQ(status().HP, 1000 - (2 * 70 - 2 * 5));
    EXPECT_EQ(raid->nCounterCount, 0);
}

TEST_F(Raids, ACardThatTwoPartsHitCountersBoth) {
    addCard(charged(1)), addEnemy(R"("COOL_TIME": 0, "HP": 20)"), addEnemy(R"("COOL_TIME": 0, "APPEAR_POSITION": 1)");
    addSkill(1, E_SKILL::COUNTER_ATTACK, Aim::ACTIVE, 0, R"("BASE_PARAMATER": 5)");
    begin();
    play({0});
    // The card's own hit of 100 goes to part 1. Each part then hits for 50 and gets 50 back, which
    // is enough to kill part 0 with its 20 HP.
    EXPECT_EQ(part(0).IS_DEFEAT, 1) << "it falls in its own attack, and the next still moves";
    EXPECT_EQ(wounds(1), 100 + 50);
    EXPECT_EQ(status().HP, 1000 - 2 * 50);
    EXPECT_EQ(raid->nCounterCount, 0);
}

TEST_F(Raids, WhatIsDoneToAUnitByItsSlotIsThereAfterResuming) {
    addCard(), addCard(R"("TEMP_COOL_TIME": 2)"), addEnemy(), addEnemy(R"("COOL_TIME": 2, "TEMP_COOL_TIME": 2, "DEF": 10)");
    begin(9, 1.5f);
    const auto buff = [](E_CHARA_TYPE eKind, int idx) {
        const auto row = make<L_TEMP_CAST_STATUS>();
        // The lowest and the highest value are equal, so the roll can only give 40 and the sums
        // below are exact.
        row->CAST_CHARACTER = int(eKind), row->CAST_CHARACTER_IDX = idx, row->CAST_ENEMY_ID = 0, row->IS_PERCENT = 0, row->TURN = 3;
        row->CAST_STATUS = int(E_CAST_STATUS::BUF_ATK), row->CAST_VALUE_MIN = row->CAST_VALUE_MAX = 40;
        return row;
    };
    ZT_RaidPlayerDeck& deck = *raid->cDeck;
    // Slots count from 0, but the index in a card's row counts from 1, so slot 1 goes with 2. For
    // enemies both count from 0.
    EXPECT_EQ(deck.addCastStatus(1, buff(E_CHARA_TYPE::CARD, 2), false), 40);
    // Slot 0 gets the same buff and loses it at once; the last check shows that it doesn't come
    // back with the resumed fight.
    deck.addCastStatus(0, buff(E_CHARA_TYPE::CARD, 1), false), deck.releaseCastStatus(0, E_CAST_STATUS::BUFF);
    deck.plusCoolTime(1, 1), deck.plusCoolTime(1, -2);
    raid->cEnemy->addCastStatus(1, buff(E_CHARA_TYPE::ENEMY, 1), false), raid->cEnemy->plusCoolTime(1, 3);
    EXPECT_EQ(deck._attackHit_normal(1, E_ATK_TYPE::SKILL, E_CHARA_TYPE::ENEMY, 1, 81, 0, 0, false, false, true), 152);
    EXPECT_EQ(deck._attackHit_normal(1, E_ATK_TYPE::SKILL, E_CHARA_TYPE::ENEMY, 1, 81, 0, 1, false, false, false), 122);
    // These changes were made directly on the units and not by playing a turn, so they are saved
    // here before the program starts anew.
    raid->saveLocalData(), enter(), wait();

    const ZT_RaidCardUnit& card = raid->cDeck->unit(1);
    const ZT_RaidEnemyUnit& enemy = raid->cEnemy->unit(1);
    EXPECT_EQ(std::tuple(card.attack(), card.nCoolTimeBuf, card.nCoolTimeEx), std::tuple(140, 1, 0));
    // The attack is 50 + 40 = 90, and the wounds are the two hits above, 152 + 122 = 274.
    EXPECT_EQ(std::tuple(enemy.attack(), enemy.nCoolTime, enemy.nHpMax - enemy.nHp), std::tuple(90, 3, 274));
    EXPECT_TRUE(raid->cDeck->getCastStatus(0).empty() && raid->cEnemy->getCastStatus(0).empty());
}

TEST_F(Raids, SkillsKeepToTheirFirstRowAndMakeNoCombo) {
    addCard(charged(1)), addCard(charged(1)), addCard(charged(1)), addCard(charged(2)), addEnemy();
    // Both rows belong to skill 1, and the one with ORDER_WEIGHT 0 comes first. Each card then
    // does 100 + 10 = 110; the 999 of the other row must not show up in any hit.
    addSkill(1, E_SKILL::ATK, Aim::ENEMY, 10, R"("ORDER_WEIGHT": 0)");
    addSkill(1, E_SKILL::ATK, Aim::ENEMY, 999, R"("ORDER_WEIGHT": 9)");
    addSkill(2, E_SKILL::HEAL, Aim::ENEMY, 30);
    begin();
    play({0, 1, 2});
    EXPECT_EQ(wounds(0), 3 * 110);
    play({3});
    EXPECT_EQ(wounds(0), 3 * 110 + 100 - 30) << "a heal that is aimed at the boss heals it";
}

TEST_F(Raids, AMagicalSkillUsesNoTurnAndItsUseIsSaved) {
    addCard(), addCard(), addEnemy();
    addSkill(1, E_SKILL::ATK, Aim::ENEMY, 150, R"("BASE_PARAMATER": 3, "IS_PERCENTAGE": 1)");
    holdMagicalSkill(1, 1);
    begin(9, 2);
    tapCard(1);
    raid->onClick(Object::find("Skill_Button"));
    // The skill window needs some frames to open before its button can be found and clicked.
    step(15);
    raid->cPlayer->onSkillClick(Object::find("Skill_0"), ZT_WindowMng::ONE);
    wait();
    EXPECT_EQ(wounds(0), 600);
    // The card tapped before the skill is still chosen afterwards, so using the skill doesn't
    // disturb the turn being prepared.
    EXPECT_EQ(raid->listAtkCardId, std::vector{1});
    EXPECT_EQ(status().TURN, 0);
    EXPECT_EQ(ZT_LocalData::loadFirst<L_TEMP_BATTLE_SKILL>()->COUNT, 1);
}

TEST_F(Raids, EachSwitchOfATesterDoesWhatItNames) {
    // The trigger of 999 is far above the 200 points that the turns below bring, so the card's
    // skill stays silent there and each hit is a plain 100.
    addCard(R"("SKILL_ID": 1, "SKILL_TRIGGER": 999, "SKILL_POINT": 0)"), addCard(R"("COOL_TIME": 5)"), addEnemy(R"("COOL_TIME": 0)");
    addSkill(1, E_SKILL::ATK, Aim::ENEMY, 1);
    holdMagicalSkill(1, 1);
    begin(99);
    const auto flip = [this](int row) { raid->onDebugWindowClick(Object::make("Toggle_" + toText(row)), ZT_WindowMng::ONE); };
    const auto points = [this] { return raid->cDeck->getCard(0)->cL_Card->SKILL_POINT; };
    // Party and enemy wounds are both counted as positive numbers, so each value can only stay or
    // grow during the turns in the table.
    const auto state = [&] { return std::array{status().TURN, 1000 - status().HP, wounds(0), raid->getTotalDamage(), points()}; };
    const struct {
        std::vector<int> rows;
        std::array<int, 5> gain;  // of turns, the party's wounds, the enemy's, the damage to report, and the card's points
    } turns[] = {{{}, {1, 50, 100, 100, 0}},
                 {{RaidBattle::TURN_STOP}, {0, 50, 100, 100, 0}},
                 {{RaidBattle::DAMAGE_CUT}, {1, 0, 0, 0, 0}},
                 {{RaidBattle::ENEMY_INVINCIBLE}, {1, 50, 0, 0, 0}},
                 {{RaidBattle::PLAYER_INVINCIBLE}, {1, 0, 100, 100, 0}},
                 {{RaidBattle::SKILL_POINT_UP}, {1, 50, 100, 100, 200}},
                 {{RaidBattle::SKILL_POINT_UP, RaidBattle::CARD_SKILL_POINT_ZERO}, {1, 50, 100, 100, 0}}};
    for (auto& one : turns) {
        const auto before = state();
        // The switches of a row are flipped before the turn and again after it, so the next row
        // starts with all of them off. Only differences are compared, since wounds add up from
        // turn to turn.
        std::ranges::for_each(one.rows, flip), play({0}), std::ranges::for_each(one.rows, flip);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(state()[i] - before[i], one.gain[i]) << "turn " << &one - turns << ", value " << i;
    }

    flip(RaidBattle::SKILL_POINT_MAX);
    EXPECT_EQ(points(), 999);
    flip(RaidBattle::SKILL_POINT_ZERO);
    EXPECT_EQ(points(), 0);
    // Playing the second card starts its cool time of 5, so it can't be set until the switch
    // clears it.
    play({1});
    EXPECT_FALSE(raid->cDeck->getCard(1)->isSettable());
    flip(RaidBattle::C_TIME_ZERO);
    EXPECT_TRUE(raid->cDeck->getCard(1)->isSettable());

    const int before = wounds(0);
    flip(RaidBattle::CHARA_SKILL_INFINITY);
    for (int use = 0; use < 2; ++use) {
        raid->onClick(Object::find("Skill_Button"));
        step(15);
        raid->cPlayer->onSkillClick(Object::find("Skill_0"), ZT_WindowMng::ONE);
        step(15), wait();
    }
    // The skill does 1 damage and has a single use in the tables, so a gain of 2 proves that the
    // second use was let through.
    EXPECT_EQ(wounds(0), before + 2) << "a skill of one use";

    // The kill is first tried on an invincible enemy and must do nothing. The same flip then takes
    // the protection off, and the second try wins.
    flip(RaidBattle::ENEMY_INVINCIBLE), flip(RaidBattle::ENEMY_KILL), wait();
    EXPECT_EQ(wounds(0), before + 2);
    flip(RaidBattle::ENEMY_INVINCIBLE), flip(RaidBattle::ENEMY_KILL), wait();
    EXPECT_EQ(raid->eResult, Result::WIN);
}

TEST_F(Raids, ThePageFindsCardsAndEnemiesByTheirNumbers) {
    addCard(), addCard(), addEnemy(), addEnemy();
    begin();
    EXPECT_EQ(raid->getCardObj(0)->name(), "PlayerArea");
    // Number 0 stands for the party and -1 for nobody, so only card 2 gives a position. Its object
    // is called BattleCard1 because names count from 0.
    EXPECT_EQ(raid->getCardWorldPos(std::vector{0, 2, -1}), std::vector{Object::find("BattleCard1/CardUnit")->worldPosition()});
    for (E_CHARA_TYPE eKind : {E_CHARA_TYPE::CARD, E_CHARA_TYPE::ENEMY}) {
        const auto row = make<L_TEMP_CAST_STATUS>();
        row->CAST_CHARACTER = int(eKind), row->CAST_STATUS = int(E_CAST_STATUS::POIZON), row->TURN = 2;
        raid->addCastStatus(1, row, true);
        // The same number 1 means the first card, at slot 0, but the second enemy, since enemies
        // count from 0.
        EXPECT_EQ(eKind == E_CHARA_TYPE::CARD ? raid->deck().getCardCastStatus(0) : raid->enemies().getCastStatus(1), std::vector{row});
    }
}

TEST_F(Raids, TheTouchCoverBringsAStoppedTelopBackAndTakesTheNameAway) {
    addCard(), addEnemy();
    begin();
    ZT_RaidTelop& telop = *raid->cTelop.get();
    // The telop that opens the fight has to run out first, or it would mix with the one played
    // here.
    ASSERT_TRUE(until([&] { return telop.isAnimComplete(); }));
    telop.play(ZT_RaidTelop::BATTLE_WIN, "ひかり");
    EXPECT_TRUE(raid->child("Telop/cutin_winLose_win")->active());
    telop.stop(ZT_RaidTelop::BATTLE_WIN), telop.drawTouth();
    const Ref<Object> goCover = raid->child("Telop/touchmessage");
    goCover->get<Button>()->onClick(*goCover);
    EXPECT_TRUE(telop.isPlay(ZT_RaidTelop::BATTLE_WIN));
    EXPECT_FALSE(raid->child("Telop/SkillName")->active());
    EXPECT_FALSE(goCover->active());
}

TEST_F(Raids, RetiringWhileACardFliesEndsTheFightForGood) {
    addCard(), addCard(), addEnemy();
    begin();
    // The card is still on its way when the pause button is pressed, so retiring must also work in
    // the middle of that movement.
    tapCard(0);
    raid->onClick(Object::find("Pause_Btn"));
    step(15);
    raid->onWindowClick(Object::find("Win_BattleRetire"), ZT_WindowMng::ONE);
    EXPECT_TRUE(until([this] { return raid->ePhase == RaidBattle::E_PHASE::ACT_OUT; }));
    const auto stored = ZT_LocalData::loadFirst<L_TEMP_RAID_STATUS>();
    EXPECT_EQ(stored->START_FLAG, 0);
    // The row is changed and not replaced: the start flag is cleared, so the fight can't be
    // resumed, and the other fields stay.
    EXPECT_EQ(stored->TURN_MAX, 9);
}

TEST_F(Raids, SomeVerdictsOfTheServerAreTold) {
    addCard(), addEnemy();
    begin();
    const auto report = make<ClearUserGuildRaidAPI>(1, 0, enemies, nullptr);
    // Code 0 stands for a reply without any RESULT. That case and the codes 200 and 588 must open
    // no window.
    for (auto [code, isTold] : {std::pair{200, false}, {586, true}, {587, true}, {588, false}, {589, true}, {590, true}, {0, false}}) {
        // A window left from the code before would make the next check pass or fail wrongly.
        ZT_WindowMng::removeAll();
        report->onReply(json(code ? format(R"({"RESULT": {"RAID_CODE": {0} } })", code) : "{}"));
        raid->_onClearUserGuildRaidAPI(true);
        step(15);
        EXPECT_EQ(ZT_WindowMng::isDrawWindow(), isTold) << code;
    }
    EXPECT_EQ(ZT_LocalData::loadFirst<L_TEMP_RAID_STATUS>()->START_FLAG, 0);
}

TEST_F(Raids, WithoutItsTablesOrItsFrameThePlayerIsTold) {
    addCard(), addEnemy();
    for (auto lose : {ZT_LocalData::removeData<L_TEMP_RAID_STATUS>, ZT_LocalData::removeData<L_TEMP_DECK>,
                      ZT_LocalData::removeData<L_TEMP_ENEMY_DETAIL>}) {
        // storeRaid comes before the removal and writes all tables again, so each round lacks
        // exactly one of them.
        storeRaid(9), lose(), enter(), step(15);
        EXPECT_TRUE(Object::find("Win_RaidDataError"));
    }
    // Here the tables are complete, but no bundles are added.
    storeRaid(9), enter(false), step(15);
    EXPECT_TRUE(Object::find("Win_RaidDataError"));
}

/// Others come with --gtest_shuffle --gtest_repeat=N, for the next test too.
TEST_F(Raids, NoMixOfSkillsAndTapsHoldsAFightUp) {
    std::mt19937 luck(seed());
    for (int fight = 0; fight < 5; ++fight) {
        storeAnyRaid(luck), enter();
        raid->cRaid->IS_SKILL_COMBO = fight % 2;
        for (int frames = 0; !isOver(); ++frames) {
            // A fight that hangs would never end this loop. The limit turns that into a failure
            // that names the fight and the phase.
            ASSERT_LT(frames, 5000) << "fight " << fight << ", phase " << int(raid->ePhaseDraw);
            // The deck holds one to nine cards, so a drawn slot may be empty and is then passed
            // over.
            if (const int slot = int(luck() % 10); raid->cDeck->getCard(slot)) tapCard(slot);
            if (const Ref<Object> go = raid->getTarget_BattleEnemyObj(int(luck() % 30))) raid->cEnemy->onEnemyClick(go);
            if (luck() % 8 == 0 && raid->isCardSetPhase() && raid->cPlayer->isHoldingSkill(1, 0)) raid->cPlayer->usePlayerSkill(0);
            for (const char* button : {"Skip_Btn", "Auto_Btn", "SpeedUp_Btn"})
                if (luck() % 50 == 0) raid->onClick(Object::find(button));
            // Frames last from 0.05 to 0.25 seconds, so animations and waits end at uneven moments
            // and taps fall between them.
            Frame::step(0.05 + 0.05 * double(luck() % 5));
        }
    }
}

TEST_F(Raids, HoweverOftenItIsKilledEachHitCountsOnce) {
    std::mt19937 luck(seed());
    addCard(), addCard(), addEnemy(R"("FIRST_ATTACK": 1, "COOL_TIME": 0)");
    storeRaid(4);
    // There is no battle before the first enter, so the check for the first round must come before
    // isOver(), which reads it.
    for (int kills = 0; kills == 0 || !isOver(); ++kills) {
        ASSERT_LT(kills, 100);
        enter();
        // Nobody taps here, so the fight must go on by itself, and the mode is set again after
        // each restart.
        raid->eBattleMode = RaidBattle::E_BATTLE_MODE::AUTO;
        // The program is dropped after 0 to 99 frames, at whatever point the turn has reached, and
        // the next enter resumes from what was stored by then.
        for (auto frames = luck() % 100; frames > 0 && !isOver(); --frames) Frame::step(0.1);
    }
    // Two cards hit for 100 in each of 4 turns, which makes 800. The enemy strikes once at the
    // opening and once in each turn, so the party loses 5 times 50. A hit that is repeated or lost
    // by a restart would change these sums.
    EXPECT_EQ(raid->getTotalDamage(), 4 * 200);
    EXPECT_EQ(wounds(0), 4 * 200);
    EXPECT_EQ(status().HP, 1000 - 5 * 50);
}
}  // namespace
