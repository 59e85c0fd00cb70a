#include "run/player/states/endings/MotionDeathState.h"
#include "common/AppModes.h"
#include "engine/assets/SceneLoading.h"
#include "run/player/ZoltSplineTracker.h"

void MotionDeathState::DoDeath() {
    if (std::exchange(m_gameOverRequested, true)) return;
    if (AppModes::IsAvailable()) AppModes::RequestGameOver(bool(Runner().GetTrackSegmentForRevive()));
    else ReloadScene(Scene::ActiveScene().Number());
}
