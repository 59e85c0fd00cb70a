#pragma once
#include "common/messages/AnimalFriendType.h"
#include "core/Engine.h"

// A place in a zone where the player can build now. Saved with its price, which the menus need before the zone is
// loaded.
struct ActivePinData {
    int MissingAnimals() const; // below 0 if the player has more than enough
    bool IsUnlocked() const { return MissingAnimals() <= 0; }
    bool IsAffordable() const; // true if the player has enough gems, or can pay with a video

    int m_pinIndex = 0;
    int AnimalCount = 0;
    AnimalFriendType AnimalType{};
    int GemCost = 0;            // cost of the building's first variant
    bool VideoPurchase = false; // true if any variant of the building can be bought by watching a video

    DESCRIBE(ActivePinData, void, m_pinIndex, AnimalCount, AnimalType, GemCost, VideoPurchase)
};

// What the player has built at one location of a zone's site. The indices are -1 until something is built there.
struct LocationBuilderStageSaveData {
    int m_pinIndex = -1, m_chosenVariantIndex = -1;
    std::vector<int> m_purchasedVariants;

    DESCRIBE(LocationBuilderStageSaveData, void, m_pinIndex, m_chosenVariantIndex, m_purchasedVariants)
};

// The saved state of one zone's building site. The names of the fields are JSON keys. A pin is saved as its index in
// the building order.
struct BuilderSaveData {
    std::vector<ActivePinData> m_activePinData;
    std::vector<int> m_completePinIndices;
    std::vector<LocationBuilderStageSaveData> m_builderLocations;

    DESCRIBE(BuilderSaveData, void, m_activePinData, m_completePinIndices, m_builderLocations)
};
