#pragma once
#include "core/Engine.h"
#include "engine/device/Input.h"

class BackButtonHandler;
class LogConsoleController;
namespace Quovell {
class QVProfilerConsole;
}

// Opens and closes the developers' panel (F1), the log window (F2) and the profiler (F3). The first two pause a run,
// and the back key closes them. Development builds have one, below the boot scene.
class DeveloperTools : public Component {
public:
    void Action_TogglePanel();
    void Action_ClosePanel() { m_panel->SetActive(false); }
    void Action_ToggleLog();
    void Action_ToggleProfiler();
    void Action_OpenDebugPage(); // on top of the page that is shown, if there is one

protected:
    void OnCreate() override;

private:
    void OnKey(KeyName key);
    void ListenToBackButton(BackButtonHandler& handler);
    bool OnBackButton();

    Ref<Object> m_panel;
    Ref<LogConsoleController> m_log;
    Ref<Quovell::QVProfilerConsole> m_profiler;

    DESCRIBE(DeveloperTools, Component, m_panel, m_log, m_profiler, Action_TogglePanel, Action_ClosePanel,
             Action_ToggleLog, Action_ToggleProfiler, Action_OpenDebugPage)
};
