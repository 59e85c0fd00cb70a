#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"

struct EventCardWeights;

// Chooses at random which character's card the player can find next, by weights that a live event sets. Owned by the
// CharacterCardSystem.
class CharacterCardWeighting {
public:
    struct CharacterWeighting {
        std::string m_characterID;
        float m_weight = 0;
        float Percentage = 0; // share of the total weight, from 0 to 1; 0 until SetTotalWeighting is called

        void SetTotalWeighting(float totalWeighting) { Percentage = m_weight / totalWeighting; }
    };

    void InitialiseWeightings(const EventCardWeights& weights);
    void ResetWeightings() { *this = {}; }

    // Returns an empty id if no character has a weight.
    std::string SelectRandomCharacterType() const;
    void SelectNextCardToDrop() { m_nextCharacterIDCached = SelectRandomCharacterType(); }
    const std::string& GetNextCardToDrop() const { return m_nextCharacterIDCached; }
    bool HasChanceOfDropping(std::string_view characterID) const {
        return m_characterIDsWeighted.contains(characterID);
    }

    // True if the event makes this character's cards more likely than those of other characters with the same rarity.
    bool IsSpotlitCharacter(std::string_view characterID) const;
    int GetSpotlitCharacterCount() const { return int(m_spotlightedCharacterIDs.size()); }
    std::string_view GetFirstSpotlitCharacterID() const; // empty if there is none

private:
    void AddCharacterWeighting(const std::string& characterID, float weight);

    std::vector<CharacterWeighting> m_characterWeightings;
    std::set<std::string, std::less<>> m_characterIDsWeighted;
    std::map<CharacterCardRarity, float> m_defaultRarityWeightings;
    std::int64_t m_totalWeight = 0;
    std::string m_nextCharacterIDCached;
    std::vector<std::string> m_spotlightedCharacterIDs;
};
