#pragma once
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/messages/PowerUpType.h"
#include "core/systems/MonoSingleton.h"
#include "engine/sound/SoundClip.h"
#include "progress/stats/PlayerStats.h"
#include "run/track/objects/SpringTV.h"

// Base class of the timers for magnet, shield and double score. Each pick-up makes the next one of its kind rarer in
// the same run.
class PickupMonitor : public Quovell::SingletonComponent {
public:
    // Starts the power-up, or restarts its time. Does nothing outside a run.
    void Activate();
    // Weight of this power-up when a random capsule chooses its content.
    int SpawnChance() const { return m_chance; }

protected:
    struct Kind {
        PowerUpType type;
        EventName activated, deactivated;
        std::array<PlayerStats::StatNames, 3> stats;
    };

    void OnStart() override;
    void OnUpdate() override;
    virtual const Kind& GetKind() const = 0;
    virtual bool IsPaused() const { return false; }

    bool IsRunning() const { return m_running; }
    bool InSpring() const { return m_inSpring; }
    void End();

private:
    void KeepLoopPlaying();
    void Event_OnNewGameStarted();
    void Event_OnGameFinished();
    void Event_ResetGameState(AppMode) { Event_OnGameFinished(); }
    void Event_OnZoltDeath(std::string_view) { End(); }
    void Event_OnSpringStart(SpringTV::Type) { m_inSpring = true; }
    void Event_OnSpringEnd() { m_inSpring = false; }

    int m_initialChance = 30, m_minimumChance = 20, m_chanceReductionOnCollect = 10;
    Ref<SoundClip> m_pickupAudioClip, m_pickupLoopClip, m_pickupEndClip;
    float m_loopingVolume = 1;

    bool m_active = false; // true during a run
    bool m_running = false, m_inSpring = false;
    float m_timer = 0;
    int m_chance = 0;

    DESCRIBE(PickupMonitor, Quovell::SingletonComponent, m_initialChance, m_minimumChance, m_chanceReductionOnCollect,
             m_pickupAudioClip, m_pickupLoopClip, m_pickupEndClip, m_loopingVolume)
};
