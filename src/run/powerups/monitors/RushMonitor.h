#pragma once
#include "common/AppModes.h"
#include "core/systems/MonoSingleton.h"
#include "run/track/objects/SpringTV.h"

// What boost and head start share: the runner rushes unharmed, and is let go only where no gap lies close ahead.
class RushMonitor : public Quovell::SingletonComponent {
public:
    // A boost or a head start is running.
    static bool IsRushing();

    void PreventExit() { m_exitPermitted = false; }
    void PermitExit() { m_exitPermitted = true; }

protected:
    // How far the present rush has come.
    enum class Phase { Off, Running, NearlyFinished };

    void OnStart() override;
    virtual void ClearRequests() = 0;

    bool IsGapNear() const;
    bool IsRunning() const { return m_phase != Phase::Off; }
    // A rush that is spent goes on to a safe place; a death ends it at once.
    bool ShouldEnd(bool spent) const;
    static bool IsRunnerReady();
    static void ClearTrack();
    void StartAfresh();

    Phase m_phase = Phase::Off;
    bool m_active = false; // from the start of a run to its end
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
