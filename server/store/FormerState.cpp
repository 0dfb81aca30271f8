/*
 * Moves the players of an enciphered JSON file into the store. The whole file is deciphered and
 * checked first, then the players who are not there yet are filled within one change, and only
 * after that is the file removed. An exception on the way therefore leaves the file for another
 * try. Single values that don't fit are logged and cost nothing else.
 */
#include "server/store/FormerState.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "data/Filler.h"
#include "data/records/Quests.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/Game.h"
#include "server/rules/Cards.h"
#include "server/rules/Costumes.h"
#include "server/rules/Goods.h"
#include "server/rules/Transfers.h"
#include "server/store/Store.h"

namespace {
/// Value by value, so that one that no longer fits costs only itself.
void takeFormerRow(DB_TableBase& record, const JsonValue& row) {
    for (auto [name, value] : row) try {
            // Each value is wrapped in an object of its own, such as {"LV":5}, because
            // `fillRecord` works on a whole object. With the `try` inside the loop, the columns
            // after a bad one are still filled.
            fillRecord(record, Json::parse(JsonWriter().object().key(name).value(value).end().text()).root());
        } catch (const ConversionError&) {
            logError(format("a stored {0} no longer fits its column and has its default", name));
        }
}

template <class T>
void takeFormerRows(Player& player, const JsonValue& rows) {
    for (const JsonValue& row : rows) takeFormerRow(*player.add<T>(), row);
}

void takeFormerPlayer(Player& player, const JsonValue& stored) {
    takeFormerRow(player.status, stored["status"]);
    takeFormerRow(player.one<U_QUEST>(), stored["quest"]);
    player.status.LV = std::max(player.status.LV, 1);
    player.account.LAST_ID = int(stored["lastId"].whole());
    player.account.BACKGROUND_ID = int(stored["backgroundId"].whole(1));
    player.account.CREATED_DATE = player.game.now().text();
    player.account.GAMECENTER_ID = stored["gameCenterId"].text("");
    // Without this check, all players who have no id would share the one row under "gameCenter/".
    // If two players have the same id, the one taken later keeps the link.
    if (const Text& id = player.account.GAMECENTER_ID; !id.empty())
        player.game.shared("gameCenter/" + id).one<W_GAME_CENTER>().USER_ID = player.id();

    // That version had no way to fill any other table.
    takeFormerRows<P_CARD>(player, stored["L_CARD"]);
    takeFormerRows<U_DECK>(player, stored["U_DECK"]);
    takeFormerRows<U_AVATAR>(player, stored["L_USER_AVATAR"]);
    takeFormerRows<U_AVATAR_ITEM>(player, stored["L_USER_AVATAR_ITEM"]);
    takeFormerRows<U_AVATAR_BOOK>(player, stored["L_USER_AVATAR_BOOK"]);
    takeFormerRows<U_TUTORIAL>(player, stored["U_TUTORIAL"]);
    // The book follows from the cards, so these have to be taken first. A card held twice still
    // gets one row, since `row` looks for it before it makes one.
    for (auto& card : player.rows<P_CARD>()) player.row(&P_BOOK::CARD_ID, card->CARD_ID);
    for (const JsonValue& row : stored["U_BACKGROUND"]) Goods::give(player, Good{Good::background, 1, int(row["BG_ID"].whole())});
}

void takeFormerTransfer(Player& player, const JsonValue& stored) {
    P_TRANSFER& transfer = player.one<P_TRANSFER>();
    transfer.SALT = stored["salt"].text();
    transfer.HASH = stored["hash"].text();
    transfer.UNTIL = stored["until"].text();
    player.account.IS_HANDED_OVER = stored["handedOver"].boolean();
}
}  // namespace

void takeOverFormerState(Game& game, const Text& file) {
    std::ifstream stream(file);
    if (!stream) return;
    std::stringstream stored;
    stored << stream.rdbuf();
    // A text that can't be deciphered becomes an empty one, and so ends in the same error as a
    // text without a list of players, before anything in the game is touched.
    const Json json = Json::parse(EncryptDecrypt256().DecryptRJ256(stored.view()).value_or(""));
    if (!json || !json.root()["players"].isList()) throw StoreError("the players' file " + file + " is damaged; it is left as it is");
    game.change([&] {
        for (const JsonValue& row : json.root()["players"]) {
            const int id = int(row["status"]["USER_ID"].whole());
            if (id <= 0 || game.player(id)) continue;  // a run that was killed has taken him already
            Player& player = game.addPlayer(id);
            takeFormerPlayer(player, row);
            // Transfers lie beside the players in the file, not within them, and are matched by
            // `userId`.
            for (const JsonValue& transfer : json.root()["transfers"])
                if (transfer["userId"].whole() == id) takeFormerTransfer(player, transfer);
        }
    });
    std::error_code fault;
    // With an error code given, a failed removal does not throw. The file is then read again at
    // the next call, where the check for known ids keeps players from being added twice.
    std::filesystem::remove(file.c_str(), fault);
}
