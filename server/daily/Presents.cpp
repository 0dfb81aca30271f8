// The present box, and what else is handed over for the asking.

#include "core/PageKey.h"
#include "data/ZT_User.h"
#include "data/records/Gains.h"
#include "data/records/Social.h"
#include "engine/base/Format.h"
#include "server/Game.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"
#include "server/web/WebPages.h"

namespace {
/// A present that was received; POST_DATE is when.
struct P_RECEIPT : Record<P_RECEIPT, P_PRESENT> {};

// An offer that redeemSerialCode looks up by its code. GOODS is a text that Goods::parse turns
// into a list, and MESSAGE goes along with each present as well as into the reply.
struct S_SERIAL_CODE : Record<S_SERIAL_CODE> {
    INT(SERIAL_CODE, 0);
    TXT(GOODS, "");
    TXT(MESSAGE, "");
};

// A row stands for a code that this player has used. Only its presence is looked at.
struct P_SERIAL_CODE : Record<P_SERIAL_CODE> {
    INT(SERIAL_CODE, 0);
};

// Past this number the oldest receipt goes, and receiptsPage tells the same number to the reader.
constexpr size_t receiptsKept = 50;

Good goodOf(const P_PRESENT& present) { return {present.ITEM_TYPE_ID, present.ITEM_COUNT, present.ITEM_ID}; }

/// The page that is asked for, or the nearest one that there is.
ListOf<L_PRESENT> pageOfPresents(Request& request) {
    const ListOf<L_PRESENT> all = request.player.table<L_PRESENT>();
    const int perPage = std::max(request.game.tables().setting("PRESENT_LIST_COUNT_MAX_PER_PAGE", 50), 1), count = int(all.size());
    // Rounds the page count up and keeps it at 1 or more, since clamp needs a lower bound that is
    // not above the upper one. With 120 presents and 50 to a page there are (120 + 49) / 50 = 3
    // pages, so page 7 becomes 3; an empty box still has page 1.
    const int page = std::clamp(request.whole("PAGE_NUM"), 1, std::max((count + perPage - 1) / perPage, 1));
    request.reply.set("PAGE_NUM", page);
    ListOf<L_PRESENT> rows;
    for (int i = (page - 1) * perPage; i < std::min(page * perPage, count); ++i) rows.push_back(all[i]);
    return rows;
}

void getPresents(Request& request) { request.reply.set(pageOfPresents(request)); }

/// What finds no room stays in the box.
bool receivePresent(Player& player, int id) {
    // This reference still holds the present after the row has left the box, and the lines below
    // the erase read it.
    const Ref<P_PRESENT> present = player.rows<P_PRESENT>().find(&P_PRESENT::ID, id);
    // An id that is no longer in the box fails too, so one that is named twice is received once.
    if (!present || !Goods::fits(player, goodOf(*present))) return false;
    std::erase(player.rows<P_PRESENT>(), present);
    Goods::give(player, goodOf(*present));
    Deeds::count(player, "present.receive");

    ListOf<P_RECEIPT>& receipts = player.rows<P_RECEIPT>();
    receipts.emplace_back(joined<P_RECEIPT>(*present))->POST_DATE = player.game.now().text("yyyy/MM/dd HH:mm");
    // One receipt is added per call, so dropping one from the front is enough to keep the limit.
    if (receipts.size() > receiptsKept) receipts.erase(receipts.begin());
    return true;
}

void receivePresents(Request& request) {
    const ListOf<L_PRESENT> page = pageOfPresents(request);
    std::vector<int> wanted = request.wholes("PRESENT_ID_LIST"), received;
    // No ids at all means the whole page that was asked for, as it stood before anything was
    // received.
    if (wanted.empty())
        for (auto& present : page) wanted.push_back(present->ID);
    for (int id : wanted)
        if (receivePresent(request.player, id)) received.push_back(id);
    // Success means that everything wanted was received. If two of three presents fit, ID_LIST
    // names those two and IS_SUCCESS is false, and the third can be asked for again.
    request.reply.setIds("ID_LIST", received).set("IS_SUCCESS", !received.empty() && received.size() == wanted.size());
    request.sendGains();
    request.reply.setRows("BG_LIST", request.changed<U_BACKGROUND>());
    if (!request.changed<L_CHAT_STAMP>().empty()) request.send<L_CHAT_STAMP>();
}

/// Each player may use each code once.
void redeemSerialCode(Request& request) {
    Player& player = request.player;
    const int code = request.whole("SERIAL_CODE");
    const auto offer = player.tables().find(&S_SERIAL_CODE::SERIAL_CODE, code);
    const bool isUsed = bool(player.rows<P_SERIAL_CODE>().find(&P_SERIAL_CODE::SERIAL_CODE, code)), isGood = offer && !isUsed;
    ListOf<L_REWARD> rewards;
    if (isGood) {
        // Adds the row that marks the code as used, which makes the next attempt fail.
        player.row(&P_SERIAL_CODE::SERIAL_CODE, code);
        for (const Good& good : Goods::parse(offer->GOODS)) {
            Goods::givePresent(player, good, offer->MESSAGE);
            rewards.push_back(Goods::describe(player.tables(), good));
        }
    }
    request.reply.set(rewards).set("IS_SUCCESS", int(isGood));
    // A used code is told as used even if it is no longer on offer, because isUsed is looked at
    // first.
    request.reply.set("MESSAGE", isGood ? offer->MESSAGE : Text(isUsed ? "このコードは使用済みです" : "コードが正しくありません"));
    request.sendStatus();
}

WebPage receiptsPage(Visit& visit) {
    Player* player = visit.game.actor(ZT_User::ConvertUserIDFromDispUserID(visit.text("uid")));
    require(player && sameSecret(visit.text("key"), pageKeyOf(player->status.UUID)));  // the id alone is known to everybody
    std::vector<std::vector<Text>> rows;
    for (auto& receipt : player->rows<P_RECEIPT>()) {
        const Ref<L_REWARD> good = Goods::describe(player->tables(), goodOf(*receipt));
        // Receipts are stored oldest first, so each one is put at the front to show the newest at
        // the top.
        rows.insert(rows.begin(), {Html::picture(Goods::pictureBundle(*good), good->ASSET_NAME, 56),
                                   format("{0} ×{1:N0}<br><small>{2}<br>{3}</small>", Html::escaped(good->ITEM_NAME), good->ITEM_COUNT,
                                          Html::escaped(receipt->PRESENT_MESSAGE), receipt->POST_DATE)});
    }
    if (rows.empty()) return {"受取履歴", Html::nothing("受け取ったプレゼントは、まだありません。")};
    return {"受取履歴", Html::note(format("新しいものから{0}件まで表示します。", receiptsKept)) + Html::table({}, rows)};
}

const Routes presentRoutes{
    {"present/GetPresentListAPI", getPresents},
    {"present/ReceivePresentAPI", receivePresents, Routes::changes},
    {"special/ReceiveCampaignRewardAPI", redeemSerialCode, Routes::changes},
};
const WebPages presentPages{{"notice/present", receiptsPage}};
}  // namespace
