#pragma once
#include <functional>
#include <mutex>

#include "server/Clock.h"
#include "server/Definitions.h"
#include "server/Request.h"

/// What operators have ordered of all devices.
struct W_ORDER : Record<W_ORDER> {
    TXT(RESET_VERSION, "");  // a client that is no older empties its data, once, if an older one has left it
};

/// The game as the server knows it: its players, what they share, its clock, and what it has answered. Knows nothing of the network.
class Game {
public:
    struct Options {
        Text content;                   // the folder of the content build
        Text state;                     // the store is this path with ".db"; without one players last as long as the game
        std::optional<DateTime> clock;  // else the device's
        std::optional<int> seed;        // else one that the store has drawn for itself
        Text player;                    // new accounts begin as this prepared player
        bool testers = false;           // all players are debug users
    };
    /// Throws a `StoreError` if the store is damaged or in use.
    explicit Game(Options options);
    ~Game();

    const Options options;
    /// Held while a request is answered. Whoever asks the game for anything else from another thread holds it too.
    std::mutex mutex;

    /// Answers a request, named as in "user/GetUserInfoAPI".
    Text answer(std::string_view script, const JsonValue& parameters);
    /// Does something outside any request, and stores it. By default at the clock's time.
    void change(const std::function<void()>& work, std::optional<DateTime> moment = {});
    /// Waits for the request that is under way, answers none any more, and closes the store: all of it is in its one file then.
    void close();
    /// The time that a time machine asks for, if this is one and the players are testers.
    std::optional<DateTime> travel(std::string_view time) const { return options.testers ? DateTime::parse(time) : std::nullopt; }

    Clock clock;
    /// The same all through a request. A debug user may ask for another than the clock's.
    DateTime now() const { return moment_ ? *moment_ : clock.now(); }
    /// By a tester's time machine. What he only looks at then must not end for those who stay.
    bool isAhead() const { return now() > clock.now(); }
    int64_t timeStamp() const;  // as players have it; a column of 32 bits holds the lower half
    int seed() const { return seed_; }

    Definitions& tables() { return tables_; }
    /// The bundles of the content build.
    const ListOf<struct M_ASSET_BUNDLE_LIST_2>& bundles() const;

    // Players and what they share are read when they are asked for, and hold until the request ends.

    Player* player(int id);  // none if there is no such account; a damaged table of his counts as empty
    Player* actor(int id);   // the same for who acts himself, whose damaged tables fail the request
    Player& addPlayer();  // with an id that nobody has ever had
    std::vector<int> playerIds();  // of all accounts
    /// What belongs to no single player, by a name of one's choice: "guild/7", "raid/7/42".
    Holdings& shared(const Text& name);
    /// A copy of a player as he is stored, whose changes are not kept.
    std::unique_ptr<Player> readPlayer(int id);

    /// Takes back all that the request has changed so far.
    void undo();
    /// Stores what the request has changed so far, even if it is refused afterwards.
    void commit();

    // Addresses told to the clients.
    Text address, webAddress;
    Text newestVersion;  // older clients are sent for an update
    Text trialBoard;     // laid out in place of any quest's own

private:
    Text run(const Routes::Route& route, const JsonValue& parameters);
    Player* identify(const JsonValue& parameters);
    void begin(const DateTime& moment);
    void end();
    void readBundles();

    std::unique_ptr<Store> store_;
    Definitions tables_;
    Ref<ListOf<M_ASSET_BUNDLE_LIST_2>> bundles_;
    int seed_ = 0;
    std::optional<DateTime> moment_;
    int actorId_ = 0;
    DateTime storedTime_;
    Dict<Text, std::unique_ptr<Holdings>> open_;
};

/// Unguessable, in hexadecimal digits.
Text secretText(int bytes);

/// Takes the same time wherever they differ.
bool sameSecret(std::string_view given, std::string_view secret);
