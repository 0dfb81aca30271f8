/*
 * Looks up the player's avatars and costumes in the stored tables at each call, and keeps the
 * factors between attributes in memory. setAttributeEffective has to come before
 * getAttribute_Ratio for the factors to count; until then every ratio is 1.
 */
#include "core/ZT_GameMaster.h"

#include "data/ZT_LocalData.h"
#include "data/records/Avatar.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Replies.h"
#include "data/records/System.h"

ZT_GameMaster::ZT_GameMaster() {
    lCard = make<ListOf<L_CARD>>();
    lCard2 = make<ListOf<L_CARD>>();
    listMusicVoltageReward = make<ListOf<L_MUSIC_VOLTAGE_REWARD>>();
    listMusicVoltageCardList = make<ID_LIST>();
    listMusicVoltageIdList = make<ID_LIST>();
    listU_AvatarItem = make<ListOf<L_USER_AVATAR_ITEM>>();
    lBeforeRankUp = make<L_USER_AVATAR_CHARACTER_RANK_UP>();
    lAfterRankUp = make<L_USER_AVATAR_CHARACTER_RANK_UP>();
}

Ref<L_USER_AVATAR> ZT_GameMaster::GetUserAvatar(int user_id, int status, int id) const {
    ZT_LocalData::Conditions conditions{{"USER_ID", user_id}};
    // A zero adds no condition, so status 1 with id 0 searches by USER_ID and IS_ACTIVE alone.
    if (status) conditions.push_back({"IS_ACTIVE", status});
    if (id) conditions.push_back({"ID", id});
    auto avatars = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>(conditions);
    return avatars->empty() ? nullptr : avatars->back();
}

Ref<L_USER_AVATAR_ITEM> ZT_GameMaster::GetUserAvatarItem(int itemId) const {
    auto item = ZT_LocalData::loadFirst<L_USER_AVATAR_ITEM>({{"ID", itemId}});
    return item ? item : make<L_USER_AVATAR_ITEM>();
}

void ZT_GameMaster::setAttributeEffective(const Ref<ListOf<M_ATTRIBUTE_EFFECTIVE>>& listAttrEff) {
    // A null list leaves the table unset, so a later call can still fill it; an empty list counts
    // as taken.
    if (dicM_AttrEff || !listAttrEff) return;
    dicM_AttrEff.emplace();
    for (auto& row : listAttrEff) (*dicM_AttrEff)[{row->FORMER_ID, row->AHEAD_ID}] = row->VALUE;
}

float ZT_GameMaster::getAttribute_Ratio(int nAttrFormer, int nAttrAhead) const {
    if (!dicM_AttrEff) return 1;
    auto found = dicM_AttrEff->find({nAttrFormer, nAttrAhead});
    // A pair without a row is neutral. Order matters: a row for 2 on 3 says nothing about 3 on 2.
    return found == dicM_AttrEff->end() ? 1 : found->second;
}
