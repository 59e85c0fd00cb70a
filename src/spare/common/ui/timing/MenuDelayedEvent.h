#pragma once

#include "core/Engine.h"

// Makes its authored calls a fixed time after it has become active, or has been told to start.
class MenuDelayedEvent : public Component {
public:
    void StartTimer(); // ignored while it waits

protected:
    void OnEnable() override;
    void OnDisable() override { StopRoutine(m_triggerEventCoroutine); }

private:
    // Authored
    bool m_startTimerOnEnable = true, m_useScaledTime = true;
    float m_wait = 0;
    CallbackList<> m_OnWaitOver;

    Ref<Running> m_triggerEventCoroutine;

    DESCRIBE(MenuDelayedEvent, Component, m_startTimerOnEnable, m_useScaledTime, m_wait, m_OnWaitOver, StartTimer)
};
