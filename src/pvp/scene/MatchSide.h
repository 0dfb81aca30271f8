#pragma once
#include "avatar/model/ZT_Avatar.h"

struct L_TEMP_PVP_USER;
struct ZT_PvpDeckGroup;

/// What a deck area shows around its cards: the player's name and character in her costume, who lives the match along with them, and
/// each group's grade and hit points.
class MatchSide : public Component {
    COMPONENT(MatchSide)
public:
    void introduce(const Text& sName, const L_TEMP_PVP_USER& user);
    bool isDressed() const { return !cSinger_ || cSinger_->isLoadComplete(); }
    static void showGroup(const ZT_PvpDeckGroup& group);  // as it begins

    // What a group with a card does, and what is done to it.
    static void showAttack(const ZT_PvpDeckGroup& group);
    static void showHit(const ZT_PvpDeckGroup& group, bool bCritical);
    void showEnd(bool bWon, bool bLost);

private:
    void pose(ZT_Avatar::E_ANIM eAnim, const char* sClip);

    Ref<ZT_Avatar> cSinger_;
};
