#pragma once
#include "engine/base/Tracked.h"
#include <map>
#include <set>
#include <string>

namespace engine {

// Remembers on disk which downloaded bundles are in use, so that none can end the game at every start for ever.
// One crash may have any cause, so a bundle is given up after two in a row. It is also given up after three ends in a
// row that came without a warning, for a player kills a game that hangs. A pause or an orderly end clears it: a phone
// pauses a game before its player can close it. One for the world: Shared<CrashRecord>().
class CrashRecord : public Tracked {
public:
    CrashRecord();
    ~CrashRecord() override { OnPause(true); }

    // To be called before the bundle is opened. False if it must not be used again.
    bool BeginUse(const std::string& digest);

private:
    void OnPause(bool paused);
    std::string Text(bool inUse) const;

    std::map<std::string, int> m_strikes; // in a row, by the bundle's digest
    std::set<std::string> m_inUse;
};

}
