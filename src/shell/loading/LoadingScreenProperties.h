#pragma once
#include "core/Engine.h"

// The place and the times of one card of a loading screen. It sits beside the card's LoadingScreenType.
class LoadingScreenProperties : public Component {
public:
    ENUMERATION(ScreenType, NuvaroLogo, QVLogo, ZoltLoading)

    int ScreenOrder() const { return m_screenOrder; }
    float DisplayTime() const { return m_displayTime; }       // at least
    float TransitionTime() const { return m_transitionTime; } // of each fade; never 0

private:
    // Authored
    int m_screenOrder = 0;
    float m_displayTime = 1, m_transitionTime = 0.5f;
    ScreenType m_screenType = ScreenType::NuvaroLogo;

    DESCRIBE(LoadingScreenProperties, Component, m_screenOrder, m_displayTime, m_transitionTime, m_screenType)
};
