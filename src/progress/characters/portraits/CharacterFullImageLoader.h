#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"

namespace engine {
class Sprite;
}

// Holds one character's portrait for the screen that owns it. A portrait stays loaded while any loader holds it.
class CharacterFullImageLoader {
public:
    static constexpr std::string_view HighQualityTexturesPath = "Characters/Full Image/High Quality",
                                      LowQualityTexturesPath = "Characters/Full Image/Low Quality",
                                      FullImageSuffix = "_full";

    CharacterFullImageLoader() = default;
    CharacterFullImageLoader(const CharacterFullImageLoader&) = delete;
    ~CharacterFullImageLoader() { UnloadSprite(); }

    // In place of the one before. None for a character without a portrait.
    Ref<Sprite> LoadSprite(std::string_view characterID);
    void UnloadSprite();

    static std::string GetFullUIImageResourcePath(std::string_view characterID, std::string_view folder);

private:
    std::string m_loadedCharacter;
};
