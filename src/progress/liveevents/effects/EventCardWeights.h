#pragma once
#include "common/messages/schema/RunEffectMessages.h"
#include <map>

// How likely a card of each rarity is, and of the characters that an event puts in the spotlight.
struct EventCardWeights {
    // From the message of the track's cards or of the springs'. Of two weights for one thing the later counts.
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
