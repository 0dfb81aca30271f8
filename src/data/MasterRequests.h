/*
 * Declares the requests that fetch master tables, their versions and the asset bundle list. Each
 * constructor fixes the group, the key name and the parameters, and onReply puts the answer into
 * the registry or the stored tables. Requests for one whole table share SingleTableAPI, whose
 * subclasses differ in little more than the names they pass up.
 */
#pragma once
#include "net/ZT_ApiBase.h"

/// The server's time, and which version it has of each table.
class GetMasterManagementAPI : public ZT_ApiBase {
public:
    explicit GetMasterManagementAPI(OnSuccess onSuccess) : ZT_ApiBase("", "GetMasterManagementAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};

/// One page of a table. Whether more follow tells the registry's sync list.
class GetMasterTableAPI : public ZT_ApiBase {
public:
    // Pages count from 0, and an empty tableId asks for "ALL". The further pages of a table have
    // to be asked for in order, because each one is appended to those before it.
    GetMasterTableAPI(const Text& tableId, int page, OnSuccess onSuccess);
    void onReply(const JsonValue& reply) override;
};

/// The list of all asset bundles.
class GetMasterAssetBundleAPI : public ZT_ApiBase {
public:
    GetMasterAssetBundleAPI(int platform, int downloadType, OnSuccess onSuccess);
    // Handles the list as a table of one page, so a reply replaces the former list as a whole.
    void onReply(const JsonValue& reply) override;
};

/// Compares the stored tables with the list of versions. It isn't stored: some tables may have changed since they were downloaded.
class CheckMasterTableAPI : public ZT_ApiBase {
public:
    explicit CheckMasterTableAPI(OnSuccess onSuccess);
    // Replaces the registry's list of versions, then logs the tables whose stored number of rows
    // differs from it.
    void onReply(const JsonValue& reply) override;
};

/// A single table by itself.
class SingleTableAPI : public ZT_ApiBase {
public:
    // Serves the subclasses unchanged: the table name given to the constructor decides which table
    // is stored.
    void onReply(const JsonValue& reply) override;

protected:
    // Protected, so that a request is made only through a subclass that knows which group, key
    // name and table belong together.
    SingleTableAPI(std::string_view group, const char* keyName, const char* table, OnSuccess onSuccess)
        : ZT_ApiBase(group, keyName, std::move(onSuccess)), table_(table) {}

private:
    // Only the pointer is kept, so the name has to outlive the request. The subclasses here pass
    // string literals, which do.
    const char* table_;
};

class GetMasterTextAPI : public SingleTableAPI {
public:
    explicit GetMasterTextAPI(OnSuccess onSuccess)
        : SingleTableAPI("/text", "GetMasterTextAPI", "M_TEXT", std::move(onSuccess)) {}
};
class GetMasterAttributeAPI : public SingleTableAPI {
public:
    explicit GetMasterAttributeAPI(OnSuccess onSuccess)
        : SingleTableAPI("/attribute", "GetMasterAttributeAPI", "M_ATTRIBUTE", std::move(onSuccess)) {}
};
class GetMasterAvatarItemAPI : public SingleTableAPI {
public:
    explicit GetMasterAvatarItemAPI(OnSuccess onSuccess)
        : SingleTableAPI("/avatar/", "GetMasterAvatarItemAPI", "M_AVATAR_ITEM", std::move(onSuccess)) {}
};
/// It stays in memory only.
class GetMasterAvatarItemRankUpMaterialItemAPI : public ZT_ApiBase {
public:
    // Not a SingleTableAPI, since that one's onReply would hand the rows to storeTable.
    explicit GetMasterAvatarItemRankUpMaterialItemAPI(OnSuccess onSuccess)
        : ZT_ApiBase("", "GetMasterAvatarItemRankUpMaterialItemAPI", std::move(onSuccess)) {}
    void onReply(const JsonValue& reply) override;
};
class GetMasterCharacterAPI : public SingleTableAPI {
public:
    explicit GetMasterCharacterAPI(OnSuccess onSuccess)
        : SingleTableAPI("/character", "GetMasterCharacterAPI", "M_CHARACTER", std::move(onSuccess)) {}
};
class GetMasterEffectAPI : public SingleTableAPI {
public:
    explicit GetMasterEffectAPI(OnSuccess onSuccess)
        : SingleTableAPI("/effect", "GetMasterEffectAPI", "M_EFFECT", std::move(onSuccess)) {}
};
class GetMasterSettingAPI : public SingleTableAPI {
public:
    // Defined in the source file because it also sends the platform, which the other single tables
    // do without.
    explicit GetMasterSettingAPI(OnSuccess onSuccess);
};
class GetMasterSoundAPI : public SingleTableAPI {
public:
    explicit GetMasterSoundAPI(OnSuccess onSuccess)
        : SingleTableAPI("/sound", "GetMasterSoundAPI", "M_SOUND", std::move(onSuccess)) {}
};
class GetMasterTutorialNaviListAPI : public SingleTableAPI {
public:
    explicit GetMasterTutorialNaviListAPI(OnSuccess onSuccess)
        : SingleTableAPI("/tutorial", "GetMasterTutorialNaviListAPI", "M_TUTORIAL_NAVI_LIST", std::move(onSuccess)) {}
};
