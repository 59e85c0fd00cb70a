#pragma once
#include "progress/store/StoreEntry.h"

// The promotion that doubles the star rings in the store's packs. Switched on and off by the StorePromoManager.
class DoubleStoreRings {
public:
    static bool DoubleRingsActive() { return Shared<DoubleStoreRings>().m_active; }
    static void SetDoubleRingsActive(bool active) { Shared<DoubleStoreRings>().m_active = active; }

    static bool IsToBeDoubled(const StoreEntry& entry) {
        return DoubleRingsActive() && entry.m_type == StoreEntryType::Currency && entry.m_group == StoreGroup::Korvex &&
               !entry.IsHidden() && !entry.IsOneShot();
    }
    // The factor for an entry's rings and star rings. Gems are never doubled.
    static int Factor(const StoreEntry& entry) { return IsToBeDoubled(entry) ? 2 : 1; }

private:
    bool m_active = false;
};
