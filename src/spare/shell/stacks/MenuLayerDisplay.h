#pragma once
#include "core/Engine.h"

namespace engine {
class Canvas;
}

// Lets buttons and animation clips move a canvas above others for a while.
class MenuLayerDisplay : public Component {
public:
    void SetLayerOffset(int offset);
    void ResetLayerOffset();
    int Action_GetInitialLayer() const { return m_initialLayer; }

protected:
    void OnCreate() override;

private:
    Ref<Canvas> m_canvas;
    int m_initialLayer = 0;

    DESCRIBE(MenuLayerDisplay, Component, m_canvas, SetLayerOffset, ResetLayerOffset, Action_GetInitialLayer)
};
