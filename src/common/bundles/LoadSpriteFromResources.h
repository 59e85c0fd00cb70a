#pragma once
#include "core/Engine.h"
#include "engine/ui/Image.h"

// Shows a large packaged picture, and keeps it in memory only for as long as it is enabled.
class LoadSpriteFromResources : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string m_spriteResourcesPath;
    Ref<Image> m_imageRoot;

    DESCRIBE(LoadSpriteFromResources, Component, m_spriteResourcesPath, m_imageRoot)
};
