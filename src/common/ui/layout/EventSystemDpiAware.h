#pragma once
#include "core/Engine.h"

// Makes a drag begin after the same stretch of glass on every screen. It stands beside the pointer system.
class EventSystemDpiAware : public Component {
protected:
    void OnCreate() override;

private:
    float m_baseDPI = 160;

    DESCRIBE(EventSystemDpiAware, Component, m_baseDPI)
};
