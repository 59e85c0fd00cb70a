#pragma once

#include "core/Engine.h"

// A countdown in game time. Notifies listeners when it starts, when it is reset and when it has finished.
class VessaEventTimer : public Component {
public:
    void Run(float duration);
    void Abort(); // listeners are not notified
    void Action_Run(float duration) { Run(duration); }
    void Action_Abort() { Abort(); }

    void RegisterForTimerRun(Callback<void()> listener) { m_timerRun.Add(listener); }
    void UnregisterForTimerRun(Callback<void()> listener) { m_timerRun.Remove(listener); }
    void RegisterForTimerReset(Callback<void()> listener) { m_timerReset.Add(listener); }
    void UnregisterForTimerReset(Callback<void()> listener) { m_timerReset.Remove(listener); }
    void RegisterForTimerFinish(Callback<void()> listener) { m_timerFinished.Add(listener); }
    void UnregisterForTimerFinish(Callback<void()> listener) { m_timerFinished.Remove(listener); }

protected:
    void OnDisable() override { Abort(); }

private:
    Routine CountDown();

    CallbackList<> m_timerRun, m_timerReset, m_timerFinished;

    float m_timer = 0;
    bool m_isRunning = false;

    DESCRIBE(VessaEventTimer, Component, m_timerRun, m_timerReset, m_timerFinished, Action_Run, Action_Abort)
};
