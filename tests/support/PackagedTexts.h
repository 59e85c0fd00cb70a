#pragma once
#include "common/localisation/StringTable.h"
#include "engine/io/Files.h"

// Loads the game's texts of a language, for tests that don't boot the game. They can be used as soon as the call
// returns.
inline void LoadPackagedTexts(Languages language = Languages::EnglishUS) {
    if (StringTable::IsNull()) Object::Make("StringTable").Add<StringTable>();
    const std::string bytes = Files::Read(StringTable::GetStreamingAssetsLanguagePath(language)).value();
    StringTable::Instance()->UpdateLocalisationDefinition(bytes);
}
