#include "common/bundles/LoadSpriteFromResources.h"
#include "engine/assets/Resources.h"

REGISTER_TYPE(LoadSpriteFromResources);

void LoadSpriteFromResources::OnEnable() { m_imageRoot->SetSprite(Resources::Load<Sprite>(m_spriteResourcesPath)); }

void LoadSpriteFromResources::OnDisable() {
    if (m_imageRoot) Resources::Unload(m_imageRoot->GetSprite());
}
