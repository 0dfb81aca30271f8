#pragma once
#include <array>
#include <optional>

#include "battle/EntryIds.h"
#include "pvp/ZT_PvpDeckGroup.h"

class PvpCardBattle;

/// The players of a match with their groups: who acts when, and whom he hits; and in the replay, how their cards move.
class ZT_PvpPlayer : EntryIds {
public:
    /// Names a group.
    struct ActOrderInfo {
        int nId, nPlayerId, nDeckIdx;
    };
    struct PlayerInfo {
        int nId = 0;
        Ref<L_TEMP_PVP_USER> cLPvpUser;  // copies of the rows
        std::vector<Ref<L_TEMP_PVP_DECK>> listPvpDeck;
        std::array<ZT_PvpDeckGroup, ZT_PvPDef::PVP_DECK_GROUP_MAX> listGroup;
        std::vector<ActOrderInfo> listDamageOrder;  // the enemies' groups, as he attacks them
        Ref<Object> goDeckArea;
    };

    std::vector<PlayerInfo> listPlayer;
    std::vector<ActOrderInfo> listActOrder;  // of this turn

    /// Adds a player with those of the cards that are his, and gives his id: 1, 2 …
    int setupDeck(const L_TEMP_PVP_USER& user, const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck);
    void reset();
    ZT_PvpDeckGroup& group(const ActOrderInfo& info) { return playerOf(info.nPlayerId).listGroup[info.nDeckIdx]; }
    Ref<L_TEMP_PVP_LOG> output_groupStatus(int nPlayerId, int nDeckIdx) { return playerOf(nPlayerId).listGroup[nDeckIdx].outputStatus(); }

    /// The living groups, the cheapest first. Gives their number.
    int createActOrder();
    ActOrderInfo getActOrder(int index) const { return listActOrder[index]; }
    /// For the player who acts at this place: the group with the fewest hit points at the start is hit first.
    void createDamageOrder(int index);

    bool isAlive_Group(const ActOrderInfo& info) { return group(info).nHp > 0; }
    bool isAction_Group(const ActOrderInfo& info) { return isAlive_Group(info); }
    bool isAnnihilation(int nTeamId) const;

    /// Makes the group ready to attack, and gives its targets.
    std::vector<std::optional<ActOrderInfo>> setActGroup(const ActOrderInfo& actor);
    std::optional<ActOrderInfo> getAtkTarget_Group(const ActOrderInfo& actor);
    /// The attack, with the one draw of chance that it has. An empty entry if the actor was not made ready.
    Ref<L_TEMP_PVP_LOG> output_actGroup(const ActOrderInfo& actor, const ActOrderInfo& target);

    // --- the replay ---
    Ref<PvpCardBattle> cCardBattle;
    vec3 vecBuf{0};  // the place of the card that is being moved

    void init(PvpCardBattle& page);
    void createDeckArea(int nPlayerId, Object* goParent);
    /// Starts an attack. Other entries do nothing, nor do those of a damaged log that name no group with a card.
    void setupPlaylog(int nLogType, const std::vector<int>& nLogInfo);
    void playLog();
    bool isWait() const;  // no card moves or shakes
    void _charaAction(ZT_PvpDeckGroup& attacker);

private:
    ZT_PvpDeckGroup* shownGroup(int nLogNumber);
    void createCard(PlayerInfo& player, int nDeckIdx);
    void stepForward(ZT_PvpDeckGroup& group);
    void stepBack(ZT_PvpDeckGroup& group);
    void placeCard(ZT_PvpDeckGroup& group, float fShare, float fScaleShare);

    PlayerInfo& playerOf(int nPlayerId);
    static void formGroups(PlayerInfo& player);
    void sortBy(std::vector<ActOrderInfo>& order, int ZT_PvpDeckGroup::*value);
};
