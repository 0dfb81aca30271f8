#pragma once
#include <deque>
#include <mutex>

#include "engine/base/DateTime.h"
#include "server/Request.h"
#include "server/Definitions.h"

/// The game as the server knows it: its players, its clock, and what it has answered. Knows nothing of the network.
class Game {
public:
    /// Players are read from the state file in the data folder, and stored there after each change. Without one they last as
    /// long as the game.
    Game(Text content, Text stateFile);

    /// Held while a request is answered. Whoever asks the game for anything else from another thread holds it too.
    std::mutex mutex;

    /// Answers a request, named as in "user/GetUserInfoAPI".
    Text answer(std::string_view script, const JsonValue& parameters);

    /// It begins inside the time of the service, at today's date, and goes on with the device's clock.
    DateTime now() const { return DateTime::now() + shift_; }
    void setNow(const DateTime& now) { shift_ = now - DateTime::now(); }
    int timeStamp() const;  // as the columns of players have it

    Definitions& tables() { return tables_; }
    Player& addPlayer();
    Player* player(int id);
    Dict<Text, Player>& players() { return players_; }  // by their ids
    /// The bundles of the content build.
    ListOf<struct M_ASSET_BUNDLE_LIST_2> bundles() const;

    // Addresses told to the clients.
    Text address, webAddress;
    Text newestVersion;  // older clients are sent for an update

    /// An account on its way to another device. Nobody can play it from the moment it is handed over until the new device has
    /// answered; should that never happen, the code serves again.
    struct Transfer {
        int userId = 0;
        Text salt, hash;  // of the password
        Text until;
        bool handedOver = false;
        int wrongGuesses = 0;   // since the last right password
        DateTime refusedUntil;  // after too many of them
    };
    Dict<Text, Transfer> transfers;  // by the user's id
    /// Whoever repeats such a request is answered anew, since the former answers have lost their truth.
    void forgetAnswers(std::string_view script);

private:
    struct Answer {
        Text key, reply;
    };

    Player* identify(const JsonValue& parameters);
    void recover(Player& player);
    void save();
    void load();

    Text content_, stateFile_;
    Definitions tables_;
    TimeSpan shift_;
    Dict<Text, Player> players_;
    std::deque<Answer> answers_;  // of what must not be done twice, the latest at the end
};

/// Unguessable, in hexadecimal digits.
Text secretText(int bytes);
