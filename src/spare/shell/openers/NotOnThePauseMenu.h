#pragma once
#include "core/Engine.h"

// Keeps an object away while the game is paused; it decides whenever its own object becomes active.
class NotOnThePauseMenu : public Component {
protected:
    void OnEnable() override;

private:
    Ref<Object> m_Target; // authored

    DESCRIBE(NotOnThePauseMenu, Component, m_Target)
};
