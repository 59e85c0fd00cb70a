#pragma once
#include "core/Engine.h"

namespace engine {
class Material;
}

// Shows a different model of the character during a boost. Both models must be active in the content files, so that
// ZoltAnimationControl finds their renderers.
class VriskModelChanger : public Component {
public:
    bool IsVisible() const { return m_isVisible; }
    void SetIsVisible(bool visible);
    void SetVisualState(bool isVrisking);
    void SetGolden(bool isGolden, Ref<Material> golden); // turns the boost model golden, or back to normal

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

private:
    void Event_OnVriskMeterTriggered(bool enabled);
    void Event_OnVriskFinished() { SetVisualState(false); }

    Ref<Object> m_standardModel, m_vriskModel;

    Ref<Material> m_defaultMaterial;
    bool m_isVisible = true;

    DESCRIBE(VriskModelChanger, Component, m_standardModel, m_vriskModel)
};
