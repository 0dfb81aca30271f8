#pragma once
#include "engine/object/Component.h"

class Quest;

/// Hands what the clips of telops, countdown and gimmicks call to the quest. Outside of one it does nothing.
class ZT_QuestAnimEvent : public Component {
    COMPONENT(ZT_QuestAnimEvent)
public:
    void wake() override;

    void DeckEffectComplete();
    OPERATION(DeckEffectComplete);
    void pauseCutin();
    OPERATION(pauseCutin);
    void timeOver();
    OPERATION(timeOver);
    void shakeCamera_s(float fTime);
    OPERATION(shakeCamera_s);
    void shakeCamera_l(float fTime);
    OPERATION(shakeCamera_l);
    void playMotion(Text sName);
    OPERATION(playMotion);
    void playSe(Text sName);
    OPERATION(playSe);
    void playDamage() {}
    OPERATION(playDamage);

private:
    Ref<Quest> cQuest;
};
