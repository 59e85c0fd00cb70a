/*
 * Loads a sprite by its path when enabled, and unloads it when the last active user of that path
 * is disabled.
 */
#include "common/bundles/LoadSpriteFromResources.h"
#include "engine/assets/Resources.h"

REGISTER_TYPE(LoadSpriteFromResources);

void LoadSpriteFromResources::OnEnable() { m_imageRoot->SetSprite(Resources::Load<Sprite>(m_spriteResourcesPath)); }

void LoadSpriteFromResources::OnDisable() {
    const auto showsItToo = [this](Ref<LoadSpriteFromResources> other) {
        // Compares paths, so components with different images still count as sharing a picture.
        return other.Get() != this && other->Active() && other->m_spriteResourcesPath == m_spriteResourcesPath;
    };
    if (m_imageRoot && std::ranges::none_of(Scene::FindAll<LoadSpriteFromResources>(), showsItToo))
        Resources::Unload(m_imageRoot->GetSprite());
}
