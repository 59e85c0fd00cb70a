#pragma once
#include "core/Engine.h"

class BuilderPin;
namespace engine {
class Image;
}

// A button for one variant of the building that the player has selected. A tap previews the variant, and raises
// "BuilderVariantSelected" with this button.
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

    Ref<Image> m_image;
    Ref<Object> m_selectedRoot;

    Ref<BuilderPin> m_builderPin;
    int m_variantIndex = -1;

    DESCRIBE(BuilderVariantButton, Component, m_image, m_selectedRoot, Action_OnClicked)
};
