#include <algorithm>

#include "avatar/costumes/ZT_AvatarItem.h"
#include "avatar/requests/AvatarRequests.h"
#include "avatar/stage/Avatar.h"
#include "data/ZT_LocalData.h"
#include "home/Home.h"
#include "net/ZT_ApiMng.h"

namespace {
Avatar::Ids valuesOf(const Dict<int, int>& map) {
    Avatar::Ids values;
    for (auto& [type, value] : map) values.push_back(value);
    return values;
}

Ref<U_AVATAR> asSent(const L_USER_AVATAR& row) {
    auto sent = make<U_AVATAR>();
    sent->ID = row.ID, sent->USER_ID = row.USER_ID, sent->AVATAR_ID = row.AVATAR_ID;
    sent->HAIR_ID = row.HAIR_ID, sent->CLOTHE_ID = row.CLOTHE_ID, sent->LEFT_ID = row.LEFT_ID, sent->RIGHT_ID = row.RIGHT_ID;
    sent->IS_ACTIVE = row.IS_ACTIVE, sent->AVATAR_COSTS = row.AVATAR_COSTS, sent->ENABLE = row.ENABLE;
    return sent;
}
}  // namespace

// --- what is tried on ---

void Avatar::ChangeAvatarItem(int itemId, int itemType) {
    isChangingCharacter = false;
    if (const int* pending = changeingItemIds.find(itemType); pending && *pending == itemId) return;
    isChangingClothe = true;
    changeingItemIds.remove(itemType);
    changeingItemIds.set(itemType, itemId);
    if (itemType == AVATAR_ITEM_TYPE_LEFT || itemType == AVATAR_ITEM_TYPE_RIGHT) SetOffItemTypes.remove(itemType);
    checkChange();
    isChangingClothe = false;
}

void Avatar::SetOffAvatarItem(int itemType) {
    isChangingCharacter = false;
    if (SetOffItemTypes.has(itemType)) return;
    isChangingClothe = true;
    changeingItemIds.remove(itemType);
    SetOffItemTypes.set(itemType, itemType);
    checkChange();
    isChangingClothe = false;
}

Avatar::Ids Avatar::getChanginItemIds() const { return valuesOf(changeingItemIds); }

Routine Avatar::checkChangeAvatar(Done callback) {
    while (isChangingClothe) co_await nextFrame();
    callback();
}

Routine Avatar::checkChange(Done callback) {
    callback();
    co_return;
}

void Avatar::ChangeAvatarChara(int avatarId, int characterId, bool, bool isCurtain) {
    changeingItemIds.clear();
    SetOffItemTypes.clear();
    isChangingClothe = isChangingCharacter = true;
    ChangeAvatarChara(avatarId, characterId, false, false, isCurtain);
}

void Avatar::ChangeAvatarChara(int avatarId, int characterId, bool, bool, bool isCurtain) {
    if (Ref<L_USER_AVATAR> row = ZT_LocalData::loadFirst<L_USER_AVATAR>({{"ID", avatarId}}))
        isCurtain ? _loadChara(*row) : _loadChara(*row, characterId, true);
    checkChange();
    isChangingClothe = false;
}

// --- a new dress ---

void Avatar::CommitAvatarItem(int characterId) {
    if (ZT_ApiMng::isQueued("ChangeCostumeAPI")) return;
    CommitAvatarItem(userId, characterId, valuesOf(changeingItemIds), valuesOf(SetOffItemTypes));
    changeingItemIds.clear();
    SetOffItemTypes.clear();
}

void Avatar::CommitAvatarItem(int memberId, int characterId, const Ids& itemIds, const Ids& OffItemType) {
    const auto items = avatarItemModel->ChangeAvatarItems(memberId, characterId, itemIds, OffItemType);
    const auto& putOn = avatarItemModel->costumeItemids;
    const auto avatars = ChangeUserAvatarSet(memberId, characterId, putOn[1], putOn[2], putOn[3], putOn[4], OffItemType);
    ZT_ApiMng::send(make<ChangeCostumeAPI>(*avatars, *items, bind(this, &Avatar::_onChangeCostumeAPI)));
}

Ref<ListOf<U_AVATAR>> Avatar::ChangeUserAvatarSet(int userId, int characterId, int headId, int clotheId, int leftId, int rightId,
                                                  const Ids& OffItems) const {
    auto isOff = [&](int type) { return std::ranges::find(OffItems, type) != OffItems.end(); };
    auto avatars = make<ListOf<U_AVATAR>>();
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR>({{"USER_ID", userId}, {"CHARACTER_ID", characterId}})) {
        U_AVATAR& sent = *avatars->emplace_back(asSent(*row));
        sent.INS_DATE = row->INS_DATE, sent.UPD_DATE = row->UPD_DATE;
        if (headId != 0) sent.HAIR_ID = headId;
        if (clotheId != 0) sent.CLOTHE_ID = clotheId;
        if (leftId != 0 || isOff(AVATAR_ITEM_TYPE_LEFT)) sent.LEFT_ID = leftId;
        if (rightId != 0 || isOff(AVATAR_ITEM_TYPE_RIGHT)) sent.RIGHT_ID = rightId;
        sent.AVATAR_COSTS = GetAvatarCost(sent.HAIR_ID, sent.CLOTHE_ID, sent.LEFT_ID, sent.RIGHT_ID);
    }
    return avatars;
}

int Avatar::GetAvatarCost(int headId, int clotheId, int leftId, int rightId) const {
    Ids ids{headId, clotheId, leftId, rightId};
    std::erase(ids, 0);
    return avatarItemModel->GetAvatarItemCosts(ids);
}

void Avatar::_onChangeCostumeAPI(bool bConnect) {
    if (bConnect) OnResult();
}

// --- another one leads ---

void Avatar::ChangeUserAvatarSet(int user_id, int newId) {
    ListOf<L_USER_AVATAR> rows;
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR>({{"USER_ID", user_id}, {"IS_ACTIVE", AVATAR_STATUS_ACTIVE}}))
        rows.emplace_back(row)->IS_ACTIVE = AVATAR_STATUS_NON;
    for (auto& row : ZT_LocalData::loadData<L_USER_AVATAR>({{"USER_ID", user_id}, {"ID", newId}}))
        rows.emplace_back(row)->IS_ACTIVE = AVATAR_STATUS_ACTIVE;
    ChangeAvatarApi(*ConvertUserAvatarData(rows));
}

Ref<ListOf<U_AVATAR>> Avatar::ConvertUserAvatarData(const ListOf<L_USER_AVATAR>& lAvatar) {
    auto avatars = make<ListOf<U_AVATAR>>();
    for (auto& row : lAvatar) avatars->push_back(asSent(*row));
    return avatars;
}

/// Until the second request has ended the stored rows are the old ones.
void Avatar::ChangeAvatarApi(const ListOf<U_AVATAR>& avatarList) {
    if (ZT_ApiMng::isQueued("GetUserAvatarAPI")) return;
    ZT_ApiMng::send(make<ChangeCharacterAPI>(avatarList, bind(this, &Avatar::_onChangeCharacterAPI)));
}

void Avatar::_onChangeCharacterAPI(bool bConnect) {
    if (!bConnect) return;
    if (Ref<Home> home = Object::findActive<Home>()) home->UpdateUserStatus();
    ZT_ApiMng::send(make<GetUserAvatarAPI>(bind(this, &Avatar::_onGetUserAvatarAPI)));
}

void Avatar::_onGetUserAvatarAPI(bool bConnect) {
    if (bConnect) OnResult();
}
