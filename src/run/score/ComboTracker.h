#pragma once
#include "run/enemies/Enemy.h"

// Counts the enemies beaten in one roll or one chain of attacks, and the hits on a boss. Lives beside the ScoreTracker.
class ComboTracker : public Component {
public:
    static int Current();

protected:
    void OnStart() override;

private:
    struct Combos {
        int roll = 0, homing = 0, boss = 0;
    };

    void EndCombo();
    void Event_OnEnemyKilled(const Enemy&, Enemy::Kill kill);
    void Event_OnBossHit(int /*score*/, float /*successRate*/) { ++Shared<Combos>().boss; }
    void Event_OnBossBattleEnd() { Shared<Combos>().boss = 0; }
    void Event_OnNewGameStarted() { Shared<Combos>() = {}; }

    DESCRIBE(ComboTracker, Component)
};
