#pragma once
#include "title/TitlePanel.h"

/// For testers: lets also those without the title's menu delete all that was downloaded, and start anew.
class CacheClear : public TitlePanel {
    COMPONENT(CacheClear)
public:
    void onTapOkButton();
    OPERATION(onTapOkButton);
};
