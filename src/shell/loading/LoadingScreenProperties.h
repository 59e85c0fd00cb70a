#pragma once
#include "core/Engine.h"

// Settings of one picture of a loading screen, such as how long it is shown. Sits on the same object as the picture's
// LoadingScreenType.
class LoadingScreenProperties : public Component {
public:
    ENUMERATION(ScreenType, NuvaroLogo, QVLogo, ZoltLoading)

    int ScreenOrder() const { return m_screenOrder; }
    float DisplayTime() const { return m_displayTime; }       // the picture is shown for at least this many seconds
    float TransitionTime() const { return m_transitionTime; } // duration of each fade in seconds; never 0

private:
    int m_screenOrder = 0;
    float m_displayTime = 1, m_transitionTime = 0.5f;
    ScreenType m_screenType = ScreenType::NuvaroLogo;

    DESCRIBE(LoadingScreenProperties, Component, m_screenOrder, m_displayTime, m_transitionTime, m_screenType)
};
