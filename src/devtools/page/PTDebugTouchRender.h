#pragma once
#include "core/Engine.h"
#include "engine/graphics/Material.h"

// The debug page's switch for drawing touches, and the material for them. The game has nothing that draws them.
class PTDebugTouchRender : public Component {
public:
    static bool IsActive() { return Shared<Switch>().isOn; }
    static void SetActive(bool active) { Shared<Switch>().isOn = active; }

private:
    struct Switch {
        bool isOn = false;
    };

    Ref<Material> m_material;

    DESCRIBE(PTDebugTouchRender, Component, m_material)
};
