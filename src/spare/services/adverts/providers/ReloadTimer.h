#pragma once
#include "core/Engine.h"

namespace Quovell::Advertisement {

// Calls Load when an advert provider should load its next advert. After repeated failures, waits longer each time
// (exponential back-off).
class ReloadTimer : public Tracked {
public:
    static constexpr int RetryCap = 6;

    explicit ReloadTimer(float scale = 1) : m_scale(scale) {}

    void Enable();
    void Disable();
    void Reset() { m_retryAttempt = 0; }
    void Reload(bool success);

    static constexpr int LoadDelayCount() { return RetryCap; }
    int RetryAttempt() const { return m_retryAttempt; }

    Listeners<> Load;

private:
    Routine WaitAndLoad();

    const float m_scale;
    Ref<Running> m_waiting;
    int m_retryAttempt = 1;
    bool m_enabled = false;
};

}
