/*
 * Applies one of two heights to the button and remembers which.
 */
#include "spare/menus/missions/SetMissionButtonSize.h"
#include "engine/ui/Rectangle.h"

REGISTER_TYPE(SetMissionButtonSize);

void SetMissionButtonSize::SetFlow(bool gameFlow) {
    // Stored because OnUpdate passes it back in.
    m_setToGameFlow = gameFlow;
    SetTransform(gameFlow ? m_gameFlowHeight : m_menuFlowHeight);
}

void SetMissionButtonSize::SetTransform(float height) {
    (m_target ? *m_target : GetRectangle()).SetSizeDelta({0, height});
}
