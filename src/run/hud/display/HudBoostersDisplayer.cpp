#include "run/hud/display/HudBoostersDisplayer.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(HudBoostersDisplayer);

bool HudBoostersDisplayer::IsObjectNeeded() {
    return !TutorialProgress::IsTrackTutorialEnabled() && Boosters::GetNumberOfActiveBoosters() > 0;
}

// Not at its start, which never comes if the panel is switched off first.
void HudBoostersDisplayer::OnCreate() {
    m_objectSurvives = IsObjectNeeded();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &HudBoostersDisplayer::Event_OnNewGameStarted);
}

void HudBoostersDisplayer::OnEnable() { StartRoutine(HideHUD()); }

Routine HudBoostersDisplayer::HideHUD() {
    co_await NextFrame();
    if (!m_objectSurvives) GetObject().SetActive(false);
}

void HudBoostersDisplayer::Event_OnNewGameStarted() {
    m_objectSurvives = IsObjectNeeded();
    if (GetObject().Active()) StartRoutine(HideHUD());
}
