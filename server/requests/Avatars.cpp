/*
 * Dresses avatars, picks the leading one, adds avatars and raises characters in rank. Clients send
 * whole avatar rows, but only the worn pieces and the leader mark are taken from them, through
 * takeDresses and takeLeader, which the handlers combine in different ways. Where both run, the
 * dresses come first. Raising works on a row of flags for the current rank, one for each kind of
 * value, and pays for each flag that was not yet set.
 */
#include "data/records/Cards.h"
#include "server/Game.h"
#include "server/rules/CharacterRanks.h"
#include "server/rules/Costumes.h"
#include "server/rules/Deeds.h"
#include "server/rules/Goods.h"

namespace {
U_AVATAR& ownAvatar(Player& player, int id) {
    const auto avatar = player.rows<U_AVATAR>().find(&U_AVATAR::ID, id);
    require(bool(avatar));
    return *avatar;
}

/// Of the rows only what is worn counts: costs and the status of items follow from it. False if the dress is too dear.
bool takeDresses(Player& player, const ListOf<U_AVATAR>& wanted) {
    bool isAffordable = true;
    for (auto& row : wanted) {
        U_AVATAR& avatar = ownAvatar(player, row->ID);
        // partType counts up from 1 along with the places, so the order of Costumes::places has to
        // agree with the part types that mayWear knows.
        for (int partType = 1; auto place : Costumes::places) {
            // A negative id is taken as an empty place, just like 0.
            const int id = std::max(row.get()->*place, 0);
            require(Costumes::mayWear(player, avatar, partType++, id));
            // Rows are worked through in order, and each place is written at once. To hand a piece
            // from one avatar to another, the row that takes it off must therefore come before the
            // row that puts it on.
            require(id == 0 || id == avatar.*place || !player.rows<U_AVATAR>().find(place, id));  // another one has it on
            avatar.*place = id;
        }
        avatar.UPD_DATE = player.game.now().text();
        // The cost is that of the whole dress, so it is asked for after the last place is written.
        // Once one avatar is too dear the result stays false, though the remaining rows are still
        // checked.
        isAffordable = isAffordable && Costumes::costOf(player, avatar) <= player.status.AVATAR_COST_MAX;
    }
    Costumes::noteWorn(player);
    return isAffordable;
}

void takeLeader(Player& player, const ListOf<U_AVATAR>& wanted) {
    // The first row marked 1 decides. Without one the leader stays who she was.
    if (const auto row = wanted.find(&U_AVATAR::IS_ACTIVE, 1)) Costumes::setLeader(player, ownAvatar(player, row->ID));
}

void changeCostume(Request& request) {
    request.reply.set("IS_OVER_COST", 0);
    if (takeDresses(request.player, request.records<U_AVATAR>("U_AVATAR")))
        Deeds::count(request.player, "costume.change");
    else
        request.decline("IS_OVER_COST", 1);
    request.sendChanged<L_USER_AVATAR, L_USER_AVATAR_ITEM>();
    request.send<U_DECK_STATUS>();
}

void changeCharacter(Request& request) {
    const auto wanted = request.records<U_AVATAR>("U_AVATAR");
    // takeLeader would pass over a list without a leader in silence, and the deed below would be
    // counted for nothing.
    require(bool(wanted.find(&U_AVATAR::IS_ACTIVE, 1)));
    takeLeader(request.player, wanted);
    Deeds::count(request.player, "character.change");
    request.send<L_USER_AVATAR, U_DECK_STATUS>();
    request.sendStatus();
}

void changeAvatars(Request& request) {
    const auto wanted = request.records<U_AVATAR>("U_AVATAR");
    // This answer has no field for a dress that is too dear, so the request fails, where
    // changeCostume declines with IS_OVER_COST.
    require(takeDresses(request.player, wanted));
    takeLeader(request.player, wanted);
    request.send<L_USER_AVATAR>();
}

/// Everybody begins with all six, so this is for those who were made before a further one came.
void createAvatar(Request& request) {
    constexpr int hasHerAlready = 601;
    Player& player = request.player;
    const int characterId = request.whole("CHARACTER_ID");
    // The id comes from the client and must name a defined character before an avatar is made for
    // it.
    require(bool(player.tables().find(&M_CHARACTER::CHARACTER_ID, characterId)));
    const bool isNew = !player.table<L_USER_AVATAR>().find(&L_USER_AVATAR::CHARACTER_ID, characterId);
    if (isNew) Costumes::addAvatar(player, characterId);
    request.reply.set("ERR_CODE", isNew ? 0 : hasHerAlready);
    request.sendChanged<L_USER_AVATAR, L_USER_AVATAR_ITEM, L_USER_AVATAR_BOOK>();
}

// --- ranks of characters ---

void getCharacterRanks(Request& request) {
    request.reply.set(request.game.tables().all<M_AVATAR_CHARACTER_RANK_UP>());
    request.reply.set(request.game.tables().all<M_AVATAR_CHARACTER_RANK_UP_EFFECT>());
    request.send<L_USER_AVATAR_CHARACTER_RANK, L_USER_AVATAR_CHARACTER_RANK_UP>();
}

// A price may be spread over several rows, one for each good. A row whose ITEM_ID equals
// Good::gold is paid in gold, any other as an item.
Goods::List priceOfRaising(Definitions& tables, int characterId, int rank, int kind) {
    Goods::List price;
    for (auto& line : tables.all(&M_AVATAR_CHARACTER_RANK_UP::CHARACTER_ID, characterId))
        if (line->RANK == rank && line->TYPE == kind)
            price.push_back(line->ITEM_ID == Good::gold ? Good{Good::gold, line->ITEM_NUM} : Good::item(line->ITEM_ID, line->ITEM_NUM));
    return price;
}

void raiseCharacter(Request& request) {
    using CharacterRanks::kinds;
    constexpr int allAndNextRank = 99, lacking = 301;
    // In the order of kinds, since the reply below walks both with one index.
    constexpr const char* valueNames[] = {"HP_VALUE", "ATK_VALUE", "DEF_VALUE", "GP_VALUE", "EXP_VALUE"};
    Player& player = request.player;
    const int characterId = request.whole("CHARACTER_ID");
    std::vector<int> wanted = request.wholes("TYPE");
    // Only a list of nothing but 99 asks for the next rank. In a longer list, 99 fails the range
    // check in the loop.
    const bool wantsNextRank = wanted == std::vector{allAndNextRank};
    if (wantsNextRank) wanted = {1, 2, 3, 4, 5};
    auto& raised = CharacterRanks::present(player, characterId);
    const int rank = raised.RANK;
    const auto effect = CharacterRanks::effect(player.tables(), characterId, rank);
    require(effect && !wanted.empty());

    CharacterRanks::Values gained;
    bool isPaid = true;
    for (int kind : wanted) {
        require(kind >= 1 && kind <= int(std::size(kinds)));
        // The flag is set and its old value looked at in one step. A kind that was raised before,
        // or that is named twice in the list, costs nothing and adds nothing to the gains.
        if (std::exchange(raised.*kinds[kind - 1], 1) == 1) continue;
        // After the first price that he can't pay, no further one is charged.
        isPaid = isPaid && Goods::pay(player, priceOfRaising(player.tables(), characterId, rank, kind));
        gained.*kinds[kind - 1] = effect.get()->*kinds[kind - 1];
        Deeds::count(player, "character.raise");
    }
    // The rank moves on only for a request of 99 that was paid in full; raising the kinds one by
    // one does not call takeNext. It stands last so that it isn't called in the other cases.
    const bool hasNextRank = isPaid && wantsNextRank && CharacterRanks::takeNext(player, characterId);
    if (hasNextRank) Deeds::count(player, "character.rankUp");
    request.reply.set("CHARA_CODE", int(Code::success));
    if (!isPaid) request.decline("CHARA_CODE", lacking);
    // Counted from the rank read at the start: from rank 2, a rank-up answers 3 with flag 1,
    // anything else 2 with flag 0.
    request.reply.set("RANK", rank + hasNextRank).set("RANK_UP_FLAG", int(hasNextRank));
    for (size_t i = 0; i < std::size(kinds); ++i) request.reply.set(valueNames[i], isPaid ? gained.*kinds[i] : 0);
    request.send<L_USER_AVATAR_CHARACTER_RANK, L_USER_AVATAR_CHARACTER_RANK_UP, L_ITEM_LIST, U_DECK_STATUS>();
    request.sendStatus();
}

const Routes avatarRoutes{
    {"avatar/ChangeCostumeAPI", changeCostume, Routes::changes},
    {"avatar/ChangeCharacterAPI", changeCharacter, Routes::changes},
    {"avatar/SetUserAvatarAPI", changeAvatars, Routes::changes},
    {"avatar/ChangeUserAvatarAPI", changeAvatars, Routes::changes},
    {"avatar/CreateUserAvatarAPI", createAvatar, Routes::changes},
    {"avatar/GetUserAvatarAPI", [](Request& request) { request.send<L_USER_AVATAR>(); }},
    {"avatarcharacter/GetMasterAvatarCharacterRankUpAPI", getCharacterRanks},
    {"avatarcharacter/SetUserAvatarCharacterRankUpAPI", raiseCharacter, Routes::changes},
};
}  // namespace
