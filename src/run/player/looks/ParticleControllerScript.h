#pragma once
#include "common/AppModes.h"
#include "common/messages/PowerUpType.h"
#include "engine/particles/ParticleEffect.h"

// Stops the particle effects on its child objects between runs. Gives other classes access to two of these effects.
class ParticleControllerScript : public Component {
public:
    Ref<ParticleEffect> AirstreamParticles() const { return m_AirborneParticles; }
    // The glow around the next golden enemy. The EnemyGenerator moves it.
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
