#include "avatar/costumes/ZT_AvatarItem.h"

#include <algorithm>

#include "core/ZT_GameMaster.h"
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"

REGISTER(ZT_AvatarItem)

namespace {
/// For each value in turn the rows that have it.
template <class T, class C>
Ref<ListOf<T>> rowsWith(const Ref<ListOf<T>>& rows, int C::*column, const std::vector<int>& values) {
    auto found = make<ListOf<T>>();
    for (int value : values)
        for (auto& row : rows)
            if (row.get()->*column == value) found->push_back(row);
    return found;
}

bool isAmong(const std::vector<int>& values, int value) { return std::ranges::find(values, value) != values.end(); }

void addOnce(std::vector<int>& values, int value) {
    if (!isAmong(values, value)) values.push_back(value);
}

template <class T, class C>
void clearNewMarks(Ref<ListOf<T>>& inRegistry, int C::*column, const std::vector<int>& values) {
    auto rows = ZT_LocalData::loadData<T>();
    if (!rows) return;
    for (int value : values)
        if (Ref<T> row = rows->find(column, value); row && row->IS_NEW == 1) row->IS_NEW = 0;
    inRegistry = rows;
    ZT_LocalData::saveData(rows);
}
}  // namespace

Ref<U_AVATAR_ITEM> ZT_AvatarItem::asSent(const L_USER_AVATAR_ITEM& item, int status) {
    auto row = make<U_AVATAR_ITEM>();
    row->ID = item.ID, row->USER_ID = item.USER_ID, row->AVATAR_ITEM_ID = item.AVATAR_ITEM_ID, row->TARGET_SET_ID = item.TARGET_SET_ID;
    row->RANK = item.RANK, row->FAVORITE = item.FAVORITE, row->ITEM_COST = item.ITEM_COST, row->ENABLE = item.ENABLE;
    row->INS_DATE = item.INS_DATE, row->UPD_DATE = item.UPD_DATE;
    row->STATUS = status;
    return row;
}

int U_AVATAR::*ZT_AvatarItem::placeOf(int itemType) {
    constexpr int U_AVATAR::*places[] = {&U_AVATAR::HAIR_ID, &U_AVATAR::CLOTHE_ID, &U_AVATAR::LEFT_ID, &U_AVATAR::RIGHT_ID};
    return itemType >= AVATAR_ITEM_TYPE_HEAD && itemType <= AVATAR_ITEM_TYPE_RIGHT ? places[itemType - 1] : nullptr;
}

void ZT_AvatarItem::start() {
    targetCharacters();
    const Items& known = gameData().listL_UserAvatarItem;
    items = known && !known->empty() ? known : ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
}

// --- items ---

ZT_AvatarItem::Items ZT_AvatarItem::GetUserAvatarItems(int userId) {
    return activeItems = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>({{"USER_ID", userId}, {"STATUS", AVATAR_ITEM_ON}});
}

Ref<L_USER_AVATAR_ITEM> ZT_AvatarItem::GetUserAvatarItem(int itemId) {
    items = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
    Ref<L_USER_AVATAR_ITEM> found = items->find(&L_USER_AVATAR_ITEM::ID, itemId);
    return found ? found : make<L_USER_AVATAR_ITEM>();
}

ZT_AvatarItem::Items ZT_AvatarItem::GetAvatarItemsData(int userId, const Ids& itemIds, bool isExist) const {
    Items found = rowsWith(ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>({{"USER_ID", userId}}), &L_USER_AVATAR_ITEM::ID, itemIds);
    if (isExist) std::erase_if(*found, [](auto& item) { return item->STATUS == AVATAR_ITEM_LOSE || item->STATUS == AVATAR_ITEM_SOLD; });
    return found;
}

ZT_AvatarItem::Items ZT_AvatarItem::GetAvatarItemByAvatarItemIdRank(int avatarItemId, int rank, bool isCheck) const {
    ZT_LocalData::Conditions conditions{{"AVATAR_ITEM_ID", avatarItemId}, {"RANK", rank}};
    if (isCheck) conditions.insert(conditions.end(), {{"FAVORITE", AVATAR_ITEM_FAVORITE_OFF}, {"STATUS", AVATAR_ITEM_ON}});
    return ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>(conditions);
}

Ref<ListOf<M_AVATAR_ITEM>> ZT_AvatarItem::GetMasterAvatarItems(const Ids& avatarItemIds) const {
    return rowsWith(ZT_LocalData::loadOrEmpty<M_AVATAR_ITEM>(), &M_AVATAR_ITEM::AVATAR_ITEM_ID, avatarItemIds);
}

int ZT_AvatarItem::GetAvatarItemCosts(const Ids& itemIds) const {
    int sum = 0;
    for (auto& item : rowsWith(ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>(), &L_USER_AVATAR_ITEM::ID, itemIds)) sum += item->ITEM_COST;
    return sum;
}

Ref<ListOf<L_USER_AVATAR_MATERIAL>> ZT_AvatarItem::GetUserAvatarMaterials(const Ids& materialIds) const {
    return rowsWith(ZT_LocalData::loadOrEmpty<L_USER_AVATAR_MATERIAL>(), &L_USER_AVATAR_MATERIAL::MATERIAL_ID, materialIds);
}

void ZT_AvatarItem::RegistAvatarItem(const Items& items, const Ref<ListOf<L_USER_AVATAR_BOOK>>& books) const {
    if (items && !items->empty()) ZT_LocalData::saveData(items);
    if (books && !books->empty()) ZT_LocalData::saveData(books);
}

// --- avatars ---

Ref<ListOf<L_USER_AVATAR>> ZT_AvatarItem::GetUserAvatars(int userId, int itemId, int itemType) const {
    auto avatars = ZT_LocalData::loadOrEmpty<L_USER_AVATAR>({{"USER_ID", userId}});
    return placeOf(itemType) ? rowsWith(avatars, placeOf(itemType), {itemId}) : avatars;
}

Ref<L_USER_AVATAR> ZT_AvatarItem::GetUserAvatar(int userId, int status, int id) const {
    return ZT_GameMaster::getInstance().GetUserAvatar(userId, status, id);
}

// --- who may wear what ---

const ListOf<M_TARGET_CHARACTER>& ZT_AvatarItem::targetCharacters() {
    if (auto& known = gameData().listM_TargetCharacter; known && !known->empty())
        mTargetCharacters = known;
    else if (mTargetCharacters->empty())
        mTargetCharacters = ZT_LocalData::loadOrEmpty<M_TARGET_CHARACTER>();
    return *mTargetCharacters;
}

ZT_AvatarItem::Ids ZT_AvatarItem::GetCharactarIdToTargetSetIds(const Ids& characterIds) {
    Ids sets;
    for (int characterId : characterIds)
        for (auto& row : targetCharacters())
            if (row->CHARACTER_ID == characterId) addOnce(sets, row->TARGET_SET_ID);
    return sets;
}

ZT_AvatarItem::Ids ZT_AvatarItem::GetTargetSetIdToCharacterIds(const Ids& targetSetIds) {
    Ids characters;
    for (int setId : targetSetIds)
        for (auto& row : targetCharacters())
            if (row->CHARACTER_ID != 0 && row->TARGET_SET_ID == setId) addOnce(characters, row->TARGET_ID);
    return characters;
}

// --- a change of dress ---

Ref<ListOf<U_AVATAR_ITEM>> ZT_AvatarItem::ChangeAvatarItems(int userId, int characterId, const Ids& itemIds, const Ids& OffTypes) {
    costumeItemids = {};
    auto changes = make<ListOf<U_AVATAR_ITEM>>();
    Ref<L_USER_AVATAR> avatar = ZT_LocalData::loadFirst<L_USER_AVATAR>({{"USER_ID", userId}, {"CHARACTER_ID", characterId}});
    if (!avatar) return changes;
    const Items all = ZT_LocalData::loadOrEmpty<L_USER_AVATAR_ITEM>();
    std::erase_if(*all, [](auto& item) { return !placeOf(item->AVATAR_ITEM_TYPE); });
    Ids wornIds{avatar->HAIR_ID, avatar->CLOTHE_ID};
    for (int id : {avatar->LEFT_ID, avatar->RIGHT_ID})
        if (id != 0) wornIds.push_back(id);
    const Items worn = rowsWith(all, &L_USER_AVATAR_ITEM::ID, wornIds);
    if (worn->empty()) return changes;

    auto change = [&](const L_USER_AVATAR_ITEM& item, int status) {
        changes->push_back(asSent(item, status));
        costumeItemids[item.AVATAR_ITEM_TYPE] = status == AVATAR_ITEM_ON ? item.ID : 0;
    };
    const Ids sets = GetCharactarIdToTargetSetIds({avatar->CHARACTER_ID});
    for (auto& item : rowsWith(all, &L_USER_AVATAR_ITEM::ID, itemIds)) {
        if (!isAmong(sets, item->TARGET_SET_ID)) continue;
        for (auto& former : worn)
            if (former->AVATAR_ITEM_TYPE == item->AVATAR_ITEM_TYPE && former->ID != item->ID) change(*former, AVATAR_ITEM_HAVE);
        change(*item, AVATAR_ITEM_ON);
    }
    for (auto& former : worn)
        for (int type : OffTypes)
            if (type == former->AVATAR_ITEM_TYPE) change(*former, AVATAR_ITEM_HAVE);
    return changes;
}

// --- marks ---

void ZT_AvatarItem::UpdateIsNewOff(const Ids& itemIds) const { clearNewMarks(gameData().listL_UserAvatarItem, &L_USER_AVATAR_ITEM::ID, itemIds); }

void ZT_AvatarItem::UpdateBookIsNewOff(const Ids& avatarItemIds) const {
    clearNewMarks(gameData().listL_UserAvatarBook, &L_USER_AVATAR_BOOK::AVATAR_ITEM_ID, avatarItemIds);
}

void ZT_AvatarItem::AvatarUpdateIsNewOff(int avatarId) const { clearNewMarks(gameData().listL_UserAvatar, &L_USER_AVATAR::AVATAR_ID, {avatarId}); }
