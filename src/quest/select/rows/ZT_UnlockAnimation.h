#pragma once
#include "engine/object/Component.h"
#include "net/ZT_ApiBase.h"

/// Tells the server that the player has seen a key open this quest.
class SetEventQuestUnlockAPI : public ZT_ApiBase {
public:
    SetEventQuestUnlockAPI(int nEventId, int nEventQuestId, OnSuccess onSuccess);
};

/// On the key that opens the row `ZT_GameMaster::stageObjName`; its clips call these. The screen takes no touches while it lives.
class ZT_UnlockAnimation : public Component {
    COMPONENT(ZT_UnlockAnimation)
public:
    static constexpr char QuestKeyObjectName[] = "Tile_Key";
    static constexpr char KeyDropEffectsName[] = "Quest_Key_Drop", KeyUnlockEffectsName[] = "Quest_Key_Unlock";

    void UnlockPlaySound();
    OPERATION(UnlockPlaySound);
    void UnlockChangeBackground() {}
    OPERATION(UnlockChangeBackground);
    void UnlockKeyAnimation();  // the last
    OPERATION(UnlockKeyAnimation);

    void wake() override;
    void onDestroy() override;

private:
    Ref<Object> StageObj;
};
