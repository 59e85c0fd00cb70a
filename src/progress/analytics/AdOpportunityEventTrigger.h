#pragma once
#include "core/Engine.h"
#include "services/adverts/AdTypes.h"

class KanvuRoot;
class QVButton;

// Reports that the player is offered an advert, once each time it is enabled. A page's own object is always active, so
// it belongs on something that is on only while the page shows.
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
    std::string m_storeEntryIdentifier; // of the reward; may be empty

    Ref<Running> m_waiting;

    DESCRIBE(AdOpportunityEventTrigger, Component, m_adFormatType, m_storeEntryIdentifier)
};

// As soon as its button can be pressed.
class AdOpportunityEventButtonTrigger : public AdOpportunityEventTrigger {
protected:
    bool CanTriggerAnalyticsEvent() const override;

private:
    Ref<QVButton> m_qvButton;

    DESCRIBE(AdOpportunityEventButtonTrigger, AdOpportunityEventTrigger, m_qvButton)
};

// As soon as its screen has come in.
class AdOpportunityEventKanvuTrigger : public AdOpportunityEventTrigger {
protected:
    bool CanTriggerAnalyticsEvent() const override;

private:
    Ref<KanvuRoot> m_KanvuRoot;

    DESCRIBE(AdOpportunityEventKanvuTrigger, AdOpportunityEventTrigger, m_KanvuRoot)
};
