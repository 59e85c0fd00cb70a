#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include <map>

// Weights with which an event chooses a random character card. The characters of one rarity share one weight, but some
// characters have a weight of their own.
struct EventCardWeights {
    // Reads the weights from the server's message about track cards or spring rewards. If a rarity or a character is
    // listed twice, the last weight is used.
    template <class Message> static EventCardWeights From(const Message& message) {
        EventCardWeights weights;
        for (const auto* entry : PresentIn(message.defaultRaritySettings))
            weights.defaultRaritySettings[entry->rarity] = entry->trackDropWeighting;
        for (const auto* entry : PresentIn(message.characterDropWeightOverride))
            weights.characterWeightOverrides[entry->character.value_or("")] = entry->trackDropWeighting;
        return weights;
    }

    std::map<CharacterCardRarity, int> defaultRaritySettings;
    std::map<std::string, int, std::less<>> characterWeightOverrides;
};
