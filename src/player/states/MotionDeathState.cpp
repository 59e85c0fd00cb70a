#include "player/states/MotionDeathState.h"
#include "app/flow/GameState.h"
#include "engine/assets/SceneLoading.h"
#include "player/ZoltSplineTracker.h"

void MotionDeathState::DoDeath() {
    if (std::exchange(m_gameOverRequested, true)) return;
    if (GameState::IsAvailable()) GameState::RequestGameOver(bool(Runner().GetTrackSegmentForRevive()));
    else ReloadScene(Scene::ActiveScene().Number());
}
