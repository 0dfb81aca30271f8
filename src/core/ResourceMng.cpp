/*
 * Registers the manager as a component; its methods stand in the header.
 */
#include "core/ResourceMng.h"

REGISTER(ResourceMng)
