#pragma once
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "common/messages/Enumerations.h"
#include "core/systems/MonoSingleton.h"
#include "engine/sound/SoundClip.h"
#include "progress/stats/PlayerStats.h"
#include "run/track/objects/SpringTV.h"

// What magnet, shield and double score share: taken from a capsule, each runs for a time with its sounds and events,
// and makes itself rarer for the rest of the run.
class PickupMonitor : public Quovell::SingletonComponent {
public:
    // A second one starts the time anew. Outside a run nothing happens.
    void Activate();
    // Its weight when a random capsule decides what it holds.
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

    bool m_active = false; // from the start of a run to its end
    bool m_running = false, m_inSpring = false;
    float m_timer = 0;
    int m_chance = 0;

    DESCRIBE(PickupMonitor, Quovell::SingletonComponent, m_initialChance, m_minimumChance, m_chanceReductionOnCollect,
             m_pickupAudioClip, m_pickupLoopClip, m_pickupEndClip, m_loopingVolume)
};
