#pragma once

/// Tells how far new players get, from the title to their first arrival at home. Others are not counted.
namespace AnalyticsMng {
enum eEventName {
    TopPage, Create, StartApp, Payment, Title, Contract, OpMovie, SetUserName, SetUserNameEnd, Master, Check, AssetBundleDL, DataLoad,
    TutorialStart, TutorialResult, HomeBeginnerLoginBonus, HomeLoginBonus, HomeNotice, HomeMypage,
};
void SendAnalytics(eEventName Id);
}  // namespace AnalyticsMng
