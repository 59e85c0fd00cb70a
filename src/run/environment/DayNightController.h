#pragma once
#include "common/time/TimeOfDay.h"
#include "core/systems/HasInstance.h"
#include "run/environment/ShownZone.h"
#include "run/track/objects/SpringType.h"
#include "services/tuning/GameData.h"

// Changes the time of day after a certain number of springs. Raises "OnDayNightCycleUpdated", so that light, sky and
// water change. Lives in the game scene.
class DayNightController : public Component, public HasInstance<DayNightController> {
public:
    static constexpr int timesOfDay = 4;

    static TimeOfDay GetCurrent() { return s_instance ? s_instance->m_currentTimeOfDay : TimeOfDay::day; }

    float TimeForBlendingLighting() const { return m_timeForBlendingLighting; }
    float TimeForBlendingSkydome() const { return m_timeForBlendingSkydome; }
    float TimeForBlendingWater() const { return m_timeForBlendingWater; }

    void ResetTimeOfDay() { Announce(TimeOfDay::day); }
    void IncrementSpringHitCounter();

protected:
    void OnCreate() override;

private:
    void Event_OnTransitionStarted() { m_springsHitCounter = 0; }
    void Event_OnSpringStart(SpringType);
    void Event_GameDataUpdated(const GameData& gameData, GameData::GameDataTypes type);
    void Event_RequestNewTrackMidGame(ShownZone::Request request);
    void Event_ResetTrackState();
    void Announce(TimeOfDay wanted);

    float m_timeForBlendingLighting = 2, m_timeForBlendingSkydome = 2, m_timeForBlendingWater = 2;

    // True when the tuning data has arrived from the server.
    bool m_initialised = false;
    int m_springHitsNeededToChangeTimeOfDay = 1;
    std::optional<TimeOfDay> m_forcedTimeOfDay;

    TimeOfDay m_currentTimeOfDay = TimeOfDay::day;
    int m_springsHitCounter = 0;
    bool m_attemptTimeChange = false; // true if the next track will have another time of day
    ShownZone m_zone;

    DESCRIBE(DayNightController, Component, m_timeForBlendingLighting, m_timeForBlendingSkydome, m_timeForBlendingWater)
};
