#include "run/player/collisions/ManualCollisionDetectionManager.h"
#include "common/events/EventDispatch.h"
#include "engine/physics/Physics.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"

REGISTER_TYPE(ManualCollisionDetectionManager);

void ManualCollisionDetectionManager::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &ManualCollisionDetectionManager::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnGameFinished", this, &ManualCollisionDetectionManager::Event_OnGameFinished);
    EventDispatch::RegisterInterest("OnTrackGenerationComplete", this,
                                    &ManualCollisionDetectionManager::Event_OnTrackGenerationComplete);
}

void ManualCollisionDetectionManager::OnLateUpdate() {
    if (!m_inRun) return;
    if (const Ref<ZoltSplineTracker> runner = Zolt::Tracker(); runner && runner->Enabled())
        runner->Contacts().PerformCollisionChecks();
    if (UpdateVessaPhysics() && Clock::FrameTime() > 0) Physics::Step(Clock::FrameTime());
}
