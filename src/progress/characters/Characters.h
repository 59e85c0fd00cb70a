#pragma once
#include "common/messages/Enumerations.h"
#include "core/Engine.h"

class GameData_Characters;
struct GameData_Character;

// What is known of the roster, whoever plays.
namespace Characters {

inline constexpr std::string_view TitleCharacterID = "Zolt";

// Older saves kept lists by these positions. The first and all retired ones name the title character.
std::span<const std::string_view> LegacyCharacterValues();
// Empty for a position that is retired or outside the table.
std::string_view AtLegacyPosition(std::int64_t position);

// Without characters until the game's tuning has come.
const GameData_Characters& Tuning();
// None for a character that the tuning does not know. A record lasts until the next update.
const GameData_Character* Find(std::string_view characterID);
CharacterCardRarity RarityOf(std::string_view characterID); // an unknown one is common
int UnlockCostOf(std::string_view characterID);             // in cards; 0 for an unknown one

}

// Names a character in authored data, where it is written as the id alone.
class SerialisedCharacter {
public:
    SerialisedCharacter() = default;
    explicit SerialisedCharacter(std::string characterID) : m_characterID(std::move(characterID)) {}

    const std::string& ID() const { return m_characterID; }
    const GameData_Character* GetGameData() const { return Characters::Find(m_characterID); }

private:
    friend void LoadAuthored(SerialisedCharacter& character, const Authored& data, Loader& loader);

    std::string m_characterID;

    DESCRIBE(SerialisedCharacter, void, m_characterID)
};

// Where one character's portrait stands on a card or in a menu.
struct CharacterImageOffset {
    // The first of that character, or none.
    static const CharacterImageOffset* Find(std::span<const CharacterImageOffset> offsets,
                                            std::string_view characterID);

    SerialisedCharacter Character;
    Vector2 UnlockedPositionOffset, LockedPositionOffset;
    Vector2 ScaleOverride{1};

    DESCRIBE(CharacterImageOffset, void, Character, UnlockedPositionOffset, LockedPositionOffset, ScaleOverride)
};
