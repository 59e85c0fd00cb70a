#include "progress/characters/cards/CharacterCardWeighting.h"
#include "core/collections/OrderedMap.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/Characters.h"
#include "progress/liveevents/effects/EventCardWeights.h"
#include "services/tuning/CharacterSections.h"

void CharacterCardWeighting::InitialiseWeightings(const EventCardWeights& weights) {
    ResetWeightings();
    const auto& overrides = weights.characterWeightOverrides;

    OrderedMap<CharacterCardRarity, std::vector<std::string>> groups;
    for (const std::string& id : Characters::Tuning().CharacterIDs()) {
        if (!CharacterState::IsCharacterAvailableOnPlatform(id)) continue;
        const GameData_Character& character = *Characters::Find(id);
        if (const auto own = overrides.find(id); own != overrides.end()) {
            if (own->second < 1) continue;
            AddCharacterWeighting(id, float(own->second));
            m_totalWeight += own->second;
        } else if (!character.disableCardDrops && weights.defaultRaritySettings.contains(character.cardRarity)) {
            groups[character.cardRarity].push_back(id);
        }
    }

    for (const auto& [rarity, members] : groups) {
        const int weight = weights.defaultRaritySettings.at(rarity);
        if (weight < 1) continue;
        const float share = m_defaultRarityWeightings[rarity] = float(weight) / float(members.size());
        for (const std::string& id : members) AddCharacterWeighting(id, share);
        m_totalWeight += weight;
    }

    for (const auto& [id, weight] : overrides)
        if (Characters::Find(id) && m_defaultRarityWeightings[Characters::RarityOf(id)] < float(weight))
            m_spotlightedCharacterIDs.push_back(id);
    SelectNextCardToDrop();
}

void CharacterCardWeighting::AddCharacterWeighting(const std::string& characterID, float weight) {
    m_characterWeightings.push_back({characterID, weight});
    m_characterIDsWeighted.insert(characterID);
}

// Because of rounding, the loop may end without a result. Then returns the first character.
std::string CharacterCardWeighting::SelectRandomCharacterType() const {
    if (m_characterWeightings.empty()) return {};
    float drawn = Random::Range(0.0f, float(m_totalWeight));
    for (const CharacterWeighting& character : std::views::reverse(m_characterWeightings)) {
        drawn -= character.m_weight;
        if (drawn <= 0) return character.m_characterID;
    }
    return m_characterWeightings.front().m_characterID;
}

bool CharacterCardWeighting::IsSpotlitCharacter(std::string_view characterID) const {
    return std::ranges::count(m_spotlightedCharacterIDs, characterID) > 0;
}

std::string_view CharacterCardWeighting::GetFirstSpotlitCharacterID() const {
    return m_spotlightedCharacterIDs.empty() ? std::string_view() : m_spotlightedCharacterIDs.front();
}
