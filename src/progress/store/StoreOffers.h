#pragma once
#include "progress/store/StoreEntry.h"

// What a section of the store lists for this player at present.
class StoreOffers {
public:
    static std::vector<StoreEntry*> GetStoreSubList(StoreGroup section);
};
