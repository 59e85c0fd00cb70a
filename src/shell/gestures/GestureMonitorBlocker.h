#pragma once
#include "core/Engine.h"

// Keeps all gesture monitors from seeing swipes, while a view from outside covers the game. Taps still count.
class GestureMonitorBlocker {
public:
    static bool GesturesAllowed() { return Shared<GestureMonitorBlocker>().m_gesturesAllowed; }
    static void AllowGestures() { Shared<GestureMonitorBlocker>().m_gesturesAllowed = true; }
    static void BlockGestures() { Shared<GestureMonitorBlocker>().m_gesturesAllowed = false; }

private:
    bool m_gesturesAllowed = true;
};
