#include "app/analytics/LowFrequencyEventButtonTrigger.h"
#include "common/ui/buttons/QVButton.h"
#include "services/analytics/GameAnalyticsCollector.h"

REGISTER_TYPE(LowFrequencyEventButtonTrigger);

void LowFrequencyEventButtonTrigger::OnStart() {
    if (m_qvButton)
        m_qvButton->OnButtonClickAttempt().Add(Bind<&LowFrequencyEventButtonTrigger::OnButtonClickAttempt>(this));
}

void LowFrequencyEventButtonTrigger::OnButtonClickAttempt(bool accepted) {
    GameAnalyticsCollector::LowFrequencyButtonPressedEvent(m_qvButton->GetAnalyticsName(), accepted);
}
