#pragma once
#include "data/ZT_GameData.h"
#include "data/ZT_LocalData.h"

// A table that the registry lacks comes out of this device's store.

template <class T>
void loadIfEmpty(std::string_view key) {
    ZT_GameData& data = ZT_GameData::getInstance();
    if (auto dic = data.getParamDic<T>(); dic && dic->empty()) data.mergeParamDic(ZT_LocalData::loadData<T>(key));
}
template <class T>
void loadIfEmpty() {
    ZT_GameData& data = ZT_GameData::getInstance();
    if (auto list = data.getParams<T>(); list && list->empty()) data.copyParams(ZT_LocalData::loadData<T>());
}
