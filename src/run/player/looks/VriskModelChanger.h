#pragma once
#include "core/Engine.h"

namespace engine {
class Material;
}

// Swaps a character's model for another while he boosts. Both are authored active. It stands on the character, and
// leaves their renderers to his animation, which hides them while he is a ball.
class VriskModelChanger : public Component {
public:
    bool IsVisible() const { return m_isVisible; }
    void SetIsVisible(bool visible);
    void SetVisualState(bool isVrisking);
    void SetGolden(bool isGolden, Ref<Material> golden); // the boost model

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

private:
    void Event_OnVriskMeterTriggered(bool enabled);
    void Event_OnVriskFinished() { SetVisualState(false); }

    Ref<Object> m_standardModel, m_vriskModel; // authored

    Ref<Material> m_defaultMaterial;
    bool m_isVisible = true;

    DESCRIBE(VriskModelChanger, Component, m_standardModel, m_vriskModel)
};
