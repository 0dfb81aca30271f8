#pragma once
#include "engine/object/Component.h"
#include "ui/windows/ZT_WindowMng.h"

/// The title's page for times without service: what goes on, until when, and a button to ask again.
class Maintenance : public Component {
    COMPONENT(Maintenance)
public:
    void onEnable() override;

    void onTapUpdateButton();
    OPERATION(onTapUpdateButton);
    void onSocialPageBtnClick();
    OPERATION(onSocialPageBtnClick);

private:
    void SetDateMessage();
    void onCheckMaintenanceAPI(bool success);
    void onWindowClick(const Ref<Object>& goWindow, ZT_WindowMng::E_BTN_TYPE eType);
};
