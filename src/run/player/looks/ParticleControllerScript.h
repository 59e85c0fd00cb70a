#pragma once
#include "common/AppModes.h"
#include "common/messages/Enumerations.h"
#include "engine/particles/ParticleEffect.h"

// Clears the character's effects, which are all those below its object, between runs. It plays the one for a golden
// enemy, and keeps those that others play.
class ParticleControllerScript : public Component {
public:
    Ref<ParticleEffect> AirstreamParticles() const { return m_AirborneParticles; }
    // The enemies put it on the nearest golden one.
    Ref<ParticleEffect> AurmekAura() const { return m_aurmekAura; }
    void ResetAurmekAura();

private:
    void OnStart() override;
    void Event_ResetGameState(AppMode) { StopAndClear(); }
    void Event_OnGameFinished();
    void Event_OnBoosterActivated(PowerUpType booster);
    void StopAndClear();

    Ref<ParticleEffect> m_AirborneParticles, m_goldenEnemiKillParticles, m_aurmekAura;

    DESCRIBE(ParticleControllerScript, Component, m_AirborneParticles, m_goldenEnemiKillParticles, m_aurmekAura)
};
