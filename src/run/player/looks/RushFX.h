#pragma once
#include "core/Engine.h"

// Shows its children while the runner rushes, and lets them blink when that is about to end. Faster than three times a
// second it could harm people whose epilepsy flashing light sets off.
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
