#pragma once
#include "core/Engine.h"

// Shows its child objects during a boost or head start. Shortly before the end they blink, at most 3 times per second:
// faster flashing can trigger epileptic seizures.
class RushFX : public Component {
protected:
    void OnStart() override { Show(false); }
    void Follow(bool rushing, bool nearlyFinished) {
        if (!nearlyFinished) m_blinksSince = Clock::Time();
        const bool isOut = FloorToInt((Clock::Time() - m_blinksSince) * blinksPerSecond * 2) % 2 == 1;
        if (const bool wanted = rushing && !isOut; wanted != m_activated) Show(wanted);
    }
    void Show(bool shown) {
        m_activated = shown;
        for (const Ref<Object>& child : GetObject().Children()) child->SetActive(shown);
    }

private:
    static constexpr float blinksPerSecond = 3;

    double m_blinksSince = 0;
    bool m_activated = false;
};
