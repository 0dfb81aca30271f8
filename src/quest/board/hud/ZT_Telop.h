#pragma once
#include "battle/Telops.h"

class Quest;

/// The banners and cut-ins of the board and its battles.
class ZT_Telop : public Telops {
public:
    enum E_TELOP {
        NONE, QUEST_START, QUEST_CREAR, QUSET_COMPLETE, QUEST_GAMEOVER, QUEST_FRIEND_ENCOUNTER, QUEST_MUSIC_LV_UP, QUEST_UNLOCK_KEY,
        BATTLE_START, BATTLE_START_BOSS, BATTLE_DECK_LIGHT, BATTLE_SET_CARD, BATTLE_ATTACK, BATTLE_COUNT_DOWN, BATTLE_MAGICAL_SKILL,
        BATTLE_FRIEND_SKILL, BATTLE_CARD_CUTIN, BATTLE_PARFECT, BATTLE_WIN, BATTLE_LOSE, MAX,
    };

    ZT_Telop();
    void init();
    void load(E_TELOP eTelop);
    /// Unlike the form with a picture, this one does nothing at all for `NONE`.
    void play(E_TELOP eTelop, const Text& sSkillName);
    void play(E_TELOP eTelop, std::string_view sSpPath, const Ref<Sprite>& sp, const Text& sSkillName) {
        Telops::play(eTelop, sSpPath, sp, sSkillName);
    }
    E_TELOP getTelopID() const { return E_TELOP(ePlayTelop); }

private:
    Ref<Quest> cQuest;
};
