#include "progress/characters/Carousel.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "progress/characters/Characters.h"
#include "progress/characters/cards/CardSources.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "services/tuning/GameData.h"

REGISTER_TYPE(Carousel);

void Carousel::OnStart() {
    LoadEvent::RegisterInterest(this, &Carousel::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &Carousel::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("GameDataUpdated", this, &Carousel::Event_GameDataUpdated,
                                    EventDispatch::Priority::Low);
}

const std::string& Carousel::FrontCharacterID() {
    static const std::string byDefault(DefaultCharacterID);
    return NotNull() ? Instance()->m_frontCharacterID : byDefault;
}

void Carousel::SetFrontCharacterID(std::string_view characterID) {
    // Check that the character is unlocked and still exists. An old save may name a character that was removed from the
    // game.
    if (!CharacterState::CharacterUnlocked(characterID) || !CharacterContentManager::GetCharacterItemById(characterID))
        characterID = DefaultCharacterID;
    if (characterID == FrontCharacterID()) return;
    Instance()->m_frontCharacterID = characterID;
    EventDispatch::GenerateEvent("RefreshCarousel");
}

std::string Carousel::CycleCharacter(bool reversed) {
    const std::vector<std::string>& ids = Characters::Tuning().CharacterIDs();
    if (ids.empty()) return FrontCharacterID();
    std::size_t place = std::ranges::find(ids, FrontCharacterID()) - ids.begin();
    if (place == ids.size()) return std::string(DefaultCharacterID);

    for (std::size_t steps = 0; steps < ids.size(); ++steps) {
        place = (place + (reversed ? ids.size() - 1 : 1)) % ids.size();
        if (ShouldCharacterShowOnCarousel(ids[place])) break;
    }
    return ids[place];
}

// Selects the character that the save names, once the save and the tuning data are loaded.
void Carousel::Initialise() {
    if (!m_gameDataLoaded || !m_gameDataUpdated) return;
    // Read the save only once: the player may have selected another character since the last save.
    SetFrontCharacterID(m_savedChoiceTaken ? m_frontCharacterID : TakeSavedChoice());
    m_savedChoiceTaken = true;
}

std::string Carousel::TakeSavedChoice() {
    const ActiveProperties& saved = PropertyStore::GetActiveProperties();
    if (saved.DoesPropertyExist(PropertyCharacterSelection)) return saved.GetString(PropertyCharacterSelection);
    const int position = saved.GetIntWithDefault(PropertyCharacterSelectionLegacy, -1);
    PropertyStore::Remove(PropertyCharacterSelectionLegacy);
    return std::string(Characters::AtLegacyPosition(position));
}

void Carousel::Event_OnGameDataLoaded(const ActiveProperties&) {
    m_gameDataLoaded = true;
    m_savedChoiceTaken = false;
    Initialise();
}

void Carousel::Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated) {
    if (typeUpdated != GameDataTypes::Server) return;
    m_gameDataUpdated = true;
    Initialise();
}

void Carousel::Event_OnGameDataSaveRequest() {
    if (m_savedChoiceTaken) PropertyStore::Store(PropertyCharacterSelection, m_frontCharacterID);
}

std::vector<std::string> Carousel::CharactersToShow() {
    std::vector<std::string> shown;
    for (const std::string& id : Characters::Tuning().CharacterIDs())
        if (CharacterState::IsCharacterAvailableOnPlatform(id) && ShouldCharacterShowOnCarousel(id))
            shown.push_back(id);
    return shown;
}

bool Carousel::ShouldCharacterShowOnCarousel(std::string_view characterID) {
    const GameData_Character* character = Characters::Find(characterID);
    if (!character) return false;
    const CharacterCardSystem& cards = CharacterCardSystem::Instance();
    if (character->forceShow || CharacterState::CharacterUnlocked(characterID)) return true;
    if (cards.EnoughInventoryCardsToUnlockCharacter(characterID) || CardSources::CharacterObtainable(characterID))
        return true;
    return !character->limitedEdition && cards.GetNumberOfCardsInPlayerInventory(characterID) > 0;
}
