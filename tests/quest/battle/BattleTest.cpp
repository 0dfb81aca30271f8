/*
 * Plays battles from start to end on rows chosen so that the results can be worked out by hand.
 * Most tests add their rows, call `fight` and `playTurn`, and compare wounds, hit points, turns
 * and statuses with a sum written out in the expectation. Others resume a battle, resize the
 * window, use a tester's switches or fill the picture store. The last one draws rows and taps at
 * random and asks only that no battle gets stuck.
 */
#include <random>

#include "BattleScene.h"
#include "battle/ZT_BattleCountDown.h"
#include "battle/ZT_BattleEffect.h"
#include "core/GX_Sprite.h"
#include "engine/draw/Renderer.h"
#include "quest/battle/ZT_BattleCircle.h"
#include "quest/board/hud/ZT_QuestUI.h"

namespace {
using Battles = BattleScene;
using Target = E_TARGET_TYPE;

TEST_F(Battles, CardsHitTheTargetRestAndWinItsRewards) {
    addCard(R"("ATTRIBUTE_TYPE": 1, "COOL_TIME": 1)"), addCard(R"("ATT": 30)");
    addEnemy(R"("HP": 150, "HP_MAX": 150, "ATTRIBUTE_TYPE": 3, "EXP": 7, "DROP_ID": 4)");
    addEnemy(R"("HP": 102, "HP_MAX": 102, "DEF": 20, "COOL_TIME": 1)");
    store<L_TEMP_ENEMY_DROP>(R"({"ID": 4, "ITEM_TYPE": 201, "ITEM_NUM": 1, "ITEM_RANK": 2}, {"ID": 5})");
    fight();
    playTurn({0, 1});
    // Without a chosen target both cards strike the last enemy. The results fit a defence that
    // counts double: 100 − 2 × 20 = 60, and 30 − 40 is raised to 1.
    EXPECT_EQ(lost(1), 60 + 1) << "the last enemy, and at least 1";
    EXPECT_EQ(hp(), 1000);
    EXPECT_FALSE(card(0).isSettable());
    // Card 0 rests for one turn. The last enemy, with a `COOL_TIME` of 1, strikes now for 50.
    playTurn({1});
    EXPECT_EQ(hp(), 950);
    tapEnemy(0);
    playTurn({0});
    EXPECT_EQ(lost(0), 150) << "its weak point";
    EXPECT_EQ(quest->cLTempGetItem->size(), 2u);
    playTurn({1});
    // The second enemy falls here: 61 + 1 + 1 + 60 = 123 is more than its 102. Five turns have
    // been played, so the counter stands at 6.
    playTurn({0});
    EXPECT_FALSE(quest->isBattlePhase());
    EXPECT_EQ(turn(), 6);
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_ENEMY>()->front()->IS_DEFEAT, 1);
}

TEST_F(Battles, ThreeTopStopsArePerfectAndTheCountdownEndsTheSetting) {
    store<M_SETTING>(R"({"SETTING_KEY": "BATTLE_BASE_ATK_POINT_BONUS_MAX", "SETTING_VALUE": "70"},
        {"SETTING_KEY": "BATTLE_BONUS_VLOUME_VALUE_MINOR", "SETTING_VALUE": "10"},
        {"SETTING_KEY": "BATTLE_PERFECT_BONUS_VALUE", "SETTING_VALUE": "100"})");
    store<L_TEMP_BONUS_SYMBOL>(R"({"BONUS_SYMBOL": 1, "WEIGHT": 1})");
    addCard(), addCard(), addCard(), addEnemy();
    fight();
    // Waits until the circle is within 8 degrees of the mark and then taps. The difference does
    // not wrap at the full circle, so the mark for the top is 9, which accepts angles between 1
    // and 17.
    auto stopAt = [this](int circle, float degrees) {
        until([&] { return std::abs(quest->cCircle->getAngle(circle) - degrees) < 8; });
        deck().onShortTap(deck().getBattleCardObj(circle));
    };
    for (int circle : {0, 1, 2}) stopAt(circle, 9);
    EXPECT_EQ(quest->eTelopId, ZT_Telop::BATTLE_PARFECT);
    // No `skipCardSet` is needed, because the third card ends the setting.
    settle();
    EXPECT_EQ(lost(0), 3 * (100 + 70 + 30));

    stopAt(0, 180);
    quest->onClick(Object::find("Battle_UI")->child("PlayerArea/Upper/Pause_Btn"));
    // The window stays open for 300 steps. If the countdown ran on behind it, the phase would no
    // longer be `WAIT`.
    step(300);
    answer("Win_BattleRetire", ZT_WindowMng::TWO);
    EXPECT_EQ(battle().ePhase, Phase::WAIT) << "the window has held the countdown";
    EXPECT_TRUE(until([this] { return turn() == 3; }));
    // The stop at 180 degrees earns none of the 70: 100 + 10 come on top of the 600.
    EXPECT_EQ(lost(0), 600 + 100 + 10);
}

TEST_F(Battles, ThreeSkillsComeAgainAtHalfStrength) {
    addCard(charged(1)), addCard(charged(2)), addCard(charged(3)), addCard(charged(4)), addEnemy();
    addSkill(1, E_SKILL::REPEAT_ATTACK, Target::ENEMY, 200,
             R"("BASE_PARAMATER": 3, "IS_PERCENTAGE": 1, "FREQUENCY": "2", "UPPER_VALUE": 2)");
    addSkill(2, E_SKILL::HEAL, Target::ACTIVE, 7);
    addSkill(3, E_SKILL::PLUS_COOLTIME, Target::PLAYER_BACK, 3);
    store<L_TEMP_STATUS>(R"({"HP": 500, "HP_TOTAL": 1000})");
    store<L_TEMP_AVATAR_SKILL>(R"({"SKILL_TYPE": 32, "TARGET_SET_ID": 1, "TARGET_PARAMATER": 222, "VALUE": 50, "SCENE": 1})");
    fight();
    playTurn({0, 1, 2});
    // Three plain attacks of 100, then the skill's 600 twice, as `FREQUENCY` says, and twice again
    // at half strength.
    EXPECT_EQ(lost(0), 300 + 2 * 600 + 2 * 300);
    // Half of 7 is rounded up to 4. In the same way half of the 3 resting turns below counts as 2,
    // less the one that has passed.
    EXPECT_EQ(hp(), 500 + 7 + 4);
    EXPECT_EQ(card(3).restTurns(), 3 + 2 - 1);
    EXPECT_FALSE(card(0).bUseSkill);
    EXPECT_FALSE(card(3).bUseSkill) << "its skill has no rows";
}

TEST_F(Battles, AnOpeningMoveComesOnceAndIsNoTurn) {
    addCard();
    addEnemy(R"("FIRST_ATTACK": 1, "SKILL_ID": 1, "SKILL_TRIGGER": 0, "FIRST_SKILL_ID": 2, "COOL_TIME": 2)");
    addEnemy(R"("FIRST_ATTACK": -1, "FIRST_SKILL_ID": 9)");
    addEnemy(R"("FIRST_ATTACK": 1, "FIRST_SKILL_ID": 2, "HP": 0)");
    addEnemy(R"("FIRST_ATTACK": 1)");  // one too many
    addSkill(1, E_SKILL::ATK, Target::PLAYER, 100);
    addSkill(2, E_SKILL::BUFF, Target::ACTIVE, 20, R"("TARGET_PARAMATER": 3)");
    fight();
    // The other three must not add to the 120 points lost: one has -1 for `FIRST_ATTACK`, one has
    // no hit points left and the last has no place in the group.
    EXPECT_EQ(hp(), 880);
    EXPECT_EQ(turn(), 1);
    playTurn({0});
    EXPECT_EQ(enemy(0).nCoolTime, 4);
}

TEST_F(Battles, AResizedWindowKeepsThemInShape) {
    addCard(), addCard(), addEnemy();
    fight();
    const Ref<Object> background = Object::find("Battle_UI/BackGround"), enemy = Object::find("BattleEnemy_0");
    const float height = enemy->world()[1][1];
    deck().onShortTap(deck().getBattleCardObj(0));
    // The card must have arrived in its circle first, since its place there is what is compared
    // later.
    ASSERT_TRUE(until([this] { return deck().isCardMoveEnd(); }));
    quest->effects().play("", {}, false, card(0).body());  // a hit is on its way
    Renderer::resize(1080, 2400);
    for (int frames = 0; frames < 3; ++frames) Frame::step(1 / 30.0);
    EXPECT_NEAR(Object::find("Countdown_Animation")->world()[1][1], 0.32f, 0.001f);
    // The hit started before the resize has to begin and finish shaking the card. Only then does
    // it show whether the card returns to the circle's new place and not to the old one.
    ASSERT_TRUE(deck().isCardShake() && until([this] { return !deck().isCardShake(); }));
    EXPECT_LT(glm::distance(card(0).worldPos(), quest->cCircle->getWorldPos(0)), 0.001f) << "a chosen card leaves its circle";
    Renderer::resize(640, 1136);
    // The background keeps the proportions of the window before: 640 × 2400 / 1080 is about 1422,
    // more than the 1136 of the new height.
    EXPECT_NEAR(background->sizeDelta().y, 640 * 2400 / 1080.f, 0.1f);
    EXPECT_FLOAT_EQ(enemy->world()[1][1], height);
}

TEST_F(Battles, ChestsAndAnnouncementsOutlastManyCardPictures) {
    addCard();
    addEnemy();
    fight();
    const Ref<Sprite> card = Sprite::whole(make<Texture>(1024, 1024, std::vector<uint8_t>()), "card");
    // Whatever the store does to make room for these forty pictures, those the battle needs later
    // must still be found.
    for (int i = 0; i < 40; ++i) GX_Sprite::add(format("card{0}", i), {card}, GX_Sprite::GAME);
    for (const char* name : {"Chest_m_1", "Chest_l_9", "Cutin_FirstAttack"}) EXPECT_TRUE(GX_Sprite::getSprite(name, "")) << name;
}

TEST_F(Battles, GuardsCountersAndPoison) {
    // With a `COOL_TIME` of 0 the enemy strikes every turn. It uses skill 2 as its opening move
    // and is thus guarded against freezing before the card's skill comes.
    addCard(charged(1) + R"(, "ATT": 300)"), addEnemy(R"("COOL_TIME": 0, "FIRST_SKILL_ID": 2, "ATT": 40)");
    addSkill(1, E_SKILL::COUNTER_ATTACK, Target::ACTIVE, 200, R"("BASE_PARAMATER": 3, "IS_PERCENTAGE": 1)");
    addSkill(1, E_SKILL::NOMAL_ATK_INVALID, Target::ACTIVE, 100, R"("SKILL_ORDER": 2, "DURATION": "1")");
    addSkill(1, E_SKILL::POISON, Target::ENEMY, 100, R"("SKILL_ORDER": 3)");
    addSkill(1, E_SKILL::DEADLY_POISON, Target::ENEMY, 100, R"("SKILL_ORDER": 4)");
    addSkill(1, E_SKILL::FREEZE, Target::ENEMY, 100, R"("SKILL_ORDER": 5)");
    addSkill(2, E_SKILL::COUNTER_ATTACK, Target::ACTIVE, 50, R"("BASE_PARAMATER": 3, "IS_PERCENTAGE": 1)");
    addSkill(2, E_SKILL::FREEZE_INVALID, Target::ACTIVE, 100, R"("SKILL_ORDER": 2)");
    addSkill(2, E_SKILL::POISON, Target::PLAYER, 100, R"("SKILL_ORDER": 3)");
    fight();
    EXPECT_EQ(hp(), 950) << "poison, at the end of the opening move";
    playTurn({0});
    // The counter takes 50 % of the enemy's 40, and poison 5 % of the party's 1000.
    EXPECT_EQ(hp(), 950 - 20 - 50) << "a counter and poison; the attack is guarded";
    // The counter gives back 200 % of 300 although the blow itself is guarded. Deadly poison takes
    // 10 % of 10000.
    EXPECT_EQ(lost(0), 300 + 600 + 1000) << "attack, counter and deadly poison";
    // What remains are its counter, its guard against freezing and the deadly poison.
    EXPECT_EQ(enemy(0).goCastStatus->childCount(), 3) << "neither frozen nor plainly poisoned";
    // The guard had a `DURATION` of 1; the counter and the enemy's poison are left.
    EXPECT_EQ(card(0).goCastStatus->childCount(), 2) << "the guard has run out";
    EXPECT_EQ(battle().nCounterCount, 0);
}

TEST_F(Battles, EachSwitchOfATesterSparesWhatItNames) {
    ZT_Config::getInstance().sVersion = "0.0.1";
    // No turn here brings 9999 points, so the card gathers them without ever releasing its skill.
    addCard(R"("SKILL_ID": 2, "SKILL_TRIGGER": 9999, "SKILL_POINT": 0)"), addEnemy(R"("COOL_TIME": 0, "FIRST_SKILL_ID": 1)");
    addSkill(1, E_SKILL::POISON, Target::PLAYER, 100, R"("DURATION": "99")");
    // The enemy poisons itself as well, so one turn shows attack and poison on both sides.
    addSkill(1, E_SKILL::POISON, Target::ACTIVE, 100, R"("SKILL_ORDER": 2, "DURATION": "99")");
    addSkill(2, E_SKILL::ATK, Target::ENEMY, 1);
    store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1, "RIGHT_ID": 7})");
    store<L_USER_AVATAR_ITEM>(R"({"ID": 7, "PRIMARY_SKILL_ID": 2, "PRIMARY_SKILL_LV": 1})");
    store<L_TEMP_BATTLE_SKILL>(R"({"SKILL_ID": "2", "COUNT": 0, "COUNT_TOTAL": 1})");
    fight();
    const auto flip = [this](int row) { quest->onDebugWindowClick(Object::make("Toggle_" + toText(row)), ZT_WindowMng::ONE); };
    // These are totals since the start, so each turn is judged by the difference to the state
    // before it.
    const auto state = [this] { return std::array{1000 - hp(), lost(0), card(0).cL_Card->SKILL_POINT}; };
    const struct {
        std::vector<int> rows;
        // Without a switch the party loses 50 to the attack and 50 to poison, the enemy 100 to the
        // card and 5 % of 10000, that is 500, to poison.
        std::array<int, 3> gain;  // of the party's wounds, the enemy's, and the card's points
    } turns[] = {{{}, {50 + 50, 100 + 500, 0}},
                 {{Quest::DAMAGE_CUT}, {0, 0, 0}},
                 {{Quest::POIZON_DAMAGE_CUT}, {50, 100, 0}},
                 {{Quest::ENEMY_INVINCIBLE}, {100, 0, 0}},
                 {{Quest::SKILL_POINT_UP}, {100, 600, 200}},
                 {{Quest::SKILL_POINT_UP, Quest::CARD_SKILL_POINT_ZERO}, {100, 600, 0}}};
    for (auto& one : turns) {
        const auto before = state();
        // The switches are flipped again after the turn, which turns them off for the next case.
        std::ranges::for_each(one.rows, flip), playTurn({0}), std::ranges::for_each(one.rows, flip);
        for (int i = 0; i < 3; ++i) EXPECT_EQ(state()[i] - before[i], one.gain[i]) << "turn " << &one - turns << ", value " << i;
    }

    const int before = lost(0);
    flip(Quest::CHARA_SKILL_INFINITY);
    // The stored row allows one use. With the switch on, the second use has to work too, and each
    // takes 1 point.
    for (int use = 0; use < 2; ++use) {
        quest->onClick(Object::find("Skill_Button"));
        step(15);
        quest->cChara->onSkillClick(Object::find("Skill_0"), ZT_WindowMng::ONE);
        step(15), settle();
    }
    EXPECT_EQ(lost(0), before + 2) << "a skill of one use";
}

TEST_F(Battles, ATesterWalksThroughEnemiesAndNobodyElse) {
    addCard(), addEnemy();
    for (const bool isTester : {true, false}) {
        ZT_Config::getInstance().sVersion = isTester ? "0.0.1" : "1.0.0";
        // The second pass needs a fresh status, since the first has already played on the board.
        store<L_TEMP_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000, "QUEST_START_FLAG": 1})");
        openLine({"E1", "*"});
        // Set in both passes, so the version alone decides whether the switch has any effect.
        quest->bDebugMode[Quest::NOT_ENEMY_ENCOUNTER] = true;
        walk("d");
        EXPECT_EQ(quest->isBattlePhase(), !isTester);
    }
}

TEST_F(Battles, AParentTakesItsChildrenAlongAndAFloorFindsNoEnemies) {
    // The card strikes the last enemy, which has a single hit point and is the parent of the
    // first. The first falls with it despite its full health, and both give their reward.
    addCard(), addEnemy(R"("ENEMY_ID": 1, "PARENT_ID": 2, "EXP": 1)"), addEnemy(R"("ENEMY_ID": 2, "HP": 1, "EXP": 2)");
    addSkill(1, E_SKILL::ATK, Target::CHARACTER_ALL, 5000);
    addSkill(1, E_SKILL::BUFF, Target::PLAYER, 10, R"("TARGET_PARAMATER": 2)");
    addSkill(1, E_SKILL::DEF_ZERO, Target::PLAYER, 100);
    store<L_TEMP_SKILL_FLOOR>(R"({"SKILL_FLOOR_ID": 1, "SKILL_ID": 1, "SKILL_LV": 1})");
    openLine({"E1", "SKILL1"});
    walk("d"), settle(), playTurn({0}), rest();
    EXPECT_EQ(quest->cLTempGetItem->size(), 2u);
    walk("u");
    // The floor's attack of 5000 far exceeds the party's 1000 and has to stop at one point.
    EXPECT_EQ(hp(), 1) << "a floor never kills";
    // The buff of 10 on a card without defence; the skill's `DEF_ZERO` row does not take it away.
    EXPECT_EQ(deck().getCardDefValue(0), 10);
}

TEST_F(Battles, CharactersUseTheirSkillsBetweenTheCards) {
    addCard(), addCard(), addEnemy();
    addSkill(1, E_SKILL::ATK, Target::ENEMY, 150, R"("BASE_PARAMATER": 3, "IS_PERCENTAGE": 1)");
    addSkill(1, E_SKILL::HEAL, Target::PLAYER_FRONT, 50, R"("SKILL_ORDER": 2, "BASE_PARAMATER": 4, "IS_PERCENTAGE": 1)");
    addSkill(2, E_SKILL::ATK, Target::ENEMY, 11);
    store<L_TEMP_STATUS>(R"({"HP": 100, "HP_TOTAL": 1000})");
    store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1, "RIGHT_ID": 7})");
    store<L_USER_AVATAR_ITEM>(
        R"({"ID": 7, "PRIMARY_SKILL_ID": 2, "PRIMARY_SKILL_LV": 1, "SECONDARY_SKILL_ID": 1, "SECONDARY_SKILL_LV": 1})");
    store<L_TEMP_BATTLE_SKILL>(R"({"SKILL_ID": "1", "COUNT_TOTAL": 1})");
    store<L_TEMP_FRIEND>(R"({"ID": 1, "IS_MEET": 1, "IS_EXEC": 0, "SKILL_ID": 2, "SKILL_LV": 1})");
    openLine({"E1", "F1"});
    walk("d"), settle();
    EXPECT_EQ(lost(0), 11) << "the friend";
    // Chosen before the character's skill is used: the choice has to survive it, and the skill
    // must not use up a turn.
    deck().onShortTap(deck().getBattleCardObj(1));
    // The second attempt meets a window instead of the skill, and the enemy's loss stays at 311.
    for (int attempt = 0; attempt < 2; ++attempt) {
        quest->onClick(Object::find("Skill_Button"));
        step(15);
        quest->cChara->onSkillClick(Object::find("Skill_0"), ZT_WindowMng::ONE);
        step(15), settle();
        EXPECT_EQ(ZT_WindowMng::isDrawWindow(), attempt == 1) << "it has one use";
        // The 300 are 150 % of the 200 that both cards have together.
        EXPECT_EQ(lost(0), 11 + 300);
    }
    // The party gains 150 on its 100 points, half of the 300 dealt, and gains them once.
    EXPECT_EQ(hp(), 250);
    EXPECT_EQ(battle().listAtkCardId, std::vector{1});
    EXPECT_EQ(turn(), 1);
}

TEST_F(Battles, AResumedBattleGoesOnWithItsWoundsAndStatuses) {
    addCard(charged(1) + R"(, "COOL_TIME": 2)"), addCard(), addEnemy(R"("HP": 1)");
    addEnemy(R"("ENEMY_GROUP_ID": 2, "COOL_TIME": 0)"), addEnemy(R"("ENEMY_GROUP_ID": 2, "HP": 100, "HP_MAX": 100)");
    addSkill(1, E_SKILL::DEBUFF, Target::CHARACTER_ALL, 10, R"("TARGET_PARAMATER": 3)");
    openLine({"E1", "E2"});
    walk("d"), settle(), playTurn({1}), rest(), walk("u"), settle(), playTurn({0});
    // Each `open` starts the quest again from what is stored. Resuming twice shows that the first
    // time neither applies an effect anew nor loses one.
    for (int kill = 0; kill < 2; ++kill) open(), settle();
    // Before the battle was interrupted, the enemy struck once with 50 − 10 = 40. Resuming must
    // not let it strike again.
    EXPECT_EQ(hp(), 960);
    EXPECT_EQ(enemy(0).attack(), 40);
    EXPECT_EQ(card(1).attack(), 90);
    EXPECT_EQ(card(0).restTurns(), 2);
    // The enemy that fell before the interruption gets no figure when the battle resumes.
    EXPECT_FALSE(enemy(1).body());
}

TEST_F(Battles, AWoundedEnemyStaysTiredWhenThePlayerGoesOn) {
    addCard(), addEnemy(R"("HP": 2000, "ASSET_PATH": "enemy_snow", "ASSET_NAME": "snow_1")");
    fight();
    const Ref<Animator> figure = enemy(0).body()->getBelow<Animator>().back();
    // The animator is given the share that is left: 2000 of 10000.
    EXPECT_FLOAT_EQ(figure->getFloat("Hp"), 0.2f);
    // Hiding the figure and bringing it back, as after a continue, must not reset the animator to
    // full health.
    quest->cQuestUI->goBattleUI->child("Enemy")->setActive(false);
    quest->cEnemy->continueEnemy();
    battle().continueGame();
    step();
    EXPECT_FLOAT_EQ(figure->getFloat("Hp"), 0.2f);
}

TEST_F(Battles, WhereNobodyMayContinueADefeatEndsTheQuest) {
    addCard(R"("COOL_TIME": 9)"), addEnemy(R"("ATT": 600, "COOL_TIME": 0)");
    store<L_TEMP_AVATAR_SKILL>(R"({"SKILL_TYPE": 65, "VALUE": 30, "SCENE": 1})");
    fight();
    quest->cLTempStage->DENY_CONTINUE = 1;
    playTurn({0});
    // Blows of 600 leave 400 of 1000 after the first turn. The second would be the end, guts hold
    // it off, and the third decides, which puts the counter at 4.
    EXPECT_EQ(turn(), 4) << "guts have given one more, and the enemy does not wait for resting cards";
    EXPECT_EQ(quest->eSubPhasePlay, Play::GAME_OVER);
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_ENEMY>()->front()->IS_DEFEAT, 0);
}

/// Others come with --gtest_shuffle --gtest_repeat=N.
TEST_F(Battles, NoMixOfSkillsAndTapsHoldsABattleUp) {
    constexpr int battles = 10, skillCount = 40;
    // A plain run has the fixed seed 1 and repeats the same battles; a shuffled one takes the seed
    // of the test run.
    std::mt19937 luck(GTEST_FLAG_GET(shuffle) ? testing::UnitTest::GetInstance()->random_seed() : 1);
    auto below = [&](int count) { return int(luck() % count); };
    const std::vector<int> kinds{1,  1,  1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12,
                                 12, 20, 21, 22, 23, 24, 66, 67, 68, 69, 70, 71, 72, 73};
    // No row exists for set 777, so some skills point at a set without targets. Repeated numbers
    // here and in `kinds` only raise their odds.
    const std::vector<int> sets{1, 40, 41, 42, 43, 44, 45, 46, 50, 50, 60, 60, 60, 777};
    for (int row = 0; row < skillCount * 2; ++row) {
        // Eighty rows fall on forty ids, so a skill may have several effects or none at all.
        L_TEMP_SKILL& skill =
            addSkill(1 + below(skillCount), E_SKILL(kinds[below(int(kinds.size()))]), Target(sets[below(int(sets.size()))]), 0);
        const bool isSmall = skill.SKILL_TYPE == E_SKILL::PLUS_COOLTIME;
        skill.VALUE_RANGE_MAX = (skill.VALUE_RANGE_MIN = float(below(isSmall ? 3 : 130))) + 1;
        skill.BASE_PARAMATER = isSmall ? 1 : below(12), skill.TARGET_PARAMATER = 2 + below(2), skill.IS_PERCENTAGE = below(2);
        skill.SKILL_ORDER = below(4), skill.ORDER_WEIGHT = below(3), skill.FREQUENCY = toText(below(3));
        skill.TARGET_AMOUNT_TYPE = below(2) ? 99 : below(4), skill.IS_FIXED_VALUE = below(2);
    }
    auto anySkill = [&] {
        // Points and trigger share one number, so every skill is ready when its battle begins.
        return format(R"("SKILL_ID": {0}, "SKILL_TRIGGER": {1}, "SKILL_POINT": {1})", below(skillCount), below(3));
    };
    for (int count = 3 + below(7); count > 0; --count) addCard(anySkill()).COOL_TIME = below(3);
    std::vector<Text> tiles;
    for (int group = 1; group <= battles; ++group) {
        tiles.push_back(format("E{0}", group));
        for (int count = 1 + below(3); count > 0; --count) {
            L_TEMP_ENEMY_DETAIL& row = addEnemy(anySkill());
            // The ids run from 1 to 3 and the parent from 0 to 3, so an enemy may name a missing
            // parent, itself, or one that names it in turn.
            row.ENEMY_GROUP_ID = group, row.ENEMY_ID = count, row.PARENT_ID = below(4), row.HP = row.HP_MAX = 50 + below(600);
            row.COOL_TIME = below(2), row.FIRST_ATTACK = below(3) - 1, row.FIRST_SKILL_ID = below(2) * below(skillCount);
        }
    }
    store<M_SETTING>(R"({"SETTING_KEY": "BATTLE_BASE_SKILL_POINT_BONUS_MAX", "SETTING_VALUE": "3"},
                        {"SETTING_KEY": "BATTLE_COT_SMALL", "SETTING_VALUE": "5"})");
    // Large enough that the battles should end with the enemies' fall and not with a defeat of the
    // party.
    store<L_TEMP_STATUS>(R"({"HP": 100000000, "HP_TOTAL": 100000000})");
    openLine(tiles);
    for (int group = 1; group <= battles; ++group) {
        walk("d");
        ASSERT_TRUE(quest->isBattlePhase());
        const int firstTurn = turn();
        for (int lastTurn = turn(), frames = 0; quest->isBattlePhase(); ++frames) {
            // The frames are counted anew for each turn, so the limit below catches a turn that
            // hangs, however many turns a battle takes.
            if (std::exchange(lastTurn, turn()) != turn()) frames = 0;
            ASSERT_LT(frames, 1000) << "group " << group << ", phase " << int(battle().ePhase);
            const int slot = below(10), idx = below(3);
            // The deck has 3 to 9 cards and the slot may be up to 9, so empty slots have to be
            // passed over. The same goes for enemies that are absent or have fallen.
            if (battle().isCardSetPhase() && deck().getCard(slot)) deck().onShortTap(deck().getBattleCardObj(slot));
            if (below(9) == 0 && quest->getTarget_BattleEnemyObj(idx)) tapEnemy(idx);
            if (below(40) == 0) battle().skipCardSet(false);
            if (below(60) == 0) battle().autoCardSet();
            // Chance may make two sides that can't harm each other, or a deck that stays frozen.
            const bool isIdle = battle().isCardSetPhase() || (battle().ePhase == Phase::ATTACK_TELOP && !battle().isSetAttackCard());
            // After twelve more turns all three places are struck with 9999. No enemy has more
            // than 649 hit points, so such a battle can come to its end.
            for (int i = 0; turn() > firstTurn + 12 && isIdle && i < 3; ++i)
                quest->damageEnemy(0, i, 9999, E_ATK_TYPE::POIZON, 1, false, false);
            // The frames last between 0.05 and 0.25 seconds, so taps and changes of phase meet in
            // ever new ways.
            Frame::step(0.05 + 0.05 * below(5));
        }
        rest();
    }
}
}  // namespace
