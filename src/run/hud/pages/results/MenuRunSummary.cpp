#include "run/hud/pages/results/MenuRunSummary.h"
#include "app/stacks/MenuStack.h"
#include "meta/frontend/ZoneTransitionOverlay.h"

REGISTER_TYPE(MenuRunSummary);

bool MenuRunSummary::OnBackButton() {
    Action_NextPage();
    return BackButtonHandler::BackButtonProcessed;
}

void MenuRunSummary::Action_NextPage() {
    if (!m_movingOn) m_movingOn = StartWhileShown(MoveOn());
}

Routine MenuRunSummary::MoveOn() {
    ZoneTransitionOverlay::TransitionIn();
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    MenuStack::MoveToPage(MenuEnums::menu_animal_screen, /*replaceCurrent=*/true);
}
