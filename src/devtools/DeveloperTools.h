#pragma once
#include "core/Engine.h"
#include "engine/device/Input.h"

class BackButtonHandler;
class LogConsoleController;
namespace Quovell {
class QVProfilerConsole;
}

// Opens and closes the developer panel (F1), the log window (F2) and the profiler (F3). Only exists in development
// builds.
class DeveloperTools : public Component {
public:
    void Action_TogglePanel();
    void Action_ClosePanel() { m_panel->SetActive(false); }
    void Action_ToggleLog();
    void Action_ToggleProfiler();
    void Action_OpenDebugPage(); // only works while a menu page is open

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
