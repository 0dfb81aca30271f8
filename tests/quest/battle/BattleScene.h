/*
 * A fixture that builds a quest from rows and plays its battles as a player would. A test first
 * adds cards, enemies and skills; `openLine` or `fight` saves the three lists and opens a board of
 * one row, so rows have to be complete by then. After that `playTurn` taps cards and `settle` lets
 * frames pass until the battle wants input or is over, while the small accessors read the state of
 * the running quest.
 */
#pragma once
#include "../board/QuestScene.h"
#include "data/records/Cards.h"
#include "data/records/System.h"
#include "quest/battle/Battle.h"
#include "quest/battle/ZT_QuestDeck.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"

/// A quest whose player meets the enemy groups one after the other. Circles give nothing, and damage has no spread.
class BattleScene : public QuestScene {
protected:
    using Phase = Battle::E_PHASE;

    void SetUp() override {
        QuestScene::SetUp();
        store<M_SETTING>(R"({"SETTING_KEY": "BATTLE_COT_SMALL", "SETTING_VALUE": "5"},
                            {"SETTING_KEY": "BATTLE_DOT_MIDDLE", "SETTING_VALUE": "10"})");
        Text sets = R"({"TARGET_SET_ID": 1, "TARGET_ID": 1})";
        // Each set holds the one target with its own number, which lets `addSkill` store the
        // target type directly as the set.
        for (int type : {40, 41, 42, 43, 44, 45, 46, 50, 60})
            sets += format(R"(, {"TARGET_SET_ID": {0}, "TARGET_ID": {0}})", type);
        store<M_TARGET_SET>(sets);
        // Attribute 1 against 3 multiplies by 1.5: an attack of 100 takes 150.
        store<M_ATTRIBUTE_EFFECTIVE>(R"({"FORMER_ID": 1, "AHEAD_ID": 3, "VALUE": 1.5})");
        store<M_EFFECT>(R"({"EFFECT_NAME": "PlayerNormal", "EFFECT_ORDER": 2, "EFFECT": "Lost", "EFFECT_PATH": "nowhere"})");
    }

    /// Each adds a row; its columns hold instead of the usual ones.
    L_TEMP_DECK& addCard(const Text& columns = "") {
        L_TEMP_DECK& row =
            add(cards, R"("HP": 1000, "ATT": 100, "DEF": 0, "COOL_TIME": 0, "SKILL_ID": 0, "SKILL_LV": 1, "TYPE": 1)", columns);
        // The first card gets 1, while `playTurn`, `card` and the other helpers count slots from
        // 0.
        row.DECK_ORDER = int(cards->size());
        return row;
    }
    // The `COOL_TIME` of 99 keeps an enemy quiet through a short test, unless the test gives it
    // another one.
    L_TEMP_ENEMY_DETAIL& addEnemy(const Text& columns = "") {
        return add(enemies,
                   R"("ENEMY_GROUP_ID": 1, "HP": 10000, "HP_MAX": 10000, "ATT": 50, "DEF": 0, "COOL_TIME": 99, "SKILL_LV": 1,
                      "FIRST_SKILL_LV": 1, "ASSET_PATH": "quest", "ASSET_NAME": "Enemy_Unknown")",
                   columns);
    }
    /// On all of the set, with a value of its own.
    L_TEMP_SKILL& addSkill(int id, E_SKILL eSkill, E_TARGET_TYPE eTarget, float value, const Text& columns = "") {
        L_TEMP_SKILL& row =
            add(skills, R"("SKILL_LV": 1, "SKILL_ORDER": 1, "TARGET_AMOUNT_TYPE": 99, "BASE_PARAMATER": 1, "DURATION": "3")",
                columns);
        // These are set after `columns` has been applied, so the same names given there have no
        // effect. Equal bounds leave no room for chance.
        row.SKILL_ID = float(id);
        row.SKILL_GROWTH_ID = toText(int(skills->size()));
        row.SKILL_TYPE = int(eSkill);
        row.TARGET_SET_ID = int(eTarget);
        row.VALUE_RANGE_MIN = row.VALUE_RANGE_MAX = value;
        return row;
    }
    // The points already equal the trigger, so the skill is ready on the first turn.
    static Text charged(int skillId) { return format(R"("SKILL_ID": {0}, "SKILL_TRIGGER": 5, "SKILL_POINT": 5)", skillId); }

    /// On a board of one row each tile leads to the next.
    void openLine(const std::vector<Text>& tiles) {
        ZT_LocalData::saveData(cards), ZT_LocalData::saveData(enemies), ZT_LocalData::saveData(skills);
        Text groups;
        for (size_t i = 0; i < tiles.size(); ++i) {
            // Every tile gets a group row, even one without an enemy: {"E1", "*"} stores the
            // groups 1 and 2 and opens "S,E1,*,@". `format` fills only the numbered braces, so
            // those of the JSON can stay.
            groups +=
                format(R"({0}{"ENEMY_GROUP_ID": {1}, "BATTLE_TYPE": 0, "IS_DEFEAT": 0, "MOVE_PATTERN": 0, "MOVE_PATTERN_INDEX": 0,
                                    "ASSET_PATH": "quest", "ASSET_NAME": "Enemy_Unknown"})",
                       i ? "," : "", i + 1);
        }
        store<L_TEMP_ENEMY>(groups);
        open("S," + join(tiles, ",") + ",@");
    }
    void fight() {
        openLine({"E1", "*"});
        walk("d");
        settle();
    }

    /// Until the player is asked, or the battle is over.
    void settle() {
        ASSERT_TRUE(until([this] {
            // The battle is asked only while there is one. The phase alone is not enough, as cards
            // may still be moving when the setting begins.
            return !quest->isBattlePhase() || ZT_WindowMng::isDrawWindow() ||
                   (battle().isCardSetPhase() && deck().isCardMoveEnd());
        })) << "phase "
            << int(battle().ePhase);
    }
    void playTurn(std::initializer_list<int> slots) {
        for (int slot : slots) deck().onShortTap(deck().getBattleCardObj(slot));
        // Shows that each tap was accepted and in this order; a resting card would be missing.
        ASSERT_EQ(battle().listAtkCardId, std::vector(slots));
        battle().skipCardSet(false);
        // Without this wait `settle` could still find the card setting of the same turn and return
        // at once.
        until([this] { return battle().ePhase != Phase::WAIT; });
        settle();
    }
    void tapEnemy(int idx) { enemy(idx).body()->get<ZT_MouseEvent>()->onShortTap(enemy(idx).body()); }

    Battle& battle() const { return *quest->cBattle; }
    ZT_QuestDeck& deck() const { return *quest->cQuestDeck; }
    BattleCard& card(int slot) const { return *deck().getCard(slot).get(); }
    BattleEnemy& enemy(int idx) const { return *quest->cEnemy->getBattleEnemy(idx).get(); }
    // Counted from `HP_MAX`, so an enemy added with fewer hit points starts with a loss: 1 of
    // 10000 gives 9999.
    int lost(int idx) const { return (*quest->cLTempEnemyDetail)[idx]->HP_MAX - (*quest->cLTempEnemyDetail)[idx]->HP; }
    int turn() const { return quest->cL_TempStatus->TURN; }

    Ref<ListOf<L_TEMP_DECK>> cards = make<ListOf<L_TEMP_DECK>>();
    Ref<ListOf<L_TEMP_ENEMY_DETAIL>> enemies = make<ListOf<L_TEMP_ENEMY_DETAIL>>();
    Ref<ListOf<L_TEMP_SKILL>> skills = make<ListOf<L_TEMP_SKILL>>();

private:
    template <class T>
    T& add(const Ref<ListOf<T>>& list, const Text& usual, const Text& columns) {
        const Ref<T> row = ZT_Master::convartClass_fromDics<T>(json("[{" + usual + "}]"))->front();
        const Ref<T> own = ZT_Master::convartClass_fromDics<T>(json("[{" + columns + "}]"))->front();
        // Only columns named in the text are taken over, so a 0 written there counts too. The
        // quotes belong to the search, or "HP_MAX" would also match `HP`.
        for (const Column& column : row->type().columns)
            if (columns.find('"' + Text(column.name) + '"') != Text::npos)
                column.visit(*row, [&]<class V>(V& value) { value = column.template in<V>(*own); });
        return *list->emplace_back(row);
    }
};
