/*
 * Registers the window's component; its short overrides stand in the class itself.
 */
#include "settings/ZT_WinConfig.h"

REGISTER(ZT_WinConfig)
