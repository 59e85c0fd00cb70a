#include "menus/results/MenuRunSummary.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/MenuStack.h"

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
