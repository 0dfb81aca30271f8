/*
 * Ties a player's stored rows to the game, and works out his chance and the status sent to clients
 * when they are asked for.
 */
#include "server/Player.h"

#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/activities/Missions.h"
#include "server/daily/Notices.h"
#include "server/rules/Decks.h"
#include "server/rules/Goods.h"

Player::Player(Game& game, int id, Store* store, bool forgives)
    : Holdings(store, "player/" + toText(id), forgives), game(game), status(one<U_STATUS>()), account(one<P_ACCOUNT>()), statusRow_(&status),
      accountRow_(&account) {
    status.USER_ID = id;
}

Definitions& Player::tables() { return game.tables(); }

Chance& Player::chance() {
    // Only the first call counts DRAWS up; later ones go on with the same sequence instead of
    // starting it again.
    if (!chance_) chance_ = Chance({game.seed(), id(), ++account.DRAWS});
    return *chance_;
}

const U_STATUS& Player::currentStatus() {
    status.TOTAL_POWER = Decks::power(*this);
    status.PRESENT_COUNT = int(rows<P_PRESENT>().size());
    status.MISSION_REWARD_COUNT = Missions::waiting(*this);
    Notices::tell(*this);
    return status;
}
