#pragma once
#include "engine/base/Text.h"
#include "engine/object/Object.h"

/// Shows a count on a badge, "99+" for more than it can hold; none hides it.
void showCount(const Ref<Object>& icon, int count);
Text countText(int count);
void showFriendRequests(const Ref<Object>& icon);  // how many wait for an answer
