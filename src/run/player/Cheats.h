#pragma once
#include "core/systems/MonoSingleton.h"

// The switches of the debug page that the run asks for. Only development builds have one; without it all are off.
class Cheats : public MonoSingleton<Cheats> {
public:
    // Each gesture after a spring is made by itself, halfway through its window.
    static bool AutoWinDanceGames() { return NotNull() && Instance()->m_autoWinDanceGames; }
    static void SetAutoWinDanceGames(bool on) {
        if (NotNull()) Instance()->m_autoWinDanceGames = on;
    }

private:
    bool m_autoWinDanceGames = false;

    DESCRIBE(Cheats, MonoSingleton<Cheats>, m_autoWinDanceGames)
};
