#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringTV.h"

// Base class of VriskMonitor (boosts) and HeadstartMonitor (head starts). Nothing can hurt the runner during a boost or
// head start. Both end only where no gap is close ahead.
class RushMonitor : public Quovell::SingletonComponent {
public:
    // True during a boost or a head start.
    static bool IsRushing();

    void PreventExit() { m_exitPermitted = false; }
    void PermitExit() { m_exitPermitted = true; }

protected:
    // Progress of the current boost or head start.
    enum class Phase { Off, Running, NearlyFinished };

    void OnStart() override;
    virtual void ClearRequests() = 0;

    bool IsRunning() const { return m_phase != Phase::Off; }
    // Returns true if the boost or head start must end now: the time is up (`spent`) and the runner wouldn't fall into
    // a gap, or the runner is dead.
    bool ShouldEnd(bool spent) const;
    static bool IsRunnerReady();
    static void ClearTrack();
    void StartAfresh();

    Phase m_phase = Phase::Off;
    bool m_active = false; // true during a run
    bool m_zoltIsDead = false;

private:
    void Event_OnNewGameStarted();
    void Event_OnGameFinished();
    void Event_ResetGameState(AppMode) { Event_OnGameFinished(); }
    void Event_OnZoltDeath(std::string_view) { m_zoltIsDead = true; }
    void Event_OnSpringStart(SpringTV::Type) { m_inSpring = true; }
    void Event_OnSpringEnd() { m_inSpring = false; }

    float m_gapSafeDistance = 100;

    bool m_exitPermitted = true, m_inSpring = false;

    DESCRIBE(RushMonitor, Quovell::SingletonComponent, m_gapSafeDistance)
};
