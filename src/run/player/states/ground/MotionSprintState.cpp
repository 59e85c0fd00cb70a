#include "run/player/states/ground/MotionSprintState.h"
#include "common/events/EventDispatch.h"
#include "core/logging/QVOutput.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltAudioControl.h"
#include "run/player/states/ground/MotionStumbleState.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/segments/TrackSegment.h"
#include "run/track/zones/ZoneInfo.h"

namespace {

// Starts the sound of footsteps for the current zone. Does nothing above empty air, which belongs to no zone.
void StartFootsteps(const ZoltSplineTracker& runner) {
    const Ref<TrackSegment> segment = runner.CurrentSegment();
    if (!runner.CurrentSpline())
        QVOutput::LogError("MotionSprintState - There is no tracked spline to retrieve TrackSegment from!");
    else if (!segment)
        QVOutput::LogError("MotionSprintState - Could not retrieve TrackSegment from currently tracked spline! Is the "
                           "TrackSegment component missing?");
    const int zoneIndex = segment ? segment->Template().zoneIndex : runner.GetTrack()->CurrentZoneIndex();
    const auto zones = runner.GetTrack()->Database().Zones();
    if (zoneIndex < 0 || zoneIndex >= std::ssize(zones)) return;
    Zolt::AudioControl()->StartSprintAudio(ZoltAudioControl::MaterialType(zones[zoneIndex].footstepType));
}

}

void MotionSprintState::Enter() {
    m_vrisking = false;
    StartFootsteps(Runner());
    EventDispatch::GenerateEvent("EnterMotionSprintState");
}

void MotionSprintState::Exit() {
    if (Zolt::AudioControl()) Zolt::AudioControl()->StopSprintAudio();
    EventDispatch::GenerateEvent("ExitMotionSprintState");
}

void MotionSprintState::Execute() {
    // Return if no boost has begun or ended. But during a head start, set the animation in every frame, because a
    // revive may have replaced the animation.
    if (m_vrisking == Zolt::IsBoosting() && !HeadstartMonitor::IsHeadstarting()) return;
    m_vrisking = Zolt::IsBoosting();
    if (m_vrisking) Zolt::AnimationControl()->OnVriskBegin();
    else Zolt::AnimationControl()->OnVriskEnd();
}

LightweightTransform MotionSprintState::CalculateNewTransform(const TransformParameters& frame) {
    GetPhysics().ClearJump();
    if (frame.overGap) MeetGap(m_vrisking && Runner().GapRespawnIsPermitted(), true);
    return Tracker().Update(frame.currentTransform);
}

MotionState::Next MotionSprintState::OnJump() {
    return Runner().TrackerOverGap() ? nullptr : MotionRunningState::OnJump();
}

MotionState::Next MotionSprintState::OnStumble() { return std::make_unique<MotionStumbleState>(); }
