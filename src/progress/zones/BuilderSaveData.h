#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

// What the save keeps of one zone's site, as JSON: the fields' names are its keys. A pin is its place in the order of
// building.

// A pin on offer, with what it asks for: so a zone can be judged whose scene is not loaded.
struct ActivePinData {
    int MissingAnimals() const; // below 0 once there are more than enough
    bool IsUnlocked() const { return MissingAnimals() <= 0; }
    bool IsAffordable() const; // with gems, or by watching a video

    int m_pinIndex = 0;
    int AnimalCount = 0;
    AnimalFriendType AnimalType{};
    int GemCost = 0;            // of its first variant
    bool VideoPurchase = false; // of any

    DESCRIBE(ActivePinData, void, m_pinIndex, AnimalCount, AnimalType, GemCost, VideoPurchase)
};

// What stands at one of the site's locations. -1 while it has its first look.
struct LocationBuilderStageSaveData {
    int m_pinIndex = -1, m_chosenVariantIndex = -1;
    std::vector<int> m_purchasedVariants;

    DESCRIBE(LocationBuilderStageSaveData, void, m_pinIndex, m_chosenVariantIndex, m_purchasedVariants)
};

struct BuilderSaveData {
    std::vector<ActivePinData> m_activePinData;
    std::vector<int> m_completePinIndices;
    std::vector<LocationBuilderStageSaveData> m_builderLocations;

    DESCRIBE(BuilderSaveData, void, m_activePinData, m_completePinIndices, m_builderLocations)
};
