#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class Rectangle;
}

// Sets the height of a mission button. The button has one height in the menus and another during a run.
class SetMissionButtonSize : public UiComponent {
public:
    void SetToMenuFlowHeight() { SetFlow(false); }
    void SetToGameFlowHeight() { SetFlow(true); }
    // Makes the button `height` units high until the next OnUpdate, which restores the normal height.
    void SetTransform(float height);

protected:
    void OnUpdate() override { SetFlow(m_setToGameFlow); }

private:
    void SetFlow(bool gameFlow);

    Ref<Rectangle> m_target; // if empty, this component's own rectangle
    float m_menuFlowHeight = 200, m_gameFlowHeight = 240;
    bool m_setToGameFlow = false;

    DESCRIBE(SetMissionButtonSize, UiComponent, m_target, m_menuFlowHeight, m_gameFlowHeight, m_setToGameFlow,
             SetToMenuFlowHeight, SetToGameFlowHeight, SetTransform)
};
