#pragma once
#include "core/Engine.h"

class ActiveProperties;

// Data that the GameAnalyticsCollector needs: the id of the current run, and the codes of the events that are sent only
// once for each player.
class CollectorState : public Tracked {
public:
    CollectorState();

    // Id of the current run, for analytics events. Stays set on the results page, and is empty in the main menu.
    const std::string& RaceID() const { return m_raceID; }

    // Returns true only at the first call with this code. The save remembers the code.
    bool ClaimOneShot(std::string_view code);

private:
    void Event_OnGameDataLoaded(const ActiveProperties& save);
    void Event_OnGameDataSaveRequest();
    void Event_OnRacingStateChanged(bool isRacing);
    void Event_DisableGameState() { m_raceID.clear(); }
    Routine SaveAfterLoad();

    std::string m_raceID;
    std::vector<std::string> m_completedOneShotEvents;
    std::vector<std::string> m_pendingOneShotEvents; // codes of analytics events that are not in the save yet
};
