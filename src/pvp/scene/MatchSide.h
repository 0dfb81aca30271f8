#pragma once
#include "engine/object/Component.h"

struct ZT_PvpDeckGroup;

/// What a deck area shows around its cards: the player's name and character, who lives the match along with them, and each group's
/// grade and hit points.
class MatchSide : public Component {
    COMPONENT(MatchSide)
public:
    void introduce(const Text& sName, int nCharacterId, bool bRival);
    static void showGroup(const ZT_PvpDeckGroup& group);  // as it begins

    // What a group with a card does, and what is done to it.
    static void showAttack(const ZT_PvpDeckGroup& group);
    static void showHit(const ZT_PvpDeckGroup& group, bool bCritical);
    void showEnd(bool bWon, bool bLost);

private:
    void pose(const char* sPose, const char* sClip);

    Text sCharacter_;
};
