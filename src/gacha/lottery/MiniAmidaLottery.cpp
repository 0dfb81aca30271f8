/*
 * Runs the ladder lottery on top of Ladder, which holds the roads and the walker, while this code
 * draws them and takes the input. Choosing a difficulty leads to START_TELOP, onStart() to PLAY,
 * and showResult() back to START_TELOP for another try; FREE goes straight to PLAY and stays there
 * until the player goes back. During PLAY, update() first lets lines be drawn and then moves the
 * walker, except in FREE, where both go on together. A new ladder needs placeChara() before the
 * next update, since that puts the walker's state back to WAIT.
 */
#include "gacha/lottery/MiniAmidaLottery.h"

#include <cmath>

#include "core/ZT_Def.h"
#include "core/ZT_Math.h"
#include "core/ZT_Sound.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Palette.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Time.h"
#include "engine/ui/Canvas.h"
#include "ui/widgets/GX_wxUtility.h"
#include "ui/widgets/ZT_MouseEvent_Avatar.h"

REGISTER(MiniAmidaLottery)

namespace {
constexpr int COUNT_DOWN = 3;
constexpr vec2 ADD_ROAD_POS_BUF{0, 40};  // pixels: the line runs above the finger
const Color COLOR_ADD_ROAD{1, 1, 0, 0.5f}, COLOR_ADD_ROAD_NG = Palette::alarm.withAlpha(0.5f);

// Indexed by E_DIFFICULTY, so the rows must keep the order of that enum.
constexpr struct {
    const char* button;
    int roads, lines;
} DEFF_ROAD_INFO[] = {{"EasyButton", 3, 2}, {"NormalButton", 4, 4}, {"HardButton", 7, 6}, {"FreeButton", 10, 0}};

Ref<Object> ladderPiece(const Text& name, Object* parent, const Text& picture, vec2 pivot, vec2 place, vec2 size) {
    const Ref<Object> piece = GX_wxUtility::createImage(name, parent, Resources::load<Sprite>("Graphics/Minigame/Texture/" + picture));
    piece->setPivot(pivot);
    piece->setSize(size);
    piece->setAnchoredPosition(place);
    return piece;
}
}  // namespace

void MiniAmidaLottery::wake() {
    LotteryScene::wake();
    Time::setFrameRate(60);  // the walk counts in frames
}

// The frame rate is not bound to this scene, so it has to be put back for the next one.
void MiniAmidaLottery::onDestroy() { Time::setFrameRate(ZT_Def::FPS_DEFAULT); }

void MiniAmidaLottery::onDiffSelect(Object* go) {
    if (ePhase != DIFF_SELECT) return;
    ZT_Sound::playClick();
    // A name that matches no row leaves the last difficulty in place.
    for (E_DIFFICULTY each : {EASY, NORMAL, HARD, FREE})
        if (go->name() == DEFF_ROAD_INFO[each].button) eDiff = each;
    goCanvasUI->child("Difficulty")->setActive(false);
    goCanvasUI->child("Upper/StartButton")->setActive(eDiff != FREE);
    setText("Upper/HomeButton/Text", "Reset");
    setText("Upper/StartButton/Text", "Start");
    setText("Upper/Count", eDiff == FREE ? "タップで自由に\nラインを追加・削除出来ます"
                                         : "Startでカウント開始します\nカウント０でrodoが移動します\nカウント内にタップでラインを追加し、\nrodoをゴールに連れてってね！");
    _setupAmida();
    if (eDiff == FREE) placeChara(nTreasureSetId);
    ePhase = eDiff == FREE ? PLAY : START_TELOP;
}

void MiniAmidaLottery::onStart() {
    if (ePhase != START_TELOP) return;
    ZT_Sound::playClick();
    // The same button also serves as Retry, so the ladder is built anew to get rid of the lines
    // and the treasure of the last round.
    _setupAmida();
    _setupSubRoad();
    setText("Upper/Count", "");
    ePhase = PLAY;
    fStartTime = Time::now();
    // Zero blocks _onLongTap() until the first update() has worked out the real count.
    nElapsedTime = 0;
}

void MiniAmidaLottery::onGotoHome() {
    ZT_Sound::playClick(false);
    // The one button has two uses: during a game it returns to the choice of difficulty, and only
    // from there does it leave the scene.
    if (ePhase == DIFF_SELECT) return leave();
    ePhase = DIFF_SELECT;
    clear();
    goCanvasUI->child("Upper/StartButton")->setActive(false);
    goCanvasUI->child("Difficulty")->setActive(true);
    setText("Upper/HomeButton/Text", "Home");
    setText("Upper/Count", "モードをえらんでね");
}

void MiniAmidaLottery::clear() {
    bDrag = false;
    ladder_.reset();
    for (const char* part : {"MainRoad", "SubRoad"}) goCanvasUI->child(part)->destroyChildren();
    // These two hang directly on the canvas, so emptying the two parents above doesn't remove
    // them. Either may be missing: the first time there is neither, and FREE has no treasure.
    for (auto& part : {goChara, goTreasure})
        if (part) part->destroy();
    goCanvasUI->child("Celebration")->setActive(false);
}

void MiniAmidaLottery::_setupAmida() {
    clear();
    const Ladder& ladder = ladder_.emplace(DEFF_ROAD_INFO[eDiff].roads);
    const Ref<Object> roads = goCanvasUI->child("MainRoad");
    for (int road = 0; road < ladder.roadCount(); ++road)
        ladderPiece("Line_" + toText(road + 1), roads, "Tex_MainLine", {0.5f, 1}, {ladder.roadX(road), Ladder::top}, {16, Ladder::length});

    // An invisible sheet over the whole ladder takes the long taps, so a line can be begun between
    // the roads too.
    const Ref<Object> touch = ladderPiece("Touch", roads, "Tex_MainLine", {0, 1}, {Ladder::left, Ladder::top}, {Ladder::width, Ladder::length});
    touch->get<Image>()->setAlpha(0);
    const Ref<ZT_MouseEvent_Avatar> finger = touch->add<ZT_MouseEvent_Avatar>();
    finger->setup(0);
    finger->onLongTap = bind(this, &MiniAmidaLottery::_onLongTap);

    // It lies under "SubRoad", which clear() empties, and so must be made again for each ladder.
    goAddSubLine = ladderPiece("Add_Sub", goCanvasUI->child("SubRoad"), "Tex_SubLine", {0, 0.5f}, {0, 0},
                               {ladder.roadX(1) - ladder.roadX(0), Ladder::SUB_ROAD_WIDTH});
    goAddSubLine->setActive(false);
}

/// The heights of neighbouring gaps alternate, so that no two lines meet. As it is drawn, the ladder never leads to the treasure.
void MiniAmidaLottery::_setupSubRoad() {
    constexpr int slots = 7;
    const std::vector<int> order = ZT_Math::getNotConflictRandom(slots * (ladder_->roadCount() - 1));
    for (int i = 0; i < DEFF_ROAD_INFO[eDiff].lines; ++i) {
        const int gap = order[i] / slots;
        // Each number stands for one gap and one height. With 4 roads there are 21: 16 gives gap 2
        // and slot 2, so y = 250 - 200 = 50, while 9 gives gap 1 and slot 2, so y = 250 - 200 - 50
        // = 0. Lines in one gap are at least 100 apart and those in neighbouring gaps at least 50,
        // more than the 32 that isCrowded() asks for. This holds only as long as no number comes
        // twice.
        _addSubLine(gap, float(250 - 100 * (order[i] % slots) - 50 * (gap % 2)), false);
    }
    nTreasureSetId = Random::range(0, ladder_->roadCount());
    const vec2 goal(ladder_->roadX(nTreasureSetId), Ladder::top - Ladder::length);
    goTreasure = ladderPiece("Treasure", goCanvasUI, "TEX_MassItem", {0.5f, 1}, goal, {44, 44});  // fits beside the screen's edge
    // Traced back from the treasure once the fixed lines are in; the road found is the one start
    // that would win without drawing.
    placeChara(ladder_->getStartPoint_fromGoalPoint(nTreasureSetId));
}

void MiniAmidaLottery::placeChara(int notOnRoad) {
    nCharaSetId = Random::range(0, ladder_->roadCount() - 1);
    // Drawing from one road fewer and stepping over the forbidden one gives the others equal
    // chances. With 4 roads and road 1 forbidden, 0, 1 and 2 become 0, 2 and 3.
    if (nCharaSetId >= notOnRoad) ++nCharaSetId;
    goChara = instantiate("Graphics/Minigame/Trail", goCanvasUI);
    goChara->setPosition({ladder_->roadX(nCharaSetId), Ladder::top, -1});
    eState = E_CHARA_STATE::WAIT;
}

void MiniAmidaLottery::_addSubLine(int nRoadId, float fPosY, bool bRemove) {
    const int id = ladder_->addSubLine(nRoadId, fPosY, bRemove);
    // The ladder refused the line, so no picture may appear for it.
    if (id == 0) return;
    const float x = ladder_->roadX(nRoadId);
    const Ref<Object> line = ladderPiece("Sub_" + toText(id), goCanvasUI->child("SubRoad"), "Tex_SubLine", {0, 0.5f}, {x, fPosY},
                                         {ladder_->roadX(nRoadId + 1) - x, Ladder::SUB_ROAD_WIDTH});
    line->add<ZT_MouseEvent_Avatar>()->onShortTap = bind(this, &MiniAmidaLottery::_onShortTap);
}

void MiniAmidaLottery::_onShortTap(const Ref<Object>& go) {
    // The id is read back from the name that _addSubLine() gave, such as "Sub_3". An unreadable
    // name gives 0, which no line has, so nothing is erased.
    if (!ladder_->deleteSubLine(readInt(split(go->name(), "_").back()).value_or(0))) return;
    ZT_Sound::playClick(false);
    go->destroy();
}

void MiniAmidaLottery::_onLongTap(const Ref<Object>&, bool bTap) {
    // In the timed modes this also ignores a release after the countdown; update() has dropped the
    // line by then.
    if (ePhase != PLAY || (eDiff != FREE && nElapsedTime < 1)) return;
    const bool wasDrawing = std::exchange(bDrag, bTap);
    if (bTap) return updateDrag();
    if (!wasDrawing) return;
    goAddSubLine->setActive(false);
    // Both values come from the last updateDrag(), so what counts is the line as the player last
    // saw it, not where the finger was lifted.
    if (bSetNg || nDragRoadId < 0) return;
    ZT_Sound::loadPlaySE(ZT_Def::GACHA_POP_CARD, "");
    // Only in FREE can a drawn line be erased again; in the timed modes it stays for the round.
    _addSubLine(nDragRoadId, goAddSubLine->anchoredPosition().y, eDiff == FREE);
}

void MiniAmidaLottery::updateDrag() {
    if (!bDrag) return;
    // The offset is added in screen pixels, before the conversion to the canvas units that Ladder
    // works in.
    const vec2 place(goCanvasUI->toLocal(goCanvasUI->get<Canvas>()->camera()->screenToWorld(Input::position() + ADD_ROAD_POS_BUF)));
    nDragRoadId = ladder_->gapAt(place);
    bSetNg = ladder_->isCrowded(place);
    goAddSubLine->setActive(nDragRoadId >= 0);
    if (nDragRoadId < 0) return;
    goAddSubLine->get<Image>()->setColor(bSetNg ? COLOR_ADD_ROAD_NG : COLOR_ADD_ROAD);
    goAddSubLine->setAnchoredPosition({ladder_->roadX(nDragRoadId), place.y});
}

void MiniAmidaLottery::update() {
    if (ePhase != PLAY) return;
    if (eDiff == FREE) return _updateChara(), updateDrag();
    // Rounding up shows 3 during the first second and 1 during the third. From 3 to just under 4
    // seconds it gives 0 and "Start!!" stands there; after that it is negative and the text is
    // left alone.
    nElapsedTime = int(std::ceil(COUNT_DOWN - (Time::now() - fStartTime)));
    if (nElapsedTime >= 0) setText("Upper/Count", nElapsedTime > 0 ? toText(nElapsedTime) : Text("Start!!"));
    if (nElapsedTime >= 1) return updateDrag();
    bDrag = false;
    goAddSubLine->setActive(false);
    // Comes after the count is written, so that the text of showResult() is not overwritten in the
    // same frame.
    _updateChara();
}

void MiniAmidaLottery::_updateChara() {
    switch (eState) {
        case E_CHARA_STATE::WAIT:
            // This creates the walker whose place is read below the switch, so WAIT has to come
            // first on every new ladder.
            ladder_->startWalk(nCharaSetId);
            eState = E_CHARA_STATE::MOVE;
            for (bool isShown : {false, true}) goChara->child("Line")->setActive(isShown);  // no trail from the goal to the start
            break;
        case E_CHARA_STATE::MOVE:
            if (!ladder_->walk()) eState = E_CHARA_STATE::GOAL;
            break;
        case E_CHARA_STATE::GOAL:
            // Where he arrived is both the result and, in FREE, the road on which the next round
            // starts.
            nCharaSetId = ladder_->walker()->nMainLine;
            eState = E_CHARA_STATE::WAIT;
            if (eDiff != FREE) showResult(nCharaSetId == nTreasureSetId);
            break;
    }
    goChara->setPosition(vec3(ladder_->walker()->vecPos, -1));
}

void MiniAmidaLottery::showResult(bool hasWon) {
    // Ends the updates and lets the start button work again; the ladder stays in view until then.
    ePhase = START_TELOP;
    setText("Upper/Count", hasWon ? "おめでとう！" : "ざんねん！");
    setText("Upper/StartButton/Text", "Retry");
    goCanvasUI->child("Celebration")->setActive(hasWon);
    playEffect(hasWon ? "SE-Comet_Rainbow" : "se_end_lose");
}
