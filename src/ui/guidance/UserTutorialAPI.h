#pragma once
#include "data/records/Player.h"
#include "net/ZT_ApiBase.h"

/// Brings the steps of the guidance that the player has seen, for a device that does not know them.
class GetUserTutorialAPI : public ZT_ApiBase {
public:
    explicit GetUserTutorialAPI(OnSuccess onSuccess) : ZT_ApiBase("/tutorial", "GetUserTutorialAPI", std::move(onSuccess)) {}

protected:
    void onReply(const JsonValue& reply) override;
};

/// Tells the server of them.
class SetUserTutorialAPI : public ZT_ApiBase {
public:
    SetUserTutorialAPI(const Ref<ListOf<U_TUTORIAL>>& listTutorial, OnSuccess onSuccess)
        : SetUserTutorialAPI("SetUserTutorialAPI", listTutorial, std::move(onSuccess)) {}

protected:
    SetUserTutorialAPI(const char* name, const Ref<ListOf<U_TUTORIAL>>& listTutorial, OnSuccess onSuccess);
};

class ChangeUserTutorialAPI : public SetUserTutorialAPI {
public:
    ChangeUserTutorialAPI(const Ref<ListOf<U_TUTORIAL>>& listTutorial, OnSuccess onSuccess)
        : SetUserTutorialAPI("ChangeUserTutorialAPI", listTutorial, std::move(onSuccess)) {}
};
