// An account moves to another device: the old one gets a code for it, the new one redeems it.

#include <openssl/evp.h>

#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Transfers.h"

namespace {
constexpr int validDays = 7;
constexpr int mostGuesses = 20;
constexpr TimeSpan pauseAfterGuesses{10 * 60 * 1000};

Text hashOf(const Text& password, const Text& salt) {
    unsigned char hash[32];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()),
                      20000, EVP_sha256(), sizeof hash, hash);
    return toBase64({reinterpret_cast<const char*>(hash), sizeof hash});
}

/// The player whom the code and password of a request open, unless they have expired. A transfer that got stuck halfway never does:
/// its account is on no device. After too many wrong passwords even the right one has to wait, so that nobody can try them all.
Player* redeemed(Request& request) {
    Player* player = request.game.actor(request.whole("CUSTOMER_ID"));
    if (!player || player->rows<P_TRANSFER>().empty()) return nullptr;
    P_TRANSFER& transfer = player->one<P_TRANSFER>();
    const DateTime now = request.game.now();
    if (!player->account.IS_HANDED_OVER && now > DateTime::parse(transfer.UNTIL).value_or(DateTime())) return nullptr;
    if (now < DateTime::parse(transfer.REFUSED_UNTIL).value_or(now)) return nullptr;
    const bool same = sameSecret(hashOf(request.text("PASSWORD"), transfer.SALT), transfer.HASH);
    transfer.WRONG_GUESSES = same ? 0 : transfer.WRONG_GUESSES + 1;
    if (transfer.WRONG_GUESSES == mostGuesses) {
        transfer.WRONG_GUESSES = 0;
        transfer.REFUSED_UNTIL = (now + pauseAfterGuesses).text();
    }
    request.game.commit();  // a guess counts although the request is refused
    return same ? player : nullptr;
}

void answerTransfer(Request& request, Player& player, const Text& newUuid = "") {
    U_TRANSFER row;
    row.USER_ID = row.CUSTOMER_ID = player.id();
    row.PASSWORD = request.text("PASSWORD");
    if (const auto until = DateTime::parse(player.one<P_TRANSFER>().UNTIL)) row.AVAILABLE_DATE = until->text("yyyy/MM/dd HH:mm");
    if (!newUuid.empty()) {
        row.OLD_UUID = player.status.UUID;  // tells the new device to forget what it held before
        row.NEW_UUID = newUuid;
    }
    request.reply.set(row).set("LV", player.status.LV).set("USER_NAME", player.status.USER_NAME);
}

void publishTransfer(Request& request) {
    const Text password = request.text("PASSWORD");
    require(password.size() >= 6 && password.size() <= 12);
    P_TRANSFER& transfer = request.player.one<P_TRANSFER>() = P_TRANSFER();
    transfer.SALT = secretText(16);
    transfer.HASH = hashOf(password, transfer.SALT);
    transfer.UNTIL = request.game.now().addDays(validDays).text();
    answerTransfer(request, request.player);
}

void confirmTransfer(Request& request) {
    if (Player* player = redeemed(request)) return answerTransfer(request, *player);
    U_TRANSFER nothing;
    nothing.USER_ID = 0;
    request.reply.set(nothing).set("LV", 0).set("USER_NAME", "");
}

void startTransfer(Request& request) {
    Player* player = redeemed(request);
    require(player);
    const Text newUuid = secretText(16);
    answerTransfer(request, *player, newUuid);
    player->account.IS_HANDED_OVER = 1;
    player->account.SESSION_ID = "";
    player->status.UUID = newUuid;  // from here on the old device is refused
    request.reply.set(player->currentStatus());
}

// Their answers hold the password, so none is kept. Doing any of them again does no harm.
const Routes transferRoutes{
    {"setting/PublishUserTransferAPI", publishTransfer},
    {"setting/ConfirmUserTransferAPI", confirmTransfer, Routes::asksAnyone},
    {"setting/StartUserTransferAPI", startTransfer, Routes::asksAnyone},
};
}  // namespace
