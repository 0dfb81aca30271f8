#pragma once
#include "engine/object/Component.h"

/// Tells which costume a cell stands for, and in which list.
class AvatarBoxItem : public Component {
    COMPONENT(AvatarBoxItem)
public:
    int ItemId = 0;  // in the book that of the game's item, else that of the player's
    Text ParentSceneName;
};
