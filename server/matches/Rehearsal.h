#pragma once
#include "data/records/Social.h"

/// Tells how others' cards stand beside a player's, by playing their match through roughly: without attributes and critical hits,
/// which are left for the player to exploit.
class Rehearsal {
public:
    /// Factors of the leaders' attack, and of all other values.
    struct Form {
        double attack = 1, other = 1;
    };

    Rehearsal(ListOf<L_TEMP_PVP_DECK> own, int attackPercent) : own_(std::move(own)), onStage_(attackPercent / 100.) {}

    // 1 is as much as the player has: of the power that the menu shows, and of what decides the match.
    double powerShare(const ListOf<L_TEMP_PVP_DECK>& others) const;
    double mightShare(const ListOf<L_TEMP_PVP_DECK>& others) const;
    /// In which they have as much of both, and so are as hard to beat as they look.
    Form evenForm(const ListOf<L_TEMP_PVP_DECK>& others) const;

private:
    bool isBeatenBy(const ListOf<L_TEMP_PVP_DECK>& others, Form form) const;

    ListOf<L_TEMP_PVP_DECK> own_;
    double onStage_;
};
