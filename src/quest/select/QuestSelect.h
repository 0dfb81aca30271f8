#pragma once
#include "home/PageBase.h"

/// A page with nothing but a way back to my page. No row of the page table names it.
class QuestSelect : public PageBase {
    COMPONENT(QuestSelect)
public:
    void onClick(Object* button);
    OPERATION(onClick);
};
