#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Shakes its object's local position, with decreasing strength, and then restores the position. The shake pauses while
// the time scale is 0.
//   object.FindOrAdd<PositionShake>().Start(0.4f, {0.1f, 0.1f, 0});
class PositionShake : public Component {
public:
    void Start(float seconds, Vector3 strength); // replaces a running shake
    void Stop();
    void Pause() { m_paused = true; }
    void Resume() { m_paused = false; }
    bool Shaking() const { return m_timeLeft > 0; }

protected:
    void OnUpdate() override;
    void OnDisable() override { Stop(); }

private:
    Vector3 m_rest, m_strength;
    float m_seconds = 0, m_timeLeft = 0;
    bool m_paused = false;

    DESCRIBE(PositionShake, Component)
};

}
