#include "run/player/looks/ParticleControllerScript.h"
#include "common/events/EventDispatch.h"
#include "run/effects/ParticlePlayer.h"

REGISTER_TYPE(ParticleControllerScript);

void ParticleControllerScript::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &ParticleControllerScript::StopAndClear);
    EventDispatch::RegisterInterest("OnGameReset", this, &ParticleControllerScript::StopAndClear);
    EventDispatch::RegisterInterest("ResetGameState", this, &ParticleControllerScript::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnGameFinished", this, &ParticleControllerScript::Event_OnGameFinished);
    EventDispatch::RegisterInterest("OnBoosterActivated", this, &ParticleControllerScript::Event_OnBoosterActivated);
}

void ParticleControllerScript::Event_OnGameFinished() {
    ResetAurmekAura();
    StopAndClear();
}

void ParticleControllerScript::StopAndClear() {
    for (const Ref<ParticleEffect>& effect : GetObject().FindAllBelow<ParticleEffect>()) effect->StopAndClear();
}

void ParticleControllerScript::Event_OnBoosterActivated(PowerUpType booster) {
    if (booster == PowerUpType::Booster_GoldenEnemy) ParticlePlayer::Play(m_goldenEnemiKillParticles);
}

void ParticleControllerScript::ResetAurmekAura() {
    if (!m_aurmekAura) return;
    m_aurmekAura->StopAndClear();
    m_aurmekAura->GetObject().SetActive(false);
}
