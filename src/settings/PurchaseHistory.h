#pragma once
#include "home/PageBase.h"

/// How many coins the player has, those that were paid for apart from the free ones.
class PurchaseHistory : public PageBase {
    COMPONENT(PurchaseHistory)
public:
    void onPageStart() override;
};
