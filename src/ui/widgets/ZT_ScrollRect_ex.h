#pragma once
#include "engine/ui/controls/ScrollView.h"

/// A scroll view inside another one, which gets the drags along the axis that this one doesn't scroll. Every `ScrollView` behaves so.
class ZT_ScrollRect_ex : public ScrollView {
    COMPONENT(ZT_ScrollRect_ex)
};
