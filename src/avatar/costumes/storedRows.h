#pragma once
#include "data/ZT_LocalData.h"

/// A table that was never stored counts as empty.
template <class T>
Ref<ListOf<T>> storedRows(const ZT_LocalData::Conditions& conditions = {}) {
    auto rows = ZT_LocalData::loadData<T>(conditions);
    return rows ? rows : make<ListOf<T>>();
}

/// The first of them, or none.
template <class T>
Ref<T> storedRow(const ZT_LocalData::Conditions& conditions = {}) {
    auto rows = storedRows<T>(conditions);
    return rows->empty() ? nullptr : rows->front();
}
