#pragma once

#include "engine/text/Date.h"
#include "menus/triggers/DialogTriggerBase.h"

// What the server calls the limits.
namespace DialogServerPropertyNames {
constexpr std::string_view MinRunCount = "MinRunCount", IntervalInRuns = "IntervalInRuns",
                           MinRunsToday = "MinRunsToday", MinRunsSession = "MinRunsSession";
}

// Lets its dialog show only after enough runs: in all, since it last showed, in this session and within a day.
class DialogTrigger_RunConstraints : public DialogTriggerBase {
public:
    // Below 0 there is no limit.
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

    int m_minRunCount = -1, m_intervalInRuns = -1, m_minRunsSession = -1, m_minRunsToday = -1; // authored

    // The day lasts 24 hours from its beginning, and each showing begins a new one.
    DateTime m_currentDayTracking;
    int m_runCountAtDate = -1;
    int m_runsLastShown = -1; // never
    bool m_dataLoaded = false;

    DESCRIBE(DialogTrigger_RunConstraints, DialogTriggerBase, m_minRunCount, m_intervalInRuns, m_minRunsSession,
             m_minRunsToday)
};
