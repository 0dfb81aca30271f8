#pragma once
#include "engine/assets/Bundle.h"
#include "engine/object/Routine.h"

struct M_ASSET_BUNDLE_LIST_2;

/// Brings asset bundles into memory: out of the file kept on this device if its version is recent enough, else from the server.
/// Whoever asks for a bundle that is on its way hears of it together with the others.
///
///     ZT_ApiAssetMng::load("quest", bind(this, &Quest::onBundle));
namespace ZT_ApiAssetMng {
/// Gets none if there is no such bundle to be had, and whenever the player tries a failed download again: then `isContainsKey` still
/// holds, and a further call follows.
using OnBundle = Callback<void(const Ref<Bundle>&)>;

void init();
void update();

/// Bundles are reported in the order in which they were asked for, but inside the call if they are in memory, or if the list of bundles
/// does not know them: then the result is false.
bool load(std::string_view name, OnBundle onBundle);
/// By a row of a list that is not the registry's.
void load(const M_ASSET_BUNDLE_LIST_2& row, OnBundle onBundle);
/// This owner no longer wants to hear of it. If nobody else does and it has not begun to come, it makes way for those behind it.
void withdraw(std::string_view name, const Tracked* owner);
/// For routines: loads these bundles and waits until each is there or is not to be had. `onEach` hears how many of how many are.
RoutineWait arrival(Tracked* owner, const std::vector<Text>& names, std::function<void(int, int)> onEach = {});

bool isContainsKey(std::string_view key);  // it is on its way; by its name, also behind "GetAssetBundleAPI_"
bool isConnect();
int getConnectCount();
float getProgressValue();  // of the present download, in percent
bool isErrorWindow();      // the player has to choose what to do about a failed one

void reConnect();
void disponeAllConnect();  // ends the present download without a report; those that wait go on
void disponeUnwanted();    // the same, unless somebody who asked for it is still there: he would wait for ever
void cancelConnect_all();
}  // namespace ZT_ApiAssetMng
