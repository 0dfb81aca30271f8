/*
 * Raises costume items in rank, recycles them into goods, and sets their locks. Ranking up and
 * recycling each work through a function that returns a CostumeCode at the first obstacle;
 * answerWith turns that code into the reply, and sendCostumeChanges then compares the items with
 * those from before the request. The prices and yields come from two tables keyed by rarity.
 * Requests about the book and the materials are answered with the tables as they stand.
 */
#include "avatar/requests/CostumeCode.h"
#include "data/records/Cards.h"
#include "data/records/Replies.h"
#include "server/Game.h"
#include "server/rules/Costumes.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

/// The price of the step from a rank to the next, for the items of a rarity.
struct S_COSTUME_RANK_UP : Record<S_COSTUME_RANK_UP> {
    TXT(RARE, "");
    // The rank that the step starts from: the row with 2 holds the price of going from 2 to 3.
    INT(RANK, 0);
    TXT(PRICE, "");
    INT(COPIES, 0);  // further items of the same kind and the first rank, which are used up
};

/// What an item of a rarity is recycled into, for each of its ranks.
struct S_COSTUME_RECYCLE : Record<S_COSTUME_RECYCLE> {
    TXT(RARE, "");
    // Worth at rank 1; recycleAll multiplies the counts by the rank.
    TXT(GOODS, "");
};

namespace {
Ref<U_AVATAR_ITEM> ownCostume(Player& player, int id) { return player.rows<U_AVATAR_ITEM>().find(&U_AVATAR_ITEM::ID, id); }

// Null for an item he doesn't own as well as for one without a definition, so callers need to
// check only this result.
Ref<M_AVATAR_ITEM> kindOfCostume(Player& player, const Ref<U_AVATAR_ITEM>& item) {
    return item ? player.tables().find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, item->AVATAR_ITEM_ID) : nullptr;
}

/// Clients learn of those that are gone by a row that is not enabled.
void sendCostumeChanges(Request& request) {
    Rows rows = request.changed<L_USER_AVATAR_ITEM>();
    // Items that are gone have no row among the current ones, so they are taken from the state
    // before the request and marked as lost.
    for (auto& former : request.before().table<L_USER_AVATAR_ITEM>()) {
        if (ownCostume(request.player, former->ID)) continue;
        former->ENABLE = 0;
        former->STATUS = Costumes::lost;
        rows.push_back(former);
    }
    request.reply.setRows("L_USER_AVATAR_ITEM", rows);
    request.sendChanged<L_USER_AVATAR_BOOK, L_USER_AVATAR_MATERIAL>();
    request.sendStatus();
}

void answerWith(Request& request, CostumeCode::Code code) {
    code == CostumeCode::done ? void(request.reply.set("ERR_CODE", 0)) : request.decline("ERR_CODE", code);
}

// --- ranks ---

Ref<S_COSTUME_RANK_UP> nextStepOf(Definitions& tables, const M_AVATAR_ITEM& kind, int rank) {
    // Null at the highest rank, and also where the table has no row for this rarity and rank.
    return rank < kind.MAX_RANK ? tables.all(&S_COSTUME_RANK_UP::RARE, kind.RARE).find(&S_COSTUME_RANK_UP::RANK, rank) : nullptr;
}

void listRequirements(Request& request) {
    // Sent as RANK_UP_TYPE, so the order matters: gold is 0, material 1, cost 2 and copy 3.
    enum Kind { gold, material, cost, copy };
    using Line = M_AVATAR_ITEM_RANK_UP_MATERIAL_ITEM;
    Definitions& tables = request.game.tables();
    const int rank = request.whole("RANK");
    // Works from the kind and rank in the request and looks at none of his items, so the list can
    // be asked for any rank.
    const auto kind = tables.find(&M_AVATAR_ITEM::AVATAR_ITEM_ID, request.whole("M_AVATAR_ITEM_ID"));
    const auto step = kind ? nextStepOf(tables, *kind, rank) : nullptr;
    ListOf<Line> lines;
    // Reads kind without a check, so it may only be called when there is a step, which implies a
    // kind.
    auto add = [&](Kind what, int id, int count) -> Line& {
        Line& line = *lines.emplace_back(joined<Line>(*kind));
        line.RANK = rank, line.RANK_UP_TYPE = what, line.MATERIAL_ID = id, line.MATERIAL_NUM = count, line.MATERIAL_RANK = 1;
        return line;
    };
    if (step) {
        for (const Good& good : Goods::parse(step->PRICE)) {
            const auto shown = Goods::describe(tables, good);
            Line& line = add(good.type == Good::gold ? gold : material, good.id, good.count);
            line.MATERIAL_NAME = shown->ITEM_NAME, line.MATERIAL_ASSET_NAME = shown->ASSET_NAME, line.MATERIAL_ASSET_PATH = shown->ASSET_PATH;
        }
        // The star is added because useUpCopies takes only copies of rank 1.
        if (step->COPIES > 0) add(copy, kind->AVATAR_ITEM_ID, step->COPIES).ITEM_NAME += " ★1";
        // The cost that the item will have after the step, not what it has now.
        add(cost, 0, Costumes::costAt(*kind, rank + 1));
    }
    // No step for a known kind is answered as the highest rank, and an unknown kind as such; the
    // list is empty in both cases.
    request.reply.set(lines).set("ERRCODE", int(step ? CostumeCode::done : kind ? CostumeCode::highestRank : CostumeCode::unknown));
}

// Uses up spare items of the same kind, leaving out the one being raised and those above rank 1. A
// count of 0 removes nothing and succeeds. With item 5 raised, a count of 2 and spares 5, 8 and 9
// of rank 1, items 8 and 9 go.
bool useUpCopies(Player& player, const U_AVATAR_ITEM& item, int count) {
    for (int id : Costumes::spare(player, item.AVATAR_ITEM_ID))
        if (count > 0 && id != item.ID && ownCostume(player, id)->RANK == 1) Costumes::remove(player, id), --count;
    return count == 0;
}

CostumeCode::Code raiseCostume(Player& player, int id, int rank) {
    const auto item = ownCostume(player, id);
    const auto kind = kindOfCostume(player, item);
    if (!kind) return CostumeCode::unknown;
    // The client names the rank it saw. A repeated request for the step from 2 finds the item at 3
    // and stops here, so he doesn't pay for a second step.
    if (item->RANK != rank) return CostumeCode::outOfDate;
    const auto step = nextStepOf(player.tables(), *kind, rank);
    if (!step) return CostumeCode::highestRank;
    // Raised before the price is paid, because costOf in the loop below has to count with the new
    // rank.
    Costumes::setRank(player, *item, rank + 1);
    // The id is looked for in each place, since the item alone doesn't tell which avatar wears it,
    // if one does. An item that nobody wears passes whatever its cost.
    for (auto place : Costumes::places)
        if (const auto wearer = player.rows<U_AVATAR>().find(place, id); wearer && Costumes::costOf(player, *wearer) > player.status.AVATAR_COST_MAX)
            return CostumeCode::overCost;
    for (const Good& good : Goods::parse(step->PRICE))
        if (!Goods::pay(player, good)) return good.type == Good::gold ? CostumeCode::noGold : CostumeCode::noMaterial;
    if (!useUpCopies(player, *item, step->COPIES)) return CostumeCode::noMaterial;
    Deeds::count(player, "costume.rankUp");
    return CostumeCode::done;
}

void rankUpCostume(Request& request) {
    answerWith(request, raiseCostume(request.player, request.whole("U_AVATAR_ITEM_ID"), request.whole("RANK")));
    sendCostumeChanges(request);
    request.sendChanged<L_USER_AVATAR>();
    request.send<U_DECK_STATUS>();
}

// --- recycling ---

CostumeCode::Code recycleAll(Player& player, const std::vector<int>& ids, Goods::List& gained) {
    // Each item is removed as soon as it is counted, so an id that is listed twice is unknown the
    // second time and can't be paid for twice.
    for (int id : ids) {
        const auto item = ownCostume(player, id);
        const auto kind = kindOfCostume(player, item);
        if (!kind) return CostumeCode::unknown;
        if (item->STATUS == Costumes::worn) return CostumeCode::isWorn;
        if (item->FAVORITE == 1) return CostumeCode::isLocked;
        const auto worth = player.tables().find(&S_COSTUME_RECYCLE::RARE, kind->RARE);
        // Ten gold for the rarity become 30 for an item of rank 3.
        for (const Good& good : Goods::parse(worth ? worth->GOODS : "")) gained.push_back({good.type, good.count * item->RANK, good.id});
        Costumes::remove(player, id);
    }
    // Handed out in one go, after the whole list has passed.
    Goods::give(player, gained);
    Deeds::count(player, "costume.recycle", int(ids.size()));
    return CostumeCode::done;
}

void recycleCostumes(Request& request) {
    const std::vector<int> ids = request.wholes("ID");
    require(!ids.empty());
    Goods::List gained;
    const CostumeCode::Code code = recycleAll(request.player, ids, gained);
    answerWith(request, code);
    // recycleAll may have added goods for the first items before a later one stopped it; the reply
    // must not show those as gained.
    if (code != CostumeCode::done) gained.clear();

    ListOf<INT_LIST> sums;
    // The rows carry no type, only their order: coins, gold, yell. A type of which nothing was
    // gained still gets its row, with 0.
    for (int type : {Good::coin, Good::gold, Good::yell}) {
        int& sum = sums.emplace_back(make<INT_LIST>())->KEY = 0;
        for (const Good& good : gained) sum += good.type == type ? good.count : 0;
    }
    ListOf<CNT_LIST> materials;
    for (const Good& good : gained) {
        if (good.type != Good::material) continue;
        // Each material gets one row: 2 and then 3 of the same id become a count of 5.
        Ref<CNT_LIST> row = materials.find(&CNT_LIST::ID, good.id);
        if (!row) row = materials.emplace_back(make<CNT_LIST>()), row->ID = good.id, row->CNT = 0;
        row->CNT += good.count;
    }
    request.reply.set(sums).set(materials).set(ListOf<L_BOOK>());
    sendCostumeChanges(request);
}

// --- the box ---

/// The lock is all that a client may change of an item.
void takeLocks(Request& request) {
    for (auto& row : request.records<U_AVATAR_ITEM>("U_AVATAR_ITEM")) {
        const auto item = ownCostume(request.player, row->ID);
        // The row must name an item of his own, and the lock is either 0 or 1.
        require(item && (row->FAVORITE == 0 || row->FAVORITE == 1));
        item->FAVORITE = row->FAVORITE;
    }
}

void changeItems(Request& request) {
    takeLocks(request);
    // Answers with what changed, where setItems sends both tables in full.
    request.sendChanged<L_USER_AVATAR_ITEM, L_USER_AVATAR_BOOK>();
}

void setItems(Request& request) {
    takeLocks(request);
    request.send<L_USER_AVATAR_ITEM, L_USER_AVATAR_BOOK>();
}

/// Book and materials follow from what the player does: whoever asks to write them is told how they stand.
template <class T>
void sendCostumeTable(Request& request) {
    request.send<T>();
}

// The routes that set or change the book and the materials are not marked as changes, since their
// handler only sends.
const Routes costumeBoxRoutes{
    {"avatar/RequireRankUpMaterialListAPI", listRequirements},
    {"avatar/RankUpAvatarItemAPI", rankUpCostume, Routes::changes},
    {"avatar/RecycleAvatarItemAPI", recycleCostumes, Routes::changes},
    {"avatar/ChangeUserAvatarItemAPI", changeItems, Routes::changes},
    {"avatar/SetUserAvatarItemAPI", setItems, Routes::changes},
    {"avatar/GetUserAvatarItemAPI", sendCostumeTable<L_USER_AVATAR_ITEM>},
    {"avatar/GetUserAvatarBookAPI", sendCostumeTable<L_USER_AVATAR_BOOK>},
    {"avatar/SetUserAvatarBookAPI", sendCostumeTable<L_USER_AVATAR_BOOK>},
    {"avatar/ChangeUserAvatarBookAPI", sendCostumeTable<L_USER_AVATAR_BOOK>},
    {"avatar/GetUserAvatarMaterialAPI", sendCostumeTable<L_USER_AVATAR_MATERIAL>},
    {"avatar/SetUserAvatarMaterialAPI", sendCostumeTable<L_USER_AVATAR_MATERIAL>},
    {"avatar/ChangeUserAvatarMaterialAPI", sendCostumeTable<L_USER_AVATAR_MATERIAL>},
};
}  // namespace
