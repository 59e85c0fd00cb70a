#pragma once
#include "run/powerups/monitors/RushMonitor.h"

// Runs the head starts: the two that the player buys, and the short one after a revive. The only HeadstartMonitor is in
// the game scene.
class HeadstartMonitor : public MonoSingleton<HeadstartMonitor, RushMonitor> {
public:
    static bool IsHeadstarting() { return NotNull() && Instance()->IsRunning(); }
    static bool IsHeadstartRequested() { return NotNull() && Instance()->m_request != Request::None; }
    // True if the latest head start of this run was a super one.
    static bool IsSuperHeadstart() { return NotNull() && Instance()->m_superHeadstart; }
    // Name of the head start item used last in this run, or an empty text.
    static std::string_view HeadStartUsedName() { return NotNull() ? Instance()->m_usedName : ""; }
    static bool IsHeadstartNearlyFinished() { return NotNull() && Instance()->m_phase == Phase::NearlyFinished; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    enum class Request { None, Normal, Super, Revive };

    void ClearRequests() override;
    void Ask(Request request);
    void AnswerRequest();
    void Begin(float seconds);
    void CountDown();

    void Event_HeadStartActivated(bool super);
    void Event_ReviveHeadStartActivated() { Ask(Request::Revive); }

    float m_superHeadStartDuration = 0, m_reviveHeadStartDuration = 1, m_nearlyFinishedDuration = 0.6f;

    Request m_request = Request::None;
    bool m_superHeadstart = false;
    std::string_view m_usedName;
    float m_timer = 0;

    DESCRIBE(HeadstartMonitor, RushMonitor, m_superHeadStartDuration, m_reviveHeadStartDuration,
             m_nearlyFinishedDuration)
};
