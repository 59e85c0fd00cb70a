#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"
#include "run/track/objects/SpringTV.h"
#include "shell/gestures/CartesianDir.h"

// Plays a particle effect for each correct swipe during a spring jump. The effects are child objects, played in the
// order of the numbers in their names.
class SpringGesturesPFXController : public Component {
    void OnCreate() override;
    void Event_OnSpringStart(SpringTV::Type) { m_nextPFXToPlay = 0; }
    void Event_OnSingleSpringGestureSuccess(CartesianDir direction);

    std::vector<Ref<ParticleEffect>> m_particleLevels;
    std::size_t m_nextPFXToPlay = 0;

    DESCRIBE(SpringGesturesPFXController, Component)
};
