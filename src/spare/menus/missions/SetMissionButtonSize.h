#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class Rectangle;
}

// Holds a mission's button at its height for the menus, or at that for the pages of a run.
class SetMissionButtonSize : public UiComponent {
public:
    void SetToMenuFlowHeight() { SetFlow(false); }
    void SetToGameFlowHeight() { SetFlow(true); }
    void SetTransform(float height); // until its next step

protected:
    void OnUpdate() override { SetFlow(m_setToGameFlow); }

private:
    void SetFlow(bool gameFlow);

    Ref<Rectangle> m_target; // else its own
    float m_menuFlowHeight = 200, m_gameFlowHeight = 240;
    bool m_setToGameFlow = false;

    DESCRIBE(SetMissionButtonSize, UiComponent, m_target, m_menuFlowHeight, m_gameFlowHeight, m_setToGameFlow,
             SetToMenuFlowHeight, SetToGameFlowHeight, SetTransform)
};
