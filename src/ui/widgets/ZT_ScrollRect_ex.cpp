/*
 * Registers the nested scroll view, which adds nothing to its base class.
 */
#include "ui/widgets/ZT_ScrollRect_ex.h"

REGISTER(ZT_ScrollRect_ex)
