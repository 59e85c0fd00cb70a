#pragma once

#include "engine/text/Date.h"
#include "menus/triggers/DialogTriggerBase.h"

// Lets its dialog open once per calendar day, by the device's clock in UTC.
class DialogTrigger_OnceDailyConstraints : public DialogTriggerBase {
public:
    void SetEnableBehaviour(bool enabled) { m_enableBehaviour = enabled; }

    TriggerConditions TriggerType() const override { return TriggerConditions::OnceDaily; }
    std::string DumpServerRoot() const override { return {}; }
    bool CheckConstraint() override;
    void MarkAsShown() override { m_dialogLastShown = DateTime::UtcNow(); }

protected:
    void Event_OnGameDataSaveRequest() override;
    void Event_OnGameDataLoaded(const ActiveProperties& properties) override;

private:
    bool m_enableBehaviour = true;

    DateTime m_dialogLastShown;
    bool m_dataLoaded = false;

    DESCRIBE(DialogTrigger_OnceDailyConstraints, DialogTriggerBase, m_enableBehaviour)
};
