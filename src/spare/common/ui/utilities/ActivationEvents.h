#pragma once
#include "core/Engine.h"

// Runs callbacks whenever its object is activated or deactivated.
class ActivationEvents : public Component {
protected:
    void OnEnable() override { m_onEnable(); }
    void OnDisable() override { m_onDisable(); }

private:
    CallbackList<> m_onEnable, m_onDisable;

    DESCRIBE(ActivationEvents, Component, m_onEnable, m_onDisable)
};
