#include "run/hud/gestures/HUDGestureController.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/animation/Easing.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/ZoltPhysics.h"

REGISTER_TYPE(HUDGestureController);

namespace {

constexpr struct {
    float x, y, degrees;
} directions[] = {{0, 1, 90}, {0, -1, -90}, {-1, 0, -180}, {1, 0, 0}};

float AtShare(const Curve& curve, float share) { return curve.Evaluate(share * curve.EndTime()); }

}

void HUDGestureController::OnEnable() {
    m_pointerImage = m_pointerRoot ? m_pointerRoot->GetObject().FindBelow<Image>(Include::Inactive) : nullptr;
    if (!m_gestureRoot) LogError("[HUDGestureController]: The gesture animation root is not referenced.");
    else if (m_pointerRoot && !m_pointerImage) LogError("[HUDGestureController]: Could not locate pointer image.");
    else if (m_chevrons.empty()) LogError("[HUDGestureController]: No chevron images referenced.");
    if (!IsUsable()) return;

    EventDispatch::RegisterInterest("TutorialGestureComplete", this,
                                    &HUDGestureController::Event_TutorialGestureComplete);
    EventDispatch::RegisterInterest("PauseGameState", this, &HUDGestureController::Event_PauseGameState);
    m_gestureRoot->SetActive(false);
    SetDirection(m_gestureDirection);
    if (m_playOnEnable) StartGestureAnimation();
}

void HUDGestureController::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    StopRoutines();
    m_playing = m_looping = m_paused = false;
}

bool HUDGestureController::IsUsable() const {
    return m_gestureRoot && m_chevronRoot && m_pointerImage && !m_chevrons.empty();
}

void HUDGestureController::PlayGesture(GestureDirection direction) {
    SetDirection(direction);
    StartGestureAnimation();
}

void HUDGestureController::SetDirection(GestureDirection direction) {
    if (!IsUsable()) return;
    const auto [x, y, degrees] = directions[int(direction)];
    m_way = {x, y};
    m_chevronRoot->SetLocalRotation(FromEuler(0, 0, degrees));
    Pose(0);
}

void HUDGestureController::GestureDuration(float duration) {
    if (!m_playing) m_animationDuration = duration;
}

void HUDGestureController::StartGestureAnimation() {
    if (!IsUsable()) return;
    if (m_playing) FinishGestureAnimation();
    m_looping = m_shouldLoop;
    StopRoutines();
    StartRoutine(PlayPasses());
}

void HUDGestureController::FinishGestureAnimation() {
    StopRoutines();
    m_playing = false;
    if (m_gestureRoot) m_gestureRoot->SetActive(false);
    m_onSwipeGestureFinished();
}

Routine HUDGestureController::PlayPasses() {
    if (TutorialProgress::IsTutorialEnabled())
        co_await Until(
            [] { return ZoltPhysics::GetZoltTimeScale() == 0 && AppModes::GetMode() != AppMode::PauseMenu; });
    m_playing = true;
    m_gestureRoot->SetActive(true);
    do {
        Audio::PlayClip(m_gestureAudio, /*loop=*/false);
        for (float time = 0; time <= m_animationDuration; time += IndependantTimeDelta::Delta()) {
            Pose(time);
            co_await NextFrame();
        }
        co_await Until([this] { return !m_paused; });
    } while (m_looping);
    FinishGestureAnimation();
}

// Shows the hand and the chevrons as they look at this time of the animation. The chevrons light up in turn, and the
// last one goes out at the end.
void HUDGestureController::Pose(float time) const {
    const float share = time / m_animationDuration;
    const Vector2 anchor = Vector2(0.5f) + m_way * (Eased(Easing::InOutSine, share) - 0.5f);
    m_pointerRoot->SetAnchors(anchor, anchor);
    m_pointerImage->SetAlpha(AtShare(m_pointerAlphaOverTime, share));

    const float count = float(m_chevrons.size());
    const float litShare = 1 / (count - m_chevronOverlap * (count - 1));
    for (std::size_t i = 0; i < m_chevrons.size(); ++i) {
        const float age = share / litShare - (1 - m_chevronOverlap) * float(i);
        m_chevrons[i]->SetAlpha(age >= 0 && age <= 1 ? AtShare(m_chevronAlphaOverTime, age) : 0);
    }
}

void HUDGestureController::Event_TutorialGestureComplete() {
    m_looping = m_paused = false;
    if (!m_playing) StopRoutines();
}
