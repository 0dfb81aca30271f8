#pragma once
#include "data/records/Social.h"
#include "engine/object/Object.h"
#include "pvp/ZT_PvPDef.h"

/// Three cards of a match that fight as one: with their leader's attack and attribute, and everybody's hit points and defence.
struct ZT_PvpDeckGroup {
    int nId = 0;       // three times the player's id and the group's index; 0 without a leader
    Text sPlayerName;  // the side in the replay
    int nCardId = 0;
    int nLeaderIdx = 0;  // among the player's rows, from 1; 0: none
    int nCost = 0, nAttribute = 0, nAtk = 0, nDef = 0, nHp = 0, nHpMax = 0;
    Text sHashSrc;  // what the grade follows from
    ZT_PvPDef::E_CRITICAL_RANK eCri = ZT_PvPDef::E_CRITICAL_RANK::E;

    // --- the replay ---
    vec3 vecPos{}, vecPosSt{}, vecPosEd{};
    vec3 vefScale{1};
    float fScale = 0, fScaleSt = 0, fScaleEd = 0;
    double fMoveStartTime = 0;
    Ref<Object> goCard;
    ZT_PvPDef::E_ACT eAct = ZT_PvPDef::E_ACT::WAIT;
    int nLogType = 0;  // the entry being shown
    std::vector<int> nLogInfo;

    /// What the log calls it: 0 to 2 for the first player, 3 to 5 for the second.
    int logNumber() const { return nId - ZT_PvPDef::PVP_DECK_GROUP_MAX; }
    void join(const L_TEMP_PVP_DECK& card);     // adds what every card brings, leader or not
    Ref<L_TEMP_PVP_LOG> outputStatus() const;  // none without a leader
    void damage(int n);
    void setAtk();  // its card steps forward
};

/// An entry of a match's log.
template <class... Fields>
Ref<L_TEMP_PVP_LOG> pvpLogEntry(ZT_PvPDef::E_LOG type, const Fields&... fields) {
    auto entry = make<L_TEMP_PVP_LOG>(int(type), "");
    (entry->addLogData(fields), ...);
    return entry;
}
