#pragma once
#include "engine/object/Object.h"

/// A new child for a mark on the cell of a card or a costume.
Ref<Object> makeMark(Object& target, std::string_view name);
/// Shows index + 1 on the mark of a chosen one; with -1 the number stays as it is.
void numberMark(Object& mark, int index);
