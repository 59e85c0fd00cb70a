#pragma once
#include "engine/base/Tracked.h"
#include <map>
#include <set>
#include <string>

namespace engine {

// Refuses downloaded bundles that crash the game at every start. A bundle is refused if the game has crashed twice in a
// row while using it, or was killed three times in a row, because players kill a game that hangs.
// A pause or a normal end resets the count. Access this with Shared<CrashRecord>().
class CrashRecord : public Tracked {
public:
    CrashRecord();
    ~CrashRecord() override { OnPause(true); }

    // Must be called before a bundle is opened. Returns false if the bundle must not be opened, because the game has
    // crashed or hung repeatedly while using it.
    bool BeginUse(const std::string& digest);

private:
    void OnPause(bool paused);
    std::string Text(bool inUse) const;

    // Penalty points of each bundle, by the bundle's digest. A crash of the game adds 2 points to the bundles in use.
    // Killing the game adds 1 point.
    std::map<std::string, int> m_strikes;
    std::set<std::string> m_inUse;
};

}
