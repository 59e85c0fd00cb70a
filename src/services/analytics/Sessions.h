#pragma once
#include "core/Engine.h"

class ActiveProperties;

// Which play session this is. Its number goes up with each start of the program; its id is also new after each return
// from the background, unless an advert was the cause. The PlugInController starts the first.
class Sessions : public Tracked {
public:
    Sessions();

    static void SessionStarted();
    static void SessionResumed();
    static bool SessionEnded(); // false while an advert is the cause

    static const std::string& SessionID() { return Shared<Sessions>().m_sessionID; }
    static bool IsSessionNumberReady() { return Shared<Sessions>().m_sessionNumber != NoSessionNumber; }
    static int SessionNumber(); // an error, and 0, before the save is loaded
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
