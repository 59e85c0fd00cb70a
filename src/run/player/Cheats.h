#pragma once
#include "core/systems/MonoSingleton.h"

// Debug option: the game itself makes every swipe that the player should make during a spring jump. Only development
// builds have this component.
class Cheats : public MonoSingleton<Cheats> {
public:
    static bool AutoWinDanceGames() { return NotNull() && Instance()->m_autoWinDanceGames; }
    static void SetAutoWinDanceGames(bool on) {
        if (NotNull()) Instance()->m_autoWinDanceGames = on;
    }

private:
    bool m_autoWinDanceGames = false;

    DESCRIBE(Cheats, MonoSingleton<Cheats>, m_autoWinDanceGames)
};
