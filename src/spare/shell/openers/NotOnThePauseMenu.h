#pragma once
#include "core/Engine.h"

// When this component is enabled, hides the object m_Target if the pause menu is open, and shows m_Target if not.
class NotOnThePauseMenu : public Component {
protected:
    void OnEnable() override;

private:
    Ref<Object> m_Target;

    DESCRIBE(NotOnThePauseMenu, Component, m_Target)
};
