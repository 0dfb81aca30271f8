/*
 * Asks for a page of presents or receives some, and brings the replies into the local tables and
 * `ZT_GameMaster`, where PresentBox reads them. Each onReply first names the tables, values and
 * follow-up steps it expects and calls apply last. For a receipt, PresentReceipt::unite adds the
 * received rows to those already held, without doubling a key.
 */
#include "home/presents/PresentRequests.h"

#include <unordered_set>

#include "core/ZT_GameMaster.h"
#include "data/OptionalReply.h"
#include "data/ZT_Guild.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"

namespace {
/// What was received joins what the player has.
class PresentReceipt : public OptionalReply {
public:
    using OptionalReply::OptionalReply;
    // Decides which row survives if both sides have its key, and also which side leads the list.
    enum Winner { storedRows, receivedRows };

    /// The winner's rows stand first, and of rows with the same key only the first stays. False if nothing was received.
    template <class T, class C>
    bool unite(std::string_view name, int C::*key, Winner winner) {
        // An absent table and an empty one both give false, so the caller can leave out the index
        // that only new rows would make necessary.
        const auto received = rowsOf<T>(name);
        if (!received || received->empty()) return false;
        then([received, key, winner] {
            // The stored rows are looked up inside the step, and the result is a new list; the
            // stored one is not altered.
            const Ref<ListOf<T>> stored = known<T>(), united = make<ListOf<T>>();
            std::unordered_set<int> keys;
            // With stored keys 1, 2 and received 2, 3, storedRows gives 1, 2, 3 with the stored 2;
            // receivedRows gives 2, 3, 1 with the received 2.
            for (auto& side : {winner == storedRows ? stored : received, winner == storedRows ? received : stored})
                for (auto& row : side)
                    if (keys.insert(row.get()->*key).second) united->push_back(row);
            keep(united);
        });
        return true;
    }
};
}  // namespace

GetPresentListAPI::GetPresentListAPI(int nPageNum, OnSuccess onSuccess) : ZT_ApiBase("/present", "GetPresentListAPI", std::move(onSuccess)) {
    addParam("PAGE_NUM", nPageNum);
}

void GetPresentListAPI::onReply(const JsonValue& json) {
    OptionalReply reply(json);
    reply.table<L_PRESENT>("L_PRESENT");
    // PresentBox takes its page from here once the answer has come.
    reply.value("PAGE_NUM", ZT_GameMaster::getInstance().nPresentListPageNum);
    reply.apply();
}

ReceivePresentAPI::ReceivePresentAPI(const std::vector<int>& listPresentId, int nPageNum, OnSuccess onSuccess)
    : ZT_ApiBase("/present", "ReceivePresentAPI", std::move(onSuccess)) {
    addParam("PRESENT_ID_LIST", listPresentId);
    addParam("PAGE_NUM", nPageNum);
}

void ReceivePresentAPI::onReply(const JsonValue& json) {
    using enum PresentReceipt::Winner;
    PresentReceipt reply(json);
    reply.table<ID_LIST>("ID_LIST");
    reply.status();
    // Cards already held keep their stored rows. The index follows the union, as it must cover the
    // added rows too.
    if (reply.unite<L_CARD>("L_CARD", &L_CARD::ID, storedRows)) reply.index<L_CARD>(&L_CARD::ID);
    if (reply.unite<L_BOOK>("L_BOOK", &L_BOOK::CARD_ID, storedRows)) reply.then(markOwnedCards);
    if (reply.unite<L_USER_AVATAR_ITEM>("L_USER_AVATAR_ITEM", &L_USER_AVATAR_ITEM::ID, storedRows))
        reply.index<L_USER_AVATAR_ITEM>(&L_USER_AVATAR_ITEM::ID);
    // United by the row's ID but indexed by the item, so the two keys differ on purpose.
    if (reply.unite<L_USER_AVATAR_BOOK>("L_USER_AVATAR_BOOK", &L_USER_AVATAR_BOOK::ID, storedRows))
        reply.index<L_USER_AVATAR_BOOK>(&L_USER_AVATAR_BOOK::AVATAR_ITEM_ID);
    // Here the received row replaces the one held, so that its values take effect.
    reply.unite<L_USER_AVATAR_MATERIAL>("L_USER_AVATAR_MATERIAL", &L_USER_AVATAR_MATERIAL::ID, receivedRows);
    reply.unite<U_BACKGROUND>("BG_LIST", &U_BACKGROUND::BG_ID, receivedRows);
    if (!reply["L_ITEM_LIST"].isNone()) reply.merge<L_ITEM_LIST>(&L_ITEM_LIST::ITEM_ID);
    if (const auto stamps = reply.rowsOf<L_CHAT_STAMP>("L_CHAT_STAMP"); stamps && !stamps->empty())
        reply.then([stamps] { ZT_Guild::getInstance().setStampList(stamps); });
    reply.value("IS_SUCCESS", ZT_GameMaster::getInstance().bPresentIsSuccess);
    reply.value("PAGE_NUM", ZT_GameMaster::getInstance().nPresentPageNum);
    reply.apply();
}
