#pragma once
#include "core/Engine.h"
#include "services/adverts/AdTypes.h"

class KanvuRoot;
class QVButton;

// Reports to analytics that the player is offered an advert. Put this component on an object that is active only while
// the offer is shown.
class AdOpportunityEventTrigger : public Component {
public:
    void SetStoreEntryIdentifier(std::string_view identifier) { m_storeEntryIdentifier = identifier; }

protected:
    void OnEnable() override;
    void OnDisable() override { StopRoutine(m_waiting); }
    virtual bool CanTriggerAnalyticsEvent() const { return true; }

private:
    Routine ReportWhenOffered();

    AdFormatType m_adFormatType = AdFormatType::RewardedVideo;
    std::string m_storeEntryIdentifier; // store entry of the advert's reward; may be empty

    Ref<Running> m_waiting;

    DESCRIBE(AdOpportunityEventTrigger, Component, m_adFormatType, m_storeEntryIdentifier)
};

// Reports to analytics that an advert is offered, as soon as the button for the advert can be pressed.
class AdOpportunityEventButtonTrigger : public AdOpportunityEventTrigger {
protected:
    bool CanTriggerAnalyticsEvent() const override;

private:
    Ref<QVButton> m_qvButton;

    DESCRIBE(AdOpportunityEventButtonTrigger, AdOpportunityEventTrigger, m_qvButton)
};

// Reports to analytics that an advert is offered, as soon as the screen with the offer is shown.
class AdOpportunityEventKanvuTrigger : public AdOpportunityEventTrigger {
protected:
    bool CanTriggerAnalyticsEvent() const override;

private:
    Ref<KanvuRoot> m_KanvuRoot;

    DESCRIBE(AdOpportunityEventKanvuTrigger, AdOpportunityEventTrigger, m_KanvuRoot)
};
