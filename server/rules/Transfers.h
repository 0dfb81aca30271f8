#pragma once
#include "data/Record.h"

/// The code with which an account moves to another device. Nobody can play it from the moment it is handed over until the new
/// device has answered; should that never happen, the code serves again.
struct P_TRANSFER : Record<P_TRANSFER> {
    TXT(SALT, "");
    TXT(HASH, "");  // of the password
    TXT(UNTIL, "");
    INT(WRONG_GUESSES, 0);   // since the last right password
    TXT(REFUSED_UNTIL, "");  // after too many of them
};

/// Under the name "gameCenter/ID": the account that was last linked with this id.
struct W_GAME_CENTER : Record<W_GAME_CENTER> {
    INT(USER_ID, 0);
};
