#pragma once

#include "core/Engine.h"

// Runs callbacks a fixed time after its object has become active, or after a call of StartTimer.
class MenuDelayedEvent : public Component {
public:
    void StartTimer(); // does nothing if the timer is running

protected:
    void OnEnable() override;
    void OnDisable() override { StopRoutine(m_triggerEventCoroutine); }

private:
    bool m_startTimerOnEnable = true, m_useScaledTime = true;
    float m_wait = 0;
    CallbackList<> m_OnWaitOver;

    Ref<Running> m_triggerEventCoroutine;

    DESCRIBE(MenuDelayedEvent, Component, m_startTimerOnEnable, m_useScaledTime, m_wait, m_OnWaitOver, StartTimer)
};
