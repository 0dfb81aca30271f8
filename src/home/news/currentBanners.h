#pragma once
#include <algorithm>

#include "core/ZT_Clock.h"
#include "data/ZT_LocalData.h"

/// The stored rows of a table of banners whose period, with both its ends, holds now: the best first, and of equal ones the newest.
template <class Row>
ListOf<Row> currentBanners(int32_t Row::*id, const ZT_LocalData::Conditions& conditions = {}) {
    const DateTime now = *DateTime::parse(ZT_Clock::getServerTime().text());  // in whole seconds, as the dates are
    ListOf<Row> rows;
    for (auto& row : ZT_LocalData::loadData<Row>(conditions))
        if (DateTime::parse(row->START_DATE).value_or(now) <= now && now <= DateTime::parse(row->END_DATE).value_or(now)) rows.push_back(row);
    std::ranges::sort(rows, {}, [id](auto& row) { return std::pair(row->ORDER_NUM, -int64_t(row.get()->*id)); });
    return rows;
}
