#pragma once
#include "progress/store/StoreEntry.h"

// Lists the entries that a section of the store shows to this player now.
class StoreOffers {
public:
    static std::vector<StoreEntry*> GetStoreSubList(StoreGroup section);
};
