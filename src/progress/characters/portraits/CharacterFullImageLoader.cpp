#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "core/text/StringExtensions.h"
#include "engine/assets/Resources.h"
#include "engine/graphics/assets/Sprite.h"
#include <map>
#include <utility>

namespace {

struct LoadedSpriteData {
    Ref<Sprite> sprite;
    int refCount = 0;
};
struct Portraits {
    std::map<std::string, LoadedSpriteData, std::less<>> byCharacter;
};

}

std::string CharacterFullImageLoader::GetFullUIImageResourcePath(std::string_view characterID,
                                                                 std::string_view folder) {
    return fmt::format("{}/{}{}", folder, Quovell::StringExtensions::ToSnake(characterID), FullImageSuffix);
}

Ref<Sprite> CharacterFullImageLoader::LoadSprite(std::string_view characterID) {
    LoadedSpriteData& portrait = Shared<Portraits>().byCharacter[std::string(characterID)];
    if (characterID == m_loadedCharacter) return portrait.sprite;

    UnloadSprite();
    for (const std::string_view folder : {HighQualityTexturesPath, LowQualityTexturesPath})
        if (!portrait.sprite)
            portrait.sprite = Resources::Load<Sprite>(GetFullUIImageResourcePath(characterID, folder));
    if (!portrait.sprite) return {};

    ++portrait.refCount;
    m_loadedCharacter = characterID;
    return portrait.sprite;
}

void CharacterFullImageLoader::UnloadSprite() {
    Portraits* portraits = SharedIfMade<Portraits>();
    if (!portraits || m_loadedCharacter.empty()) return;
    LoadedSpriteData& portrait = portraits->byCharacter[std::exchange(m_loadedCharacter, {})];
    if (--portrait.refCount == 0) Resources::Unload(std::exchange(portrait.sprite, {}));
}
