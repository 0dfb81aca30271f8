/*
 * Builds the three enhancing requests and stores what their replies bring. Each `onReply` makes an
 * EnhanceReply, whose constructor takes in the tables that the three share, adds the steps of its
 * own kind, and ends with `apply`. Rows are converted while the steps are being collected, so a
 * reply that lacks one throws before `apply` is reached. The changed card and its power also go
 * into the registry, where the pages read them.
 */
#include "cards/enhance/EnhanceRequests.h"

#include "core/ZT_GameMaster.h"
#include "data/CheckedReply.h"
#include "data/ReplyTables.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"

namespace {
/// What the three replies share.
class EnhanceReply : public CheckedReply {
public:
    explicit EnhanceReply(const JsonValue& reply) : CheckedReply(reply), json_(reply) {
        // Items are looked at only if the reply has them; the deck status below is required.
        if (hasKey(reply, "L_ITEM_LIST")) update<L_ITEM_LIST>([](auto& a, auto& b) { return a.ITEM_ID == b.ITEM_ID; });
        replace<U_DECK_STATUS>();
        replaceIfSent<U_PVP_DECK_STATUS>();
        status();
        number("SUCCESS", ZT_GameMaster::getInstance().nUserCardSuccess);
    }

    /// The base card takes the place of its former self, and those that were used up go, in one write.
    void card(NewRows how, const Ref<ListOf<ID_LIST>>& used = {}) {
        // `single` runs here, when the step is made, and throws if the card is missing. The body
        // runs later and reads the stored cards only then, so it works on their latest state.
        then([card = single<L_CARD>(), how, used] {
            const Ref<ListOf<L_CARD>> cards = known<L_CARD>();
            put(*cards, card, &L_CARD::ID, how);
            // `used` is null for requests that use up no cards; then nothing is removed.
            if (used) std::erase_if(*cards, [&used](auto& row) { return bool(used->find(&ID_LIST::ID, row->ID)); });
            keep(cards);
            gameData().cL_Card->copy(*card);
        });
        // Queued after the step above, since the index has to match the list that it leaves
        // behind.
        index<L_CARD>(&L_CARD::ID);
        if (used) replace<ID_LIST>();
    }

    void power(int L_CARD_POWER::*key) {
        then([power = single<L_CARD_POWER>(), key] {
            const Ref<ListOf<L_CARD_POWER>> rows = known<L_CARD_POWER>();
            // The key decides which stored row counts as the same. A card's first power-up finds
            // none, so its row is added.
            put(*rows, power, key, addsNew);
            keep(rows);
            gameData().cL_CardPower->copy(*power);
        });
        index<L_CARD_POWER>(&L_CARD_POWER::ID_CARD_ID);
    }

    /// Each stored row that is the same as one of the reply becomes that; nothing is added.
    template <class T, class Same>
    void update(Same isSame) {
        change<T>([isSame](ListOf<T>& stored, const Ref<T>& fresh) {
            // All matches come to share the one fresh row, and a fresh row that matches nothing is
            // ignored.
            std::ranges::replace_if(stored, [&](auto& row) { return isSame(*row, *fresh); }, fresh);
        });
    }

    template <class T>
    void replaceIfSent() {
        // A table that the reply leaves out keeps its stored rows and is no error.
        if (hasKey(json_, recordClass<T>().name)) replace<T>();
    }

private:
    template <class T>
    Ref<T> single() const {
        const Ref<T> row = ZT_Master::convartClass_fromDic<T>(json_[recordClass<T>().name]);
        // A null would fail only while storing, when other tables might have been changed already.
        if (!row) throw ConversionError("the reply lacks " + std::string(recordClass<T>().name));
        return row;
    }

    JsonValue json_;
};
}  // namespace

MixUserCardAPI::MixUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "MixUserCardAPI", std::move(onSuccess)) {
    addParam("MIX_CARD_ID", nMixCardId);
    addParam("CARD_ID_LIST", listCardId);
    addParam("ITEM_ID_LIST", listItemId);
}

void MixUserCardAPI::onReply(const JsonValue& json) {
    EnhanceReply reply(json);
    // The base card is expected among the stored ones: `dropsNew` keeps an unknown one from being
    // added, whereas a limit break below adds it.
    reply.card(CheckedReply::dropsNew, reply.rows<ID_LIST>());
    reply.apply();
}

LimitBreakUserCardAPI::LimitBreakUserCardAPI(int nMixCardId, const std::vector<int>& listCardId, const std::vector<Text>& listItemId,
                                             OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "LimitBreakUserCardAPI", std::move(onSuccess)) {
    addParam("MIX_CARD_ID", nMixCardId);
    addParam("ITEM_ID_LIST", listItemId);
    addParam("CARD_ID_LIST", listCardId);
}

void LimitBreakUserCardAPI::onReply(const JsonValue& json) {
    EnhanceReply reply(json);
    reply.card(CheckedReply::addsNew, reply.rows<ID_LIST>());
    // Servers write the row of a card that has none as an empty list.
    if (json["L_CARD_POWER"].size() > 0 && !CheckedReply::known<L_CARD_POWER>()->empty()) reply.power(&L_CARD_POWER::ID);
    reply.rows<L_BOOK>();  // has to be sound, but the book follows the box
    // Comes after the card's step, because it goes by the cards owned once that has been done.
    reply.then(markOwnedCards);
    // One deck has several rows, so its id alone is not enough: place 3 of deck 2 is replaced only
    // by a row for that same place.
    reply.update<U_DECK>([](auto& a, auto& b) { return a.DECK_ID == b.DECK_ID && a.DECK_ORDER == b.DECK_ORDER; });
    reply.replaceIfSent<U_PVP_DECK>();
    reply.apply();
}

PowerUserCardAPI::PowerUserCardAPI(int nPowerCardId, const std::vector<Text>& listItemId, OnSuccess onSuccess)
    : ZT_ApiBase("/mix", "PowerUserCardAPI", std::move(onSuccess)) {
    addParam("POWER_CARD_ID", nPowerCardId);
    addParam("ITEM_ID_LIST", listItemId);
}

void PowerUserCardAPI::onReply(const JsonValue& json) {
    EnhanceReply reply(json);
    // Spends items only, so no list of used cards is read or expected.
    reply.card(CheckedReply::dropsNew);
    // Matched by the card's id here, not by the row's own as after a limit break.
    reply.power(&L_CARD_POWER::ID_CARD_ID);
    reply.replaceIfSent<U_GUILD_RAID_DECK_STATUS>();
    reply.apply();
}
