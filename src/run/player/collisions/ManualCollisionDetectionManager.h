#pragma once
#include "core/Engine.h"

// Late in each frame of a run, when everything has moved, lets the runner find his contacts and steps the bodies.
// One for the whole game; lives in the game scene.
class ManualCollisionDetectionManager : public Component {
public:
    // Off until the first track is built.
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
