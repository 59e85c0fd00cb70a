#include "shell/dialogs/ToolTip.h"
#include "common/audio/Audio.h"
#include "common/ui/motion/QVPop.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Input.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/layout/Layout.h"
#include "shell/stacks/BackButtonHandler.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(ToolTip);

namespace {

// Returns the distance by which the range from `from` to `to` must move to lie between `lowest` and `highest`.
float ShiftInside(float from, float to, float lowest, float highest) {
    return from < lowest ? lowest - from : std::min(highest - to, 0.0f);
}

}

void ToolTip::SetActive(bool active) {
    if (std::exchange(m_toolTipActive, active) == active) return;
    Audio::PlayClip(m_selectionSound, false);
    ListenToBackButton(active);
    if (!active) {
        m_pop->UnPop();
        m_onDeactivateCallback();
        return;
    }
    m_autoHideCounter = 0;
    m_shownInFrame = Clock::Frame();
    GetObject().SetActive(true);
    Arrange();
    m_pop->Pop();
    m_onActivateCallback();
}

void ToolTip::ActivateAtPosition(Vector3 position) {
    if (!AboutEqual(position, m_tooltipRect->GetObject().Position())) Stay();
    else if (m_toolTipActive && !m_tooltipSkipNextUpdate) return;
    SetPosition(position);
    SetActive(true);
}

void ToolTip::SetPosition(Vector3 position) {
    m_tooltipRect->GetObject().SetPosition(position);
    if (m_toolTipActive) Arrange();
    Audio::PlayClip(m_selectionSound, false);
}

void ToolTip::SetArrowTarget(Ref<Object> target) {
    m_arrowTarget = target;
    if (m_toolTipActive) Arrange();
}

void ToolTip::Bounce() {
    Stay();
    m_pop->Pop();
    Audio::PlayClip(m_bounceSound, false);
}

void ToolTip::BounceActive() {
    if (m_toolTipActive) Bounce();
}

bool ToolTip::OnBackButton() {
    if (m_hideOnBackButton) Deactivate();
    return BackButtonHandler::BackButtonNotProcessed;
}

void ToolTip::ListenToBackButton(bool listen) {
    const Ref<BackButtonHandler> handler = ProcessManager::GetSystemSafe<BackButtonHandler>();
    if (!handler) return;
    const auto listener = Bind<&ToolTip::OnBackButton>(this);
    if (listen) handler->AddBackButtonListener(listener, BackButtonHandler::MediumPriority);
    else handler->RemoveBackButtonListener(listener, BackButtonHandler::MediumPriority);
}

void ToolTip::Respond(TapResponse response) {
    if (!m_toolTipActive) return;
    if (response == TapResponse::Hide) Deactivate();
    else if (response == TapResponse::Stay) Stay();
    else Bounce();
}

void ToolTip::OnUpdate() {
    if (std::exchange(m_tooltipSkipNextUpdate, false) || !m_toolTipActive) return;
    m_autoHideCounter += Clock::FrameTime();
    if (m_autoHide && m_autoHideCounter >= m_autoHideDelay) return Deactivate();

    const bool tapped = !Input::Touches().empty() && Input::Touches().front().phase == TouchPhase::Ended;
    // Ignore the tap that has just opened the tooltip.
    if (tapped && Clock::Frame() != m_shownInFrame) Respond(m_updateTapResponse);
}

void ToolTip::OnDisable() {
    if (std::exchange(m_toolTipActive, false)) ListenToBackButton(false);
    m_tooltipSkipNextUpdate = false;
    if (m_bodyAtRest) m_tooltipBackground->SetAnchoredPosition(*m_bodyAtRest);
    GetObject().SetActive(false);
}

// Moves the tooltip onto the screen, and its arrow to the target. Sets the scale to 1 meanwhile, because the pop
// animation changes the tooltip's size.
void ToolTip::Arrange() {
    Object& popped = m_pop->TargetTransform();
    const Vector3 scale = popped.LocalScale();
    popped.SetLocalScale(Vector3(1));
    KeepBodyOnScreen();
    if (m_arrowTarget && m_tooltipArrow)
        m_tooltipArrow->SetPosition({m_arrowTarget->Position().x, m_tooltipArrow->Position().y, 0});
    popped.SetLocalScale(scale);
}

void ToolTip::KeepBodyOnScreen() {
    const Ref<Canvas> canvas = Canvas::RootAbove(GetObject());
    if (!canvas) return;
    if (!m_bodyAtRest) m_bodyAtRest = m_tooltipBackground->AnchoredPosition();
    m_tooltipBackground->SetAnchoredPosition(*m_bodyAtRest);
    Layout::Now(*m_tooltipBackground);

    const Rect screen = canvas->GetRectangle().WorldBounds(), body = m_tooltipBackground->WorldBounds();
    const Vector3 shift(ShiftInside(body.x, body.XMax(), screen.x, screen.XMax()),
                        ShiftInside(body.y, body.YMax(), screen.y, screen.YMax()), 0);
    Object& object = m_tooltipBackground->GetObject();
    if (!IsZero(shift)) object.SetPosition(object.Position() + shift);
}
