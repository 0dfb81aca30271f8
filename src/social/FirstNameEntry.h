#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

/// Asks a new player for his name, again and again until the server takes it. All that time one of its windows is open.
class FirstNameEntry : public Component {
    COMPONENT(FirstNameEntry)
public:
    void open();

private:
    void askName(const WinParams& params);
    void onNameEntry(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
    void onSetUserNameAPI(bool bSuccess);
    void onNameError(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);

    Text sUserName;   // entered last
    Text sErrorMess;  // why it was refused
};
