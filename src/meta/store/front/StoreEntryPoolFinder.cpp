#include "meta/store/front/StoreEntryPoolFinder.h"

REGISTER_TYPE(StoreEntryPoolFinder);
