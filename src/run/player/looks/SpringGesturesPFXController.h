#pragma once
#include "core/Engine.h"
#include "engine/particles/ParticleEffect.h"
#include "run/track/objects/SpringTV.h"
#include "shell/gestures/CartesianDir.h"

// A grander effect for each right swipe of a dance: its children, by the numbers in which their names end.
// It stands below the particle controller, which clears them between runs.
class SpringGesturesPFXController : public Component {
    void OnCreate() override;
    void Event_OnSpringStart(SpringTV::Type) { m_nextPFXToPlay = 0; }
    void Event_OnSingleSpringGestureSuccess(CartesianDir direction);

    std::vector<Ref<ParticleEffect>> m_particleLevels;
    std::size_t m_nextPFXToPlay = 0;

    DESCRIBE(SpringGesturesPFXController, Component)
};
