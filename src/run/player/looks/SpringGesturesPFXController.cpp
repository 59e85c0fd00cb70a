#include "run/player/looks/SpringGesturesPFXController.h"
#include "common/events/EventDispatch.h"
#include "engine/text/Numbers.h"
#include "run/effects/ParticlePlayer.h"

REGISTER_TYPE(SpringGesturesPFXController);

static int LevelOf(Ref<ParticleEffect> effect) {
    const std::string_view name = effect->Name();
    return ParseNumber<int>(name.substr(name.find_last_not_of("0123456789") + 1)).value_or(0);
}

void SpringGesturesPFXController::OnCreate() {
    for (const Ref<Object>& child : GetObject().Children())
        if (const Ref<ParticleEffect> effect = child->Find<ParticleEffect>()) m_particleLevels.push_back(effect);
    std::ranges::sort(m_particleLevels, {}, LevelOf);
    EventDispatch::RegisterInterest("OnSpringStart", this, &SpringGesturesPFXController::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSingleSpringGestureSuccess", this,
                                    &SpringGesturesPFXController::Event_OnSingleSpringGestureSuccess);
}

void SpringGesturesPFXController::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    if (m_nextPFXToPlay < m_particleLevels.size())
        ParticlePlayer::Play(m_particleLevels[m_nextPFXToPlay++], ParticlePlayer::Important::Yes);
}
