#include "run/player/looks/VriskFX.h"
#include "common/AppModes.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/CharacterContentManager.h"
#include "progress/characters/CharacterState.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltRenderManager.h"
#include "run/powerups/monitors/VriskMonitor.h"

REGISTER_TYPE(VriskFX);

namespace {

bool IsBirdRunning() {
    return CharacterState::NotNull() &&
           CharacterContentManager::IsBird(CharacterState::Instance()->ActiveCharacterID());
}

}

void VriskFX::OnStart() {
    RushFX::OnStart();
    m_basePositionY = GetObject().LocalPosition().y;
    EventDispatch::RegisterInterest("ResetGameState", this, &VriskFX::Event_ResetGameState);
}

void VriskFX::Event_ResetGameState(AppMode mode) {
    if (mode != AppMode::PauseMenu) ForceIsVriskFXActive(false);
}

void VriskFX::OnUpdate() {
    if (!Zolt::AnimationControl()) return;
    Vector3 place = GetObject().LocalPosition();
    const bool rolls = Zolt::AnimationControl()->IsBallShownOrAlternativeAnimationPlayed();
    place.y = m_basePositionY + (rolls && !IsBirdRunning() ? m_rollYOffset : 0);
    GetObject().SetLocalPosition(place);
    if (!m_locked) Follow(ZoltRenderManager::IsVrisking(), VriskMonitor::IsVriskNearlyFinished());
}
