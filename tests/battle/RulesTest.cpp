/*
 * Checks the battle arithmetic with hand-computed numbers: damage, statuses, chance, costume
 * effects, the circle's levels and the steps of a skill. The fixture turns short JSON texts into
 * table rows and builds cast statuses whose amount is fixed, so that most results can be compared
 * exactly. Where chance remains, a test draws many times and checks the spread or the count within
 * a tolerance.
 */
#include <set>

#include "../data/Tables.h"
#include "battle/CircleRules.h"
#include "battle/SkillSteps.h"
#include "battle/ZT_BattleMaster.h"
#include "core/ZT_CommonText.h"
#include "data/Filler.h"
#include "data/records/System.h"
#include "engine/object/Time.h"

namespace {
using ZT_BattleMaster::CastList;

class BattleRules : public Tables {
protected:
    // Adds the outer brackets itself, so the text is one or more JSON objects separated by commas.
    template <class T>
    Ref<ListOf<T>> rows(const Text& text) {
        return ZT_Master::convartClass_fromDics<T>(json("[" + text + "]"));
    }
    // Key and value are pasted into the JSON unescaped, so neither may contain a quotation mark or
    // a backslash.
    void set(const Text& key, const Text& value) {
        ZT_CommonSetting::setSettingDic(
            rows<M_SETTING>(R"({"SETTING_KEY": ")" + key + R"(", "SETTING_VALUE": ")" + value + "\"}"));
    }
    // Minimum and maximum are equal, which leaves nothing to draw. A percentOf other than 0 makes
    // the amount a percentage of it: 10 with 1000 stands for 100.
    static Ref<L_TEMP_CAST_STATUS> status(E_CAST_STATUS eStatus, float amount = 0, float percentOf = 0) {
        auto row = make<L_TEMP_CAST_STATUS>();
        row->CAST_STATUS = int(eStatus);
        row->CAST_VALUE_MIN = row->CAST_VALUE_MAX = amount;
        row->CAST_VALUE = percentOf;
        row->IS_PERCENT = percentOf != 0;
        row->TURN = 2;
        return row;
    }
    static Text turns(const CastList& list) {
        Text all;
        for (auto& row : list) all += toText(row->TURN);
        return all;
    }
};

TEST_F(BattleRules, DamageIsAttackLessTwiceTheDefence) {
    using namespace ZT_BattleMaster;
    set("BATTLE_DEFAULT_CRITICAL_RATIO", "1");
    // 1000 - 2 * 400 = 200. The critical hit below adds the attack once more at a ratio of 1,
    // which gives 1200.
    EXPECT_EQ(mathDamageValue(1000, 400, 0, false, 1), 200);
    EXPECT_EQ(mathDamageValue(1000, 400, 1, false, 1), 1200) << "critical";
    EXPECT_EQ(mathDamageValue(0, 0, 1, false, 1), 0);
    EXPECT_EQ(mathDamageValue(101, 0, 0, true, 1), 51) << "a combo's half is rounded up";
    // The attribute's factor applies to the attack alone: 100 * 1.5 - 200 = -50. Applied to the
    // whole difference it would give -150. A negative result is kept.
    EXPECT_EQ(mathDamageValue(100, 100, 0, false, 1.5f), -50);
    EXPECT_EQ(mathDamageValue(INT_MAX, 0, 0, false, 2), INT_MAX);
    EXPECT_EQ(mathDamageValue_fixing(500, 0, false, 2), 500) << "without defence the attribute has no say";
    EXPECT_EQ(mathDamageValue_fixing(500, 50, false, 2), 900);

    set("BATTLE_NORMAL_ATTACK_DAMAGE_DEFLECTION", "10");
    std::set<int> seen;
    for (int i = 0; i < 500; ++i) seen.insert(mathDamageValue(1000, 100, 0, false, 1));
    // The middle is 1000 - 200 = 800, and ten percent of the attack either way allows 700 to 900.
    // The draws must come within ten points of both ends; ten percent of the 800 would stop at
    // 720.
    EXPECT_NEAR(*seen.begin(), 705, 5);
    EXPECT_NEAR(*seen.rbegin(), 895, 5);
}

TEST_F(BattleRules, StatusesChangeAttackAndDefence) {
    using namespace ZT_BattleMaster;
    using enum E_CAST_STATUS;
    // 1000 + 100 - 30.9 is 1069.1 and counts as 1070. The defence status has no part in it.
    EXPECT_EQ(getAttack(1000, {status(BUF_ATK, 10, 1000), status(DEB_ATK, 30.9f), status(BUF_DEF, 500)}), 1070);
    EXPECT_EQ(getAttack(1000, {status(DEB_ATK, 10.5f, 100)}), 990) << "-10.5 is rounded up";
    EXPECT_EQ(getAttack(1000, {status(BUF_ATK, 50), status(ZERO_ATK)}), 0);
    // A buff far beyond the range of int must end at a bound and not overflow.
    EXPECT_EQ(getAttack(1000, {status(BUF_ATK, 1e20f), status(DEB_ATK, 1000)}), 99'999'000);
    EXPECT_EQ(getDefense(100, {status(DEB_DEF, 300), status(BUF_DEF, 50)}), 0);
    EXPECT_EQ(getDefense(100, {status(BUF_DEF, 50), status(ZERO_ATK)}), 150);
    // 101 misses and 0 hits for certain, so only the order of the list explains the two results.
    EXPECT_FALSE(isHitAttack({status(DARKNESS, -1), status(DARKNESS, 101)}));
    EXPECT_TRUE(isHitAttack({status(DARKNESS, 101), status(DARKNESS, 0)})) << "the last one decides";
}

TEST_F(BattleRules, StatusesRunOutOrAreReleased) {
    using namespace ZT_BattleMaster;
    using enum E_CAST_STATUS;
    CastList list{status(POIZON), status(FREEZE), status(COUNTER), status(CONFUSION), status(BUFF_INVALID)};
    list[0]->NORMALIZE_PROBABILITY = 100;
    // The digits are the turns left, in list order, and each status starts with 2. The calls
    // change the rows that the list shares, so every expectation below builds on the one before.
    EXPECT_EQ(turns(courseCastStatus(list)), "21222") << "frozen, all else stands still";
    list.erase(list.begin() + 1);
    // With the freeze gone, the poison ends at once because its chance to normalize is 100, and
    // the others lose one turn.
    EXPECT_EQ(turns(courseCastStatus(list)), "0111");
    EXPECT_EQ(turns(releaseCastStatus(list, {BUFF})), "0011");
    EXPECT_EQ(turns(releaseCastStatus(list, {DEBUFF})), "0010");
    EXPECT_EQ(turns(releaseCastStatus(list, {ALL})), "0000");
}

TEST_F(BattleRules, ChecksOfOneFrameShareADrawAndFramesAreIndependent) {
    int met = 0;
    for (int frame = 0; frame < 2000; ++frame) {
        Time::advance(1 / 45.0);
        const bool first = ZT_BattleMaster::checkprobability(0.3f);
        ASSERT_EQ(ZT_BattleMaster::checkprobability(0.3f), first);
        met += first;
    }
    // 2000 frames at 0.3 give 600 on average with a standard deviation of about 20, so 80 leaves
    // room for nearly four of them.
    EXPECT_NEAR(met, 600, 80);
    // When no entry has any weight, the first one is chosen. The skill test below relies on the
    // same rule for its last step.
    EXPECT_EQ(ZT_BattleMaster::winningProbability(std::array{0.f, 0.f, 0.f}), 0);
    EXPECT_EQ(ZT_BattleMaster::winningProbability(std::array{0.f, 5.f, 0.f}), 1);
}

TEST_F(BattleRules, CostumesStrengthenWhatTheyNameAndGiveGuts) {
    using namespace ZT_BattleMaster;
    using enum ZT_QuestDef::E_SCENE;
    const auto costume = rows<L_TEMP_AVATAR_SKILL>(R"({"SKILL_TYPE": 32, "TARGET_PARAMATER": 223, "VALUE": 20, "SCENE": 1},
        {"SKILL_TYPE": 32, "TARGET_PARAMATER": 252, "VALUE": 20, "SCENE": 3}, {"SKILL_TYPE": 65, "VALUE": 25, "SCENE": 1})");
    const L_TEMP_AVATAR_SKILL &healAll = *(*costume)[0], &magicalRepeat = *(*costume)[1];
    // 100 is the 5 passed in times the row's VALUE of 20. A skill the row doesn't cover, or
    // another scene, gives 0.
    EXPECT_EQ(getAvatarSkillParamater(5, 99, E_SKILL::HEAL, BATTLE, healAll), 100);
    EXPECT_EQ(getAvatarSkillParamater(5, 1, E_SKILL::HEAL, BATTLE, healAll), 0);
    EXPECT_EQ(getAvatarSkillParamater(5, 99, E_SKILL::HEAL, QUEST, healAll), 0);
    EXPECT_EQ(getAvatarSkillParamater(5, 2, E_SKILL::REPEAT_ATTACK, BATTLE, magicalRepeat), 0);
    EXPECT_EQ(getAvatarSkillParamater_magical(5, 2, E_SKILL::REPEAT_ATTACK, BATTLE, magicalRepeat), 100);
    // VALUE 25 asks for a quarter of the 1000: 250 is just enough and 249 is not. Without a
    // costume even full health doesn't help.
    EXPECT_TRUE(isEndure(250, 1000, costume));
    EXPECT_FALSE(isEndure(249, 1000, costume));
    EXPECT_FALSE(isEndure(1000, 1000, {}));
}

TEST_F(BattleRules, ACircleIsJudgedByItsDistanceFromTheTop) {
    // Angles count to both sides of the top, so 340.1 is 19.9 away and gets level 7 as well. A
    // level's outer edge belongs to the next lower one: 20 already gives 6.
    for (auto [angle, level] :
         {std::pair{0.f, 7}, {19.9f, 7}, {20, 6}, {340.1f, 7}, {315, 4}, {89.9f, 3}, {149.9f, 1}, {150, 0}, {180, 0}})
        EXPECT_EQ(CircleRules::judge(angle).nLv, level) << angle;

    const CircleRules rules{{10, 20, 50}, 10, 80, 10, 31};
    const auto symbols = rows<L_TEMP_BATTLE_SYMBOL>(R"({"SYMBOL": 0, "VOLUME": 2}, {"SYMBOL": 1, "VOLUME": 1})");
    const L_TEMP_BATTLE_SYMBOL &bigStar = *(*symbols)[0], &note = *(*symbols)[1];
    EXPECT_EQ(rules.getSkillBonus(bigStar, 7, 0), 120);
    EXPECT_EQ(rules.getSkillBonus(note, 0, 55), 15);
    EXPECT_EQ(rules.getAtkBoost(7, 1000), 310);
    int level = 0;
    // Half of each bonus is a seventh of the way from 100 to 200, rounded up: level 1 has 114.3,
    // so 115, doubled 230.
    for (int bonus : {200, 230, 258, 286, 316, 344, 372, 400}) EXPECT_EQ(rules.getAtkBonus(note, level++, 0, 1000), bonus);
}

TEST_F(BattleRules, ASkillRunsItsStepsInOrderAndLeavesOutWhatIsBroken) {
    // Only rows of skill 1 at level 1 with an order above 0 take part, sorted by order, and gaps
    // are skipped. Among rows of equal order the weight decides: at 2 "b" beats a weight of 0, and
    // at 9 both weigh 0, so the first row, "c", wins.
    SkillSteps steps(rows<L_TEMP_SKILL>(R"(
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 9, "SKILL_NAME": "c", "ORDER_WEIGHT": 0},
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 9, "SKILL_NAME": "x", "ORDER_WEIGHT": 0},
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 0, "SKILL_NAME": "x"},
        {"SKILL_ID": 1, "SKILL_LV": 2, "SKILL_ORDER": 1, "SKILL_NAME": "x"},
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 2, "SKILL_NAME": "x", "ORDER_WEIGHT": 0},
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 2, "SKILL_NAME": "b", "FREQUENCY": "3"},
        {"SKILL_ID": 1, "SKILL_LV": 1, "SKILL_ORDER": 1, "SKILL_NAME": "a", "FREQUENCY": ""})"),
                     1, 1);
    // "b" has a frequency of 3 and repeats only while there is a target. The empty frequency of
    // "a" counts as once. The second round also shows that restart begins from the first step.
    for (auto [anyTarget, expected] : {std::pair{true, "abbbc"}, {false, "abc"}}) {
        Text acted;
        for (steps.restart(); !steps.isOver(); steps.advance(anyTarget)) acted += steps.pick()->SKILL_NAME;
        EXPECT_EQ(acted, expected);
    }
}
}  // namespace
