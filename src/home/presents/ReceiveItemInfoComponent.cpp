/*
 * Registers the component in which PresentBox leaves a row's present ID.
 */
#include "home/presents/ReceiveItemInfoComponent.h"

REGISTER(ReceiveItemInfoComponent)
