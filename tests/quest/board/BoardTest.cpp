/*
 * Plays small boards and checks where the player ends, which ways are open, what she gains or
 * loses and what is saved. A test stores the rows that the numbered tiles refer to, opens a map,
 * walks, and then compares the scene or the saved rows with what it expects. The rows have to be
 * stored before the board is opened. Opening without a map resumes the saved run, which shows
 * whether the board comes back as it was left.
 */
#include "QuestScene.h"
#include "data/ZT_PlayerPrefs.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputFeed.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "quest/board/hud/ZT_QuestFryMess.h"
#include "quest/board/hud/ZT_QuestRanking.h"
#include "quest/board/pieces/ZT_QuestEnemy.h"
#include "quest/board/pieces/ZT_QuestItem.h"
#include "ui/windows/ZT_WinBase.h"
#include "story/ZT_TalvekMng.h"
#include "story/ZT_TalvekRecieveMessageComponent.h"

namespace {
// In a map a line break ends a row and a comma a cell. Places read "column,row" from 0, so the
// goal of "S,*,@" is at 2,0. Odd columns lie half a tile lower: the way down leads from 0,0 to
// 1,0, but from 1,0 to 2,1.
class Board : public QuestScene {
protected:
    // The path has to name an existing object with a Label, since neither is checked.
    static Text shown(std::string_view path) { return Object::find(path)->get<Label>()->text(); }
    bool isOpen(int x, int y) const { return quest->cMap->getTile(x, y)->bPass; }
    void pause() { quest->onClick(Object::find("Quest_UI/Upper")->child("Pause_Btn")); }
    // Taps in the camera's own column, so that only the height can tell the upper way from the
    // lower. The steps and the rest let the walk that follows come to its end.
    void tapAtHeight(float worldY) {
        const vec2 point = quest->cCam3d->worldToScreen({quest->cCam3d->object().position().x, worldY, 0});
        InputFeed::press(point);
        InputFeed::release(point);
        step(4);
        rest();
    }
};

// From 1,0 the upper way is blocked by OB, so the walk runs on to 2,1. There 3,0 lies above and
// the goal 3,1 below, and the player has to choose.
TEST_F(Board, ThePlayerChoosesAtForksAndWalksOnElsewhere) {
    open("S,*,OB,*\n-,DS,*,@2");
    EXPECT_EQ(place(), "0,0");
    // A swipe to the side names neither the upper nor the lower way, so the player goes on
    // waiting.
    quest->onSwipe(Object::find("FieldTouch"), ZT_MouseEvent::RIGHT);
    EXPECT_EQ(quest->eSubPhasePlay, Play::WAIT);
    walk("u");  // there is only the way down
    EXPECT_EQ(place(), "2,1");
    tapAtHeight(4.9f);  // just below her feet
    EXPECT_TRUE(isAtGoal());
    EXPECT_EQ(quest->nGoalId, 2);
    EXPECT_EQ(quest->eTelopId, ZT_Telop::QUEST_CREAR);
}

TEST_F(Board, TilesCarryThePlayerOn) {
    // The number of a jump is added to the one tile it goes without it: JD2 leads from 1,0 over
    // 2,1 and 3,1 to 4,2, while the plain JU and JBU go one tile each. The long number does not
    // fit an int and must do no harm. In the last map the unknown cell and the blank row leave no
    // way on from 1,0.
    const std::pair<const char*, const char*> cases[] = {
        {"S,JD2,-,-,-\n-,-,-,-,-\n-,-,-,-,@", "4,2"},  // three tiles far
        {"S,ID,-,-\n-,-,IU,-", "2,1"},                 // the second slide has no tile to end on
        {"-,@,-\nS,JU,JBU", "1,0"},
        {"S,WI2,-,WO1,-\nWO2,@,-,-,WO2", "0,1"},  // the first exit of its number
        {"S,WI7,JD99999999999,JU,@", "4,0"},      // what leads nowhere is ground
        {"S,*,JBD,@", "3,0"},                     // and so, in the end, is what leads in a circle
        {"S,HP,?,*\n\n,,,,,,@", "1,0"},
    };
    for (auto [map, end] : cases) {
        // The status row also holds the saved place, so a fresh one carries none over from the map
        // before.
        store<L_TEMP_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000})");
        open(map);
        walk("d");
        EXPECT_EQ(place(), end) << map;
    }
}

// The first "d" leads onto R at 1,0. The "u" after it is turned into a way down, to 2,1 instead of
// 2,0. The next "u" leads up again, to 3,0.
TEST_F(Board, TheReversalTileSwapsUpAndDownOnce) {
    open("S,R,*,*\n-,-,*,*\n-,-,-,-");
    walk("du");
    EXPECT_EQ(place(), "2,1");
    walk("u");
    EXPECT_EQ(place(), "3,0");
}

TEST_F(Board, TrapsHurtButNeverKillAndSpringsHeal) {
    // The first row takes a quarter of what is left: 450 less 112.5 is shown as 338. The second
    // would take far more than she has and leaves 1.
    store<L_TEMP_DAMAGE_EFFECT>(R"({"ID": 1, "DAMAGE": 25, "IS_FIXED_VALUE": 1, "EFFECT_ASSET_NAME": "Trap_Rock"},
                                   {"ID": 2, "DAMAGE": 9999.9, "EFFECT_ASSET_NAME": "Trap_Thunder"})");
    // Type 2 is a share of the total and type 1 a plain amount: 30% of 1000 makes 301 out of 1,
    // and 900 more stop at 1000. RV9 has no row and changes nothing.
    store<L_TEMP_RECOVERY>(R"({"RECOVERY_ID": 1, "RECOVERY_VALUE": 30, "RECOVERY_VALUE_TYPE": 2},
                              {"RECOVERY_ID": 2, "RECOVERY_VALUE": 900, "RECOVERY_VALUE_TYPE": 1})");
    store<L_TEMP_EFFECT_TILE>(R"({"ID": 1, "AVATAR_MOTION_NAME": "Guts", "EFFECT_ASSET_NAME": "Effect_Flowers"})");
    open("S,DS,DL,ED1,ED2,RV1,RV9,ES1,RV2,@");
    walk("d");
    EXPECT_EQ(hp(), 338);  // 1000, 900, 450, and a quarter of that
    walk("d");
    EXPECT_EQ(hp(), 1);
    walk("d");
    EXPECT_EQ(place(), "7,0");
    EXPECT_EQ(shown("Quest_UI/Under/HP_Base/HP"), "301 / 1000");
    walk("d");
    EXPECT_EQ(hp(), 1000);
}

TEST_F(Board, DoorsFollowTheirSwitches) {
    struct Case {
        int mode, limit;
        const char* acts;  // a switch goes on or off
        const char* open;  // the door after each
    };
    // Mode 0 is open while at least `limit` switches are on. Mode 1 opens at the limit too but
    // closes only when none is left on, so it stays open at one of two. Mode 2 opens with the
    // first switch in spite of its limit of 9. In the fourth case the count must not fall below 0,
    // or the "+" would not reach 1. An unknown mode stays closed even with a limit of 0.
    const Case cases[] = {{0, 2, "++-", "010"}, {1, 2, "++--", "0110"}, {2, 9, "+-+", "101"}, {0, 1, "-+", "01"}, {7, 0, "+", "0"}};
    for (auto [mode, limit, acts, open] : cases) {
        store<L_TEMP_DOOR>(format(R"({"ID": 1, "MODE": {0}, "LIMIT_COUNT": {1}, "ASSET_NAME": "Door_Red"})", mode, limit));
        // The binding `open` hides the inherited method, so it has to be called through `this`.
        this->open("S,*,D1,@");
        for (int i = 0; acts[i]; ++i) {
            quest->cMap->actDoor(2, 0, acts[i] == '+');
            EXPECT_EQ(isOpen(2, 0), open[i] == '1') << "mode " << mode << ", act " << i;
        }
    }
}

TEST_F(Board, ASwitchOpensItsDoorAndARunIsResumedWithBoth) {
    // The rows with the id 9 are left over from another quest.
    store<L_TEMP_DOOR>(R"({"ID": 9, "LINK_ID": 1, "MODE": 2, "X": 3}, {"ID": 1, "LINK_ID": 1, "LIMIT_COUNT": 2, "ASSET_NAME": "Door_Red"})");
    store<L_TEMP_SWITCH>(R"({"ID": 9, "LINK_ID": 1, "COUNT": 1}, {"ID": 1, "LINK_ID": 1, "ASSET_NAME": "Switch_Red"},
                            {"ID": 2, "LINK_ID": 1, "LIMIT_COUNT": 1, "ASSET_NAME": "Missing"})");
    open("S,SW1,SW2,D1,@");
    walk("d");
    EXPECT_FALSE(isOpen(3, 0));
    // Were the switch pressed again on resuming, the door would reach its limit of 2 and open
    // here.
    open();  // standing on the switch, which stays on
    EXPECT_EQ(place(), "1,0");
    EXPECT_FALSE(isOpen(3, 0));
    walk("dd");
    EXPECT_TRUE(isAtGoal());
}

// POINT_X puts the player on SW1 and nobody walks, so the door can only open because the board
// presses the switch while it is being opened.
TEST_F(Board, ASwitchOnWhichAFightWasSavedIsStillPressed) {
    store<L_TEMP_DOOR>(R"({"ID": 1, "LINK_ID": 1, "LIMIT_COUNT": 1})");
    store<L_TEMP_STATUS>(R"({"HP": 1000, "HP_TOTAL": 1000, "POINT_X": 1})");
    const auto isPressed = [this](const char* row) {
        store<L_TEMP_SWITCH>(row);
        open("S,SW1,D1,@");
        return isOpen(2, 0);
    };
    EXPECT_TRUE(isPressed(R"({"ID": 1, "LINK_ID": 1, "LIMIT_COUNT": 1, "IS_TALK": 1})"));
    store<L_TEMP_TALK>(R"({"TALK_ID": 987654})");  // of another switch, whose talk was missing too
    EXPECT_TRUE(isPressed(R"({"ID": 1, "LINK_ID": 1, "LIMIT_COUNT": 1, "TALK_ID": 987654})"));
}

TEST_F(Board, LinkedSwitchesTurnTogether) {
    store<L_TEMP_DOOR>(R"({"ID": 1, "LINK_ID": 1, "LIMIT_COUNT": 1})");
    // Both rows share a LINK_ID, so stepping on SW1 turns SW2 on as well.
    store<L_TEMP_SWITCH>(R"({"ID": 1, "LINK_ID": 1, "MODE": 2}, {"ID": 2, "LINK_ID": 1, "MODE": 2})");
    open("S,SW1,SW2,D1,@");
    walk("d");
    EXPECT_TRUE(isOpen(3, 0));
    walk("d");  // it was on already, so it goes off
    EXPECT_FALSE(isOpen(3, 0));
}

// PASSED is saved, so that the tile can stay closed when the run is resumed. The NPC's talk is
// noted in L_TEMP_TALK by its id.
TEST_F(Board, ABreakTileClosesBehindThePlayer) {
    store<L_TEMP_BREAK_TILE>(R"({"ID": 1, "ASSET_NAME": "BreakTile"})");
    store<L_TEMP_NPC>(R"({"ID": 1, "TALK_ID": 987654, "ASSET_NAME": "Npc_Cat"})");
    open("S,BT1,NPC1,@");
    walk("d");
    EXPECT_EQ(place(), "2,0");
    EXPECT_FALSE(isOpen(1, 0));
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_BREAK_TILE>()->front()->PASSED, 1);
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_TALK>()->front()->TALK_ID, 987654);
}

TEST_F(Board, ATalkChangesTheSongAndLearnsOfTheBoard) {
    open("S,*,@");
    quest->cLTempStage->QUEST_SUB_ID = 2;
    quest->cLTempStage->BG_ID = "04";
    const Ref<ScenarioPlayer> player = ZT_TalvekMng::Engine();
    // The two questions write their answers into the parameters they name, which therefore have to
    // be defined first. "active" starts as true, so that "False" can only come from the answer.
    player->parameters.define("sub", "int", "");
    player->parameters.define("active", "bool", "true");
    for (ScenarioMessage message : {ScenarioMessage{"ZT_ChangeBgm", "3"}, {"ZT_GetQuestSubId", "sub"}, {"ZT_CheckActivePlanet", "active"}})
        player->get<ZT_TalvekRecieveMessageComponent>()->OnDoCommand(message);
    EXPECT_EQ(ZT_LocalData::loadData<L_TEMP_STAGE>()->front()->NOTE_LV, 3);
    EXPECT_EQ(player->parameters.insertInto("<param=sub> <param=active>"), "2 False");
}

TEST_F(Board, ItemsAreTakenOnceAndAKeyAppearsByTheCoins) {
    store<L_TEMP_GP>(R"({"ID": "1", "TYPE": 1, "GP": 100, "IS_GET": 0}, {"ID": "2", "TYPE": 2, "GP": 20, "IS_GET": 0})");
    store<L_TEMP_TREASURE>(R"({"ID": "1", "ITEM_RANK": 4, "VALUE": 5})");
    store<L_TEMP_NOTE>(R"({"ID": 1, "IS_GET": 0})");
    store<L_TEMP_EVENT_POINT>(R"({"EVENT_POINT_ID": "1", "ITEM_ID": 1001, "EVENT_POINT_VALUE": 7, "ASSET_PATH": "gone"})");
    store<L_TEMP_UNLOCK_KEY>(R"({"KEY_ID": "5", "OPEN_TYPE": 1}, {"KEY_ID": "1", "OPEN_TYPE": 3, "OPEN_VALUE": 2})");
    // An ES without a number belongs to the row with the ID 0. The tile ends a walk but does not
    // save the run, which is why the resumed board starts one tile before it.
    store<L_TEMP_EFFECT_TILE>(R"({"ID": 0})");
    open("S,C1,T1,ES,C2,K1,P1,N1,@");
    walk("d");
    EXPECT_EQ(quest->eTelopId, ZT_Telop::QUEST_START);  // the key of another board does not appear

    open();
    EXPECT_EQ(place(), "2,0");  // where it was saved last
    EXPECT_EQ(shown("GetItem_Base/GP"), "100");
    EXPECT_EQ(shown("GetItemList3/Num"), "1");
    walk("dd");
    EXPECT_EQ(quest->eTelopId, ZT_Telop::QUSET_COMPLETE);
    EXPECT_EQ(shown("GetItem_Base/GP"), "120");
    EXPECT_EQ(quest->cLTempUnlockKey->back()->IS_GET, 1);
    Text got;
    for (auto& item : ZT_LocalData::loadData<L_TEMP_GET_ITEM>()) got += format("{0}x{1} ", item->TYPE, item->VALUE);
    // The list follows the order of the tiles C1, T1, C2, P1 and N1. Each is in it once, although
    // the run was resumed in between. The key is not listed but marked in its own row.
    EXPECT_EQ(got, "101x100 1x5 101x20 1001x7 301x1 ");
}

TEST_F(Board, AFriendGreetsOnceAndLeaves) {
    store<L_TEMP_FRIEND>(R"({"ID": 1, "FRIEND_NAME": "<b>ゆう", "CHARACTER_ID": "3", "IS_MEET": 0, "IS_EXEC": 0})");
    store<L_TEMP_EFFECT_TILE>(R"({"ID": 0})");
    open("S,F1,ES,@");
    // The name may hold a tag, which has to be shown as it was written.
    EXPECT_TRUE(shown("Balloon/Name").starts_with("<b>ゆう"));
    walk("d");
    EXPECT_EQ(place(), "2,0");
    EXPECT_FALSE(Object::find("Player_2"));
    open();
    EXPECT_EQ(place(), "1,0");
    EXPECT_FALSE(Object::find("Player_2"));
    EXPECT_EQ(quest->listFriendId.size(), 1u);  // her skill is still to come
}

TEST_F(Board, EnemiesStepByTheirPatternsAndKeepTheirIdsWhenResumed) {
    // The player's steps take the digits from the left, laid out as on a number pad, and start
    // over after the last. 951 leads E2 from column 1 to 2, lets it rest and leads it back. 907
    // leads E3 to 4 and ends there, so its 7 is not reached. For E4 the 3 of 39 finds no tile
    // below column 5, the 9 leads to 6, and the 3 comes round again and leads to 7.
    store<L_TEMP_ENEMY>(R"({"ENEMY_GROUP_ID": 1, "IS_DEFEAT": 1}, {"ENEMY_GROUP_ID": 2, "MOVE_PATTERN": 951},
                           {"ENEMY_GROUP_ID": 3, "MOVE_PATTERN": 907}, {"ENEMY_GROUP_ID": 4, "MOVE_PATTERN": 39})");
    store<L_TEMP_EFFECT_TILE>(R"({"ID": 0})");
    open("S,ES,ES,ES,ES,@\n\nE1,E2,*,E3,*,E4,*,*");
    // The defeated E1 is left out, and the others keep the numbers of their tiles instead of
    // moving up.
    ASSERT_EQ(quest->listEnemyId, (std::vector{2, 3, 4}));
    const auto columns = [&] {
        Text text;
        for (int id : quest->listEnemyId) text += toText(quest->cEnemy->getTilePos(id).x);
        return text;
    };
    walk("d");
    EXPECT_EQ(columns(), "245");  // a closed way is a pause
    walk("d");
    EXPECT_EQ(columns(), "246");  // so is a 5
    // The ES tiles do not save, so without this the enemies would not resume at their third digit.
    quest->saveLocalData();
    open();
    walk("d");
    EXPECT_EQ(columns(), "147");  // a 0 is the end
}

// The obstacle at 2,0 leaves no way on from 1,0, yet the pause button still has to work there.
TEST_F(Board, GivingUpTakesTwoAnswersAndIsPossibleAtADeadEnd) {
    open("S,*,OB,@");
    walk("d");
    pause();
    answer("Win_QuestRetire", ZT_WindowMng::ZERO);
    answer("Win_ReQuestRetire", ZT_WindowMng::ZERO);  // is no "yes"
    EXPECT_EQ(quest->eSubPhasePlay, Play::SEARCH);
    pause();
    answer("Win_QuestRetire", ZT_WindowMng::ONE);
    answer("Win_ReQuestRetire", ZT_WindowMng::ONE);
    EXPECT_TRUE(until([&] { return quest->ePhase == Quest::E_PHASE::FADE_OUT; }));
    EXPECT_EQ(quest->eNextScene, ZT_GameMain::HOME);
}

TEST_F(Board, WhatCannotBePlayedLeadsHome) {
    // The faults are applied in turn to the same saved data, so their order matters: the fourth
    // stores a map because the third removed the stage, and the fifth stores enemies because the
    // fourth removed them.
    const std::function<void()> faults[] = {
        [&] { storeMap("*,*,@"); },
        [&] { storeMap("S,@", "area_999"); },
        [&] { ZT_LocalData::removeData<L_TEMP_STAGE>(); },
        [&] { storeMap("S,@"), ZT_LocalData::removeData<L_TEMP_ENEMY>(); },
        [&] { store<L_TEMP_ENEMY>(""), ZT_LocalData::removeData<L_TEMP_DECK>(); },
        [&] { ZT_LocalData::removeData<L_TEMP_STATUS>(); },
    };
    for (auto& fault : faults) {
        fault();
        open();
        step(15);
        const Ref<Object> window = Object::find("Win_QuestDataError");
        // The window is used right below, so the test has to stop here if it is missing. The
        // difference of the pointers is the index of the fault.
        ASSERT_TRUE(window) << &fault - faults;
        window->get<ZT_WinBase>()->onCenterButtonClick();
        EXPECT_EQ(quest->ePhase, Quest::E_PHASE::FADE_OUT);
        EXPECT_EQ(quest->eNextScene, ZT_GameMain::HOME);
    }
}

TEST_F(Board, TheScoreGoesOnFromItsSavedHitsUpToItsCap) {
    storeMap("S,@");
    auto stage = ZT_LocalData::loadData<L_TEMP_STAGE>()->front();
    stage->IS_SCORE_RANKING = 1;
    ZT_LocalData::saveData(stage);
    store<L_TEMP_BATTLE_DAMAGED>(R"({"DAMAGE": 999999000})");
    open();
    // 999999000 and 500 make 999999500. The next hit would lead to 2999999500, more than an int of
    // 32 bits holds, and has to end at the cap. The last one finds the cap reached, and the three
    // hits add only two rows to the saved one.
    for (int points : {500, 2000000000, 1}) quest->cRankPoint->_onPointEffectEnd(points);
    EXPECT_EQ(quest->cLTempStage->HIGH_SCORE, 999999999);
    EXPECT_EQ(quest->cLTempBattleDamaged->size(), 3u);
}

TEST_F(Board, FloatingTextsKeepToTheirPhaseAndTime) {
    open("S,@");
    using Color = FloatingTexts::E_FONT_COLOR;
    // This one has no delay and still must not show, since the board is being played and not a
    // battle.
    quest->cFryMess->create("battle", vec3(0), FloatingTexts::NORMAL, 1, 24, 0, Color::NORMAL);
    quest->cFryMess->create3D("board", vec3(0), FloatingTexts::UP_MOVE, 1, 24, 0.5f, Color::HEAL, 0.5f);
    step(14);
    EXPECT_FALSE(Object::find("Fry_battle") || Object::find("Fry_board"));
    ASSERT_TRUE(until([] { return bool(Object::find("Fry_board")); }));
    step(15);
    // About halfway through its time the text has done three quarters of its rise of 0.5, so it
    // starts fast and slows down.
    EXPECT_NEAR(Object::find("Fry_board")->worldPosition().y, 0.375f, 0.001f);
    step(16);
    EXPECT_FALSE(Object::find("Fry_board"));
}

TEST_F(Board, ATextAtTheSideStaysOnTheScreen) {
    open("S,@");
    const auto rightOf = [](const Object& go) { return go.toWorld({go.area().x + go.area().width, 0, 0}).x; };
    const Ref<Object> goParent = Object::find("Quest_UI");
    const float fSide = rightOf(goParent->getAbove<Canvas>()->object());
    // The qualified name reaches the base class's create, which takes a parent. The text is placed
    // right on the edge of the canvas and would stick out if it were not moved inwards.
    quest->cFryMess->FloatingTexts::create("RESIST", goParent, {fSide, 0, 0}, FloatingTexts::NORMAL, 1, 48, 0, FloatingTexts::E_FONT_COLOR::DAMAGE);
    step(5);
    EXPECT_LT(rightOf(*Object::find("Fry_RESIST")), fSide);
}
}  // namespace
