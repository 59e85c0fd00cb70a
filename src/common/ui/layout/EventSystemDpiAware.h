#pragma once
#include "core/Engine.h"

// Makes a drag begin after the same physical distance on every screen. Must be on the object of the PointerSystem.
class EventSystemDpiAware : public Component {
protected:
    void OnCreate() override;

private:
    float m_baseDPI = 160;

    DESCRIBE(EventSystemDpiAware, Component, m_baseDPI)
};
