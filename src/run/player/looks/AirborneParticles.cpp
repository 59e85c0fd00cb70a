#include "run/player/looks/AirborneParticles.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "run/effects/ParticlePlayer.h"
#include "run/player/looks/ParticleControllerScript.h"

REGISTER_TYPE(AirborneParticles);

static Ref<ParticleEffect> AirstreamOf(const Object& effects) {
    return effects.Get<ParticleControllerScript>().AirstreamParticles();
}

void AirborneParticles::OnStart() {
    if (!AirstreamOf(GetObject())) return;
    EventDispatch::RegisterInterest("OnSpringStart", this, &AirborneParticles::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringDescent", this, &AirborneParticles::Event_OnSpringDescent);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &AirborneParticles::Event_OnSpringEnd);
}

void AirborneParticles::Event_OnSpringStart(SpringTV::Type) {
    m_targetAngleFromHorizontal = m_ascentAngleFromHorizontal;
    ParticlePlayer::Play(AirstreamOf(GetObject()), ParticlePlayer::Important::Yes);
    StopRoutines();
    StartRoutine(Tilt());
}

void AirborneParticles::Event_OnSpringEnd() { AirstreamOf(GetObject())->Stop(); }

Routine AirborneParticles::Tilt() {
    const Ref<ParticleEffect> airstream = AirstreamOf(GetObject());
    for (float angle = 0, velocity = 0; airstream->IsPlaying(); co_await NextFrame()) {
        angle = Utils::SmoothDamp(angle, m_targetAngleFromHorizontal, velocity, m_angleSmoothing);
        airstream->GetObject().SetLocalRotation(FromEuler(-angle, 0, 0));
    }
}
