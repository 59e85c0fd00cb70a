#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Holds the character that the player has chosen for the next run, and decides which characters the menus show. Raises
// "RefreshCarousel" when the choice changes. Lives in the game scene.
class Carousel : public MonoSingleton<Carousel> {
public:
    static constexpr std::string_view DefaultCharacterID = "Zolt";
    static constexpr std::string_view PropertyCharacterSelection = "CharSelectID",
                                      PropertyCharacterSelectionLegacy = "CharacterSelection";

    static const std::string& FrontCharacterID();
    // Chooses the character for the next run. If this character is locked or unknown, chooses DefaultCharacterID.
    static void SetFrontCharacterID(std::string_view characterID);

    // Returns the character that follows the chosen one in the menus, or the one before it if `reversed` is true. After
    // the last character comes the first.
    static std::string CycleCharacter(bool reversed);
    void MoveLeft() { SetFrontCharacterID(CycleCharacter(/*reversed=*/true)); }
    void MoveRight() { SetFrontCharacterID(CycleCharacter(/*reversed=*/false)); }

    // Returns all characters that the menus show on this platform, in the order in which the tuning data lists them.
    static std::vector<std::string> CharactersToShow();

protected:
    void OnStart() override;

private:
    static bool ShouldCharacterShowOnCarousel(std::string_view characterID);

    void Initialise();
    static std::string TakeSavedChoice();

    void Event_OnGameDataSaveRequest();
    void Event_OnGameDataLoaded(const ActiveProperties&);
    void Event_GameDataUpdated(const GameData&, GameDataTypes typeUpdated);

    std::string m_frontCharacterID{DefaultCharacterID};
    // m_gameDataLoaded: the save has been loaded. m_gameDataUpdated: the tuning data has been loaded.
    bool m_gameDataLoaded = false, m_gameDataUpdated = false;
    bool m_savedChoiceTaken = false; // true once the player's chosen character has been read from the save

    DESCRIBE(Carousel, MonoSingleton<Carousel>, MoveLeft, MoveRight)
};
