#pragma once
#include "core/Engine.h"

class ActiveProperties;

// Provides the number and the id of the play session. The number counts the program's starts. The id also changes when
// the player returns to the game, except after an advert.
class Sessions : public Tracked {
public:
    Sessions();

    static void SessionStarted();
    static void SessionResumed();
    // Reports the end of the session and returns true. While an advert is shown, reports nothing and returns false.
    static bool SessionEnded();

    static const std::string& SessionID() { return Shared<Sessions>().m_sessionID; }
    static bool IsSessionNumberReady() { return Shared<Sessions>().m_sessionNumber != NoSessionNumber; }
    static int SessionNumber(); // logs an error and returns 0 before the save is loaded
    static int GetLastSessionNumber();
    static int GetSessionTotalSeconds();

private:
    static constexpr int NoSessionNumber = 0;

    void Event_OnGameDataLoaded(const ActiveProperties&);
    void Event_OnGameDataSaveRequest();
    void CountSession();
    void OnAdvert(bool shown) { m_isAdShown = shown; }

    double m_sessionStartTime; // real seconds since the program's start
    std::string m_sessionID;
    int m_sessionNumber = NoSessionNumber;
    bool m_isAdShown = false;
};
