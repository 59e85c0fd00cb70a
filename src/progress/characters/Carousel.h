#pragma once
#include "core/systems/MonoSingleton.h"

class ActiveProperties;
class GameData;
enum class GameDataTypes : int;

// Holds the character that the player has chosen for the next run, and decides which ones he is shown. A change raises
// "RefreshCarousel". Lives in the game scene.
class Carousel : public MonoSingleton<Carousel> {
public:
    static constexpr std::string_view DefaultCharacterID = "Zolt";
    static constexpr std::string_view PropertyCharacterSelection = "CharSelectID",
                                      PropertyCharacterSelectionLegacy = "CharacterSelection";

    static const std::string& FrontCharacterID();
    // One who is not unlocked, or has no scene, gives the default.
    static void SetFrontCharacterID(std::string_view characterID);

    // The next one who is shown, all the way round.
    static std::string CycleCharacter(bool reversed);
    void MoveLeft() { SetFrontCharacterID(CycleCharacter(/*reversed=*/true)); }
    void MoveRight() { SetFrontCharacterID(CycleCharacter(/*reversed=*/false)); }

    // All of those who can be played on this platform, in the order of the tuning.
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
    bool m_gameDataLoaded = false, m_gameDataUpdated = false; // the save; the tuning
    bool m_savedChoiceTaken = false;                          // since the last load

    DESCRIBE(Carousel, MonoSingleton<Carousel>, MoveLeft, MoveRight)
};
