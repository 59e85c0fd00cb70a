#include "progress/analytics/AdOpportunityEventTrigger.h"
#include "common/ui/buttons/QVButton.h"
#include "progress/store/StoreContent.h"
#include "services/analytics/GameAnalyticsCollector.h"
#include "shell/stacks/KanvuRoot.h"

REGISTER_TYPE(AdOpportunityEventTrigger);
REGISTER_TYPE(AdOpportunityEventButtonTrigger);
REGISTER_TYPE(AdOpportunityEventKanvuTrigger);

void AdOpportunityEventTrigger::OnEnable() { m_waiting = StartRoutine(ReportWhenOffered()); }

Routine AdOpportunityEventTrigger::ReportWhenOffered() {
    co_await NextFrame(); // wait one frame, because SetStoreEntryIdentifier is called after OnEnable
    co_await Until([this] { return CanTriggerAnalyticsEvent(); });
    const StoreEntry* reward = StoreContent::GetStoreEntry(m_storeEntryIdentifier);
    if (reward) GameAnalyticsCollector::AdOpportunityEvent(m_adFormatType, reward->TypeName(), reward->m_identifier);
    else GameAnalyticsCollector::AdOpportunityEvent(m_adFormatType, "", "");
}

bool AdOpportunityEventButtonTrigger::CanTriggerAnalyticsEvent() const {
    return m_qvButton && m_qvButton->Active() && m_qvButton->Interactable();
}

bool AdOpportunityEventKanvuTrigger::CanTriggerAnalyticsEvent() const {
    return m_KanvuRoot && m_KanvuRoot->Active() && m_KanvuRoot->IsShowing();
}
