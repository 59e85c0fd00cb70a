/*
 * Chooses the source of a picture by the entry's type: characters and character cards use the full
 * character image, and other entries look up m_image in the store's atlas. Callers must accept
 * null, which is returned when there is no image name or when the bundle or atlas isn't there.
 */
#include "progress/store/pictures/StoreContentImageLoader.h"
#include "common/bundles/AssetManager.h"
#include "core/logging/QVOutput.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include "shell/device/SpriteAtlasLateBinding.h"

namespace {

Ref<Sprite> Missing(std::string_view what, std::string_view name, std::string_view imageName) {
    QVOutput::LogError("{}: '{}' has Failed to load. The sprite '{}' cannot be displayed.", what, name, imageName);
    return {};
}

}

Ref<Sprite> StoreContentImageLoader::LoadSprite(const StoreContent::StoreEntry& entry) {
    using enum StoreContent::EntryType;
    if (entry.m_type == Character || entry.m_type == CharacterCards)
        return m_characterFullImageLoader.LoadSprite(entry.m_character);
    // Having no image name isn't treated as an error, so nothing is logged.
    if (entry.m_image.empty()) return {};

    const std::string_view bundle = SpriteAtlasLateBinding::GetSpriteAtlasBundleName();
    // The atlas is requested only when its bundle is loaded; otherwise the log names the bundle as
    // the cause.
    if (!AssetManager::Instance()->IsBundleLoaded(bundle)) return Missing("Asset bundle", bundle, entry.m_image);
    const std::string atlasName = SpriteAtlasLateBinding::GetAtlasName("store");
    const Ref<SpriteAtlas> atlas = AssetManager::Instance()->LoadAsset<SpriteAtlas>(atlasName);
    return atlas ? atlas->Find(entry.m_image) : Missing("The Sprite Atlas", atlasName, entry.m_image);
}
