#pragma once
#include "engine/assets/Bundle.h"

struct M_ASSET_BUNDLE_LIST_2;

/// Brings asset bundles into memory: out of the file kept on this device if its version is recent enough, else from the server.
/// Whoever asks for a bundle that is on its way hears of it together with the others.
///
///     ZT_ApiAssetMng::load("quest", bind(this, &Quest::onBundle));
namespace ZT_ApiAssetMng {
/// Gets none if there is no such bundle to be had.
using OnBundle = Callback<void(const Ref<Bundle>&)>;

void init();
void update();

/// A bundle in memory is reported inside the call. False, and no report, for one that the list of bundles does not know.
bool load(std::string_view name, OnBundle onBundle);
/// By a row of a list that is not the registry's.
void load(const M_ASSET_BUNDLE_LIST_2& row, OnBundle onBundle);

bool isContainsKey(std::string_view name);  // it is on its way
bool isConnect();
int getConnectCount();
float getProgressValue();  // of the present download, in percent
bool isErrorWindow();      // the player has to choose what to do about a failed one

void reConnect();
void disponeAllConnect();  // ends the present download without a report; those that wait go on
void cancelConnect_all();
}  // namespace ZT_ApiAssetMng
