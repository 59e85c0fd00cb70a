#pragma once

#include "core/Engine.h"
#include <string>
#include <string_view>

namespace engine {
class Sprite;
}

// Loads the portrait of a character. Loaders share portraits: a portrait is unloaded when the last loader releases it.
class CharacterFullImageLoader {
public:
    static constexpr std::string_view HighQualityTexturesPath = "Characters/Full Image/High Quality",
                                      LowQualityTexturesPath = "Characters/Full Image/Low Quality",
                                      FullImageSuffix = "_full";

    CharacterFullImageLoader() = default;
    CharacterFullImageLoader(const CharacterFullImageLoader&) = delete;
    ~CharacterFullImageLoader() { UnloadSprite(); }

    // Loads a portrait and unloads the previous one. Returns null for a character without a portrait.
    Ref<Sprite> LoadSprite(std::string_view characterID);
    void UnloadSprite();

    static std::string GetFullUIImageResourcePath(std::string_view characterID, std::string_view folder);

private:
    std::string m_loadedCharacter;
};
