#pragma once
#include "gacha/lottery/Ladder.h"
#include "gacha/lottery/LotteryScene.h"

/// The ladder lottery. The player has three seconds to draw lines that lead the walker to the treasure; or he draws and erases at will
/// while the walker goes round and round.
class MiniAmidaLottery : public LotteryScene {
    COMPONENT(MiniAmidaLottery)
public:
    enum E_DIFFICULTY { EASY, NORMAL, HARD, FREE };

    /// By the button's name.
    void onDiffSelect(Object* go);
    OPERATION(onDiffSelect);
    void onStart();
    OPERATION(onStart);
    /// Back to the choice, and from there to the home scene.
    void onGotoHome();
    OPERATION(onGotoHome);

    void wake() override;
    void update() override;
    void onDestroy() override;

private:
    enum E_PHASE { DIFF_SELECT, START_TELOP, PLAY };
    enum class E_CHARA_STATE { WAIT, MOVE, GOAL };

    void clear();
    void _setupAmida();
    void _setupSubRoad();
    void placeChara(int notOnRoad);
    void _addSubLine(int nRoadId, float fPosY, bool bRemove);
    void _onShortTap(const Ref<Object>& go);
    void _onLongTap(const Ref<Object>& go, bool bTap);
    void updateDrag();
    void _updateChara();
    void showResult(bool hasWon);

    E_PHASE ePhase = DIFF_SELECT;
    E_DIFFICULTY eDiff = EASY;
    std::optional<Ladder> ladder_;
    Ref<Object> goAddSubLine, goChara, goTreasure;
    E_CHARA_STATE eState = E_CHARA_STATE::WAIT;
    int nCharaSetId = 0, nTreasureSetId = 0;  // roads
    bool bDrag = false;
    int nDragRoadId = -1;
    bool bSetNg = false;  // the line that is being drawn runs too close to another
    double fStartTime = 0;
    int nElapsedTime = 0;  // seconds left to draw
};
