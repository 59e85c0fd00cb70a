#pragma once
#include "run/enemies/Enemy.h"

// Counts the enemies beaten in one roll, or in one chain of attacks. Lives beside the ScoreTracker.
// Stand-in: hits on a boss make no combo.
class ComboTracker : public Component {
public:
    static int Current() { return std::max(Shared<Combos>().roll, Shared<Combos>().homing); }

protected:
    void OnStart() override;

private:
    struct Combos {
        int roll = 0, homing = 0;
    };

    void EndCombo();
    void Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill);
    void Event_OnNewGameStarted() { Shared<Combos>() = {}; }

    DESCRIBE(ComboTracker, Component)
};
