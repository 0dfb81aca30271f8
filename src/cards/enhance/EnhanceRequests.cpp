#include "cards/enhance/EnhanceRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/ReplyTables.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_User.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "engine/base/Format.h"

namespace {
/// The stored rows; on a device that has lost their file, those in memory.
template <class T>
Ref<ListOf<T>> knownRows() {
    if (auto stored = ZT_LocalData::loadData<T>()) return stored;
    return gameData().getParams<T>();
}

/// None changes nothing.
template <class T>
void keepRows(Ref<ListOf<T>>& inRegistry, const Ref<ListOf<T>>& rows) {
    if (!rows) return;
    inRegistry = rows;
    ZT_LocalData::saveData(rows);
}

/// Each known row that is the same as a new one becomes that; nothing is added.
template <class T, class Same>
void updateRows(Ref<ListOf<T>>& inRegistry, const Ref<ListOf<T>>& changed, Same isSame) {
    if (!changed) return;
    const Ref<ListOf<T>> rows = knownRows<T>();
    for (auto& fresh : changed)
        for (auto& row : rows)
            if (isSame(*row, *fresh)) row = fresh;
    keepRows(inRegistry, rows);
}

/// All that one of the three replies may hold. Making it throws if the reply lacks something or holds what does not fit.
class EnhanceReply {
public:
    EnhanceReply(const JsonValue& reply, std::initializer_list<std::string_view> tables) : reply_(reply) {
        requireKeys(reply, tables);
        if (!card) throw ConversionError("the reply lacks L_CARD");
        success_ = requiredInt(reply, "SUCCESS");
    }

    /// The card takes the place of its former self, and its materials go.
    void keepCards(bool addsUnknown) const {
        const Ref<ListOf<L_CARD>> cards = knownRows<L_CARD>();
        if (auto known = std::ranges::find(*cards, card->ID, [](auto& row) { return row->ID; }); known != cards->end())
            *known = card;
        else if (addsUnknown)
            cards->push_back(card);
        for (auto& gone : used_) {
            std::erase_if(*cards, [&gone](auto& row) { return row->ID == gone->ID; });
            gameData().dicL_Card->remove(toText(gone->ID));
        }
        keepRows(gameData().listL_Card, cards);
        if (used_) gameData().copyParams(used_), ZT_LocalData::saveData(used_);
        gameData().cL_Card->copy(*card);
    }

    void keepPower(const Ref<ListOf<L_CARD_POWER>>& rows, int32_t L_CARD_POWER::*key) const {
        gameData().cL_CardPower->copy(*power);
        if (const Ref<L_CARD_POWER> known = rows->find(key, (*power).*key))
            known->copy(*power);
        else
            rows->push_back(power);
        keepRows(gameData().listL_CardPower, rows);
        for (auto& row : rows) gameData().dicL_CardPower->set(toText(row->ID_CARD_ID), row);
    }

    void keepDecks() const {
        updateRows(gameData().listU_Deck, slots_, [](auto& a, auto& b) { return a.DECK_ID == b.DECK_ID && a.DECK_ORDER == b.DECK_ORDER; });
        keepRows(gameData().listU_PvPDeck, matchSlots_);
    }

    void keepRest() const {
        updateRows(gameData().listL_ItemList, items_, [](auto& a, auto& b) { return a.ITEM_ID == b.ITEM_ID; });
        keepRows(gameData().listU_DeckStatus, totals_ ? totals_ : make<ListOf<U_DECK_STATUS>>());
        keepRows(gameData().listU_PvPDeckStatus, matchTotals_);
        keepRows(gameData().listU_GuildRaidDeckStatus, raidTotals_);
        if (status_) ZT_User::SetU_Status(status_);
        ZT_GameMaster::getInstance().nUserCardSuccess = success_;
    }

private:
    template <class T>
    Ref<T> row() const { return ZT_Master::convartClass_fromDic<T>(reply_[recordClass<T>().name]); }
    template <class T>
    Ref<ListOf<T>> table() const { return ZT_Master::convartClass_fromDics<T>(reply_[recordClass<T>().name]); }

    JsonValue reply_;
    Ref<ListOf<ID_LIST>> used_ = table<ID_LIST>();
    Ref<ListOf<L_ITEM_LIST>> items_ = table<L_ITEM_LIST>();
    Ref<ListOf<U_DECK>> slots_ = table<U_DECK>();
    Ref<ListOf<U_PVP_DECK>> matchSlots_ = table<U_PVP_DECK>();
    Ref<ListOf<U_DECK_STATUS>> totals_ = table<U_DECK_STATUS>();
    Ref<ListOf<U_PVP_DECK_STATUS>> matchTotals_ = table<U_PVP_DECK_STATUS>();
    Ref<ListOf<U_GUILD_RAID_DECK_STATUS>> raidTotals_ = table<U_GUILD_RAID_DECK_STATUS>();
    Ref<U_STATUS> status_ = row<U_STATUS>();
    int success_ = 0;

public:
    const Ref<L_CARD> card = row<L_CARD>();
    const Ref<L_CARD_POWER> power = row<L_CARD_POWER>();
};
}  // namespace

MixUserCardAPI::MixUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "MixUserCardAPI", std::move(onSuccess)) {
    addParam("MIX_CARD_ID", nMixCardId);
    addParam("CARD_ID_LIST", listCardId);
    addParam("ITEM_ID_LIST", listItemId);
}

void MixUserCardAPI::onReply(const JsonValue& json) {
    const EnhanceReply reply(json, {"ID_LIST", "U_DECK_STATUS"});
    reply.keepCards(false);
    reply.keepRest();
}

LimitBreakUserCardAPI::LimitBreakUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId,
                                             OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "LimitBreakUserCardAPI", std::move(onSuccess)) {
    addParam("MIX_CARD_ID", nMixCardId);
    addParam("ITEM_ID_LIST", listItemId);
    addParam("CARD_ID_LIST", listCardId);
}

void LimitBreakUserCardAPI::onReply(const JsonValue& json) {
    const EnhanceReply reply(json, {"ID_LIST", "L_BOOK", "U_DECK", "U_DECK_STATUS"});
    reply.keepCards(true);
    if (auto powers = knownRows<L_CARD_POWER>(); reply.power && !powers->empty()) reply.keepPower(powers, &L_CARD_POWER::ID);
    markOwnedCards();
    reply.keepDecks();
    reply.keepRest();
}

PowerUserCardAPI::PowerUserCardAPI(int nPowerCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "PowerUserCardAPI", std::move(onSuccess)) {
    addParam("POWER_CARD_ID", nPowerCardId);
    addParam("ITEM_ID_LIST", listItemId);
}

void PowerUserCardAPI::onReply(const JsonValue& json) {
    const EnhanceReply reply(json, {"U_DECK_STATUS"});
    if (!reply.power) throw ConversionError("the reply lacks L_CARD_POWER");
    reply.keepCards(false);
    reply.keepPower(knownRows<L_CARD_POWER>(), &L_CARD_POWER::ID_CARD_ID);
    reply.keepRest();
}
