#pragma once
#include "core/Engine.h"

// Checks the runner's collisions and steps the physics, late in each frame of a run, when everything has moved. There
// is one for the whole game, in the game scene.
class ManualCollisionDetectionManager : public Component {
public:
    // True once the first track has been generated. From then on, each frame of a run steps the physics.
    static bool UpdateVessaPhysics() { return Shared<Switch>().on; }

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Switch {
        bool on = false;
    };

    void Event_OnNewGameStarted() { m_inRun = true; }
    void Event_OnTrackGenerationComplete() { Shared<Switch>().on = true; }
    void Event_OnGameFinished() { m_inRun = false; }

    bool m_inRun = false;

    DESCRIBE(ManualCollisionDetectionManager, Component)
};
