#include "data/ZT_GameData.h"

#include "data/records/Avatar.h"
#include "data/records/Battle.h"
#include "data/records/Cards.h"
#include "data/records/Gains.h"
#include "data/records/Player.h"
#include "data/records/Quests.h"
#include "data/records/Replies.h"
#include "data/records/Social.h"
#include "data/records/System.h"

namespace {
template <class T>
ZT_GameData::Slot slotOf(const RecordClass& type, Ref<T>* field) {
    auto renew = [](void* field) { *static_cast<Ref<T>*>(field) = make<T>(); };
    if constexpr (requires(T table) { table.clear(); })
        return {&type, field, renew, [](void* field) { (*static_cast<Ref<T>*>(field))->clear(); }};
    else
        return {&type, field, renew, renew};
}

bool staysOnReset(const RecordClass& type) {
    static const RecordClass* const staying[] = {
        &recordClass<L_MUSIC_VOLTAGE_REWARD>(),
        &recordClass<L_EXPLORE_LIST>(),
        &recordClass<U_EXPLORE>(),
        &recordClass<L_DECK_LEADER_SPECIAL_CARD>(),
        &recordClass<L_GUILD_RAID_STATUS>(),
        &recordClass<L_GUILD_RAID_ENEMY>(),
        &recordClass<L_GUILD_RAID_ENEMY_BATTLE_LOG>(),
        &recordClass<L_GUILD_RAID_USE_CARD>(),
        &recordClass<L_GUILD_RAID_RESULT>(),
        &recordClass<L_GUILD_RAID_RESULT_MEMBER>(),
        &recordClass<L_GUILD_RAID_REWARD>(),
        &recordClass<L_GUILD_FRIEND>(),
    };
    return std::find(std::begin(staying), std::end(staying), &type) != std::end(staying);
}
}  // namespace

template <class T>
Ref<T> ZT_GameData::one(Ref<T>* field) {
    typeData_.push_back(slotOf(recordClass<T>(), field));
    return {};
}

template <class T>
Ref<ListOf<T>> ZT_GameData::list(Ref<ListOf<T>>* field) {
    typeDataList_.push_back(slotOf(recordClass<T>(), field));
    return {};
}

template <class T>
Ref<DicOf<T>> ZT_GameData::dic(Ref<DicOf<T>>* field) {
    typeDataDic_.push_back(slotOf(recordClass<T>(), field));
    return {};
}

ZT_GameData::ZT_GameData() = default;

void ZT_GameData::init() {
    for (auto* slots : {&typeData_, &typeDataList_, &typeDataDic_})
        for (auto& slot : *slots) slot.renew(slot.field);
}

void ZT_GameData::resetAll() {
    for (auto* slots : {&typeData_, &typeDataList_, &typeDataDic_})
        for (auto& slot : *slots)
            if (!staysOnReset(*slot.type)) slot.clear(slot.field);
}
