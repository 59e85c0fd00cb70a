#pragma once

#include "engine/text/Date.h"
#include "menus/triggers/DialogTriggerBase.h"

// Names that the server uses for the limits of DialogTrigger_RunConstraints.
namespace DialogServerPropertyNames {
constexpr std::string_view MinRunCount = "MinRunCount", IntervalInRuns = "IntervalInRuns",
                           MinRunsToday = "MinRunsToday", MinRunsSession = "MinRunsSession";
}

// Lets its dialog open only after enough runs: in total, since it last opened, in this session, and on this day.
class DialogTrigger_RunConstraints : public DialogTriggerBase {
public:
    // In all four, a negative number switches the condition off.
    void SetMinRunCount(int runs) { m_minRunCount = runs; }
    void SetIntervalInRuns(int runs) { m_intervalInRuns = runs; }
    void SetMinRunsSession(int runs) { m_minRunsSession = runs; }
    void SetMinRunsToday(int runs) { m_minRunsToday = runs; }

    TriggerConditions TriggerType() const override { return TriggerConditions::NumberOfRuns; }
    std::string DumpServerRoot() const override;
    bool CheckConstraint() override;
    void MarkAsShown() override;

protected:
    void Event_OnGameDataSaveRequest() override;
    void Event_OnGameDataLoaded(const ActiveProperties& properties) override;

private:
    bool CheckSessionConstraint() const;
    bool CheckRunsTodayConstraint();
    bool CheckBaseRunConstraint() const;
    void CheckIfNewDay();
    void BeginDay();

    int m_minRunCount = -1, m_intervalInRuns = -1, m_minRunsSession = -1, m_minRunsToday = -1;

    // The runs for m_minRunsToday are counted from this time on. The count starts anew after 24 hours, and whenever the
    // dialog of this trigger has been shown.
    DateTime m_currentDayTracking;
    int m_runCountAtDate = -1;
    // The player's total number of runs when the dialog last opened; -1 if the dialog has never opened.
    int m_runsLastShown = -1;
    bool m_dataLoaded = false;

    DESCRIBE(DialogTrigger_RunConstraints, DialogTriggerBase, m_minRunCount, m_intervalInRuns, m_minRunsSession,
             m_minRunsToday)
};
