#pragma once
#include "core/Engine.h"

class BuilderPin;
namespace engine {
class Image;
}

// One of the looks in the row of an expanded pin. A tap previews it and raises "BuilderVariantSelected" with the
// button.
class BuilderVariantButton : public Component {
public:
    void Init(Ref<BuilderPin> pin, int variantIndex);
    void SetSelected(bool selected);
    void Action_OnClicked();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Event_BuilderVariantSelected(Ref<BuilderVariantButton> button) { SetSelected(button == this); }

    // Authored
    Ref<Image> m_image;
    Ref<Object> m_selectedRoot;

    Ref<BuilderPin> m_builderPin;
    int m_variantIndex = -1;

    DESCRIBE(BuilderVariantButton, Component, m_image, m_selectedRoot, Action_OnClicked)
};
