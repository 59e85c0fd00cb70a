#include "menus/builder/BuilderZoneSign.h"
#include "common/events/EventDispatch.h"
#include "engine/ui/text/SceneText.h"
#include "menus/frame/TopRingBarOverlay.h"
#include "progress/tutorial/FTUEManager.h"
#include "run/cameras/UICamera.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

REGISTER_TYPE(BuilderZoneSign);

void BuilderZoneSign::OnStart() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("BuilderMenuShown", &BuilderZoneSign::Event_BuilderMenuShown);
    listen("ClosedWelcomeBuilderFTUE", &BuilderZoneSign::ShowSign);
    listen("BuilderMenuHidden", &BuilderZoneSign::HideSign);
    // Update the zone's name on the sign, because "ResetTrackState" is raised when the player moves to another zone.
    listen("ResetTrackState", &BuilderZoneSign::UpdateZoneName);
    SetActive(false);
}

void BuilderZoneSign::Event_BuilderMenuShown() {
    if (FTUEManager::IsPhaseComplete(FTUEPhase::FirstBuild)) ShowSign();
}

void BuilderZoneSign::ShowSign() {
    StopRoutine(m_swing);
    m_swing = StartRoutine(AnimateIn());
    UpdateZoneName();
    SetActive(true);
}

void BuilderZoneSign::HideSign() {
    StopRoutine(m_swing);
    if (m_sign->SwitchedOn()) m_swing = StartRoutine(AnimateOut());
}

void BuilderZoneSign::SetActive(bool active) {
    m_sign->SetActive(active);
    if (!active) return EventDispatch::UnregisterInterest("PostCameraUpdate", this);
    EventDispatch::RegisterInterest("PostCameraUpdate", this, &BuilderZoneSign::UpdateSignPosition);
    UpdateSignPosition();
}

void BuilderZoneSign::UpdateZoneName() {
    if (const Ref<TrackGenerator> track = TrackGenerator::Instance())
        m_signText->SetText(TrackDatabaseAccessor::GetZoneName(track->CurrentZoneID()));
}

void BuilderZoneSign::UpdateSignPosition() {
    const Ref<Camera> camera = Camera::Main();
    const Ref<TopRingBarOverlay> bar = TopRingBarOverlay::Instance();
    if (!camera || !bar) return;
    const float barBottom =
        UICamera::Instance()->GetCamera()->WorldToViewport(bar->GetInventoryBottomWorldPosition()).y;
    const Vector3 place(m_targetViewportOffset.x, barBottom + m_targetViewportOffset.y,
                        // Adapt the distance to the field of view, so that the sign keeps its size on the screen.
                        m_targetViewportOffset.z * TargetFov / camera->FieldOfView());
    GetObject().SetPose(camera->ViewportToWorld(place), camera->GetObject().Rotation() * FromEuler(m_angle, 0, 0));
}

Routine BuilderZoneSign::AnimateIn() {
    const float direction = m_invertInRotation ? -1 : 1;
    for (float timer = 0; timer < m_animateInDuration; timer += Clock::FrameTime()) {
        m_targetViewportOffset = Lerp(m_hideViewportOffset, m_showViewportOffset, timer / m_viewportLerpDuration);
        m_angle = direction * m_signIntroCurve.Evaluate(timer / m_animateInDuration) * MaxRotation;
        co_await NextFrame();
    }
    m_targetViewportOffset = m_showViewportOffset;
    const float atRest = m_signIntroCurve.Evaluate(1) * MaxRotation;
    for (float timer = 0;; timer += Clock::FrameTime()) {
        const float share = m_swayDuration > 0 ? Repeat(timer, m_swayDuration) / m_swayDuration : 0;
        m_angle = atRest + direction * m_signSwayCurve.Evaluate(share) * m_swayRotationDegrees;
        co_await NextFrame();
    }
}

Routine BuilderZoneSign::AnimateOut() {
    const float from = m_angle, to = m_invertOutRotation ? -MaxRotation : MaxRotation;
    for (float timer = 0; timer < m_animateOutDuration; timer += Clock::FrameTime()) {
        m_targetViewportOffset = Lerp(m_showViewportOffset, m_hideViewportOffset, timer / m_viewportLerpDuration);
        m_angle = Lerp(from, to, m_signOutroCurve.Evaluate(timer / m_animateOutDuration));
        co_await NextFrame();
    }
    SetActive(false);
}
