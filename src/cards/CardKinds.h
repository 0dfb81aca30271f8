/*
 * Sorts cards by whom they show and by colour, and lifts three card enums out of ZT_Def.
 */
#pragma once
#include "core/ZT_Def.h"

/// Whom a card shows.
enum class CharacterType {
    Enemy, Noza, Juv, Vyx, Nirel, Borun, Sadia, Other, Unit = 20, None = 100, JuvVyx = 1001, All = 20000,
};
enum class CardAttribute { None, Red, Blue, Green, Yellow, Black };

using ZT_Def::CardCategory;
using ZT_Def::CardOwnType;
using ZT_Def::CardRarity;
