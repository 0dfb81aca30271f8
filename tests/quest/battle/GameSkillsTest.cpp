// The skills of the game's tables, as the server lays them out, do in a battle what their descriptions say.
#include <map>

#include "BattleScene.h"
#include "server/Definitions.h"
#include "server/battle/Skills.h"

namespace {
/// Four cards (the leader sings, the last is the supporter's) meet three enemies. All bear a buff and a debuff without effect.
class GameSkills : public BattleScene {
protected:
    using State = std::map<Text, int>;

    // Both tables are saved once for each test. lineUp runs for each case and does not store them
    // again, so they have to outlast its clearing.
    void SetUp() override {
        BattleScene::SetUp();
        ZT_LocalData::saveData(make<ListOf<M_TARGET_SET>>(tables.all<M_TARGET_SET>()));
        ZT_LocalData::saveData(make<ListOf<M_ATTRIBUTE_EFFECTIVE>>(tables.all<M_ATTRIBUTE_EFFECTIVE>()));
    }

    /// What the skill changes, in the hands of the kind of user that its id names. `worn` is a passive one.
    Text outcomeOf(int id, int worn = 0) {
        // The passive rows are saved after lineUp, which removes the quest's local data. A `worn`
        // of 0 is saved too and so replaces the passive skill of the case before.
        lineUp(id);
        wear(worn);
        // The thousands of the id tell the kind: 4003 / 1000 is 4, a skill of the floor. It works
        // as the player steps on its tile, so the walk itself is measured.
        if (id / 1000 == 4) {
            openLine({"SKILL1"});
            return changeBy([&] { walk("d"); });
        }
        openLine({"E1", "F1"});
        // The way into the battle has to settle before anything is measured, or its own changes
        // would count as the skill's.
        walk("d"), settle();
        if (id >= 2000) {
            return changeBy([&] {
                // Of the ids that get here, 2002 is the player's own skill and 5001 a friend's.
                // Both are awaited through isPlayerSkill.
                id < 3000 ? quest->cChara->usePlayerSkill(quest->nPlayerId, 0) : quest->cChara->useFriendSkill(quest->listFriendId[0]);
                until([&] { return !quest->cChara->isPlayerSkill(); });
            });
        }
        battle().setCardIdx(0);
        // The state before is taken only once card 0 casts (122) or the enemies attack (1121),
        // which leaves out what came earlier.
        until([&] { return id < 1000 ? card(0).eCardState == BattleCard::E_CARD_STATE::SKILL : quest->cEnemy->isEnemyAttack(); });
        return changeBy([&] { until([&] { return !deck().isCardAttack() && !quest->cEnemy->isEnemyAttack(); }); });
    }

    void wear(int id) { ZT_LocalData::saveData(make<ListOf<L_TEMP_AVATAR_SKILL>>(Skills::passiveRows(tables, id, 1))); }

    // Loaded as the fixture is constructed, before SetUp copies from it.
    Definitions tables{App::folder() + "../content/tables"};

private:
    // Hands the same id to the avatar, the friend and the floor and, by its range, to the leading
    // card or the last enemy. outcomeOf then decides which of them uses it.
    void lineUp(int id) {
        cards->clear(), enemies->clear(), skills->clear();
        ZT_BattleMaster::removeQuestLocalData();
        Skills::addRows(*skills, tables, id, 1);
        Text statuses;
        // Seven bearers times two statuses make 14 rows. The first three are the enemies 0 to 2.
        // The others are cards, whose index here is the slot plus one: 3, 4 and 5 give 1, 2 and 3,
        // and the last gets 6 for slot 5.
        for (int i = 0; i < 7; ++i)
            for (E_CAST_STATUS eStatus : {E_CAST_STATUS::BUF_DEF, E_CAST_STATUS::DEB_DEF})
                statuses += format(R"({0}{"CAST_CHARACTER": {1}, "CAST_ENEMY_ID": 1, "CAST_CHARACTER_IDX": {2}, "CAST_STATUS": {3}, "TURN": 99})",
                                   statuses.empty() ? "" : ",", i < 3 ? 2 : 1, i == 6 ? 6 : i < 3 ? i : i - 2, int(eStatus));
        store<L_TEMP_CAST_STATUS>(statuses);
        addCard(R"("DEF": 40, "ATTRIBUTE_TYPE": 4, "IS_LEADER": 1, )" + (id < 1000 ? charged(id) : R"("SKILL_TRIGGER": 20, "SKILL_POINT": 5)"));
        for (int i = 1; i < 4; ++i) addCard(R"("DEF": 40, "TEMP_COOL_TIME": 5, "SKILL_TRIGGER": 20, "SKILL_POINT": 5)").IS_FRIEND = i == 3;
        for (int i = 0; i < 3; ++i) addEnemy(R"("HP": 5000, "ATT": 200, "DEF": 10, "SKILL_TRIGGER": 9, "SKILL_POINT": 3)");
        L_TEMP_ENEMY_DETAIL& last = *enemies->back();
        // With a trigger and a cooling time of 0 the last enemy has nothing to wait for, while the
        // other two stay at 3 points of 9.
        if (id / 1000 == 1) last.SKILL_ID = id, last.SKILL_TRIGGER = last.COOL_TIME = 0;
        // Half full, so that a gain shows as well as a loss: the 800 of skill 4003 fit below the
        // total of 4000.
        store<L_TEMP_STATUS>(R"({"HP": 2000, "HP_TOTAL": 4000, "QUEST_START_FLAG": 1})");
        store<L_USER_AVATAR>(R"({"IS_ACTIVE": 1, "CHARACTER_ID": 1, "RIGHT_ID": 7})");
        store<L_USER_AVATAR_ITEM>(format(R"({"ID": 7, "PRIMARY_SKILL_ID": {0}, "PRIMARY_SKILL_LV": 1})", id));
        store<L_TEMP_BATTLE_SKILL>(format(R"({"SKILL_ID": "{0}", "COUNT_TOTAL": 1})", id));
        store<L_TEMP_FRIEND>(format(R"({"ID": 1, "IS_MEET": 0, "SKILL_ID": {0}, "SKILL_LV": 1})", id));
        store<L_TEMP_SKILL_FLOOR>(format(R"({"SKILL_FLOOR_ID": 1, "SKILL_ID": {0}, "SKILL_LV": 1})", id));
    }

    static void note(State& state, const Text& who, const BattleUnit& unit, int nRest) {
        state[who + " hp"] = unit.stats().hp, state[who + " points"] = unit.stats().skillPoint, state[who + " rest"] = nRest;
        state[who + " attack"] = unit.attack(), state[who + " defence"] = unit.defense();
        for (auto& row : unit.listL_CastStatus)
            state[who + " " + replaceAll(ZT_QuestDef::CAST_STATUS_NAME[row->CAST_STATUS], "\n", "")] += row->TURN;
    }
    State state() const {
        State now{{"party hp", hp()}};
        for (int slot : {0, 1, 2, 5}) note(now, format("{0}card", slot), card(slot), card(slot).restTurns());
        for (int i = 0; i < quest->getEnemyAliveCount(); ++i) note(now, format("{0}enemy", i), enemy(i), enemy(i).nCoolTime);
        return now;
    }
    /// "3 enemy hp -160": how many have changed in what, and by how much. A status counts in turns.
    Text changeBy(const std::function<void()>& act) {
        // A key found on one side only counts as 0 on the other: a lost status of 99 turns gives
        // -99, a new one of 2 turns gives 2. Without the slot's digit equal changes fall together,
        // and the map sorts them by name.
        const State before = state();
        act();
        State change = state(), alike;
        for (auto& [key, value] : before) change[key] -= value;
        for (auto& [key, value] : change)
            if (value) ++alike[format("{0} {1}", key.substr(std::isdigit(key[0]) ? 1 : 0), value)];
        std::vector<Text> parts;
        for (auto& [what, count] : alike) parts.push_back(format("{0} {1}", count, what));
        return join(parts, ", ");
    }
};

TEST_F(GameSkills, EachKindOfUserDoesWhatTheDescriptionSays) {
    const struct {
        int id, worn;
        const char* outcome;
    } cases[] = {
        {122, 3006, "1 enemy hp -222, 1 party hp 156"},  // 220% and a tenth more, of which 70% heal
        {1121, 0, "3 card attack -100, 3 card 歌唱力無効化 2, 4 card 防御力UP -99, 1 party hp -360"},
        {2002, 3010, "3 enemy hp -95"},  // 25% of the deck and 15% more
        {4003, 0, "4 card 防御力DOWN -99, 1 party hp 800"},
        {5001, 0, "4 card attack 30, 4 card 歌唱力UP 3"},
    };
    for (auto [id, worn, outcome] : cases) EXPECT_EQ(outcomeOf(id, worn), outcome) << Skills::explain(tables, id, 1);
}

TEST_F(GameSkills, WhatStrengthensHealingStrengthensSprings) {
    store<L_TEMP_STATUS>(R"({"HP": 100, "HP_TOTAL": 1000, "QUEST_START_FLAG": 1})");
    // 20 of type 2 is a fifth of the total, 200 of 1000, which the passive skill raises to 220.
    store<L_TEMP_RECOVERY>(R"({"RECOVERY_ID": 1, "RECOVERY_VALUE": 20, "RECOVERY_VALUE_TYPE": 2})");
    wear(3009);
    open("S,RV1,@");
    walk("d");
    EXPECT_EQ(hp(), 100 + 220) << Skills::explain(tables, 3009, 1);
}
}  // namespace
