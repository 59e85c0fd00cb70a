#include "progress/characters/Characters.h"
#include "services/server/VriskServer.h"

namespace {

constexpr std::string_view retired = Characters::TitleCharacterID;

// Characters by their position in old saves. The order must not change. Some are no longer in the game.
constexpr std::array<std::string_view, 83> legacyPositions{
    "Zolt",    "Ottel",  "Nubbs",  "Gekka",  "Scutt",   "Truffa",    "Brinza", "Lottle", "Cirro",  "Yurra",  retired,
    retired,   retired,  retired,  retired,  "Glimmet", retired,     retired,  retired,  retired,  retired,  retired,
    "Android", "Mekhar", "Bunnet", "Quibbo", "Mocchi",  "Purrlette", "Zippet", "Kaboo",  "Grombo", retired,  retired,
    "Nocten",  "Frell",  retired,  "Tallix", "Skivo",   "Pomell",    "Pyrra",  "Lumsy",  "Rusalt", "Grubb",  "Wennick",
    retired,   "Dabble", "Orlo",   "Fennet", "Mirrel",  "Tozzle",    "Quenby", retired,  retired,  "Harrow", "Sprill",
    retired,   retired,  "Umbo",   "Vellet", "Nimsy",   "Crandle",   retired,  retired,  "Jibbet", "Ozzel",  "Plumo",
    "Rindle",  retired,  "Sorrin", "Tumbo",  retired,   retired,     retired,  retired,  "Wisket", "Yarrel", "Ambry",
    "Bolo",    "Cressa", "Dunnet", "Eskel",  "Flurrin", "Gorsey"};

}

std::span<const std::string_view> Characters::LegacyCharacterValues() { return legacyPositions; }

std::string_view Characters::AtLegacyPosition(std::int64_t position) {
    if (position < 0 || position >= std::ssize(legacyPositions)) return {};
    return position > 0 && legacyPositions[position] == retired ? std::string_view() : legacyPositions[position];
}

const GameData_Characters& Characters::Tuning() {
    const Ref<VriskServer> server = ProcessManager::GetSystemSafe<VriskServer>();
    return server ? server->GetGameData().Characters() : Shared<GameData_Characters>();
}

const GameData_Character* Characters::Find(std::string_view characterID) {
    return Tuning().FindCharacterData(characterID);
}

CharacterCardRarity Characters::RarityOf(std::string_view characterID) {
    const GameData_Character* character = Find(characterID);
    return character ? character->cardRarity : CharacterCardRarity::Common;
}

int Characters::UnlockCostOf(std::string_view characterID) {
    const GameData_Character* character = Find(characterID);
    return character ? character->GetCharacterCardUnlockCost() : 0;
}

void LoadAuthored(SerialisedCharacter& character, const Authored& data, Loader& loader) {
    loader.Load(character.m_characterID, data);
}

const CharacterImageOffset* CharacterImageOffset::Find(std::span<const CharacterImageOffset> offsets,
                                                       std::string_view characterID) {
    for (const CharacterImageOffset& offset : offsets)
        if (offset.Character.ID() == characterID) return &offset;
    return nullptr;
}
