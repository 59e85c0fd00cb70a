#include "menus/news/NewsfeedMainMenuButton.h"
#include "common/localisation/StringTable.h"
#include "common/ui/buttons/ButtonState.h"
#include "common/ui/timing/CanvasGroupFader.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(NewsfeedMainMenuButton);

void NewsfeedMainMenuButton::OnDisable() {
    m_announcementWasDisplayed = !m_announcementHidden;
    if (m_announcementText) PutAway();
}

bool NewsfeedMainMenuButton::ButtonHighlightActive() const { return m_buttonState->HighlightEnabled(); }

void NewsfeedMainMenuButton::SetButtonHighlightState(bool highlight) {
    m_buttonState->SetHighlight(highlight);
    m_newsfeedButtonAlert->SetActive(highlight);
    m_megaphoneActiveVisual->SetEnabled(highlight);
}

void NewsfeedMainMenuButton::ShowAnnouncement(std::string_view textID, float popOutTime) {
    if (!Active()) return;
    m_announcementText->SetText(StringTable::GetString(textID));
    StopRoutine(m_animation);
    m_animation = StartRoutine(SlideOut());
    if (popOutTime >= 0) StartHideAnnouncementTimer(popOutTime);
}

void NewsfeedMainMenuButton::StartHideAnnouncementTimer(float seconds) {
    StopRoutine(m_hideTimer);
    if (seconds > 0) m_hideTimer = StartRoutine(HideAfter(seconds));
}

// Doesn't count the time for which a dialog is shown, because the banner waits for the dialog, too.
Routine NewsfeedMainMenuButton::HideAfter(float seconds) {
    for (float timer = 0; timer <= seconds; co_await NextFrame())
        if (!DialogStack::IsDialogShown()) timer += Clock::FrameTime();
    HideAnnouncement();
}

// Hides the announcement, even if a dialog has interrupted it while it was appearing.
void NewsfeedMainMenuButton::HideAnnouncement() {
    StopRoutine(m_hideTimer);
    if (m_newsfeedGroupRoot->Active() && m_buttonRoot->Width() > 0) {
        StopRoutine(m_animation);
        m_animation = StartRoutine(SlideIn());
    }
    m_announcementHidden = true;
}

void NewsfeedMainMenuButton::ImmediateHideAnnouncement(bool highlight) {
    StopRoutine(m_animation);
    SetButtonHighlightState(highlight);
    PutAway();
}

void NewsfeedMainMenuButton::PutAway() {
    m_announcementHidden = true;
    m_announcementText->SetEnabled(false);
    m_buttonRoot->SetSize(Axis::Horizontal, 0);
    m_buttonLeftHalf->MoveLast();
}

Routine NewsfeedMainMenuButton::SlideOut() {
    m_announcementText->SetEnabled(false);
    SetButtonHighlightState(true);
    co_await Widen(0, AnnouncementWidth);
    m_buttonRightHalf->MoveLast();
    m_announcementText->SetEnabled(true);
    m_textFader->Trigger_Fade();
    m_announcementHidden = false;
}

Routine NewsfeedMainMenuButton::SlideIn() {
    m_textFader->FadeOut();
    co_await Until([this] { return !m_textFader->IsFading(); });
    m_buttonLeftHalf->MoveLast();
    co_await Widen(m_buttonRoot->Width(), 0);
    PutAway();
}

Routine NewsfeedMainMenuButton::Widen(float from, float to) {
    for (float timer = 0; timer < m_animationLength; co_await NextFrame()) {
        if (DialogStack::IsDialogShown()) continue;
        const float width = Lerp(from, to, m_animationCurve.Evaluate(timer / m_animationLength));
        if (std::abs(width - to) <= FloatingPointTolerance) break;
        m_buttonRoot->SetSize(Axis::Horizontal, width);
        timer += Clock::FrameTime();
    }
    m_buttonRoot->SetSize(Axis::Horizontal, to);
}
