#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

struct EventCardWeights;

// Decides whose card comes next, by the weights of a live event: each rarity's is shared among its characters, and a
// character may have one of his own. The next card is always drawn in advance. The CharacterCardSystem owns it.
class CharacterCardWeighting {
public:
    struct CharacterWeighting {
        std::string m_characterID;
        float m_weight = 0;
    };

    void InitialiseWeightings(const EventCardWeights& weights);
    void ResetWeightings() { *this = {}; }

    // Empty if nobody has a chance.
    std::string SelectRandomCharacterType() const;
    void SelectNextCardToDrop() { m_nextCharacterIDCached = SelectRandomCharacterType(); }
    const std::string& GetNextCardToDrop() const { return m_nextCharacterIDCached; }
    bool HasChanceOfDropping(std::string_view characterID) const {
        return m_characterIDsWeighted.contains(characterID);
    }

    // Those whose own weight is above that of the others of their rarity.
    bool IsSpotlitCharacter(std::string_view characterID) const;
    int GetSpotlitCharacterCount() const { return int(m_spotlightedCharacterIDs.size()); }
    std::string_view GetFirstSpotlitCharacterID() const; // empty if there is none

private:
    void AddCharacterWeighting(const std::string& characterID, float weight);

    std::vector<CharacterWeighting> m_characterWeightings;
    std::set<std::string, std::less<>> m_characterIDsWeighted;
    std::map<CharacterCardRarity, float> m_defaultRarityWeightings; // for one character
    std::int64_t m_totalWeight = 0;
    std::string m_nextCharacterIDCached;
    std::vector<std::string> m_spotlightedCharacterIDs;
};
