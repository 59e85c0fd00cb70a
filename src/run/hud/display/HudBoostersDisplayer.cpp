#include "run/hud/display/HudBoostersDisplayer.h"
#include "common/events/EventDispatch.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(HudBoostersDisplayer);

bool HudBoostersDisplayer::IsObjectNeeded() {
    return !TutorialProgress::IsTrackTutorialEnabled() && Boosters::GetNumberOfActiveBoosters() > 0;
}

// Registers for "OnNewGameStarted" here and not in OnStart(), because OnStart() isn't called if the panel is
// deactivated first.
void HudBoostersDisplayer::OnCreate() {
    m_objectSurvives = IsObjectNeeded();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &HudBoostersDisplayer::Event_OnNewGameStarted,
                                    EventDispatch::Priority::Highest);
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
