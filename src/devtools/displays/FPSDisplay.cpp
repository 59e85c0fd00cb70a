#include "devtools/displays/FPSDisplay.h"
#include "engine/text/Numbers.h"

REGISTER_TYPE(FPSDisplay);

// Starts a new measurement. Otherwise, the time while this component was disabled would count as one slow frame.
void FPSDisplay::OnEnable() {
    lastInterval = Clock::UnscaledTime();
    frames = 0;
}

void FPSDisplay::OnUpdate() {
    const double now = Clock::UnscaledTime();
    frames += now > lastInterval;
    if (now > lastInterval + updateInterval) {
        fps = frames / (now - lastInterval);
        frames = 0;
        lastInterval = now;
    }
    m_FPS = ToFixedText(fps, 2) + " FPS";
}
