#pragma once
#include "pvp/ZT_PvpPlayer.h"

/// Fights a match out, turn by turn and without a screen, and writes down what happens. The log is all that is kept of it.
class ZT_PvpLog {
public:
    const Ref<ListOf<L_TEMP_PVP_LOG>> listLog = make<ListOf<L_TEMP_PVP_LOG>>();
    ZT_PvpPlayer player;

    /// Before a second match comes `reset`.
    void setup(const Ref<ListOf<L_TEMP_PVP_DECK>>& listDeck, const Ref<ListOf<L_TEMP_PVP_USER>>& listUser);
    /// True if it was the last one. A turn in which nobody is hurt would repeat for ever, and so is a draw.
    bool updateTurn();
    bool isFinish() const { return listAliveTeamId.size() < 2; }  // means nothing before the first turn
    int getWinner() const { return listAliveTeamId.empty() ? 0 : listAliveTeamId.front(); }
    int getTurn() const { return nTurn; }
    std::vector<Text> toString() const;
    void reset();  // the log stays

private:
    bool act(const ZT_PvpPlayer::ActOrderInfo& actor);  // whether it has hurt anybody
    void forgetSides();

    std::vector<int> listPlayerId, listTeamId, listAliveTeamId;
    int nTurn = 0;
};
