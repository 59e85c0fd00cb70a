#pragma once
#include "core/Engine.h"

class ActiveProperties;

// What the GameAnalyticsCollector remembers: which run its events belong to, and which first-time steps it has sent.
// It is made at the program's start, so that it hears the first load of the save.
class CollectorState : public Tracked {
public:
    CollectorState();

    // From the start of a run until the main menu is back, so that its results still carry it; else empty.
    const std::string& RaceID() const { return m_raceID; }

    // True the first time in a player's life.
    bool ClaimOneShot(std::string_view code);

private:
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_OnRacingStateChanged(bool isRacing);
    void Event_DisableGameState() { m_raceID.clear(); }
    Routine SaveAfterLoad();

    std::string m_raceID;
    std::vector<std::string> m_completedOneShotEvents;
    std::vector<std::string> m_pendingOneShotEvents; // sent before the save was loaded
};
