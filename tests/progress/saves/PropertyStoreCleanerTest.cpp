#include "progress/saves/PropertyStoreCleaner.h"
#include "common/saves/PropertyStore.h"
#include "support/CoreTest.h"

namespace {

using OldProperties = CoreTest;

TEST_F(OldProperties, AreRemovedOnceABuild) {
    const std::pair<const char*, bool> staying[] = {{"RateMeVersion", false},
                                                    {"Magnet", false},
                                                    {"None", false},
                                                    {"shield", true},
                                                    {"Event_7_CollectibleID_2", false},
                                                    {"Event_7", true},
                                                    {"CurrencyData", false},
                                                    {"RandomMap-3", false},
                                                    {"MyRandomMap-3", true}};
    const PropertyStoreCleaner cleaner;
    PropertyStore::SetTuningInitialised();
    PropertyStore::Load();
    for (const auto& [name, stays] : staying) PropertyStore::Store(name, 1);
    PropertyStore::SaveImmediate();
    const ActiveProperties& save = PropertyStore::GetActiveProperties();
    for (const auto& [name, stays] : staying) EXPECT_EQ(save.DoesPropertyExist(name), stays) << name;

    PropertyStore::Store("Magnet", 1);
    PropertyStore::SaveImmediate();
    EXPECT_TRUE(save.DoesPropertyExist("Magnet"));
}

}
