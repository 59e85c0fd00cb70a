/*
 * Registers the type that gives store sections their shared card pool.
 */
#include "menus/store/StoreEntryPoolFinder.h"

REGISTER_TYPE(StoreEntryPoolFinder);
