#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/MenuSceneRegistrar.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuRoot);

void MenuRoot::OnStart() {
    KanvuRoot::OnStart();
    MenuSceneRegistrar::RegisterAvailableMenu(m_enumID, this);
}

void MenuRoot::Close() { MenuStack::MoveToPage(MenuEnums::none); }

bool MenuRoot::OnBackButton() {
    if (IsBackButtonAllowed()) MenuStack::MoveToPage(MenuEnums::none);
    return BackButtonHandler::BackButtonProcessed;
}

void MenuRoot::AddBackButtonListener() { ListenToBackButton(BackButtonHandler::LowPriority); }
void MenuRoot::RemoveBackButtonListener() { StopListeningToBackButton(BackButtonHandler::LowPriority); }
