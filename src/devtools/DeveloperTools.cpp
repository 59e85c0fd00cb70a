#include "devtools/DeveloperTools.h"
#include "app/modes/GameState.h"
#include "core/logging/console/QVLogConsole.h"
#include "core/systems/SystemRef.h"
#include "devtools/log/LogConsoleController.h"
#include "devtools/profiler/QVProfilerConsole.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(DeveloperTools);

void DeveloperTools::OnCreate() {
    Input::OnPressed().Add(Bind<&DeveloperTools::OnKey>(this));
    SystemRef<BackButtonHandler>().InvokeOnValid(Bind<&DeveloperTools::ListenToBackButton>(this));
}

void DeveloperTools::OnKey(KeyName key) {
    if (key == KeyName::F1) Action_TogglePanel();
    else if (key == KeyName::F2) Action_ToggleLog();
    else if (key == KeyName::F3) Action_ToggleProfiler();
}

void DeveloperTools::ListenToBackButton(BackButtonHandler& handler) {
    handler.AddBackButtonListener(Bind<&DeveloperTools::OnBackButton>(this), BackButtonHandler::VeryHighPriority + 1);
}

bool DeveloperTools::OnBackButton() {
    QVLogConsole& log = m_log->LogConsole();
    if (log.Details()) log.HideDetailsPanel();
    else if (log.IsVisible()) log.ConsoleHide();
    else if (m_panel->Active()) Action_ClosePanel();
    else return BackButtonHandler::BackButtonNotProcessed;
    return BackButtonHandler::BackButtonProcessed;
}

void DeveloperTools::Action_TogglePanel() {
    if (m_panel->Active()) return Action_ClosePanel();
    GameState::Pause();
    m_log->LogConsole().ConsoleHide();
    m_panel->SetActive(true);
}

void DeveloperTools::Action_ToggleLog() {
    Action_ClosePanel();
    m_log->LogConsole().ConsoleToggle();
    if (m_log->LogConsole().IsVisible()) GameState::Pause();
}

void DeveloperTools::Action_ToggleProfiler() {
    Action_ClosePanel();
    if (m_profiler->Enabled()) m_profiler->CloseProfiler();
    else m_profiler->OpenProfiler();
}

void DeveloperTools::Action_OpenDebugPage() {
    if (MenuStack::GetCurrentPageEnum() == MenuEnums::none) return;
    Action_ClosePanel();
    MenuStack::MoveToPage(MenuEnums::menu_debug);
}
