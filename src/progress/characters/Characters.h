#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "core/Engine.h"

class GameData_Characters;
struct GameData_Character;

// Facts about the characters that are the same for all players.
namespace Characters {

inline constexpr std::string_view TitleCharacterID = "Zolt";

// Returns the ids of all characters, in the order in which old saves list them. Characters that are no longer in the
// game are replaced by the title character.
std::span<const std::string_view> LegacyCharacterValues();
// Returns the id of the character that has this number in old saves. Empty if the character is no longer in the game,
// or if the number is out of range.
std::string_view AtLegacyPosition(std::int64_t position);

// Returns the tuning data of all characters. Empty until this data has loaded.
const GameData_Characters& Tuning();
// Returns null for an unknown character. The pointer is valid until the next update of the tuning data.
const GameData_Character* Find(std::string_view characterID);
CharacterCardRarity RarityOf(std::string_view characterID); // Common for an unknown character
int UnlockCostOf(std::string_view characterID);             // number of cards; 0 for an unknown character

}

// A character's id, as a field in the content files.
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

// Position and scale of one character's portrait on a card or in a menu.
struct CharacterImageOffset {
    // Returns the first entry for the character, or null.
    static const CharacterImageOffset* Find(std::span<const CharacterImageOffset> offsets,
                                            std::string_view characterID);

    SerialisedCharacter Character;
    Vector2 UnlockedPositionOffset, LockedPositionOffset;
    Vector2 ScaleOverride{1};

    DESCRIBE(CharacterImageOffset, void, Character, UnlockedPositionOffset, LockedPositionOffset, ScaleOverride)
};
