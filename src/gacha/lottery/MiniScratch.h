#pragma once
#include "gacha/lottery/LotteryScene.h"

/// The scratch card: three scratches on five by five covered cells.
class MiniScratch : public LotteryScene {
    COMPONENT(MiniScratch)
public:
    /// Covers all cells again.
    void onReset();
    OPERATION(onReset);
    void onGotoHome() { leave(); }
    OPERATION(onGotoHome);

    void update() override;

private:
    static constexpr int OPEN_NUM_MAX = 3;

    struct MassInfo {
        int nId;  // from 1, row by row
        Ref<Object> goItem;
    };

    void onSetup() override;
    void onShown() override;
    void _onShortTap(const Ref<Object>& go);
    void setOpenCount(int count);
    void say(const Text& text);

    std::vector<MassInfo> listMass;
    int nOpenCount = OPEN_NUM_MAX;  // scratches left
};
