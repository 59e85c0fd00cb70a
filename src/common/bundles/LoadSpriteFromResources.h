#pragma once
#include "core/Engine.h"
#include "engine/ui/Image.h"

// Shows a large picture. Unloads the picture from memory as soon as no component of this class shows it.
class LoadSpriteFromResources : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string m_spriteResourcesPath;
    Ref<Image> m_imageRoot;

    DESCRIBE(LoadSpriteFromResources, Component, m_spriteResourcesPath, m_imageRoot)
};
