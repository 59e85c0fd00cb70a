#pragma once
#include "common/localisation/StringTable.h"
#include "engine/io/Files.h"

// For tests without a boot: makes the game's own texts of a language the current ones, inside the call.
inline void LoadPackagedTexts(Languages language = Languages::EnglishUS) {
    if (StringTable::IsNull()) Object::Make("StringTable").Add<StringTable>();
    const std::string bytes = Files::Read(StringTable::GetStreamingAssetsLanguagePath(language)).value();
    StringTable::Instance()->UpdateLocalisationDefinition(bytes);
}
