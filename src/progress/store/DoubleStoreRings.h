#pragma once
#include "progress/store/StoreEntry.h"

// The promotion under which packs of star rings give twice as much. The StorePromoManager switches it.
class DoubleStoreRings {
public:
    static bool DoubleRingsActive() { return Shared<DoubleStoreRings>().m_active; }
    static void SetDoubleRingsActive(bool active) { Shared<DoubleStoreRings>().m_active = active; }

    static bool IsToBeDoubled(const StoreEntry& entry) {
        return DoubleRingsActive() && entry.m_type == StoreEntryType::Currency && entry.m_group == StoreGroup::Korvex &&
               !entry.IsHidden() && !entry.IsOneShot();
    }
    // Of its rings and star rings; never of its gems.
    static int Factor(const StoreEntry& entry) { return IsToBeDoubled(entry) ? 2 : 1; }

private:
    bool m_active = false;
};
