#pragma once
#include "core/Engine.h"

// Switches the detection of swipes off while an advert or another outside service covers the game. Taps are still
// detected.
class GestureMonitorBlocker {
public:
    static bool GesturesAllowed() { return Shared<GestureMonitorBlocker>().m_gesturesAllowed; }
    static void AllowGestures() { Shared<GestureMonitorBlocker>().m_gesturesAllowed = true; }
    static void BlockGestures() { Shared<GestureMonitorBlocker>().m_gesturesAllowed = false; }

private:
    bool m_gesturesAllowed = true;
};
