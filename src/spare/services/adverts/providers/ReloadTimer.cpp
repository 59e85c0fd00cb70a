#include "spare/services/adverts/providers/ReloadTimer.h"
#include "core/routines/QVCoroutine.h"

namespace Quovell::Advertisement {

void ReloadTimer::Enable() {
    m_enabled = true;
    Reload(/*success=*/false);
}

void ReloadTimer::Disable() {
    m_enabled = false;
    Reset();
    SafeStopCoroutine(m_waiting);
}

void ReloadTimer::Reload(bool success) {
    SafeStopCoroutine(m_waiting);
    if (!m_enabled) return;
    if (!success && m_retryAttempt > 0) {
        m_waiting = QVCoroutine::Start(WaitAndLoad());
        return;
    }
    m_retryAttempt = success ? 0 : 1;
    Load();
}

// Changes m_retryAttempt before calling Load(), because listeners of Load may call Reload(), which reads
// m_retryAttempt.
Routine ReloadTimer::WaitAndLoad() {
    co_await Seconds((2 << m_retryAttempt) * m_scale);
    m_retryAttempt = std::min(m_retryAttempt + 1, RetryCap - 1);
    Load();
}

}
