#pragma once
#include "core/Singleton.h"
#include "core/SortSettings.h"
#include "engine/base/DateTime.h"

/// What holds for this run: server addresses, version, the player's ids, and values that requests leave for the screens that
/// sent them.
class ZT_Config : public Singleton<ZT_Config> {
public:
    Text sApiUrl, sAssetBundleUrl, sWebUrl;
    Text sVersion = "0.0.0";  // set by the title, before the addresses
    Text sUserId = "0";       // "0": no user yet
    Text sUuId;

    // of the special gacha
    Text SPECIAL_GACHA_ID, GACHA_TIMES_TYPE;
    int SPECIAL_COUNT = 0;
    Text SPECIAL_GACHA_RESULT_MESSAGE;
    Text ROULETTE_SHEET_MAX, ROULETTE_FLAG;
    int SHEET_COUNT = 0;

    int ERR_CODE = 0;  // of the last gacha, exploration or avatar request; 0 is success
    int MAIN_DECK_ID = 0, MAIN_PVP_DECK_ID = 0;
    int STATUS = 0;      // of the last friend or multi-deck request
    int nEventFlag = 0;  // of the prepared quest

    Ref<AvatarBoxSort> avatarBoxSort = make<AvatarBoxSort>();
    Ref<CardSortCondition> cardBoxSort = make<CardSortCondition>();
    std::optional<DateTime> acceseTime;  // the network time at the start, in the device's zone

    /// They take an address with or without its scheme; the one for requests gets the version, too.
    void setApiUrl(std::string_view sApi);
    void setAssetBundleUrl(std::string_view sApi);
    void setWebUrl(std::string_view sApi);
};
