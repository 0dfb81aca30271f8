#pragma once
#include <optional>

#include "data/records/Player.h"
#include "server/rules/Chance.h"
#include "server/store/Holdings.h"

class Definitions;
class Game;

/// What the server alone knows of a player.
struct P_ACCOUNT : Record<P_ACCOUNT> {
    INT(LAST_ID, 0);  // of a card, costume or anything else of his
    INT(DRAWS, 0);    // requests that have left something to chance
    INT(BACKGROUND_ID, 1);
    TXT(GAMECENTER_ID, "");
    TXT(SESSION_ID, "");       // of the game's last start
    TXT(STARTED_VERSION, "");  // the game's at that start, until its answer has arrived
    TXT(CREATION, "");         // the transaction that made him, until its answer has arrived
    TXT(CREATED_DATE, "");
    INT(IS_HANDED_OVER, 0);  // to a device that has not yet answered
};

/// A player and all that is his, for the time of one request. What is stored are ids, counts and levels; the tables that clients
/// know are worked out of them by `table`.
class Player : public Holdings {
public:
    /// Somebody who is worked out and not stored, such as a neighbour. Stored ones come from `Game::player`.
    explicit Player(Game& game, int id = 0) : Player(game, id, nullptr, false) {}
    Player(Game& game, int id, Store* store, bool forgives);

    Game& game;
    U_STATUS& status;
    P_ACCOUNT& account;

    int id() const { return status.USER_ID; }
    int newId() { return ++account.LAST_ID; }
    Definitions& tables();
    /// Follows from the server's seed, the player, and how often he has needed it.
    Chance& chance();

    /// A table as clients know it: made by its `View`, or else the stored rows.
    template <class T>
    ListOf<T> table();
    /// The status with what follows from his other tables: power, numbers of presents and of missions' rewards; and the news.
    const U_STATUS& currentStatus();

private:
    Ref<U_STATUS> statusRow_;
    Ref<P_ACCOUNT> accountRow_;
    std::optional<Chance> chance_;
};

/// How a table of the client's is worked out of what a player has.
///
///     ListOf<L_CARD> cardsOf(Player& player);
///     const View cardView(cardsOf);
template <class T>
struct View {
    explicit View(ListOf<T> (*make)(Player&)) { of = make; }
    static inline ListOf<T> (*of)(Player&) = nullptr;
};

template <class T>
ListOf<T> Player::table() {
    return View<T>::of ? View<T>::of(*this) : rows<T>();
}
