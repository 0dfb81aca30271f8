// An account moves to another device: the old one gets a code for it, the new one redeems it.

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include "engine/base/Encoding.h"
#include "engine/base/Format.h"
#include "server/Game.h"

namespace {
constexpr int validDays = 7;
constexpr int mostGuesses = 5;
constexpr TimeSpan pauseAfterGuesses{10 * 60 * 1000};

Text hashOf(const Text& password, const Text& salt) {
    unsigned char hash[32];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()),
                      20000, EVP_sha256(), sizeof hash, hash);
    return toBase64({reinterpret_cast<const char*>(hash), sizeof hash});
}

/// The transfer that fits the code and password of a request, unless it has expired. One that got stuck halfway never does: its
/// account is on no device. After too many wrong passwords even the right one has to wait, so that nobody can try them all.
Game::Transfer* redeemed(Request& request) {
    const int userId = request.whole("CUSTOMER_ID");
    Game::Transfer* transfer = request.game.transfers.find(toText(userId));
    if (!transfer || !request.game.player(userId)) return nullptr;
    if (!transfer->handedOver && request.game.now() > DateTime::parse(transfer->until).value_or(DateTime())) return nullptr;
    if (request.game.now() < transfer->refusedUntil) return nullptr;
    const Text hash = hashOf(request.text("PASSWORD"), transfer->salt);
    const bool same = hash.size() == transfer->hash.size() && CRYPTO_memcmp(hash.data(), transfer->hash.data(), hash.size()) == 0;
    transfer->wrongGuesses = same ? 0 : transfer->wrongGuesses + 1;
    if (transfer->wrongGuesses == mostGuesses) {
        transfer->wrongGuesses = 0;
        transfer->refusedUntil = request.game.now() + pauseAfterGuesses;
    }
    return same ? transfer : nullptr;
}

void answer(Request& request, const Game::Transfer& transfer, const U_STATUS& status, const Text& newUuid = "") {
    U_TRANSFER row;
    row.USER_ID = row.CUSTOMER_ID = transfer.userId;
    row.PASSWORD = request.text("PASSWORD");
    row.AVAILABLE_DATE = transfer.until;
    if (!newUuid.empty()) {
        row.OLD_UUID = status.UUID;  // tells the new device to forget what it held before
        row.NEW_UUID = newUuid;
    }
    request.reply.set(row).set("LV", status.LV).set("USER_NAME", status.USER_NAME);
}

void publish(Request& request) {
    const Text password = request.text("PASSWORD");
    if (password.size() < 6 || password.size() > 12) return request.reply.refuse(Code::parameter);
    Game::Transfer transfer{request.player.id(), secretText(16)};
    transfer.hash = hashOf(password, transfer.salt);
    transfer.until = request.game.now().addDays(validDays).text("yyyy-MM-dd HH:mm:ss");
    request.game.transfers.set(toText(transfer.userId), transfer);
    answer(request, transfer, request.player.status);
}

void confirm(Request& request) {
    if (const Game::Transfer* transfer = redeemed(request))
        return answer(request, *transfer, request.game.player(transfer->userId)->status);
    U_TRANSFER nothing;
    nothing.USER_ID = 0;
    request.reply.set(nothing).set("LV", 0).set("USER_NAME", "");
}

void start(Request& request) {
    Game::Transfer* transfer = redeemed(request);
    if (!transfer) return request.reply.refuse(Code::parameter);
    Player& player = *request.game.player(transfer->userId);
    const Text newUuid = secretText(16);
    answer(request, *transfer, player.status, newUuid);
    // Whoever redeemed the code before but never got the answer must not get it now, and give up an account of his own for it.
    request.game.forgetAnswers("setting/StartUserTransferAPI");
    transfer->handedOver = true;
    player.status.UUID = newUuid;  // from here on the old device is refused
    request.reply.set(player.status);
}

const Routes transferRoutes{
    {"setting/PublishUserTransferAPI", publish, Routes::changes},
    {"setting/ConfirmUserTransferAPI", confirm, Routes::asksAnyone},
    {"setting/StartUserTransferAPI", start, Routes::changesAnyone},
};
}  // namespace
