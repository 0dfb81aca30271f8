#pragma once
#include "core/Singleton.h"

/// The blackboard: values that requests and screens leave for other screens.
class ZT_GameMaster : public Singleton<ZT_GameMaster> {
public:
    // --- synchronisation of tables ---
    Text sMasterManagementNowDate;  // the server's time as the last list of versions told it; the clock counts from it
    int nMasterTableDownloadCnt = 0, nMasterTableDownloadMaxCnt = 0;  // page and last page of the table that came last
    Text sMasterTableTableId;
    Text sUserTableTableId;  // the table asked for by the last user-table request; empty: all
};
